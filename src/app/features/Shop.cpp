#include "app/features/Features.h"

namespace kv {

void plugInShop(Feature& feature) {
    feature.notBuilt(WindowId::UI_SHOP, "ShopView");
    feature.notBuilt(WindowId::UI_SHOP_ENTRANCE, "ShopEntranceView");
    feature.notBuilt(WindowId::UI_BUY_ITEM, "BuyItemAskView");
    feature.notBuilt(WindowId::UI_CHEST, "ChestView");
    feature.notBuilt(WindowId::UI_CHEST_RESULT, "ChestResultView");
    feature.notBuilt(WindowId::UI_DIAMOND_MALL, "DiamondShopView");
    feature.notBuilt(WindowId::USE_BUY_ITEM_ASK, "UseBuyItemView");
    feature.notBuilt(WindowId::QUICK_BUY_ITEM, "QuickBuyItemView");
}

}  // namespace kv
