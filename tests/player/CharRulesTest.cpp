/*
 * Checks the rules for prices, ranks, VIP levels, items and purchases at their boundaries. The
 * tool functions work from table rows put in by loadRows and from the state of the character and
 * item models, so each test fills these before it asks. Results come back as return values, as
 * messages collected by Heard, as opened windows, or as requests that FakeLink has caught. Several
 * tests ask before loading rows to pin down the answer for an empty table.
 */
#include <gtest/gtest.h>

#include "core/CWindowManager.h"
#include "core/LoadRows.h"
#include "core/MessageBoxes.h"
#include "core/Send.h"
#include "core/ServerTimeManager.h"
#include "player/CharModel.h"
#include "player/CharTool.h"
#include "player/CharWatch.h"
#include "player/Heard.h"
#include "player/ItemTool.h"
#include "player/SkillTool.h"
#include "player/VipTool.h"
#include "player/tables/ItemTables.h"
#include "player/tables/LevelTables.h"
#include "player/tables/StageRewardData.h"
#include "protocol/EconomyCodes.h"
#include "support/FakeLink.h"
#include "support/WatchedWindow.h"

namespace kv {
namespace {

// The price climbs in steps: 50 up to the third purchase, 100 after three, 200 after seven. In the
// rows with VIP 3 and discounted 5, it is 100 after four and 200 after five. Very large counts
// stop at 4294967295, the top of u32, where further growth would wrap to a low price. The count of
// 2000000000 shows that the way there does not overflow either.
TEST(CharRules, StaminaGetsDearerAndNeverWrapsRound) {
    const struct {
        i32 bought;
        u32 vipLevel, discounted, price;
    } CASES[] = {{0, 0, 0, 50},  {2, 0, 0, 50},  {3, 0, 0, 100},          {7, 0, 0, 200},
                 {4, 3, 5, 100}, {5, 3, 5, 200}, {500, 0, 0, 4294967295}, {2000000000, 3, 5, 4294967295}};
    for (const auto& [bought, vipLevel, discounted, price] : CASES)
        EXPECT_EQ(CharTool::getThewPrice(bought, vipLevel, discounted), price) << bought;
}

TEST(CharRules, BalancesCoverWhatTheyReach) {
    character().cash = 5;
    character().gold = -3;
    character().crystal = 9;
    EXPECT_TRUE(CharTool::checkCurrencyEnough(COIN_TYPE::COIN_CASH, 5));
    EXPECT_FALSE(CharTool::checkCurrencyEnough(COIN_TYPE::COIN_CASH, 6));
    // The sign has to be looked at before any unsigned comparison: -3 read as u32 would be
    // 4294967293 and would cover every ordinary price.
    EXPECT_FALSE(CharTool::checkCurrencyEnough(COIN_TYPE::COIN_GOLDEN, 0)) << "a debt covers nothing";
    EXPECT_TRUE(CharTool::checkCurrencyEnough(COIN_TYPE::COIN_CRYSTAL, 9));
    EXPECT_FALSE(CharTool::checkCurrencyEnough(COIN_TYPE::COIN_NONE, 0));

    Send bus;
    Heard heard;
    heard.listenTo(bus, MsgType::OPEN_MONEY_NOT_ENOUGH_VIEW, MsgType::OPEN_GOLDEN_NOT_ENOUGH_VIEW,
                   MsgType::SHOW_SYSTEM_TIP_ON_UI);
    // Heard writes a message's number and then its text. Coins 1 and 2 each open their own window,
    // 74 and 75; coin 4 has none and gets the tip, number 5.
    for (const u32 coin : {1u, 2u, 4u})
        CharTool::dealCashNotEnough(coin);
    EXPECT_EQ(heard.take(), "74, 75, 5 余额不足，不能购买");
}

TEST(CharRules, PowerGivesTheRankAndItsPictures) {
    EXPECT_EQ(CharTool::getMilRankByPower(1000), 1u) << "no table yet";
    loadRows<CharPowerLevelData>(
        "<r><nLv>1</nLv><szName>列兵</szName><nPower>100</nPower></r>"
        "<r><nLv>2</nLv><nPower>300</nPower></r>");
    // nPower is the power at which a rank is left behind, not where it begins: 99 is still rank 1,
    // and 100 is rank 2. From 300 on the result is 3, one past the last row, so getMilRankPower
    // has no entry for it and returns -1.
    const std::pair<u32, u32> RANKS[] = {{0, 1}, {99, 1}, {100, 2}, {300, 3}, {4294967295, 3}};
    for (const auto& [power, rank] : RANKS)
        EXPECT_EQ(CharTool::getMilRankByPower(power), rank) << power;
    EXPECT_EQ(CharTool::getMilRankPower(2), 300);
    EXPECT_EQ(CharTool::getMilRankPower(3), -1);
    EXPECT_EQ(CharTool::getMilRankName(1), "列兵");
    EXPECT_TRUE(CharTool::isMaxMilRankLevel(2));
    EXPECT_FALSE(CharTool::isMaxMilRankLevel(1));

    // Rank 0 borrows the picture of rank 1. Beyond the last picture, 20 for ranks and 30 for
    // levels, the path is empty. Level numbers are padded to three digits.
    EXPECT_EQ(CharTool::getMilRankImagePath(0), CharTool::getMilRankImagePath(1));
    EXPECT_TRUE(CharTool::getMilRankImagePath(20).ends_with("mil_20.png"));
    EXPECT_EQ(CharTool::getMilRankImagePath(21), "");
    EXPECT_TRUE(CharTool::getLevelImagePath(30, true).ends_with("level030s.png"));
    EXPECT_EQ(CharTool::getLevelImagePath(31), "");
    // Each pair sits at an edge: the second backdrop covers ranks 10 to 13.
    const std::pair<u32, std::string> BACKDROPS[] = {
        {9, "charpower.png"}, {10, "charpower2.png"}, {13, "charpower2.png"}, {14, "charpower3.png"}};
    for (const auto& [rank, picture] : BACKDROPS)
        EXPECT_TRUE(CharTool::getPowerBackgroundImg(rank).ends_with("/" + picture)) << rank;
}

TEST(CharRules, APowerChangeThatWasHeldBackIsShownOnce) {
    Send bus;
    Heard heard;
    heard.listenTo(bus, MsgType::SHOW_MILEXP_CHANGE_MOVIE);
    character().storeMilExpMovieData(300);
    CharTool::checkIsNeedShowMilExpMovie();
    // The first call sends message 91 and uses up the stored power, so the second finds nothing to
    // show.
    CharTool::checkIsNeedShowMilExpMovie();
    EXPECT_EQ(heard.take(), "91");
}

TEST(CharRules, AnotherPlayersGarageIsReadHoweverNumbersAreWritten) {
    const auto info = CharWatchInfoStruct::fillData(
        R"({"char_name":"甲\n\u202e乙","char_uuid":"u","char_tank":[{"tank_uuid":"t","tank_id":"7","level":3.9,"star":null},5]})");
    ASSERT_TRUE(info);
    EXPECT_EQ(info->charName, "甲  乙") << "other people's words stay on their line";
    ASSERT_EQ(info->charTank.size(), 1u);
    EXPECT_EQ(info->charTank[0].tankId, 7);
    EXPECT_EQ(info->charTank[0].tankLevel, 3);
    EXPECT_EQ(info->charTank[0].tankStar, 0);
    EXPECT_TRUE(CharWatchInfoStruct::fillData("{}")->charTank.empty());
    // Only a JSON object counts as an answer. 404 parses as a number and is still refused, whereas
    // {} gives a garage without tanks.
    for (const char* answer : {"", "[]", "{", "404"})
        EXPECT_FALSE(CharWatchInfoStruct::fillData(answer)) << answer;
}

TEST(VipRules, TheHighestLevelThatIsReachedCounts) {
    EXPECT_EQ(VipTool::getVipLevelByPoint(1000), 0u);
    EXPECT_TRUE(VipTool::isMaxVipLevel(0));
    // Level 2 deliberately needs fewer points than level 1. With 60 points level 1 is missed but
    // level 2 is reached, so the search must not stop at the first row that is too dear. With 199
    // both are reached and the higher one counts.
    loadRows<VipData>(
        "<r><nId>1</nId><nPoint>100</nPoint></r><r><nId>2</nId><nPoint>50</nPoint></r>"
        "<r><nId>3</nId><nPoint>200</nPoint></r>");
    const std::pair<u32, u32> LEVELS[] = {{49, 0}, {60, 2}, {199, 2}, {200, 3}};
    for (const auto& [points, level] : LEVELS)
        EXPECT_EQ(VipTool::getVipLevelByPoint(points), level) << points;
    EXPECT_EQ(VipTool::getVipLevelPoint(4), -1);
    EXPECT_FALSE(VipTool::isMaxVipLevel(2));
}

TEST(VipRules, DiamondStoresOpenForAnHourOrForGood) {
    constexpr i32 FRIDAY = 5, SATURDAY = 6;
    const struct {
        i32 weekday, hour;
        u32 vipLevel;
        bool isBought, isOpen, isVipOpen;
    } CASES[] = {
        {SATURDAY, 18, 0, false, true, false}, {SATURDAY, 19, 0, false, false, false},
        {FRIDAY, 18, 0, true, false, false},   {FRIDAY, 18, 8, false, false, false},
        {FRIDAY, 18, 8, true, true, false},    {SATURDAY, 18, 7, true, true, false},
        {SATURDAY, 18, 9, false, true, true},  {FRIDAY, 9, 9, true, true, false},
        {FRIDAY, 9, 10, true, true, true},     {FRIDAY, 9, 10, false, false, false},
    };
    for (const auto& [weekday, hour, vipLevel, isBought, isOpen, isVipOpen] : CASES) {
        EXPECT_EQ(VipTool::checkTimeOfDiamondshopOpenState(weekday, hour, vipLevel, isBought), isOpen)
            << weekday << " " << hour << " " << vipLevel;
        EXPECT_EQ(VipTool::checkTimeOfVIPDiamondshopOpenState(weekday, hour, vipLevel, isBought), isVipOpen)
            << weekday << " " << hour << " " << vipLevel;
    }
}

TEST(VipRules, TheMonthCardCountsDaysThatHaveBegun) {
    ServerTimeManager::getInstance().setServerUtcSecond(1'000'000);
    // Seconds left are rounded up to days of 86,400: exactly 86,400 left is one day, one second
    // more is two. An end that has passed gives 0, where an unsigned subtraction would wrap.
    const std::pair<u32, u32> CASES[] = {
        {0, 0}, {999'999, 0}, {1'000'001, 1}, {1'086'400, 1}, {1'086'401, 2}};
    for (const auto& [end, days] : CASES) {
        character().cashbackTime = end;
        EXPECT_EQ(VipTool::getMonthCardLeftDay(), days) << end;
    }
}

struct ItemRules : testing::Test {
    ItemRules() {
        loadRows<ItemTempletData>(
            "<r><nItemId>1</nItemId><nType>44</nType><nContType>1</nContType></r>"
            "<r><nItemId>2</nItemId><nType>46</nType><nContType>2</nContType></r>"
            "<r><nItemId>3</nItemId><nType>29</nType><nContType>6</nContType><iReuseB>77</iReuseB></r>");
    }
    // The uuid is made from the place, so container 1, slot 60 becomes "1060", which the getSlot
    // checks rely on.
    void own(i32 container, i32 slot, u32 templateId, i32 count) {
        model.setItem(container, slot,
                      {.m_itemUuid = std::to_string(container * 1000 + slot),
                       .m_templateId = templateId,
                       .m_count = count});
    }
    PackageItemModel& model = PackageItemModel::getInstance();
};

TEST_F(ItemRules, WhatIsWornDoesNotCount) {
    // Slot 3 of container 1 is worn, slots 50 and 60 are not. Template 1 therefore counts 2 + 4 =
    // 6, the first instance found is the one in slot 50, and getSlot gives -1 for "1003". The 8 in
    // container 3 are counted by getMeterialItemNum alone.
    own(1, 3, 1, 1);
    own(1, 50, 1, 2);
    own(1, 60, 1, 4);
    own(2, 0, 2, 5);
    own(3, 0, 1, 8);
    EXPECT_EQ(ItemTool::getItemNum(1), 6u);
    EXPECT_EQ(ItemTool::getItemNum(2), 5u);
    EXPECT_EQ(ItemTool::getItemNum(3), 0u) << "skins are not counted";
    EXPECT_EQ(ItemTool::getItemNum(99), 0u);
    EXPECT_EQ(ItemTool::getMeterialItemNum(1), 8u);
    EXPECT_EQ(ItemTool::getFirstItemInstanceById(1, 1)->m_count, 2);
    EXPECT_EQ(ItemTool::getSlot(1, "1060"), 60);
    EXPECT_EQ(ItemTool::getSlot(1, "1003"), -1);
    EXPECT_EQ(ItemTool::getSlot(9, "1003"), -1);
    EXPECT_TRUE(ItemTool::getItemListWithoutNull(4).empty());
    EXPECT_EQ(ItemTool::getItemByItemType(model.getGroceryItemList(), 46).size(), 1u);
    EXPECT_EQ(ItemTool::getItemListNoInTypeList({44}).size(), 1u);

    // Emptying container 2 removes the only item whose type is not 44.
    model.initItems(2, {}, {});
    EXPECT_TRUE(ItemTool::getItemListNoInTypeList({44}).empty()) << "what lies nowhere is not offered";
}

TEST_F(ItemRules, RecipesCanBeUsedAsOftenAsEverythingLasts) {
    own(1, 50, 1, 7);
    character().gold = 95;
    character().cash = 1000;
    ConvertTemplet recipe;
    recipe.nCoinType = COIN_TYPE::COIN_GOLDEN;
    recipe.iPrice = 10;
    // The scarcest ingredient decides. Gold allows 95 / 10 = 9, and 7 items at 3 each allow 2. A
    // price of 0 must skip the division and leave the items to decide; a debt allows none.
    EXPECT_EQ(ItemTool::getMaxConvertNum(recipe), 9u);
    recipe.nItemId3 = 1;
    recipe.iCount3 = 3;
    EXPECT_EQ(ItemTool::getMaxConvertNum(recipe), 2u);
    recipe.iPrice = 0;
    EXPECT_EQ(ItemTool::getMaxConvertNum(recipe), 2u) << "free";
    recipe.iPrice = 10;
    character().gold = -50;
    EXPECT_EQ(ItemTool::getMaxConvertNum(recipe), 0u);
}

TEST_F(ItemRules, GiftPacksListWhatTheyGive) {
    // nGiveType tells how nReuseA is read: 1 an item, 2 a coin type, 3 a tank. Type 8 adds
    // nothing. The two gold rows do not add up to 150, as the second replaces the first.
    loadRows<ItemPresentData>(
        "<r><nPresentId>5</nPresentId><nGiveType>2</nGiveType><nReuseA>2</nReuseA><iCount>100</iCount></r>"
        "<r><nPresentId>5</nPresentId><nGiveType>2</nGiveType><nReuseA>2</nReuseA><iCount>50</iCount></r>"
        "<r><nPresentId>5</nPresentId><nGiveType>2</nGiveType><nReuseA>1</nReuseA><iCount>9</iCount></r>"
        "<r><nPresentId>5</nPresentId><nGiveType>1</nGiveType><nReuseA>3</nReuseA><iCount>1</"
        "iCount><iTime>7</iTime></r>"
        "<r><nPresentId>5</nPresentId><nGiveType>3</nGiveType><nReuseA>100010</nReuseA></r>"
        "<r><nPresentId>5</nPresentId><nGiveType>8</nGiveType></r>");
    const auto pack = ItemTool::getItemListByPresentId(5);
    ASSERT_TRUE(pack);
    EXPECT_EQ(pack->m_gold, 50) << "the later row counts";
    EXPECT_EQ(pack->m_cash, 0) << "diamonds are not shown";
    EXPECT_EQ(pack->m_arrItemId, std::vector<u32>{3});
    EXPECT_EQ(pack->m_arrItemTime, std::vector<i32>{7});
    EXPECT_EQ(pack->m_arrTankId, std::vector<u32>{100010});
    // The skin is found by way of the pack's item 3, whose own row in the fixture's table carries
    // 77 in iReuseB.
    EXPECT_EQ(ItemTool::getTankSkinIdInPresent(5), 77u);
    EXPECT_FALSE(ItemTool::getItemListByPresentId(6));
    EXPECT_EQ(ItemTool::getTankSkinIdInPresent(6), 0u);
}

/// What the rules ask of the server, and which windows they open.
struct Requests : testing::Test {
    Requests() { heard.listenTo(bus, MsgType::OPEN_MONEY_NOT_ENOUGH_VIEW, MsgType::SHOW_SYSTEM_TIP_ON_UI); }
    void bought(i32 limit, i32 count) {
        character().updateLimitInfo({{.m_nLimitId = static_cast<u32>(limit), .m_iCount = count}});
    }
    // Reads the latest tip, so one must have been opened before this is called.
    std::string vipTip() {
        const VipTipStruct& tip = vipTips.opened.back();
        return tip.content + " " + std::to_string(tip.vipLevel);
    }

    const WatchedWindow<void> staminaShop{WindowId::UI_BUY_THEW};
    const WatchedWindow<VipTipStruct> vipTips{WindowId::VIP_TIP};
    const WatchedWindow<ItemList> sales{WindowId::SELL_GOLD_ITEM};
    FakeLink link;
    // Declared before heard, so it is destroyed after the listener that is attached to it.
    Send bus;
    Heard heard;
};

TEST_F(Requests, StaminaIsSoldOnceADayWithoutVip) {
    loadRows<VipData>("<r><nId>1</nId><nPoint>100</nPoint></r>");
    CharTool::buyThewHandle();
    EXPECT_EQ(staminaShop.count, 1);
    // Tried with 2 as well as 1, so that the limit holds beyond the exact count. The 1 at the end
    // of the tip is the VIP level to reach.
    for (const i32 count : {1, 2}) {
        bought(LIMIT_ID_TYPE::CHAR_BUY_THEW, count);
        CharTool::buyThewHandle();
        EXPECT_EQ(vipTip(), "体力购买次数已用完，开启VIP能无限次购买哦 1");
    }
    // 100 points give level 1, which opens the shop although two purchases still stand. Opening it
    // sends nothing; reqBuyThew does.
    character().vipPoint = 100;
    CharTool::buyThewHandle();
    EXPECT_EQ(staminaShop.count, 2);
    CharTool::reqBuyThew();
    EXPECT_TRUE(link.sent<RequestBuyThew>());
}

TEST_F(Requests, SkillPointsAreOfferedAsLongAsTheVipLevelAllows) {
    // Level 0 may buy once. Level 1 names no nBuySkill, so reaching it does not help further down,
    // and there is no level 2 to recommend.
    loadRows<VipData>("<r><nId>0</nId><nBuySkill>1</nBuySkill></r><r><nId>1</nId><nPoint>100</nPoint></r>");
    std::optional<CallBackMessageStruct> asked;
    const auto kept =
        Send::getMessage(MsgType::SHOW_ASK_BOX, [&](const CallBackMessageStruct& box) { asked = box; });
    SkillTool::showBuySkillPointAsk();
    ASSERT_TRUE(asked);
    EXPECT_EQ(asked->desc, "是否花费10钻石购买10点技能点？(今日已购买0次)");
    // Cash is checked when the box is confirmed, not when it is shown: with 9 the same callback
    // opens the window for missing money, with 10 it sends the request.
    character().cash = 9;
    asked->confirmCallBack();
    EXPECT_EQ(heard.take(), "74");
    character().cash = 10;
    asked->confirmCallBack();
    EXPECT_TRUE(link.sent<RequestBuySkillPoints>());

    asked.reset();
    bought(LIMIT_ID_TYPE::CHAR_BUY_SKILL_POINT, 1);
    SkillTool::showBuySkillPointAsk();
    EXPECT_EQ(vipTip(), "VIP1解锁该功能 1");
    character().vipPoint = 100;
    SkillTool::showBuySkillPointAsk();
    EXPECT_EQ(heard.take(), "5 您的购买次数已用完") << "there is no higher level";
    EXPECT_FALSE(asked);
}

TEST_F(Requests, OnlyAWaitingRewardIsClaimed) {
    loadRows<StageRewardData>("<r><nStage>1401</nStage><nType>14</nType></r>");
    CharTool::reqGetRewardByType(14);
    // A reward that is present but lacks m_bReward is not claimed either. The empty list covers
    // both this call and the one before any reward existed.
    character().setReward({.m_nStage = 1401});
    CharTool::reqGetRewardByType(14);
    EXPECT_TRUE(link.sentTypes().empty());
    character().setReward({.m_nStage = 1401, .m_bReward = 1});
    EXPECT_TRUE(CharTool::hasFirstPayAward(*character().getReward(14)));
    CharTool::reqGetRewardByType(14);
    EXPECT_EQ(link.sent<RequestReapStageReward>()->m_nStage, 1401u);
}

TEST_F(Requests, ItemsAreUsedOnATankOnlyWhereTheyAreMadeForIt) {
    loadRows<ItemTempletData>(
        "<r><nItemId>1</nItemId><nType>25</nType><nContType>2</nContType></r>"
        "<r><nItemId>2</nItemId><nType>46</nType><nContType>2</nContType></r>");
    auto& items = PackageItemModel::getInstance();
    items.setItem(2, 4, {.m_itemUuid = "exp", .m_templateId = 1});
    items.setItem(2, 5, {.m_itemUuid = "gold", .m_templateId = 2});
    // Type 25 keeps the tank as target, type 46 has it replaced by 0, and the empty slot 6 sends
    // nothing. sent() hands out each request once, so an earlier one cannot be mistaken for a new
    // one.
    ItemTool::reqUseItem(2, 4, 1001);
    EXPECT_EQ(link.sent<RequestUseItem>()->m_target, 1001u);
    ItemTool::reqUseItem(2, 5, 1001);
    EXPECT_EQ(link.sent<RequestUseItem>()->m_target, 0u);
    ItemTool::reqUseItem(2, 6, 1001);
    EXPECT_FALSE(link.sent<RequestUseItem>());
    for (int item = 0; item < 2; ++item)
        link.tell(UpdateItemInstance());  // has been used
    ItemTool::reqUseItemInstance(items.getGrocery(5));
    EXPECT_EQ(link.sent<RequestUseItem>()->m_iSlotNo, 5);

    ConvertTemplet recipe;
    recipe.nId = 3;
    recipe.nCoinType = 2;
    recipe.iPrice = 1'000'000;
    // 1,000,000 × 5000 is 5,000,000,000, more than an i32 holds, so the amount stops at the
    // largest i32.
    ItemTool::reqConvertItem(recipe, 5000);
    EXPECT_EQ(link.sent<RequestConvertItem>()->m_coinVec[0].m_value, 2147483647) << "and not a debt";

    ItemTool::trySellGoldItem();
    ItemTool::trySellDiamondItem();
    // The two calls together open this window once, and it lists one of the two items.
    ASSERT_EQ(sales.count, 1);
    EXPECT_EQ(sales.opened[0].size(), 1u);
}

}  // namespace
}  // namespace kv
