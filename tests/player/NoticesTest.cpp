/*
 * Feeds server notices to a linked player and checks which events the models and the message bus
 * give out, in which order, and what state is left behind. The fixture subscribes one Heard to the
 * character, tank and item models and to the bus; tell() hands over the notices, settles, and
 * returns the events as one line of text. Model events appear by name and bus messages by their
 * number, followed by the payload where Heard can write it. Reading empties the record, so events
 * caused by a test's own setup have to be taken away before the next comparison. Effects that
 * leave the models are caught through the hooks of playerNeeds(), a WatchedWindow or the log.
 */
#include "core/CLog.h"
#include "core/CWindowManager.h"
#include "core/GameDefine.h"
#include "core/LoadRows.h"
#include "core/Send.h"
#include "core/ServerTimeManager.h"
#include "platform/io/Device.h"
#include "player/AwardStructs.h"
#include "player/CharTool.h"
#include "player/CharWatch.h"
#include "player/Heard.h"
#include "player/PlayerLink.h"
#include "player/PlayerNeeds.h"
#include "player/tables/ItemTables.h"
#include "player/tables/LevelTables.h"
#include "player/tables/StageRewardData.h"
#include "player/tables/TankTables.h"
#include "protocol/ChapterMessages.h"
#include "protocol/EconomyCodes.h"
#include "protocol/TankCodes.h"
#include "resources/ResourceNeeds.h"
#include "support/WatchedWindow.h"

namespace kv {
namespace {

/// What the models and the bus tell is heard in order.
struct Notices : PlayerLink {
    // An event that is not subscribed here is not written down, so an empty result from tell()
    // speaks only for the events in these lists. A test that needs more adds them with another
    // listenTo.
    Notices() {
        using Char = CharEvent;
        using Tank = TankInstanceEvent;
        using Item = PackageItemEvent;
        heard.listenTo(CharModel::getInstance(), Char::LEVEL_CHANGE, Char::LEVEL_UP, Char::EXP_CHANGE,
                       Char::CASH_CHANGE, Char::GOLD_CHANGE, Char::THEW_CHANGE, Char::VIP_POINT_CHANGE,
                       Char::FIRST_PAY_CHANGE, Char::CASHBACK_TIME_CHANGE, Char::MILITARY_RANK_CHANGE,
                       Char::MILEXP_CHANGE, Char::SKILL_POINT_UPDATE, Char::SKILL_POINT_TIME_UPDATE,
                       Char::GM_CHANGE, Char::SIGN_IN_CHANGE, Char::INVESTTIME_CHANGE,
                       Char::LIMIT_INFO_UPDATE, Char::OP_FLAG_CHANGE, Char::ACTION_FLAG_CHANGE,
                       Char::CHARGE_REWARD_INIT, Char::REWARD_CHANGE, Char::WORSHIP_DATA_UPDATE,
                       Char::WORSHIP_ATTR_UPDATE);
        heard.listenTo(TankInstanceModel::getInstance(), Tank::TANK_ADD, Tank::TANK_DELETE, Tank::EXP_UPDATE,
                       Tank::BATTLE_STATE_CHANGE);
        heard.listenTo(PackageItemModel::getInstance(), Item::EQUIP_INIT, Item::GROCERY_INIT,
                       Item::METERIAL_INIT, Item::TANK_SKIN_INIT, Item::CLOSET_UPDATE, Item::GROCERY_UPDATE,
                       Item::GROCERY_UNLOCK, Item::EQUIP_UPDATE, Item::EQUIP_UNLOCK);
        heard.listenTo(bus, MsgType::CHANGE_GAME_STATE, MsgType::REQUEST_FINISH_OLD_TRANSACTION,
                       MsgType::SHOW_SYSTEM_TIP_ON_UI, MsgType::SHOW_MILEXP_CHANGE_MOVIE,
                       MsgType::SHOW_SETTLE_ITEM_TIP, MsgType::CHEST_OPENED_TANK, MsgType::REFRESH_CHAR_RANK,
                       MsgType::NOTIFY_EQUIP_UPGRADE_SUCCESS, MsgType::NOTIFY_EQUIP_ENHANCE_RESULT);
    }

