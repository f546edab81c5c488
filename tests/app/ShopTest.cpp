/*
 * Plays through the shops, the mall and the chests on a simulated client and compares what the
 * player owns with what was asked for. A typical step changes the server's side or taps, runs the
 * game until the answer shows, and then checks the models or the text on the screen. The long tour
 * shares one run and one player, so a visit has to leave its windows closed and the purse usable
 * for the next. The shorter tests feed the models directly or bend the server's answers, delay and
 * clock.
 */
#include <gtest/gtest.h>

#include "app/GameRun.h"
#include "core/CWindowManager.h"
#include "core/GameDefine.h"
#include "core/GameText.h"
#include "core/Send.h"
#include "core/ServerTimeManager.h"
#include "net/NetMsg.h"
#include "net/Waiting.h"
#include "platform/motion/Clock.h"
#include "player/CharModel.h"
#include "player/ItemStructs.h"
#include "player/ItemTool.h"
#include "player/TankInstanceModel.h"
#include "player/tables/ItemTables.h"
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
#include "support/TcpPeer.h"
#include "theme/CountStepper.h"

namespace kv {
namespace {

/// Shops and chests against the practice server.
struct Market {
    explicit Market(const GameRun::Options& options) : run(options), language(options.language) {}

    void shoot(const std::string& name) { run.shoot("shop-" + language + "-" + name); }
    // Made anew for each use, on the server's own record of "rich". That player must be known to
    // the server by then, as the pointer is followed at once.
    Quartermaster stores() { return Quartermaster(*run.server.findPlayer("rich")); }
    static void open(const auto&... window) { CWindowManager::getInstance().openWindow(window...); }
    static void close(AnyWindow id) { CWindowManager::getInstance().closeWindow(id); }

    /// Whoever enters a shop is offered to sell what is only worth money.
    void sellValuables() {
        // The offers need a moment to appear, so time passes before both are closed, and again so
        // that they are gone before the next tap.
        run.step(300);
        for (const AnyWindow offer :
             {AnyWindow(WindowId::SELL_GOLD_ITEM), AnyWindow(WindowId::SELL_DIAMOND_ITEM)})
            close(offer);
        run.step(300);
    }

