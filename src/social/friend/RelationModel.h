#pragma once

#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "core/ModelBase.h"
#include "protocol/FriendMessages.h"

namespace kv {

/// All of them carry the player's uuid.
struct RelationEvent {
    static constexpr Message<std::string> FRIEND_ADD{"friendAdd"}, FRIEND_DELETE{"friendDelete"};
    static constexpr Message<std::string> BLACK_ADD{"blackAdd"}, BLACK_DELETE{"blackDelete"};
    static constexpr Message<std::string> ENEMY_ADD{"enemyAdd"}, ENEMY_DELETE{"enemyDelete"};
};

/// The player's friends, blacklist and enemies, by uuid. Nobody is a friend and on the blacklist at once.
///
/// What is added or deleted is a RELATION_TYPE; of several bits, the first of friend, blacklist and enemy
/// counts.
class RelationModel : public ModelBase {
public:
    using Briefs = std::vector<std::optional<BUDDY_BRIEF>>;

    static RelationModel& getInstance();

    /// Tells nobody.
    void initRelation(const std::vector<RelationFriendInfo>& friends, const std::vector<std::string>& black,
                      const std::vector<RelationEnemyInfo>& enemies);
    void addRelation(i32 type, const std::string& uuid, u32 killCount = 0);
    void deleteRelation(const std::string& uuid, i32 type);

    bool isFriend(const std::string& uuid) const { return m_friends.contains(uuid); }
    bool isBlack(const std::string& uuid) const { return m_black.contains(uuid); }
    bool isEnemyByCharOid(u32 charOid) const;
    /// Without those of whom nothing is known.
    std::vector<BUDDY_BRIEF> getFriendList() const;
    // With an empty place for each of whom nothing is known.
    Briefs getBlackList() const { return briefsOf(m_black); }
    Briefs getEnemyList() const { return briefsOf(m_enemies); }

    void setEnemyKillCount(const std::string& uuid, u32 count) { m_killCounts[uuid] = count; }
    u32 getEnemyKillCount(const std::string& uuid) const;
    void reset();

private:
    using Players = std::set<std::string>;

    RelationModel() = default;
    void remove(Players& from, const std::string& uuid, const Message<std::string>& event);
    static Briefs briefsOf(const Players& players);

    Players m_friends, m_black, m_enemies;
    std::map<std::string, u32> m_killCounts;
};

}  // namespace kv