    /// What the server's messages lead to.
    std::string tell(const auto&... notice) {
        (player.tell(notice), ...);
        // Has to come before take(), so that what the notices set off is already written down when
        // it is read.
        settle();
        return heard.take();
    }

    // Send::getMessage is static, but listenTo wants an object to call it on.
    Send bus;
    // Its handlers capture its address, so it must stay where it was built.
    Heard heard;
};

TEST_F(Notices, ALoginFillsEverythingAndEndsOnTheHomeScreen) {
    loadRows<StageRewardData>("<r><nStage>1401</nStage><nType>14</nType></r>");
    u32 settings = 0;
    // The setting word goes to a hook instead of a model, so the test keeps it in a local
    // variable.
    playerNeeds().initSettingFlag = [&](u32 word) { settings = word; };

    const auto tank = [](const std::string& uuid, u32 flags) {
        return TankInstance{.m_tankUuid = uuid, .m_tpltId = 100010, .m_extFlag = flags};
    };
    // There is one tankAdd for each list, not for each tank: the first list brings two tanks and
    // still tells once.
    EXPECT_EQ(tell(NotifyTankList{.m_tankVec = {tank("a", 2), tank("b", 16)}, .m_notifyType = 1},
                   NotifyTankList{.m_tankVec = {tank("hired", 0)}, .m_notifyType = 1, .m_contType = 1}),
              "tankAdd, tankAdd");
    // The list with m_contType 1 joins the two tanks already there and does not replace them.
    EXPECT_EQ(tanks.getTankList().size(), 3u);
    EXPECT_EQ(tell(NotifyDeleteTank{.m_tankUuid = "b"}), "tankDelete");
    EXPECT_FALSE(tanks.getTank("b"));

    // The uuid is the container number, so the seven lists do not overwrite each other's items.
    const auto list = [](u32 container) {
        const std::string uuid = std::to_string(container);
        return NotifyItemList{.m_contType = container,
                              .m_slotVec = {{.m_slotNo = 0, .m_itemUuid = uuid}},
                              .m_itemVec = {{.m_itemUuid = uuid, .m_templateId = 1, .m_count = 2}},
                              .m_notifyType = 1};
    };
    // Seven lists give four events. The fixture subscribes to no init event of the closet, and
    // container 7 is unknown and ends in the log.
    EXPECT_EQ(tell(list(1), list(2), list(3), list(4), list(5), list(6), list(7)),
              "equipInit, groceryInit, meterialInit, tankSkinInit");
    EXPECT_EQ(CLog::infoList().front(), "未处理的容器类型：7 @ItemManager");
    // Container 4 is the closet, and the number behind the event is the slot.
    EXPECT_EQ(tell(UpdateItemInstance{.m_contType = 4, .m_slotNo = 3, .m_item = {.m_itemUuid = "portrait"}}),
              "closetUpdate 3");

    // Nine notices give seven events: the skill points and the stage reward tell two each, and the
    // last four notices tell none. "with it" is how Heard writes an optional payload that is
    // filled.
    EXPECT_EQ(
        tell(NotifyLimitInfo{.m_infos = {{.m_nLimitId = 101, .m_iCount = 1}}},
             NotifySkillPoints{.m_skillPoints = 7, .m_nRefreshTime = 99},
             NotifyFirstCharge{.m_nChargeCount = 1}, NotifyStageReward{.m_nStage = 1401, .m_bReward = 1},
             NotifyWorshipData{.m_notifyType = 1, .m_data = {.nPoint = 5}},
             NotifyHeroEnterCount{.m_bFreeCount = 1, .m_bDayCount = 2, .m_bBuyCount = 3},
             NotifyCityInfoInit{.m_infoVec = {{.m_mapId = 1}}}, NotifyChapterScenes(),
             NotifyPveRecordList{.m_type = 1}),
        "limitInfoUpdate, skillPointUpdate, skillPointTimeUpdate, firstPayChange, chargeRewardInit with it, "
        "rewardChange, worshipDataUpdate");
    // The entry counts raise no event that is heard here, so the field itself is checked.
    EXPECT_EQ(character.bBuyCount, 3u);

    NotifyCharData data{.m_queryUrl = "http://127.0.0.1:1"};
    data.m_charData = {.account_oid = 77, .level = 3, .milExp = 100, .setting_flag = 129, .name = "甲"};
    // The last two entries are bus messages, sent after the models have told their changes. The
    // power of 100 arrives without the 91 that a later change of power brings.
    EXPECT_EQ(tell(data),
              "levelChange 3, expChange, skillPointUpdate, gmChange, milExpChange, cashChange, 1, 122");
    EXPECT_EQ(settings, 129u);
    EXPECT_EQ(GameDefine::queryUrl, "http://127.0.0.1:1");
    EXPECT_EQ(character.charName, "甲");
}

TEST_F(Notices, TheCharacterGrowsAndEarns) {
    loadRows<CharLevelData>("<r><nLevel>10</nLevel><iNeedExp>1000</iNeedExp></r>");
    character.charOid = 77;
    // Set directly to one level below the row in the table, so the notice about level 10 is a real
    // rise.
    character.level = 9;
    character.gold = 100;
    character.setExp(5, 900);
    // Drops what the setup itself has told.
    heard.take();

    // The notice names 78 while the character is 77, so it is ignored.
    EXPECT_EQ(tell(NotifyAddLevel{.m_nChar = 78, .m_nLevel = 10, .m_type = 1}), "") << "somebody else";
    EXPECT_EQ(tell(NotifyAddLevel{.m_nChar = 77, .m_nLevel = 10, .m_type = 1}),
              "levelChange 10, levelUp, expChange");
    // A new level keeps the experience of 5, and only the amount needed changes, from 900 to the
    // 1000 of the level 10 row.
    EXPECT_EQ(character.curExp(), 5);
    EXPECT_EQ(character.upgradeExp(), 1000);
    // The amount is the new total and not an addition: 5 becomes 30, not 35. Type 3 is passed over
    // without an event, so the 40 leaves no trace.
    EXPECT_EQ(tell(NotifyCharExp{.m_nExp = 30, .m_type = 1}, NotifyCharExp{.m_nExp = 40, .m_type = 3}),
              "expChange");
    EXPECT_EQ(character.curExp(), 30);
    // Type 2 carries the military rank in the same m_nLevel field, so no levelChange is told.
    EXPECT_EQ(tell(NotifyAddLevel{.m_nChar = 77, .m_nLevel = 4, .m_type = 2}), "militaryRankChange");

    // m_iGolden is the balance after the action, not the amount that moved.
    const auto money = [](u16 flow, u16 reason, i32 gold) {
        return CharCurrencyAction{.m_flow = flow, .m_reason = reason, .m_currency = {.m_iGolden = gold}};
    };
    // The tip shows the difference: 220 now less 100 before is 120.
    EXPECT_EQ(tell(money(1, COIN_OPERATE::ITEM_SALE_GET, 220)),
              "5 出售成功！获得金币120, goldChange, cashChange");
    // Gold rises by 80 here as well, but this reason has no tip.
    EXPECT_EQ(tell(money(1, COIN_OPERATE::QUEST_AWARD, 300)), "goldChange, cashChange");
    // Flow 2 has no sale tip even with the sale reason.
    EXPECT_EQ(tell(money(2, COIN_OPERATE::ITEM_SALE_GET, 100)), "goldChange, cashChange");
    // An unknown flow is logged and tells no goldChange, yet cashChange still follows.
    EXPECT_EQ(tell(money(3, 0, 100)), "cashChange");
    EXPECT_EQ(CLog::infoList().front(), "未处理的货币流向类型：3 @CharManager");

    // The same flag sent twice is told twice; the model does not compare it with the old value.
    EXPECT_EQ(tell(NotifyVipChange{.m_nPoints = 50}, NotifyCharOpFlag{.m_nOpFlag = 256},
                   NotifyCharOpFlag{.m_nOpFlag = 256}, NotifyCashbackInfo{.m_RemainTimes = 5}),
              "vipPointChange, opFlagChange, opFlagChange, cashbackTimeChange");
}

TEST_F(Notices, EachValueHasANoticeOfItsOwn) {
    using Char = CharEvent;
    // These subscriptions come on top of those of the fixture, and both write into the same
    // record.
    heard.listenTo(character, Char::SPRAY_CHANGE, Char::CHAR_AVATAR_CHANGE, Char::FIZZ_CHANGE,
                   Char::HONORID_CHANGE, Char::TRY_TANK_CHANGE, Char::GAMBLING_COUNT_CHANGE,
                   Char::TECH_PRODUCT_NUM_UPDATE);
    EXPECT_EQ(
        tell(NotifyThew{.m_thew = 60}, NotifyFizz{.m_iFizz = 5}, NotifyUseAvatar{.m_avatarId = 57001},
             NotifyChangeSpray{.m_sprayId = 1}, NotifyHonor{.m_honorID = 2}, NotifyTryTank{.m_nTankId = 3}),
        "thewChange, fizzChange, charAvatarChange, sprayChange, honorIdChange, tryTankChange");
    // Both roulette numbers arrive under one event. A cleared stage tells chargeRewardInit with an
    // empty payload, written as "alone", and then rewardChange.
    EXPECT_EQ(tell(NotifyRouletteCount{.m_nRlteCount = 9, .m_nRlteStageCount = 4},
                   NotifyActionFlag{.m_nActionFlag = 2}, NotifyWorshipProduce{.m_nRemain = 30},
                   NotifyStageCleared{.m_nStage = 1401}),
              "gamblingCountChange, actionFlagChange, techProductNumUpdate, chargeRewardInit alone, "
              "rewardChange");
    EXPECT_EQ(character.curThew, 60);
    EXPECT_EQ(character.charAvatarId, 57001u);
    EXPECT_EQ(character.gamblingTotalCount, 9u);
    // m_nRemain of the produce notice ends up as the item count of the worship data.
    EXPECT_EQ(character.worshipData()->nItemCount, 30u);
    EXPECT_TRUE(CharTool::isUiVisible(2));
}

TEST_F(Notices, AChangeOfPowerWaitsWhileItCannotBeSeen) {
    // Type 2 carries the power, sent as text.
    const auto power = [](const char* value) {
        return NotifyUpdateCharData{.m_bType = 2, .m_upData = value};
    };
    // On the home side a change of power brings the bus message 91 after the model's own event.
    EXPECT_EQ(tell(power("300")), "milExpChange, 91");
    GameViewData::setGameState(GameState::BATTLE);
    // In battle the value still changes with each notice, but 91 is held back.
    EXPECT_EQ(tell(power("400"), power("500")), "milExpChange, milExpChange");
    // The old value stays at 300 through both changes and does not move on to 400.
    EXPECT_EQ(character.oldMilExpMovieData(), 300);

    GameViewData::setGameState(GameState::MAIN);
    clock().play(2000);
    // The tank has to exist before its update can raise a skill. The tankAdd that comes of it is
    // thrown away with take().
    tanks.initTankList({{.m_tankUuid = "a"}});
    heard.take();
    // The result is left unread on purpose: calling tell() also empties the record for the next
    // check.
    tell(UpdateTankInstance{.m_tankInst = {.m_tankUuid = "a"}, .m_opType = TANK_INST_OP_TYPE::TIOT_SKILL_UP});
    EXPECT_EQ(tell(power("600")), "milExpChange") << "a skill has just been raised";
    clock().play(1000);
    // After another 1000 on the clock the change is shown again. The text may hold a negative
    // number.
    EXPECT_EQ(tell(power("-7")), "milExpChange, 91");
    EXPECT_EQ(character.milExp, -7);

    // Three notices give two events, as type 5 is unknown and only logged.
    EXPECT_EQ(tell(NotifyUpdateCharData{.m_bType = 1, .m_upData = "65541"},
                   NotifyUpdateCharData{.m_bType = 3, .m_upData = ""}, NotifyUpdateCharData{.m_bType = 5}),
              "signInChange, investtimeChange");
    EXPECT_EQ(CLog::infoList().front(), "未定义的同步类型：5");
}

TEST_F(Notices, AnswersAreToldInTheGamesOwnWords) {
    const auto reaped = [](u32 result) { return NotifyStageReapResult{.m_nResult = result}; };
    EXPECT_EQ(tell(reaped(0), reaped(1), reaped(2), reaped(9)), "5 奖励已领取, 5 无此奖励阶段, 5 领取失败");

    // The name contains the result number, so charName shows which answer was accepted.
    const auto renamed = [](u8 result, i32 sex) {
        return NotifyRenameResult{
            .m_result = result, .m_name = "名" + std::to_string(result), .m_sexes = sex};
    };
    EXPECT_EQ(tell(renamed(1, 2)), "5 角色名已存在");
    // A refused name is not taken over, while the sex that came with the answer is.
    EXPECT_EQ(character.charName, "");
    EXPECT_EQ(character.sex, 2);
    EXPECT_EQ(tell(renamed(6, 0)), "5 改名成功");
    EXPECT_EQ(character.charName, "名6");
    // A sex of 0 changes nothing, so the 2 from the refused answer remains.
    EXPECT_EQ(character.sex, 2);
    // Result 7 renames like 6 does, but without a tip.
    EXPECT_EQ(tell(renamed(7, 0)), "");
    EXPECT_EQ(character.charName, "名7");
    EXPECT_EQ(tell(renamed(8, 0)), "5 未处理的改名失败：8");

    EXPECT_EQ(tell(NotifyWorshipChar{.m_result = 1}, NotifyWorshipChar{.m_result = 2}),
              "5 包裹已满，无法获得材料, 127, 5 只能协助排行榜前10名的玩家");
    // Type 4 adds a second event to the one that type 1 gives in the login test.
    EXPECT_EQ(tell(NotifyWorshipData{.m_notifyType = 4, .m_data = {.nHpLv = 1}}),
              "worshipDataUpdate, worshipAttrUpdate 1");
}

TEST_F(Notices, BattlesChangeTheRatingOfTheTankForPvp) {
    // Battle results are matched against this uuid.
    character.setCharUuid("u");
    tanks.initTankList({{.m_tankUuid = "a", .m_extFlag = TANK_EXT_FLAG_BIT::TEF_PVP, .m_elo = 1200}});
    heard.take();
    std::string room;
    playerNeeds().updateCharElo = [&](const std::string& uuid, u32 elo) {
        room = uuid + std::to_string(elo);
    };
    // The results of another player leave the counters alone.
    tell(UpdateBattleTechno{.m_szUuid = "other", .m_technoVec = {0, 9, 9, 9, 9, 9, 9}});
    EXPECT_EQ(character.totalGame, 0);
    tell(UpdateBattleTechno{.m_szUuid = "u", .m_technoVec = {0, 5, 3, 1, 0, 0, 1180}});
    // The games are the sum 5 + 3 + 1. The last entry of the vector is the new rating.
    EXPECT_EQ(character.totalGame, 9);
    // The new rating of 1180 against the tank's 1200 gives -20.
    EXPECT_EQ(tanks.pvpChangeElo, -20);
    EXPECT_EQ(room, "u1180");
}

TEST_F(Notices, ItemsComeMoveAndGo) {
    // Kind 3 fills a container just as kind 1 does at login, so an init event is expected.
    const auto refresh = NotifyItemList{.m_contType = 2,
                                        .m_slotVec = {{.m_slotNo = 4, .m_itemUuid = "g"}},
                                        .m_itemVec = {{.m_itemUuid = "g", .m_count = 1}},
                                        .m_notifyType = 3};
    EXPECT_EQ(tell(refresh), "groceryInit");
    // The same uuid comes again with another count, and the new record takes the place of the old.
    // The slot is released after the update has been told.
    EXPECT_EQ(
        tell(UpdateItemInstance{.m_contType = 2, .m_slotNo = 4, .m_item = {.m_itemUuid = "g", .m_count = 9}}),
        "groceryUpdate 4, groceryUnlock 4");
    EXPECT_EQ(items.getGrocery(4)->m_count, 9);
    // A swap is one update naming both slots, followed by a release for each of them. Slot 0 was
    // empty, so "g" simply moves there.
    EXPECT_EQ(tell(ItemSwapOk{.m_contType = 2, .m_slotA = 4, .m_slotB = 0}),
              "groceryUpdate 4 0, groceryUnlock 4, groceryUnlock 0");
    // Here the release comes before the update, the other way round from a change or a swap.
    EXPECT_EQ(tell(NotifyDeleteItem{.m_contType = 2, .m_slotVec = {0}, .m_itemUuidVec = {"g"}}),
              "groceryUnlock 0, groceryUpdate 0");
    EXPECT_EQ(items.getItemByUuid("g"), nullptr);

    const auto result = [](u32 type, u8 isOk) { return NotifyEquipResult{.m_type = type, .m_isOk = isOk}; };
    // The numbers cross over: a result of type 31 is told as bus message 32, and type 32 as
    // message 31. A failed 31 and the unknown type 5 tell nothing, while a failed 32 is told as
    // false.
    EXPECT_EQ(tell(result(31, 1), result(31, 0), result(32, 1), result(32, 0), result(5, 1)),
              "32, 31 true, 31 false");
}

TEST_F(Notices, AwardsGoWhereTheyAreShown) {
    std::string battle;
    playerNeeds().setBattleReward = [&](const NotifySettleAward& notice) {
        battle += std::to_string(notice.m_opType);
    };
    const auto award = [](u32 kind) { return NotifySettleAward{.m_opType = kind}; };
    // Kinds 1, 2 and 7 go to the battle hook and 9 is kept in the character. None of the five
    // raises a tip.
    EXPECT_EQ(tell(award(1), award(2), award(7), award(8), award(9)), "");
    EXPECT_EQ(battle, "127");
    EXPECT_EQ(character.gamblingReward->m_opType, 9u);
    // A kind without a place of its own, such as 99, also ends as the tip 30.
    EXPECT_EQ(tell(award(4), award(3), award(99)), "30, 30, 30");
}

TEST_F(Notices, NewTanksAreShownOneAfterAnother) {
    loadRows<TankBaseData>("<r><nTankId>5</nTankId><nStar>2</nStar></r>");
    // iReuseA ties item 1005 to tank 5, which matters for the award further down.
    loadRows<ItemTempletData>("<r><nItemId>1005</nItemId><nType>45</nType><iReuseA>5</iReuseA></r>");
    const WatchedWindow window(WindowId::GET_NEW_TANK);
    const auto give = [](u8 kind, u32 tankId, u32 drawings = 0) {
        return NotifyGiveTank{
            .m_bType = kind, .m_nTankId = tankId, .m_nTankChip = drawings, .m_iChipCount = 20};
    };
    EXPECT_EQ(tell(give(2, 5), give(9, 5), give(1, 6)), "106");
    EXPECT_TRUE(window.opened.empty()) << "a chest shows its tanks itself, and tank 6 does not exist";

    // With a drawing item given, the tank counts as turned into drawings. The number stored is the
    // m_iChipCount of 20, not the 70, which is the item.
    tell(give(5, 5, 70));
    ASSERT_EQ(window.opened.size(), 1u);
    EXPECT_EQ(window.opened[0].tankStar, 2u);
    EXPECT_EQ(items.getStoreTankDesginNum(5), 20u);

    // From here on a window is taken to be showing tank 5, so further tanks have to queue.
    playerNeeds().getShownNewTank = [] { return std::optional<u32>(5); };
    tell(give(3, 5), give(4, 8), give(3, 8), give(1, 9));
    // Tank 5 is on show already and 8 is given twice, so the queue holds 8 once and then 9, in the
    // order they came.
    EXPECT_EQ(items.arrTankIdForDisplay, (std::deque<u32>{8, 9}));

    // What the item gave is told after the tank, when the tank has become drawings.
    NotifySettleAward award{.m_opType = 3};
    // An award that lists no item has nothing to do with the tank on show and is told at once.
    EXPECT_EQ(tell(award), "30");
    award.m_info.m_addItemVec = {{.m_itemId = 1005}};
    // Item 1005 belongs to tank 5, which is on show, so the award waits in useItemNotify.
    EXPECT_EQ(tell(award), "");
    EXPECT_TRUE(items.useItemNotify);
    CWindowManager::getInstance().closeWindow(WindowId::GET_NEW_TANK);
    // The window is closed outside tell(), so whatever that tells is read here as well. One 30 is
    // heard for the closing and the repeated award together.
    EXPECT_EQ(tell(award), "30");
}

TEST_F(Notices, ATankWithoutItsResourcesForcesTheDownload) {
    const WatchedWindow window(WindowId::UI_DOWN_MAPS);
    // Names tank 7, the template of both tanks in the notice, as one that has resources.
    resourceNeeds().allTankIds = [] { return std::vector<u32>{7}; };
    device().facts.isDevelopment = false;
    const NotifyTankList notice{
        .m_tankVec = {{.m_tankUuid = "a", .m_tpltId = 7}, {.m_tankUuid = "b", .m_tpltId = 7}},
        .m_notifyType = 3};
    EXPECT_EQ(tell(notice), "") << "an unknown kind of list changes no tank";
    // Two tanks lack the same resources, but the download window opens once. The check runs
    // although the kind of list is unknown.
    ASSERT_EQ(window.opened.size(), 1u);
    EXPECT_EQ(window.opened[0], true);
}

TEST_F(Notices, HelpingSomebodyIsRewarded) {
    const WatchedWindow window(WindowId::GET_AWARD);
    // The notice carries only a result; the amount shown comes from this field.
    character.getHelpItemCount = 12;
    tell(NotifyWorshipChar{.m_result = 0});
    ASSERT_EQ(window.opened.size(), 1u);
    const GetAwardStruct& shown = window.opened[0];
    EXPECT_EQ(shown.awardList[0].m_count, 12);
    EXPECT_EQ(shown.awardDesc, "协助成功，获得以下奖励");
}

TEST_F(Notices, AnotherPlayersGarageComesOverHttp) {
    std::string asked;
    server.http().serve("/observechar.php", [&](const PracticeHttp::Fields& fields) {
        asked += fields.at("charoid") + " ";
        // An empty body stands for a player about whom nothing is known.
        return fields.at("charoid") == "empty" ? "" : R"({"char_name":"乙","char_tank":[{"tank_id":5}]})";
    });
    GameDefine::queryUrl = server.http().address("");
    std::vector<CharWatchInfoStruct> garages;
    // The returned subscription is held in a variable so that the handler stays in place during
    // the requests.
    const auto kept = Send::getMessage(MsgType::OPEN_WATCH_PLAYER_VIEW,
                                       [&](const CharWatchInfoStruct& info) { garages.push_back(info); });
    CharTool::requestWatchPlayer("empty");
    CharTool::requestWatchPlayer("u&noCache=1");
    // Waits for both requests, whichever ends first: "empty " has 6 characters and "u&noCache=1 "
    // has 12, which makes 18.
    EXPECT_TRUE(turnUntil([&] { return !garages.empty() && asked.size() >= 18; }));
    EXPECT_NE(asked.find("u&noCache=1 "), std::string::npos) << "an id is nothing but an id";
    // Two players were asked for, and the empty answer opens no view.
    ASSERT_EQ(garages.size(), 1u);
    EXPECT_EQ(garages[0].charTank[0].tankId, 5);

    // An address that is not http ends in the log, with the address in the message.
    GameDefine::queryUrl = "file:///etc";
    CharTool::requestWatchPlayer("u");
    settle();
    EXPECT_EQ(CLog::infoList().front(), "观察玩家Http请求失败： file:///etc @CharTool");
}

TEST_F(Notices, NothingIsHeardAfterRelease) {
    // Both managers have let go before the notices arrive, so neither thewChange nor tankAdd
    // follows.
    charManager->release();
    itemManager->release();
    EXPECT_EQ(tell(NotifyThew{.m_thew = 5}, NotifyTankList{.m_notifyType = 1}), "");
}

}  // namespace
}  // namespace kv
