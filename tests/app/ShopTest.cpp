#include <gtest/gtest.h>

#include "app/GameRun.h"
#include "core/CWindowManager.h"
#include "core/GameText.h"
#include "core/Send.h"
#include "player/CharModel.h"
#include "player/ItemStructs.h"
#include "player/ItemTool.h"
#include "player/TankInstanceModel.h"
#include "player/tables/StageTables.h"
#include "practice/answers/Quartermaster.h"
#include "practice/answers/StageAnswers.h"
#include "protocol/BattleCodes.h"
#include "protocol/EconomyCodes.h"
#include "shop/DiamondShopView.h"
#include "shop/ShopModel.h"
#include "shop/chest/ChestModel.h"
#include "shop/chest/ChestResultView.h"
#include "shop/chest/ChestTool.h"

namespace kv {
namespace {

/// Shops and chests against the practice server.
struct Market {
    explicit Market(const GameRun::Options& options) : run(options), language(options.language) {}

    void shoot(const std::string& name) { run.shoot("shop-" + language + "-" + name); }
    Quartermaster stores() { return Quartermaster(*run.server.findPlayer("rich")); }
    static void open(const auto&... window) { CWindowManager::getInstance().openWindow(window...); }
    static void close(AnyWindow id) { CWindowManager::getInstance().closeWindow(id); }
    static bool isOpen(AnyWindow id) { return CWindowManager::getInstance().isWindowOpened(id); }

    /// Whoever enters a shop is offered to sell what is only worth money.
    void sellValuables() {
        run.step(300);
        for (const AnyWindow offer :
             {AnyWindow(WindowId::SELL_GOLD_ITEM), AnyWindow(WindowId::SELL_DIAMOND_ITEM)})
            close(offer);
        run.step(300);
    }

    /// Opens a chest, and looks at everything that comes out of it.
    void openChest(u32 chestType, bool isBatch) {
        Send::sendMessage(isBatch ? MsgType::CHEST_OPEN_BATCH : MsgType::CHEST_OPEN_ONE, chestType);
        ASSERT_TRUE(run.until([] { return isOpen(WindowId::UI_CHEST_RESULT); }));
    }
    /// Until all has come to its place. The windows of new tanks are closed on the way.
    void takeOut(std::size_t things) {
        const auto isOut = [&] {
            return countOf("ChestResultRender") + countOf("ChestResultTankRender") == things;
        };
        while (!isOut()) {
            ASSERT_TRUE(run.until([&] { return isOut() || isOpen(WindowId::GET_NEW_TANK); }));
            if (!isOpen(WindowId::GET_NEW_TANK)) break;
            run.step(800);
            run.tap(*CWindowManager::getInstance().getWindow(WindowId::GET_NEW_TANK)->find("btnConfirm"));
        }
    }
    std::size_t countOf(const std::string& className) {
        std::size_t count = 0;
        std::vector<Node*> open{CWindowManager::getInstance().getWindow(WindowId::UI_CHEST_RESULT).get()};
        while (!open.empty()) {
            const Node* node = open.back();
            open.pop_back();
            if (!node) continue;
            count += node->className() == className;
            for (const auto& child : node->children())
                open.push_back(child.get());
        }
        return count;
    }

