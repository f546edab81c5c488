/*
 * Looks up what sets one chest apart from another in a fixed table. Prices and the open state are
 * functions, asked anew at each call, so they follow the latest notice in ChestModel.
 */
#include "shop/chest/ChestKind.h"

#include "core/GameText.h"
#include "protocol/EconomyCodes.h"
#include "shop/chest/ChestModel.h"
#include "shop/chest/ChestTool.h"

namespace kv {

const ChestKind* ChestKind::of(u32 chestType) {
    static constexpr auto model = &ChestModel::getInstance;
    // Ordered by chest type. The last row has no batch text, and its batch price equals its single
    // price.
    static const ChestKind KINDS[] = {
        {COIN_TYPE::COIN_GOLDEN, GameText::UI_TITLE_14, &GameText::CHEST_TIP9, "chest/niche_gold.png",
         &ChestTool::isGoldenChestOpen, [] { return model().gold().config.nSinglePrice; },
         [] { return model().gold().config.nBatchPrice; }},
        {COIN_TYPE::COIN_CASH, GameText::UI_TITLE_15, &GameText::CHEST_TIP10, "chest/niche_cash.png",
         &ChestTool::isCashChestOpen, [] { return model().cash().config.nSinglePrice; },
         [] { return model().cash().config.nBatchPrice; }},
        {COIN_TYPE::COIN_CASH, GameText::UI_TITLE_16, nullptr, "chest/niche_sole.png", [] { return true; },
         [] { return model().solePrice(); }, [] { return model().solePrice(); }},
    };
    // Type 2 gives the last row, type 3 gives null, which callers must check for.
    return chestType < std::size(KINDS) ? &KINDS[chestType] : nullptr;
}

}  // namespace kv
