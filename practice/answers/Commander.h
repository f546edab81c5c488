#pragma once

#include <set>

#include "practice/PracticeServer.h"
#include "practice/answers/Day.h"
#include "protocol/CharMessages.h"
#include "protocol/ItemMessages.h"
#include "protocol/TankMessages.h"
#include "protocol/WorshipMessages.h"

namespace kv {

/// A player's commander with everything that belongs to it. `Quartermaster` changes it and tells the client.
struct Commander {
    CHAR_BASIC character;  // without a name there is none yet
    CHAR_CURRENCY currency;
    std::vector<TankInstance> tanks;
    std::map<i32, std::map<i32, ITEM_INSTANCE>> items;  // by CONTAINER_TYPE and slot
    std::vector<i32> battles;                           // won, lost and so on, by GAME_COUNT_TYPE
    Today<std::map<u32, i32>> limits;                   // how often it was done, by LIMIT_ID_TYPE
    std::set<u32> claimedStages;                        // of StageRewardData
    WorshipData research{.nGiveNum = 1};
    // Server seconds
    u32 staminaSince = 0;    ///< the last point that came on its own
    u32 nextSkillPoint = 0;  ///< 0: none comes

    bool exists() const { return !character.name.empty(); }
    bool hasCharged() const { return character.vipPoints > 0; }
    u32 vipLevel() const;
    /// Names the player, and hands out what a commander begins with. An account whose name begins with "rich"
    /// gets a great deal: matches need several who have come far.
    void create(const PracticePlayer& player, i32 sex, const std::string& name);

    TankInstance& addTank(u32 templateId, u32 level, u8 star);
    /// A commander has one tank of a kind at most; null for none.
    TankInstance* tankOfKind(u32 templateId);
    /// The item goes to the first free slot, which is returned.
    i32 addItem(i32 container, u32 templateId, i32 count);
    NotifyItemList listItems(i32 container, u8 notifyType) const;
    /// The equipment that the commander has on.
    std::vector<ITEM_INSTANCE> worn() const;
    /// Works out the power of the tanks, and the commander's from theirs, the worn equipment and the
    /// research. The game tables have to be there.
    void updatePower();

    /// By WORSHIP_ATTR_TYPE, from 1.
    static constexpr u32 WorshipData::*RESEARCH_LEVELS[] = {&WorshipData::nHpLv,    &WorshipData::nAttackLv,
                                                            &WorshipData::nArmorLv, &WorshipData::nEArmorLv,
                                                            &WorshipData::nCtsisLv, &WorshipData::nECtsisLv};

private:
    u32 m_nextUuid = 1;
};

/// Whose commander it is, or null.
PracticePlayer* playerOf(const PracticeServer& server, const std::string& charUuid);

}  // namespace kv
