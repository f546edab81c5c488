#pragma once

#include "core/tables/GameTable.h"

namespace kv {

/// What the arena pays for the ranks from nBeginRank to nEndRank.
struct ChallengeAwardTemplet {
    u32 nID{}, nBeginRank{}, nEndRank{};
    u32 nCash{}, nGold{}, nChgToken{};  ///< diamonds, gold, arena tokens
    u32 nExpItem{};                     ///< tank experience items

    KV_COLUMNS(nID, nBeginRank, nEndRank, nCash, nGold, nChgToken, nExpItem)
    u32 key() const { return nID; }
};
class ChallengeAwardData : public KeyedTable<ChallengeAwardTemplet> {
public:
    static const ChallengeAwardTemplet* getTempletByRank(u32 rank) {
        const auto bands = select([=](const ChallengeAwardTemplet& band) {
            return band.nBeginRank <= rank && rank <= band.nEndRank;
        });
        return bands.empty() ? nullptr : bands.front();
    }
};

/// What a chest of the expedition pays commanders of the levels from nStart to nEnd.
struct ExpeditionTemplet {
    u32 nId{}, nStart{}, nEnd{};  ///< nId: the chest, 0 to 14
    u32 nGold{}, nShopCoin{};

    KV_COLUMNS(nId, nStart, nEnd, nGold, nShopCoin)
};
class ExpeditionData : public ListedTable<ExpeditionTemplet> {
public:
    static const ExpeditionTemplet* getTemplet(u32 chestId, u32 level) {
        const auto row = std::ranges::find_if(s_rows, [=](const ExpeditionTemplet& band) {
            return band.nId == chestId && band.nStart <= level && level <= band.nEnd;
        });
        return row == s_rows.end() ? nullptr : &*row;
    }
};

}  // namespace kv
