#pragma once

#include <optional>
#include <vector>

#include "core/ModelBase.h"
#include "protocol/BattleMessages.h"
#include "protocol/ItemMessages.h"

namespace kv {

/// How the last battle ended, for its result screen. It stays until the battle is left.
class BattleResultModel : public ModelBase {
public:
    using Settlements = std::vector<const CharSettleInfo*>;

    static BattleResultModel& getInstance();
    /// The evaluation stays.
    void reset();

    /// What the server gives for a battle. It comes before or after the battle's end.
    void setReward(const NotifySettleAward& award);
    /// By the player's own side. False as long as the result is unknown.
    bool hasWon() const;

    std::optional<NotifyBattleEnd> battleResult;
    std::vector<SettleItemInfo> rewardItemList, plusRewardItemList;  // the second: what came on top
    std::optional<NotifySettleAward> pvpReward;
    PVE_Evaluation_Result evaluation;
    i32 vipExp = 0;  // more experience for VIPs

    // What each tank of a player earned. Empty, or null, when there is nothing.
    const CharSettleInfo* getCharSettleInfo(u32 accountId) const;
    Settlements getCharSettleInfos(u32 accountId) const;
    Settlements getCharAssistTankSettleInfos(u32 accountId) const;
    /// The tank that the player drove.
    const CharSettleInfo* getCharOnBattleTankSettleInfo(u32 accountId) const;

private:
    BattleResultModel() = default;
    Settlements settlements(auto isWanted) const;
};

}  // namespace kv
