/*
 * Registers the shop and chest windows with a manager for each, and tells the home screen about
 * free chests. What the models hold is dropped for another character, not on each reset.
 */
#include "app/features/Features.h"
#include "shell/home/HomeNeeds.h"
#include "shop/BuyItemAskView.h"
#include "shop/DiamondShopView.h"
#include "shop/QuickBuyItemView.h"
#include "shop/ShopEntranceView.h"
#include "shop/ShopManager.h"
#include "shop/ShopModel.h"
#include "shop/ShopView.h"
#include "shop/chest/ChestManager.h"
#include "shop/chest/ChestModel.h"
#include "shop/chest/ChestResultView.h"
#include "shop/chest/ChestTool.h"
#include "shop/chest/ChestView.h"

namespace kv {

void plugInShop(Feature& feature) {
    feature.window<ShopView>(WindowId::UI_SHOP, FILLS_SCREEN);
    feature.window<ShopEntranceView>(WindowId::UI_SHOP_ENTRANCE);
    feature.window<BuyItemAskView>(WindowId::UI_BUY_ITEM);
    feature.window<DiamondShopView>(WindowId::UI_DIAMOND_MALL);
    feature.window<UseBuyItemView>(WindowId::USE_BUY_ITEM_ASK);
    feature.window<QuickBuyItemView>(WindowId::QUICK_BUY_ITEM);
    feature.window<ChestView>(WindowId::UI_CHEST);
    feature.window<ChestResultView>(WindowId::UI_CHEST_RESULT);

    feature.manager<ShopManager>();
    feature.manager<ChestManager>();
    // With onReset in its place, the same character would lose its shop and chest data after a
    // mere reconnect.
    feature.onAnotherCharacter([] {
        ChestModel::getInstance().reset();
        ShopModel::getInstance().reset();
    });
    homeNeeds().isChestCanFreeOpenNow = &ChestTool::isChestCanFreeOpenNow;
    // A free chest is known once the chest data has come in. Home is told then, so that it can ask
    // isChestCanFreeOpenNow again; without this it could go on showing the earlier answer.
    feature.keep(
        ChestModel::getInstance().getMessage(ChestEvent::DATA_INIT, [] { homeNeeds().changed.send(); }));
}

}  // namespace kv
