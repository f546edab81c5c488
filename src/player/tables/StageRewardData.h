#pragma once

#include "core/tables/GameTable.h"

namespace kv {

/// A reward stage: its kind, and the gift pack that it gives. Ids are the kind x 100 and a running number.
struct StageRewardTemplet {
    u32 nStage{}, nType{};  ///< CSTAGE_TYPE
    u32 nRequest{};
    u32 nReward{};  ///< a pack of ItemPresentData
    u32 nCount{}, nGift{}, nGolden{};

    KV_COLUMNS(nStage, nType, nRequest, nReward, nCount, nGift, nGolden)
    u32 key() const { return nStage; }
};
class StageRewardData : public KeyedTable<StageRewardTemplet> {
public:
    static std::vector<const StageRewardTemplet*> getAllTemplet(u32 stageType) {
        return select([=](const StageRewardTemplet& stage) { return stage.nType == stageType; });
    }
};

}  // namespace kv