    GameRun run;
    std::string language;
};

void visitStores(Market& market) {
    constexpr i64 TIP_STAYS = 2500;
    GameRun& run = market.run;
    run.tap("btnPublicShop");
    ASSERT_TRUE(run.until([] { return Market::isOpen(WindowId::UI_SHOP_ENTRANCE); }));
    market.shoot("street");
    Market::close(WindowId::UI_SHOP_ENTRANCE);

    const ShopModel& model = ShopModel::getInstance();
    for (i32 store = STORE_TYPE::STORE_PUBLIC; store <= STORE_TYPE::STORE_BATTLEARENA; ++store) {
        Market::open(WindowId::UI_SHOP, store);
        ASSERT_TRUE(run.until(
            [&] { return !model.goodsList().empty() && model.goodsList()[0].m_storeType == u32(store); }));
        const GoodsStruct goods = model.goodsList()[1];
        market.stores().addMoney(goods.m_goods.m_nCurrency, goods.m_goods.m_nPrice, COIN_OPERATE::CO_NONE);
        market.sellValuables();
        const u32 before = ItemTool::getItemNum(goods.m_goods.m_nItemId);
        run.tap("frmItem1");
        ASSERT_TRUE(run.until([] { return Market::isOpen(WindowId::UI_BUY_ITEM); }));
        if (store == STORE_TYPE::STORE_PUBLIC) market.shoot("buy");
        run.tap(*CWindowManager::getInstance().getWindow(WindowId::UI_BUY_ITEM)->find("btnConfirm"));
        ASSERT_TRUE(run.until([&] { return model.goodsList()[1].m_isSold; }));
        EXPECT_EQ(ItemTool::getItemNum(goods.m_goods.m_nItemId), before + goods.m_goods.m_nQuantity);
        EXPECT_FALSE(model.isStillOffered(goods));
        run.step(TIP_STAYS);
        if (store == STORE_TYPE::STORE_PUBLIC || store == STORE_TYPE::STORE_BATTLEARENA)
            market.shoot("store-" + std::to_string(store));
        Market::close(WindowId::UI_SHOP);
    }
}

void visitMall(Market& market) {
    GameRun& run = market.run;
    Market::open(WindowId::UI_DIAMOND_MALL);
    ASSERT_TRUE(run.until([] { return !HttpShopModel::getInstance().goodsList().empty(); }));
    market.sellValuables();
    market.shoot("mall");
    const HttpGoodsStruct pack = HttpShopModel::getInstance().goodsList().front();
    const u32 before = ItemTool::getItemNum(pack.templetId);
    run.tap("btnAdd");
    run.tap("btnConfirm");
    ASSERT_TRUE(run.until([] { return Market::isOpen(WindowId::USE_BUY_ITEM_ASK); }));
    EXPECT_EQ(ItemTool::getItemNum(pack.templetId), before + 2);
    market.shoot("use");
    Market::close(WindowId::USE_BUY_ITEM_ASK);
    Market::close(WindowId::UI_DIAMOND_MALL);

    Market::open(WindowId::QUICK_BUY_ITEM, BuyMeterialStruct{ItemTool::TANK_EXP_ITEM_3_ID, 3});
    ASSERT_TRUE(
        run.until([&] { return run.find<Label>("lblName") && !run.find<Label>("lblName")->text().empty(); }));
    market.shoot("quick-buy");
    const u32 books = ItemTool::getItemNum(ItemTool::TANK_EXP_ITEM_3_ID);
    run.tap("btnConfirm");
    ASSERT_TRUE(run.until([&] { return ItemTool::getItemNum(ItemTool::TANK_EXP_ITEM_3_ID) == books + 3; }));
    EXPECT_FALSE(Market::isOpen(WindowId::QUICK_BUY_ITEM));
}

void visitChests(Market& market) {
    GameRun& run = market.run;
    Send::sendMessage(MsgType::OPEN_CHEST_VIEW);
    ASSERT_TRUE(run.until([] { return ChestModel::getInstance().cash().config.nBatchPrice > 0; }));
    run.step(2500);  // the tip of the last purchase goes
    market.shoot("chests");

    // One for free, then ten for diamonds, with a tank among them.
    const i32 gold = CharModel::getInstance().gold;
    market.openChest(CHEST_TYPE::CHEST_GOLD, false);
    EXPECT_EQ(CharModel::getInstance().gold, gold);
    run.step(1000);
    run.picture("shop-" + market.language + "-chest-opens");
    market.takeOut(1);
    Market::close(WindowId::UI_CHEST_RESULT);

    // The diamond chest is for those who have won their first battle.
    EXPECT_FALSE(ChestTool::isCashChestOpen());
    const auto* first = CityTempleteData::getTempletByInfo(CITY_TYPE::CITY_TRUNK, 1, 1);
    const auto player = run.server.findPlayer("rich");
    player->tell(UpdateCityInfo{.m_infoVec = {player->part<StageRecords>().pass(first->nMapId, 3)}});
    ASSERT_TRUE(run.until(&ChestTool::isCashChestOpen));
    const i32 cash = CharModel::getInstance().cash;
    market.openChest(CHEST_TYPE::CHEST_CASH, true);
    market.takeOut(10);
    EXPECT_EQ(CharModel::getInstance().cash, cash - i32(ChestModel::getInstance().cash().config.nBatchPrice));
    market.shoot("chest-ten");
    Market::close(WindowId::UI_CHEST_RESULT);

    // Too poor for the next one: nothing is asked for.
    market.stores().addMoney(COIN_TYPE::COIN_CASH, -CharModel::getInstance().cash, COIN_OPERATE::CO_NONE);
    ASSERT_TRUE(run.until([] { return CharModel::getInstance().cash == 0; }));
    Send::sendMessage(MsgType::CHEST_OPEN_BATCH, u32(CHEST_TYPE::CHEST_CASH));
    run.step(1000);
    EXPECT_FALSE(Market::isOpen(WindowId::UI_CHEST_RESULT));
    market.shoot("too-poor");
}

void goShopping(const GameRun::Options& options) {
    Market market(options);
    ASSERT_TRUE(market.run.goHomeAs("rich"));
    market.run.step(500);
    visitStores(market);
    if (!testing::Test::HasFailure()) visitMall(market);
    if (!testing::Test::HasFailure()) visitChests(market);
}

TEST(ShopTest, InChinese) {
    goShopping({});
}

TEST(ShopTest, InVietnameseOnASmallWindow) {
    goShopping({.language = "vi_VN", .width = 960, .height = 540});
}

TEST(ShopTest, WhatTheMallAnswersIsReadWithCare) {
    const auto goods = [](const char* xml) {
        pugi::xml_document document;
        EXPECT_TRUE(document.load_string(xml));
        HttpGoodsStruct read;
        read.fillGoodStruct(document.document_element());
        return read;
    };
    const HttpGoodsStruct odd = goods(R"(<g goods_id="-1" price1="12.9" is_hot="true" is_new="1" count_1="x"
                                            coin_type="1e300" can_use_gift="0"/>)");
    EXPECT_EQ(odd.goodsId, 4294967295U);
    EXPECT_EQ(odd.price1, 12);
    EXPECT_FALSE(odd.isHot);
    EXPECT_TRUE(odd.isNew);
    EXPECT_EQ(odd.count1, 0U);
    EXPECT_EQ(odd.coinType, 0);
    EXPECT_TRUE(odd.isCashOnly);
    EXPECT_FALSE(goods("<g/>").isCashOnly);
    EXPECT_EQ(ShopTool::getSinglePrice(goods(R"(<g price1="100" agio_price1="80" is_agio="1"/>)")), 80);
    EXPECT_EQ(ShopTool::getSinglePrice(goods(R"(<g price1="100" agio_price1="80" is_agio="0"/>)")), 100);
}

TEST(ShopTest, WhatASoldMaskMeans) {
    ShopModel& model = ShopModel::getInstance();
    NotifyStoreMerchandise store{.m_storeType = 1, .m_soldStatus = 0b101};
    store.m_storeGoods.resize(40, {.m_nItemId = 1, .m_nQuantity = 2, .m_nPrice = 3, .m_nCurrency = 1});
    model.setGoodsInfo(store);
    EXPECT_TRUE(model.goodsList()[0].m_isSold);
    EXPECT_FALSE(model.goodsList()[1].m_isSold);
    EXPECT_TRUE(model.goodsList()[2].m_isSold);
    EXPECT_FALSE(model.goodsList()[32].m_isSold);  // the mask ends before it

    // The goods change while the player still looks at an old one.
    const GoodsStruct looked = model.goodsList()[1];
    EXPECT_TRUE(model.isStillOffered(looked));
    store.m_storeGoods[1].m_nPrice = 300;
    model.setGoodsInfo(store);
    EXPECT_FALSE(model.isStillOffered(looked));
}

TEST(ShopTest, WhereThingsFromAChestLie) {
    const auto place = [](u32 chest, std::size_t index, std::size_t count) {
        const Point at = ChestResultView::placeOf(chest, index, count);
        return std::pair(at.x, at.y);
    };
    using namespace CHEST_TYPE;
    EXPECT_EQ(place(CHEST_GOLD, 0, 1), std::pair(876.0, 405.0));
    EXPECT_EQ(place(CHEST_GOLD, 4, 10), std::pair(1476.0, 205.0));
    EXPECT_EQ(place(CHEST_GOLD, 5, 10), std::pair(276.0, 555.0));
    EXPECT_EQ(place(CHEST_CASH, 5, 11), std::pair(1776.0, 205.0));  // the longer row is the first one
    EXPECT_EQ(place(CHEST_SOLE, 0, 4), std::pair(426.0, 405.0));
    EXPECT_EQ(place(CHEST_SOLE, 4, 5), std::pair(1476.0, 405.0));
}

}  // namespace
}  // namespace kv
