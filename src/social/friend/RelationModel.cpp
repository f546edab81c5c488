/*
 * Holds three sets of uuids and the kill counts of enemies, and sends an event for changes made
 * one at a time. Only uuids are kept here; names, levels and account ids are fetched from
 * BuddyModel whenever a list is asked for. A list is therefore only as complete as the briefs that
 * have arrived by then.
 */
#include "social/friend/RelationModel.h"

#include <algorithm>

#include "core/CLog.h"
#include "social/friend/BuddyModel.h"

namespace kv {

RelationModel& RelationModel::getInstance() {
    static RelationModel model;
    return model;
}

void RelationModel::initRelation(const std::vector<RelationFriendInfo>& friends,
                                 const std::vector<std::string>& black,
                                 const std::vector<RelationEnemyInfo>& enemies) {
    // Adds to what is already in the sets and doesn't empty them first; reset() does that.
    for (const RelationFriendInfo& one : friends)
        m_friends.insert(one.m_friendUuid);
    m_black.insert(black.begin(), black.end());
    for (const RelationEnemyInfo& one : enemies) {
        m_enemies.insert(one.m_enemyUuid);
        m_killCounts[one.m_enemyUuid] = one.m_killCount;
    }
}

void RelationModel::addRelation(i32 type, const std::string& uuid, u32 killCount) {
    // The bits are tested in a fixed order, so a type with both the friend and the enemy bit makes
    // a friend only, and the kill count is ignored.
    if (type & RELATION_TYPE::RELATION_TYPE_FRIEND) {
        // Leaving the other list comes first, so that a listener to either event never finds the
        // uuid in both.
        remove(m_black, uuid, RelationEvent::BLACK_DELETE);
        m_friends.insert(uuid);
        dispatchMsg(RelationEvent::FRIEND_ADD, uuid);
    } else if (type & RELATION_TYPE::RELATION_TYPE_BLACK) {
        remove(m_friends, uuid, RelationEvent::FRIEND_DELETE);
        m_black.insert(uuid);
        dispatchMsg(RelationEvent::BLACK_ADD, uuid);
    } else if (type & RELATION_TYPE::RELATION_TYPE_ENEMY) {
        m_enemies.insert(uuid);
        dispatchMsg(RelationEvent::ENEMY_ADD, uuid);
        setEnemyKillCount(uuid, killCount);
    }
}

void RelationModel::deleteRelation(const std::string& uuid, i32 type) {
    if (type & RELATION_TYPE::RELATION_TYPE_FRIEND)
        remove(m_friends, uuid, RelationEvent::FRIEND_DELETE);
    else if (type & RELATION_TYPE::RELATION_TYPE_BLACK)
        remove(m_black, uuid, RelationEvent::BLACK_DELETE);
    else if (type & RELATION_TYPE::RELATION_TYPE_ENEMY)
        remove(m_enemies, uuid, RelationEvent::ENEMY_DELETE);
}

void RelationModel::remove(Players& from, const std::string& uuid, const Message<std::string>& event) {
    // Deleting somebody who isn't in the set stays silent, so addRelation can call this without
    // asking first.
    if (from.erase(uuid) > 0) dispatchMsg(event, uuid);
}

bool RelationModel::isEnemyByCharOid(u32 charOid) const {
    // The account id is known only from the brief. An enemy without one is an empty place in the
    // list and matches nothing.
    return std::ranges::any_of(getEnemyList(),
                               [=](const auto& enemy) { return enemy && enemy->m_accountId == charOid; });
}

std::vector<BUDDY_BRIEF> RelationModel::getFriendList() const {
    std::vector<BUDDY_BRIEF> friends;
    for (const std::string& uuid : m_friends) {
        // A friend without a brief is logged and left out, so the result can be shorter than the
        // set.
        if (const auto brief = BuddyModel::getInstance().getBuddyBrief(uuid))
            friends.push_back(*brief);
        else
            CLog::log("获取好友数据失败, uuid:" + uuid, "RelationModel");
    }
    return friends;
}

RelationModel::Briefs RelationModel::briefsOf(const Players& players) {
    Briefs briefs;
    // One place for each uuid, in the order of the set, so the size equals the number of players
    // even where briefs are lacking.
    for (const std::string& uuid : players)
        briefs.push_back(BuddyModel::getInstance().getBuddyBrief(uuid));
    return briefs;
}

u32 RelationModel::getEnemyKillCount(const std::string& uuid) const {
    // Looked up with find, because operator[] would add an entry and can't be used in a const
    // method.
    const auto known = m_killCounts.find(uuid);
    return known == m_killCounts.end() ? 0 : known->second;
}

void RelationModel::reset() {
    for (Players* players : {&m_friends, &m_black, &m_enemies})
        players->clear();
    m_killCounts.clear();
}

}  // namespace kv
