#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "core/ModelBase.h"
#include "protocol/FriendMessages.h"

namespace kv {

struct BuddyEvent {
    static constexpr Message<std::string> ONLINE_STATE_CHANGE{"onlineStateChange"};  // the player's uuid
};

/// What the game knows of other players, by their uuids.
class BuddyModel : public ModelBase {
public:
    static BuddyModel& getInstance();

    void addBuddyList(const std::vector<BUDDY_BRIEF>& briefs);
    void addBuddy(const BUDDY_BRIEF& brief) { m_mapBuddyBrief.insert_or_assign(brief.m_charUuid, brief); }
    /// The same, and tells when a known player came online or went.
    void updateBuddyLevel(const BUDDY_BRIEF& brief);

    /// Also of the player's own character, as it is now.
    std::optional<BUDDY_BRIEF> getBuddyBrief(const std::string& uuid) const;
    bool hasBuddyBrief(const std::string& uuid) const { return m_mapBuddyBrief.contains(uuid); }
    void reset() { m_mapBuddyBrief.clear(); }

private:
    BuddyModel() = default;
    std::map<std::string, BUDDY_BRIEF> m_mapBuddyBrief;
};

}  // namespace kv
