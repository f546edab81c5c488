/*
 * Checks which events the character model sends when its values are set, and in which order.
 * Values are assigned directly or arrive in notices, Heard collects the events as text, and take()
 * hands out what has come since the last call, joined by commas. An empty string therefore proves
 * that a step was silent. The model is a singleton, while each test gets its own Heard.
 */
#include <gtest/gtest.h>

#include "core/LoadRows.h"
#include "player/CharModel.h"
#include "player/Heard.h"
#include "player/tables/LevelTables.h"
#include "player/tables/StageRewardData.h"
#include "protocol/EconomyCodes.h"

namespace kv {
namespace {

// The expectations count on a model without leftovers: a level kept from an earlier test would add
// levelUp to the first string that is compared.
struct CharModelTest : testing::Test {
    CharModel& model = CharModel::getInstance();
    Heard heard;
};

// Level and curThew speak only when the value differs, milExp at each assignment. Setting curThew
// to 0, 60 and 60 gives one event because it was 0 already; setting milExp to 250 twice gives two.
TEST_F(CharModelTest, TellsAChangeAndForSomeValuesEachSet) {
    heard.listenTo(model, CharEvent::LEVEL_CHANGE, CharEvent::LEVEL_UP, CharEvent::THEW_CHANGE,
                   CharEvent::MILEXP_CHANGE, CharEvent::ACTION_FLAG_CHANGE);
    model.level = 5;
    EXPECT_EQ(heard.take(), "levelChange 5") << "the first level is no level-up";
    model.level = 5;
    EXPECT_EQ(heard.take(), "");
    // levelUp goes with a change from a level that was already known, whichever way it goes: 0 to
    // 5 sends levelChange alone, 5 to 4 sends both.
    model.level = 4;
    EXPECT_EQ(heard.take(), "levelChange 4, levelUp");

    model.curThew = 0;
    model.curThew = 60;
    model.curThew = 60;
    EXPECT_EQ(heard.take(), "thewChange");
    model.milExp = 250;
    model.milExp = 250;
    EXPECT_EQ(heard.take(), "milExpChange, milExpChange");

    // The handler overwrites change each time, so it ends with the last step, from 1 to 3, and not
    // with 0 to 1.
    ActionFlagChange change;
    const auto kept =
        model.getMessage(CharEvent::ACTION_FLAG_CHANGE, [&](const ActionFlagChange& told) { change = told; });
    model.actionFlag = 1;
    model.actionFlag = 3;
    EXPECT_EQ(change.oldFlag, 1u);
    EXPECT_EQ(change.newFlag, 3u);
}

// The order of the string is the order in which initCharData tells its events, so moving a step
// there shows up here. LEVEL_UP, TRY_TANK_CHANGE, ACTION_FLAG_CHANGE, OP_FLAG_CHANGE and
// INVESTTIME_CHANGE are listened to just to show that they stay silent on entry, although
// tryTankId and opFlag do take their new values.
TEST_F(CharModelTest, WorldEntryTellsInOrder) {
    loadRows<CharLevelData>("<r><nLevel>9</nLevel><iNeedExp>900</iNeedExp></r>");
    heard.listenTo(model, CharEvent::LEVEL_CHANGE, CharEvent::LEVEL_UP, CharEvent::EXP_CHANGE,
                   CharEvent::MILITARY_RANK_CHANGE, CharEvent::SPRAY_CHANGE, CharEvent::CHAR_AVATAR_CHANGE,
                   CharEvent::FIZZ_CHANGE, CharEvent::THEW_CHANGE, CharEvent::TRY_TANK_CHANGE,
                   CharEvent::HONORID_CHANGE, CharEvent::ACTION_FLAG_CHANGE, CharEvent::OP_FLAG_CHANGE,
                   CharEvent::SKILL_POINT_UPDATE, CharEvent::GM_CHANGE, CharEvent::MILEXP_CHANGE,
                   CharEvent::GAMBLING_COUNT_CHANGE, CharEvent::CASHBACK_TIME_CHANGE,
                   CharEvent::VIP_POINT_CHANGE, CharEvent::GOLD_CHANGE, CharEvent::CRYSTAL_CHANGE,
                   CharEvent::CASH_CHANGE, CharEvent::SIGN_IN_CHANGE, CharEvent::INVESTTIME_CHANGE);
    NotifyCharData notice;
    notice.m_charData = {.account_oid = 77,
                         .sexes = 2,
                         .level = 9,
                         .exp = 12,
                         .milLevel = 3,
                         .milExp = 400,
                         .sprayId = 1,
                         .vipPoints = 100,
                         .avatarId = 5,
                         .iFizz = -1,
                         .tryTank = 8,
                         .opFlag = 256,
                         .actionFlag = 2,
                         .thew = 60,
                         .skill_points = 4,
                         .honor_id = 6,
                         .rlteStageCount = 2,
                         .cashback_time = 9,
                         .sign_in = 65536 + 5,
                         .investTime = 11,
                         .name = "阿列克"};
    notice.m_currency = {.m_iCash = 10, .m_iGolden = 20, .m_icrystal = 30};
    // Entry 1 becomes winGame. The list ends before the count for escapeGame, which then reads 0,
    // and totalGame is 6 + 2 = 8.
    notice.m_technoVec = {0, 6, 2};
    model.initCharData(notice);

    EXPECT_EQ(
        heard.take(),
        "levelChange 9, expChange, militaryRankChange, sprayChange, charAvatarChange, fizzChange, "
        "thewChange, "
        "honorIdChange, skillPointUpdate, gmChange, milExpChange, gamblingCountChange, cashbackTimeChange, "
        "vipPointChange, goldChange, crystalChange, cashChange, signInChange");
    EXPECT_EQ(model.upgradeExp(), 900);
    // The -1 in the notice lands in an unsigned field and so reads as the largest u32.
    EXPECT_EQ(model.curFizz, 4294967295u);
    EXPECT_EQ(model.tryTankId, 8u);
    EXPECT_EQ(model.opFlag, 256u);
    EXPECT_EQ(model.winGame, 6);
    EXPECT_EQ(model.escapeGame, 0) << "a short list of counts";
    EXPECT_EQ(model.totalGame, 8);

    // The same amounts again: gold and crystal have not changed and stay silent, while cash speaks
    // at each set.
    model.setCurrency(notice.m_currency);
    EXPECT_EQ(heard.take(), "cashChange");
}

TEST_F(CharModelTest, RewardsOfAKindReplaceEachOtherUntilTheKindIsCleared) {
    loadRows<StageRewardData>(
        "<r><nStage>101</nStage><nType>1</nType></r><r><nStage>501</nStage><nType>5</nType></r>"
        "<r><nStage>1401</nStage><nType>14</nType></r><r><nStage>901</nStage><nType>9</nType></r>");
    heard.listenTo(model, CharEvent::ONLINE_REWARD_INIT, CharEvent::CHARGE_REWARD_INIT,
                   CharEvent::REWARD_CHANGE);
    const auto reward = [](u32 stage) {
        NotifyStageReward notice;
        notice.m_nStage = stage;
        return notice;
    };

    model.setReward(reward(101));
    EXPECT_EQ(heard.take(), "onlineRewardInit, rewardChange");
    // No row has stage 150, yet kind 1 is cleared, since 150 / 100 = 1. For this kind the reward
    // itself stays, and a new one lifts the cleared mark.
    model.setRewardClear(150);
    EXPECT_EQ(heard.take(), "onlineRewardInit, rewardChange");
    EXPECT_TRUE(model.isRewardClear(1));
    EXPECT_NE(model.getReward(1), nullptr);
    model.setReward(reward(101));
    EXPECT_FALSE(model.isRewardClear(1));
    heard.take();

    // Recharging: clearing drops the reward. The first recharge stays cleared for good.
    for (const u32 stage : {501u, 1401u}) {
        const i32 type = static_cast<i32>(stage / 100);
        model.setReward(reward(stage));
        EXPECT_EQ(heard.take(), "chargeRewardInit with it, rewardChange");
        model.setRewardClear(stage);
        EXPECT_EQ(heard.take(), "chargeRewardInit alone, rewardChange");
        EXPECT_EQ(model.getReward(type), nullptr);
        model.setReward(reward(stage));
        // After the new reward kind 5 is open again, but CSTAGE_FIRST_CHARGE still counts as
        // cleared.
        EXPECT_EQ(model.isRewardClear(type), type == CSTAGE_TYPE::CSTAGE_FIRST_CHARGE);
        heard.take();
    }

    // Stage 901 has a row, so it sends the general event without an init event of its own. Stage
    // 9999 has no row and is ignored.
    model.setReward(reward(901));
    EXPECT_EQ(heard.take(), "rewardChange") << "a kind that is not handled";
    model.setReward(reward(9999));
    EXPECT_EQ(heard.take(), "") << "a stage that does not exist";
}

TEST_F(CharModelTest, ResearchTellsWhichLevelHasChanged) {
    heard.listenTo(model, CharEvent::WORSHIP_DATA_UPDATE, CharEvent::WORSHIP_ATTR_UPDATE,
                   CharEvent::TECH_PRODUCT_NUM_UPDATE);
    // The count kept is what remains, 30, and not the 5 of m_itemCount.
    model.updateProductNum({.m_itemCount = 5, .m_nRemain = 30});
    EXPECT_EQ(model.worshipData()->nItemCount, 30u);
    model.updateWorshipData({.nArmorLv = 1, .nECtsisLv = 1});
    // Repeating the same levels still sends both events, now with 0 because no level differs.
    // initWorshipData sends the data event alone.
    model.updateWorshipData({.nArmorLv = 1, .nECtsisLv = 1});
    model.initWorshipData({});
    EXPECT_EQ(heard.take(),
              "techProductNumUpdate, worshipDataUpdate, worshipAttrUpdate 3, worshipDataUpdate, "
              "worshipAttrUpdate 0, "
              "worshipDataUpdate");
}

// The first stored value wins until it is cleared: 400 does not replace 300, but 500 is taken
// after clearMilExpMovieData.
TEST_F(CharModelTest, HoldsBackThePowerBeforeTheFirstChange) {
    model.storeMilExpMovieData(300);
    model.storeMilExpMovieData(400);
    EXPECT_EQ(model.oldMilExpMovieData(), 300);
    model.clearMilExpMovieData();
    model.storeMilExpMovieData(500);
    EXPECT_EQ(model.oldMilExpMovieData(), 500);
}

TEST_F(CharModelTest, AnotherCharacterStartsClean) {
    model.setCharUuid("first");
    model.level = 9;
    model.gold = 100;
    model.charName = "one";
    model.setRewardClear(1401);
    model.storeMilExpMovieData(300);
    model.updateLimitInfo({{.m_nLimitId = 101, .m_iCount = 2}});
    heard.listenTo(model, CharEvent::LEVEL_CHANGE, CharEvent::LEVEL_UP, CharEvent::GOLD_CHANGE,
                   CharEvent::ANOTHER_CHARACTER);

    // The same character comes back after the link was lost.
    model.reset();
    model.setCharUuid("first");
    EXPECT_EQ(heard.take(), "");
    EXPECT_EQ(model.gold, 100);
    EXPECT_TRUE(model.isRewardClear(14));
    EXPECT_EQ(model.getLimitInfoById(101), nullptr);
    model.level = 9;
    EXPECT_EQ(heard.take(), "levelChange 9");

    // A different uuid wipes the values, the cleared rewards and the stored power. Gold falls from
    // 100 to 0 and level from 9 to 0 without events of their own; anotherCharacter stands for all
    // of it.
    model.setCharUuid("second");
    EXPECT_EQ(heard.take(), "anotherCharacter");
    EXPECT_EQ(model.gold, 0);
    EXPECT_EQ(model.level, 0u);
    EXPECT_EQ(model.charName, "");
    EXPECT_FALSE(model.isRewardClear(14));
    EXPECT_EQ(model.oldMilExpMovieData(), 0);
}

}  // namespace
}  // namespace kv
