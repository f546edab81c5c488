/*
 * Keeps the latest brief of each player by uuid, and answers for the player's own character from
 * CharModel instead of the map.
 */
#include "social/friend/BuddyModel.h"

#include "player/CharModel.h"
#include "player/VipTool.h"

namespace kv {

BuddyModel& BuddyModel::getInstance() {
    static BuddyModel model;
    return model;
}

void BuddyModel::addBuddyList(const std::vector<BUDDY_BRIEF>& briefs) {
    for (const BUDDY_BRIEF& brief : briefs)
        addBuddy(brief);
}

void BuddyModel::updateBuddyLevel(const BUDDY_BRIEF& brief) {
    const auto known = m_mapBuddyBrief.find(brief.m_charUuid);
    // Compared before addBuddy overwrites the old brief. A player not known before is stored
    // without an event.
    const bool hasChanged = known != m_mapBuddyBrief.end() && known->second.m_online != brief.m_online;
    addBuddy(brief);
    // Sent after the new brief is stored, so a listener that looks the player up finds the new
    // state.
    if (hasChanged) dispatchMsg(BuddyEvent::ONLINE_STATE_CHANGE, brief.m_charUuid);
}

std::optional<BUDDY_BRIEF> BuddyModel::getBuddyBrief(const std::string& uuid) const {
    const CharModel& self = CharModel::getInstance();
    // Built anew at each call, so it can't go stale. The u8 fields hold at most 255; a level of
    // 300 would come out as 44.
    if (uuid == self.charUuid())
        return BUDDY_BRIEF{.m_accountId = self.charOid,
                           .m_charUuid = uuid,
                           .m_name = self.charName,
                           .m_level = u8(self.level),
                           .m_sex = u8(self.sex),
                           .m_online = 1,
                           .m_vipLevel = u8(VipTool::getSelfVipLevel())};
    const auto known = m_mapBuddyBrief.find(uuid);
    return known == m_mapBuddyBrief.end() ? std::nullopt : std::optional(known->second);
}

}  // namespace kv
