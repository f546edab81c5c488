#pragma once

#include "core/tables/GameTable.h"

namespace kv {

/// A hint of the loading screens, for the levels from the lower bounds up to, but without, the upper ones.
struct TipsTemplete {
    u32 nId{};
    u32 nMinCharLevel{}, nMaxCharLevel{}, nMinVipLevel{}, nMaxVipLevel{};
    std::string szTip;

    KV_COLUMNS(nId, nMinCharLevel, nMaxCharLevel, nMinVipLevel, nMaxVipLevel, translated(szTip))
};
class TipsData : public ListedTable<TipsTemplete> {
public:
    /// Any hint that fits, or an empty text.
    static std::string getRundomTipByCondation(u32 charLevel, u32 vipLevel);
};

}  // namespace kv