    /// Opens a chest with a nervous finger, and looks at everything that comes out of it.
    void openChest(u32 chestType, bool isBatch) {
        // Both requests leave before an answer is waited for. The callers check that this costs no
        // more than one opening: the free chest leaves the gold as it was, and the batch takes one
        // batch price.
        for (int tap = 0; tap < 2; ++tap)
            Send::sendMessage(isBatch ? MsgType::CHEST_OPEN_BATCH : MsgType::CHEST_OPEN_ONE, chestType);
        ASSERT_TRUE(run.until([] { return isOpen(WindowId::UI_CHEST_RESULT); }));
    }
    /// Until all has come to its place. The windows of new tanks are closed on the way: so many of them.
    int takeOut(std::size_t things) {
        // Returns how many tank windows were closed, or -1 when neither the full count nor another
        // such window came in time. With ten things and two tanks the loop confirms two windows,
        // finds ten renders and returns 2. The count has to match exactly.
        int tanks = 0;
        const auto isOut = [&] {
            return countOf("ChestResultRender") + countOf("ChestResultTankRender") == things;
        };
        while (!isOut()) {
            if (!run.until([&] { return isOut() || isOpen(WindowId::GET_NEW_TANK); })) return -1;
            // The wait also ends when the count is reached; without a tank window there is nothing
            // to confirm then.
            if (!isOpen(WindowId::GET_NEW_TANK)) break;
            if (tanks++ == 0) shoot("new-tank");
            run.step(800);
            run.tap(*CWindowManager::getInstance().getWindow(WindowId::GET_NEW_TANK)->find("btnConfirm"));
        }
        return tanks;
    }
    std::size_t countOf(const std::string& className) {
        std::size_t count = 0;
        // The tree is walked with a stack instead of recursion. Null entries are skipped, so a
        // null window gives a count of 0.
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

// Goes from the street into each store in turn and buys the second item there. The price is added
// to the purse first, so a purchase doesn't depend on how much the player has left.
void visitStores(Market& market) {
    constexpr i64 TIP_STAYS = 2500;
    GameRun& run = market.run;
    run.tap("btnPublicShop");
    ASSERT_TRUE(run.until([] { return isOpen(WindowId::UI_SHOP_ENTRANCE); }));
    market.shoot("street");
    Market::close(WindowId::UI_SHOP_ENTRANCE);

    const ShopModel& model = ShopModel::getInstance();
    // The store types are used as consecutive numbers, from the public store to the arena store.
    for (i32 store = STORE_TYPE::STORE_PUBLIC; store <= STORE_TYPE::STORE_BATTLEARENA; ++store) {
        Market::open(WindowId::UI_SHOP, store);
        // The model holds the goods of one store at a time, and those of the store before may
        // still lie there. The type of the first one tells when the new ones have come.
        ASSERT_TRUE(run.until(
            [&] { return !model.goodsList().empty() && model.goodsList()[0].m_storeType == u32(store); }));
        // A copy, because the list changes with the sale and the old state is still needed below.
        const GoodsStruct goods = model.goodsList()[1];
        market.stores().addMoney(goods.m_goods.m_nCurrency, goods.m_goods.m_nPrice, COIN_OPERATE::CO_NONE);
        market.sellValuables();
        const u32 before = ItemTool::getItemNum(goods.m_goods.m_nItemId);
        run.tap("frmItem1");
        ASSERT_TRUE(run.until([] { return isOpen(WindowId::UI_BUY_ITEM); }));
        if (store == STORE_TYPE::STORE_PUBLIC) market.shoot("buy");
        run.tap(*CWindowManager::getInstance().getWindow(WindowId::UI_BUY_ITEM)->find("btnConfirm"));
        ASSERT_TRUE(run.until([&] { return model.goodsList()[1].m_isSold; }));
        EXPECT_EQ(ItemTool::getItemNum(goods.m_goods.m_nItemId), before + goods.m_goods.m_nQuantity);
        // A sold item no longer counts as offered, even to someone who holds a copy from before
        // the sale.
        EXPECT_FALSE(model.isStillOffered(goods));
        // The tip of the purchase would otherwise lie over the picture.
        run.step(TIP_STAYS);
        if (store == STORE_TYPE::STORE_PUBLIC || store == STORE_TYPE::STORE_BATTLEARENA)
            market.shoot("store-" + std::to_string(store));
        Market::close(WindowId::UI_SHOP);
    }
}

/// Somebody has been faster, and then the gold is gone.
void buyWhatCanNotBeHad(Market& market) {
    // The buying window stays open while two requests go past it straight to the server. The first
    // one takes the item; the second one and the later tap in the window both come too late.
    GameRun& run = market.run;
    const ShopModel& model = ShopModel::getInstance();
    const CharModel& character = CharModel::getInstance();
    Market::open(WindowId::UI_SHOP, STORE_TYPE::STORE_PUBLIC);
    ASSERT_TRUE(run.until([&] { return model.goodsList()[0].m_storeType == STORE_TYPE::STORE_PUBLIC; }));
    market.sellValuables();
    const GoodsStruct goods = model.goodsList()[2];
    // One price is taken off and no more: with 5000 gold and a price of 300, 4700 must be left
    // after all three tries.
    const i32 gold = character.gold - i32(goods.m_goods.m_nPrice);
    run.tap("frmItem2");
    ASSERT_TRUE(run.until([] { return isOpen(WindowId::UI_BUY_ITEM); }));
    for (int request = 0; request < 2; ++request)
        NetMsg::send(
            RequestStorePurchase{.m_storeType = u16(goods.m_storeType), .m_itemPos = u16(goods.m_pos)});
    ASSERT_TRUE(run.until([&] { return model.goodsList()[2].m_isSold; }));
    run.step(300);
    run.tap("btnConfirm");  // the second one is refused
    run.step(300);
    run.tap(*CWindowManager::getInstance().getWindow(WindowId::UI_BUY_ITEM)->find("btnConfirm"));
    run.step(300);
    EXPECT_EQ(character.gold, gold);
    EXPECT_FALSE(isOpen(WindowId::UI_BUY_ITEM));
    EXPECT_EQ(run.text("txtContent"), GameText::TIP_55);
    run.tap("btnConfirm");

    // A negative amount takes the rest away on the server, and the client's own count follows down
    // to 0.
    market.stores().addMoney(COIN_TYPE::COIN_GOLDEN, -gold, COIN_OPERATE::CO_NONE);
    ASSERT_TRUE(run.until([&] { return character.gold == 0; }));
    run.step(2500);
    run.tap("frmItem3");
    ASSERT_TRUE(run.until([] { return isOpen(WindowId::UI_BUY_ITEM); }));
    run.step(500);
    run.tap(*CWindowManager::getInstance().getWindow(WindowId::UI_BUY_ITEM)->find("btnConfirm"));
    market.shoot("no-gold");
    EXPECT_FALSE(model.goodsList()[3].m_isSold);
    run.tap("btnCancel");
    run.step(300);
    // The gold comes back, since the next visits go on with the same player.
    market.stores().addMoney(COIN_TYPE::COIN_GOLDEN, gold, COIN_OPERATE::CO_NONE);
    Market::close(WindowId::UI_BUY_ITEM);
    Market::close(WindowId::UI_SHOP);
}

// Buys in two ways: from the mall's list, and through the small window that is opened for a given
// item and number.
void visitMall(Market& market) {
    GameRun& run = market.run;
    Market::open(WindowId::UI_DIAMOND_MALL);
    ASSERT_TRUE(run.until([] { return !HttpShopModel::getInstance().goodsList().empty(); }));
    market.sellValuables();
    market.shoot("mall");
    const HttpGoodsStruct pack = HttpShopModel::getInstance().goodsList().front();
    const u32 before = ItemTool::getItemNum(pack.templetId);
    // One tap on add makes the count 2. The double tap on confirm has to buy just once: from 5
    // packs the player gets to 7, where two purchases would give 9.
    run.tap("btnAdd");
    run.doubleTap(Drive::middleOf(*run.find("btnConfirm")));
    ASSERT_TRUE(run.until([] { return isOpen(WindowId::USE_BUY_ITEM_ASK); }));
    run.step(500);
    EXPECT_EQ(ItemTool::getItemNum(pack.templetId), before + 2);
    market.shoot("use");
    Market::close(WindowId::USE_BUY_ITEM_ASK);
    // The packs from before are taken away too, so that the mall's count must follow down to 0
    // while its window is open.
    ASSERT_TRUE(market.stores().take({.items = {{pack.templetId, i32(before) + 2}}}));
    ASSERT_TRUE(run.until([&] { return ItemTool::getItemNum(pack.templetId) == 0; }));
    EXPECT_EQ(run.text("lblHaveNum"), "0");
    Market::close(WindowId::UI_DIAMOND_MALL);

    Market::open(WindowId::QUICK_BUY_ITEM, BuyMeterialStruct{ItemTool::TANK_EXP_ITEM_3_ID, 3});
    // The label may be missing at first and then empty, so both are waited for before the picture
    // is taken.
    ASSERT_TRUE(
        run.until([&] { return run.find<Label>("lblName") && !run.find<Label>("lblName")->text().empty(); }));
    market.shoot("quick-buy");
    const u32 books = ItemTool::getItemNum(ItemTool::TANK_EXP_ITEM_3_ID);
    run.tap("btnConfirm");
    ASSERT_TRUE(run.until([&] { return ItemTool::getItemNum(ItemTool::TANK_EXP_ITEM_3_ID) == books + 3; }));
    EXPECT_FALSE(isOpen(WindowId::QUICK_BUY_ITEM));
}

/// It stands there for VIP 10. Then a chest holds nothing but a tank.
void visitVipChest(Market& market) {
    constexpr u32 ENOUGH = 260'000;
    GameRun& run = market.run;
    PracticePlayer* player = run.server.findPlayer("rich");
    run.setVipPoints(*player, ENOUGH);
    // The chest view is closed and asked for again after the points have changed, so that it opens
    // with the new VIP level.
    Market::close(WindowId::UI_CHEST);
    run.step(300);
    Send::sendMessage(MsgType::OPEN_CHEST_VIEW);
    market.shoot("chests-vip");
    run.tap(*run.find("soleChest")->find("btnSingleBuy"));
    ASSERT_TRUE(run.until([] { return isOpen(WindowId::UI_CHEST_RESULT); }));
    EXPECT_EQ(market.takeOut(4), 0);
    market.shoot("chest-vip");
    Market::close(WindowId::UI_CHEST_RESULT);

    // The messages below come without a request, so the client has to be told by hand which chest
    // was opened.
    ChestModel::getInstance().setLastOpenChest(CHEST_TYPE::CHEST_CASH);
    const auto* tank = ItemTempletData::getTempletList(ITEM_TYPE::ITEM_T_TANK).back();
    // The tank is announced before the result that contains it. One thing comes out and one tank
    // window is closed on the way, so takeOut(1) gives 1.
    player->tell(NotifyGiveTank{
        .m_bType = NotifyGiveTank::TANK_CHEST, .m_nTankId = u32(tank->iReuseA), .m_nItemId = tank->nItemId});
    player->tell(NotifyChestResult{.m_result = {{tank->nItemId, 1}}});
    EXPECT_EQ(market.takeOut(1), 1);
    market.shoot("chest-tank");
    Market::close(WindowId::UI_CHEST_RESULT);
}

// Opens a free chest, then the diamond chest after a refused try, then the VIP one, and ends
// without diamonds. The order matters: the diamond chest must still be locked when it is first
// looked at.
void visitChests(Market& market) {
    GameRun& run = market.run;
    Send::sendMessage(MsgType::OPEN_CHEST_VIEW);
    // A price above 0 is the sign that the chest settings have come from the server.
    ASSERT_TRUE(run.until([] { return ChestModel::getInstance().cash().config.nBatchPrice > 0; }));
    run.step(2500);  // the tip of the last purchase goes
    market.shoot("chests");

    // One for free, then ten for diamonds, with a tank among them.
    const i32 gold = CharModel::getInstance().gold;
    market.openChest(CHEST_TYPE::CHEST_GOLD, false);
    EXPECT_EQ(CharModel::getInstance().gold, gold);
    run.step(1000);
    run.picture("shop-" + market.language + "-chest-opens");
    // The one thing may be a tank or not, so the number of tank windows isn't checked.
    market.takeOut(1);
    Market::close(WindowId::UI_CHEST_RESULT);

    // The diamond chest is for those who have won their first battle.
    EXPECT_FALSE(ChestTool::isCashChestOpen());
    // The record of a passed map is told to the client, which unlocks the chest without a battle
    // being fought.
    const auto* first = CityTempleteData::getTempletByInfo(CITY_TYPE::CITY_TRUNK, 1, 1);
    const auto player = run.server.findPlayer("rich");
    player->tell(UpdateCityInfo{.m_infoVec = {player->part<StageRecords>().pass(first->nMapId, 3)}});
    ASSERT_TRUE(run.until(&ChestTool::isCashChestOpen));
    // The server knows of less diamonds than the client: nothing is opened, and the next try counts.
    const i32 cash = CharModel::getInstance().cash;
    // The balance is changed in place and without a message, so the client goes on believing in
    // its old amount. addMoney() wouldn't do here, because the client learns of what it changes.
    i32& balance = player->part<Commander>().currency.m_iCash;
    balance = 0;
    Send::sendMessage(MsgType::CHEST_OPEN_BATCH, u32(CHEST_TYPE::CHEST_CASH));
    ASSERT_TRUE(run.untilShown("txtContent"));
    EXPECT_EQ(run.text("txtContent"), GameText::TIP_106);
    run.step(300);
    run.tap("btnConfirm");
    balance = cash;
    const std::size_t tanks = TankInstanceModel::getInstance().getTankList().size();
    market.openChest(CHEST_TYPE::CHEST_CASH, true);
    run.step(400);
    // Who taps on skips the opening; the button to open another one appears right there.
    run.doubleTap(Drive::middleOf(
        *CWindowManager::getInstance().getWindow(WindowId::UI_CHEST_RESULT)->find("btnConfirm")));
    EXPECT_GT(market.takeOut(10), 0);
    EXPECT_GT(TankInstanceModel::getInstance().getTankList().size(), tanks);
    // One batch price is gone, though two requests were sent and the confirm button was tapped
    // twice: from 9000 with a price of 2500, 6500 must be left.
    EXPECT_EQ(CharModel::getInstance().cash, cash - i32(ChestModel::getInstance().cash().config.nBatchPrice));
    market.shoot("chest-ten");
    Market::close(WindowId::UI_CHEST_RESULT);

    visitVipChest(market);

    // Too poor for the next one: nothing is asked for.
    market.stores().addMoney(COIN_TYPE::COIN_CASH, -CharModel::getInstance().cash, COIN_OPERATE::CO_NONE);
    ASSERT_TRUE(run.until([] { return CharModel::getInstance().cash == 0; }));
    Send::sendMessage(MsgType::CHEST_OPEN_BATCH, u32(CHEST_TYPE::CHEST_CASH));
    // When nothing is to happen there is no event to wait for, so a full second passes instead.
    run.step(1000);
    EXPECT_FALSE(isOpen(WindowId::UI_CHEST_RESULT));
    market.shoot("too-poor");
}

// An ASSERT inside a visit ends that visit and not the whole test, so failures are asked for in
// between. Going on would mean tapping in windows that aren't there.
void goShopping(const GameRun::Options& options) {
    Market market(options);
    ASSERT_TRUE(market.run.goHomeAs("rich"));
    market.run.step(500);
    visitStores(market);
    if (!testing::Test::HasFailure()) buyWhatCanNotBeHad(market);
    if (!testing::Test::HasFailure()) visitMall(market);
    if (!testing::Test::HasFailure()) visitChests(market);
}

TEST(ShopTest, InChinese) {
    goShopping({});
}

TEST(ShopTest, InVietnameseOnASmallWindow) {
    goShopping({.language = "vi_VN", .width = 960, .height = 540});
}

/// The mall may be broken, late or silent: nothing stays in the way, and the next visit shows its goods.
TEST(ShopTest, AMallThatDoesNotAnswerKeepsNobodyWaiting) {
    Market market({});
    GameRun& run = market.run;
    ASSERT_TRUE(run.goHomeAs("rich"));
    // The waiting frame has to show at once, before any further step of the run.
    const auto enter = [&] {
        Market::open(WindowId::UI_DIAMOND_MALL);
        EXPECT_TRUE(run.shows("WaittingFrame"));
    };
    // Leaving proves that the mall can be used again: the waiting frame goes, and the back button
    // closes the window.
    const auto leave = [&] {
        EXPECT_TRUE(run.until([&] { return !run.shows("WaittingFrame"); }));
        market.sellValuables();
        run.tap("btnBack");
        EXPECT_FALSE(isOpen(WindowId::UI_DIAMOND_MALL));
    };
    // Sets the mall's answer for the visits that follow. An empty optional is not the same as an
    // empty text: the first ends in SYS_5, the second in LOGIN_TEXT11.
    const auto answer = [&](const std::optional<std::string>& text) {
        run.server.http().serve("/goodsshopquery.php", [=](const auto&) { return text; });
    };
    // A failed visit gives its reason in a message and shows a note in place of the goods; after
    // that the mall can still be left.
    const auto findNothing = [&](const std::string& why) {
        enter();
        ASSERT_TRUE(run.untilShown("txtContent"));
        EXPECT_EQ(run.text("txtContent"), why);
        EXPECT_EQ(run.text("lstGoods"), GameText::SHOP_NONE);
        run.step(300);
        run.tap("btnConfirm");
        market.sellValuables();
        market.shoot("mall-empty");
        leave();
    };
    for (const char* broken : {"", "<shop"}) {
        answer(broken);
        findNothing(GameText::LOGIN_TEXT11);
    }
    answer({});
    findNothing(GameText::SYS_5);
    // Well-formed XML this time, but the amount is no number and the goods have no attributes.
    // Only the end of the waiting is checked.
    answer("<shop amount='many'><goods/></shop>");
    enter();
    leave();

    // The query now goes to a local port where nothing is set up to answer. The peer is static, so
    // it outlives the lambda and keeps its port. The old address is kept for the last part.
    const std::string address = std::exchange(GameDefine::queryUrl, [] {
        static const TcpPeer silent;
        return fmt::format("http://127.0.0.1:{}", silent.port());
    }());
    enter();
    // Just past the patience of the waiting frame, which has to give up by itself.
    run.step(Waiting::PATIENCE + 500);
    EXPECT_FALSE(run.shows("WaittingFrame"));
    market.shoot("mall-silent");
    run.tap("btnConfirm");
    run.step(300);
    leave();
    enter();
    Market::close(WindowId::UI_DIAMOND_MALL);  // as when the link is lost
    EXPECT_FALSE(run.shows("WaittingFrame"));

    // What costs more than any number of diamonds isn't sold.
    GameDefine::queryUrl = address;
    const u32 pack = ItemTempletData::getTempletList(ITEM_TYPE::ITEM_T_PRESENT).front()->nItemId;
    answer(fmt::format(
        "<shop amount='1'><goods goods_id='{0}' template_oid='{0}' coin_type='{1}' price1='3000000'/></shop>",
        pack, COIN_TYPE::COIN_CASH));
    const CharModel& character = CharModel::getInstance();
    // Close to the top of a signed 32-bit number, which ends at 2,147,483,647. Only the difference
    // is added, so the purse holds exactly this much.
    constexpr i32 MOST = 2'000'000'000;
    market.stores().addMoney(COIN_TYPE::COIN_CASH, MOST - character.cash, COIN_OPERATE::CO_NONE);
    enter();
    ASSERT_TRUE(run.until([&] { return character.cash == MOST && !run.shows("WaittingFrame"); }));
    market.sellValuables();
    // 998 and one more make 999, and 999 times 3,000,000 is 2,997,000,000. That is more than a
    // signed 32-bit number holds; wrapped around it would be -1,297,967,296 and look affordable.
    run.find<CountStepper>("stpCount")->setCount(998);
    run.tap("btnAdd");
    EXPECT_EQ(run.text("cvsPrice"), "2997000000");
    const u32 owned = ItemTool::getItemNum(pack);
    run.tap("btnConfirm");
    // The refusal is expected right after the tap, with no wait for an answer in between.
    EXPECT_EQ(run.text("txtContent"), GameText::TIP_392);
    market.shoot("mall-too-dear");
    EXPECT_EQ(character.cash, MOST);
    EXPECT_EQ(ItemTool::getItemNum(pack), owned);
}

TEST(ShopTest, WhatTheMallAnswersIsReadWithCare) {
    // Each call parses one element into a new struct, so nothing carries over from one text to the
    // next.
    const auto goods = [](const char* xml) {
        pugi::xml_document document;
        EXPECT_TRUE(document.load_string(xml));
        HttpGoodsStruct read;
        read.fillGoodStruct(document.document_element());
        return read;
    };
    // Odd values in one element. A negative id wraps to the highest unsigned value, a fraction is
    // cut off, and letters or a number far out of range give 0. A flag is set by "1", so "true"
    // leaves it unset.
    const HttpGoodsStruct odd = goods(R"(<g goods_id="-1" price1="12.9" is_hot="true" is_new="1" count_1="x"
                                            coin_type="1e300" can_use_gift="0"/>)");
    EXPECT_EQ(odd.goodsId, 4294967295U);
    EXPECT_EQ(odd.price1, 12);
    EXPECT_FALSE(odd.isHot);
    EXPECT_TRUE(odd.isNew);
    EXPECT_EQ(odd.count1, 0U);
    EXPECT_EQ(odd.coinType, 0);
    // The attribute is turned around: can_use_gift="0" makes the goods cash only, while a missing
    // attribute doesn't.
    EXPECT_TRUE(odd.isCashOnly);
    EXPECT_FALSE(goods("<g/>").isCashOnly);
    // The reduced price counts only with is_agio="1": 80 in the first case, the full 100 in the
    // second.
    EXPECT_EQ(ShopTool::getSinglePrice(goods(R"(<g price1="100" agio_price1="80" is_agio="1"/>)")), 80);
    EXPECT_EQ(ShopTool::getSinglePrice(goods(R"(<g price1="100" agio_price1="80" is_agio="0"/>)")), 100);
}

TEST(ShopTest, WhatASoldMaskMeans) {
    ShopModel& model = ShopModel::getInstance();
    // Read from the lowest bit, 0b101 marks goods 0 and 2 as sold.
    NotifyStoreMerchandise store{.m_storeType = 1, .m_soldStatus = 0b101};
    // Forty goods are more than the mask covers. Because bit 0 is set, an index that wrapped from
    // 32 to 0 would show up as a sold item.
    store.m_storeGoods.resize(40, {.m_nItemId = 1, .m_nQuantity = 2, .m_nPrice = 3, .m_nCurrency = 1});
    model.setGoodsInfo(store);
    EXPECT_TRUE(model.goodsList()[0].m_isSold);
    EXPECT_FALSE(model.goodsList()[1].m_isSold);
    EXPECT_TRUE(model.goodsList()[2].m_isSold);
    EXPECT_FALSE(model.goodsList()[32].m_isSold);  // the mask ends before it

    // The goods change while the player still looks at an old one.
    const GoodsStruct looked = model.goodsList()[1];
    EXPECT_TRUE(model.isStillOffered(looked));
    // Only the price changes, from 3 to 300, and that is enough for the old copy to be out of
    // date. Otherwise the player could pay a price never shown.
    store.m_storeGoods[1].m_nPrice = 300;
    model.setGoodsInfo(store);
    EXPECT_FALSE(model.isStillOffered(looked));
}

TEST(ShopTest, WhenOtherGoodsCome) {
    constexpr u32 NOW = 1'000'000;
    ServerTimeManager::getInstance().setServerUtcSecond(NOW);
    ShopModel& model = ShopModel::getInstance();
    const struct {
        // Both are server seconds: when the goods change, and when they were asked for.
        u32 next, askedAt;
        // Empty when the given change lies before the question.
        std::optional<i64> left;
        bool isOffered;
    } CASES[] = {
        {NOW + 100, NOW, 101, true},
        {NOW + 1, NOW, 2, false},  // they lie there before the money does
        {NOW, NOW, 1, false},
        {NOW - 1, NOW - 3, 1, false},
        {NOW - 3, NOW, std::nullopt, true},  // says nothing
        {0, NOW, std::nullopt, true},
    };
    // One second is added to the difference, and the result is at least 1: a change 100 seconds
    // ahead gives 101, and one that passed a second ago gives 1. In the rows with 2 seconds or
    // fewer left the goods are no longer offered. Without a known change they stay on offer.
    for (const auto& [next, askedAt, left, isOffered] : CASES) {
        model.setGoodsInfo({.m_nextRefresh = next, .m_storeGoods = {{.m_nItemId = 1}}}, askedAt);
        EXPECT_EQ(model.secondsToNextGoods(), left) << next - NOW;
        EXPECT_EQ(model.isStillOffered(model.goodsList()[0]), isOffered) << next - NOW;
    }
}

/// The client's second can be ahead of the server's, or late.
TEST(ShopTest, AStoreThatIsOpenSellsTheNewGoodsToo) {
    // The clock counts in milliseconds. BEFORE has to leave room for the opening at the longest
    // delay: 3500 ms of waiting and 600 ms for the offers fit into 8 s.
    constexpr i64 SECOND = 1000, SIX_HOURS = 6 * 3600 * SECOND, BEFORE = 8 * SECOND;
    Market market({});
    GameRun& run = market.run;
    ASSERT_TRUE(run.goHomeAs("rich"));
    const ShopModel& model = ShopModel::getInstance();
    for (const auto& [delay, ahead] : {std::pair{20, 1}, {20, -1}, {1500, 0}}) {
        SCOPED_TRACE(fmt::format("{} ms, {} s ahead", delay, ahead));
        run.server.options().delay = delay;
        // Sets the clock 8 s before the next multiple of six hours. A date of 50,000,000 ms
        // divides to 2, so the border is 3 * 21,600,000 = 64,800,000 and the clock starts at
        // 64,792,000.
        clock().setDate((clock().date() / SIX_HOURS + 1) * SIX_HOURS - BEFORE);
        ServerTimeManager::getInstance().setServerUtcSecond(u32(clock().date() / SECOND + ahead));
        Market::open(WindowId::UI_SHOP, STORE_TYPE::STORE_PUBLIC);
        run.step(2 * delay + 500);
        market.sellValuables();
        const u32 change = model.nextUpdate();
        // Runs past the border while the store stays open, with time left for a late answer.
        run.step(BEFORE + 2 * delay + 3 * SECOND);
        // A later time for the next change shows that the new goods have come. Without it the
        // purchase below would only try the old ones.
        ASSERT_GT(model.nextUpdate(), change);
        run.tap("frmItem1");
        run.step(500);
        run.tap(*CWindowManager::getInstance().getWindow(WindowId::UI_BUY_ITEM)->find("btnConfirm"));
        run.step(4 * delay + SECOND);
        EXPECT_TRUE(model.goodsList()[1].m_isSold);
        Market::close(WindowId::UI_SHOP);
        run.step(3 * SECOND);
    }
}

TEST(ShopTest, AStoreIsntClosedByTheGoodsOfAnother) {
    Market market({});
    GameRun& run = market.run;
    ASSERT_TRUE(run.goHomeAs("rich"));
    // With openings 400 ms apart the third comes at 800 ms, while answers delayed by 1500 ms are
    // still on their way. Goods of the second store can so arrive when the public one is awaited
    // again.
    run.server.options().delay = 1500;
    for (const i32 store :
         {STORE_TYPE::STORE_PUBLIC, STORE_TYPE::STORE_GOLDENVIP, STORE_TYPE::STORE_PUBLIC}) {
        Market::open(WindowId::UI_SHOP, store);
        run.step(400);
    }
    run.step(4000);
    ASSERT_TRUE(isOpen(WindowId::UI_SHOP));
    EXPECT_FALSE(run.shows("biLoading"));
    EXPECT_EQ(ShopModel::getInstance().goodsList().at(0).m_storeType, u32(STORE_TYPE::STORE_PUBLIC));
}

TEST(ShopTest, WhereThingsFromAChestLie) {
    // Points become pairs, which can be compared and printed by the test.
    const auto place = [](u32 chest, std::size_t index, std::size_t count) {
        const Point at = ChestResultView::placeOf(chest, index, count);
        return std::pair(at.x, at.y);
    };
    using namespace CHEST_TYPE;
    // Neighbours lie 300 apart. In a row of five the first is at 276 and the fifth at 276 + 4 *
    // 300 = 1476. Two rows lie at 205 and 555, a single one in between at 405.
    EXPECT_EQ(place(CHEST_GOLD, 0, 1), std::pair(876.0, 405.0));
    EXPECT_EQ(place(CHEST_GOLD, 4, 10), std::pair(1476.0, 205.0));
    EXPECT_EQ(place(CHEST_GOLD, 5, 10), std::pair(276.0, 555.0));
    EXPECT_EQ(place(CHEST_CASH, 5, 11), std::pair(1776.0, 205.0));  // the longer row is the first one
    // Four things start half a place further right than five, at 426 instead of 276. Five still
    // fit into one row here.
    EXPECT_EQ(place(CHEST_SOLE, 0, 4), std::pair(426.0, 405.0));
    EXPECT_EQ(place(CHEST_SOLE, 4, 5), std::pair(1476.0, 405.0));
}

}  // namespace
}  // namespace kv
