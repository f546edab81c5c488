/*
 * Checks the helpers between the battle models and the server messages: what requests carry, which
 * look a tank gets, who is in a lineup, and how a battle result is summed up. The fixture makes
 * account 7 the player and fills the garage, the challenge opponent and the expedition opponents;
 * the tests then read the sent messages from the link or call the models directly.
 */
#include <gmock/gmock.h>

#include "battle/BattleNeeds.h"
#include "battle/BattleTool.h"
#include "battle/model/BattleModel.h"
#include "battle/model/BattleResultModel.h"
#include "battle/model/TankModel.h"
#include "core/GameDefine.h"
#include "core/LoadRows.h"
#include "player/CharModel.h"
#include "protocol/EconomyCodes.h"
#include "protocol/MatchMessages.h"
#include "support/FakeLink.h"
#include "support/Players.h"

namespace kv {
namespace {

using namespace ROOM_TYPE;

struct BattleToolTest : testing::Test {
    BattleToolTest() {
        CharModel::getInstance().charOid = 7;
        battle.sceneId = 70;
        TankInstanceModel::getInstance().initTankList(
            {{.m_tankUuid = "a", .m_tpltId = 1, .m_externalId = 11}, {.m_tankUuid = "b", .m_tpltId = 2}});
        // Templet 1 exists three times with a different look: 11 in the own garage, 12 with the
        // challenge opponent, 13 in the expedition. The number alone thus tells which source was
        // asked.
        battle.enemyChallengeBrief.m_vecTank = {{.m_tpltId = 1, .m_externalId = 12}};
        // The expedition's tanks are fetched through a replaceable function, so the fixture can
        // answer with its own list.
        battleNeeds().getExpeditionEnemies = [] {
            return std::vector<TankInstance>{{.m_tpltId = 1, .m_externalId = 13}};
        };
    }

    FakeLink link;
    BattleModel& battle = BattleModel::getInstance();
};

TEST_F(BattleToolTest, RequestsNameTheBattle) {
    BattleTool::reqUseSkill(3, 100, 40000, 1, {.lowpart = 9}, {.lowpart = 7});
    const auto skill = link.sent<RequestUseSkill>();
    EXPECT_EQ(skill->m_sceneId, 70u);
    EXPECT_EQ(skill->m_targetId.lowpart, 9u);
    EXPECT_EQ(skill->m_casterId.lowpart, 7u);
    EXPECT_EQ(skill->m_soltNo, 1);
    EXPECT_EQ(skill->m_iDir, 3);
    // 40000 is cut to the largest signed 16-bit value; a plain cast would turn it into -25536, on
    // the other side of the map.
    EXPECT_EQ(skill->m_destY, 32767) << "as far as the message can say";

    CharModel::getInstance().ping = 45;
    BattleTool::syncLoadAndDelay(80);
    const auto load = link.sent<SyncLoadAndDelay>();
    EXPECT_EQ(load->m_nTankId, 7u) << "the player's account";
    EXPECT_EQ(load->m_nDelay, 45u);
    EXPECT_EQ(load->m_nLoaded, 80u);

    BattleTool::requestBuyLife(2);
    EXPECT_FALSE(link.sent<RequestBuyLife>()) << "no tank to buy it for";
    // The request depends on the own tank's record, so the same call goes out once that record
    // exists.
    TankModel::getInstance().initSelfTankInfo({.m_selfData = {.m_tankObjId = {.lowpart = 7}}});
    BattleTool::requestBuyLife(2);
    EXPECT_EQ(link.sent<RequestBuyLife>()->m_type, 2);
}

TEST_F(BattleToolTest, ATankLooksAsItsOwnerWants) {
    battle.initBattleModel({.m_type = ROOM_PVP, .m_charData = {player(9, CAMP_TYPE::CAMP_A)}});
    // Changes nothing but the room type between calls; the list of players from initBattleModel,
    // with account 9 in it, stays.
    const auto lookOf = [&](i32 room, u32 account, u32 templetId) {
        battle.roomType = room;
        return BattleTool::getTankExternalId({.m_acctOid = account, .m_tpltId = templetId});
    };
    EXPECT_EQ(lookOf(ROOM_CHALLENGE_MATCH, 7, 1), 11u);
    EXPECT_EQ(lookOf(ROOM_CHALLENGE_MATCH, 8, 1), 12u);
    // Account 8 is looked up in the opponent's lineup, which has no templet 2, and the own tank of
    // that kind is not taken instead.
    EXPECT_EQ(lookOf(ROOM_CHALLENGE_MATCH, 8, 2), 0u);
    EXPECT_EQ(lookOf(ROOM_EXPEDITION, 8, 1), 13u);
    EXPECT_EQ(lookOf(ROOM_PVP, 9, 1), 0u);
    EXPECT_EQ(lookOf(ROOM_PVP, 99, 1), 0u);
    EXPECT_EQ(lookOf(ROOM_HAPPY, 9, 1), 0u) << "which isn't the own tank of that kind";
    // In this room the own garage answers even for a foreign account.
    EXPECT_EQ(lookOf(ROOM_PVE, 8, 1), 11u);
}

TEST_F(BattleToolTest, LineupsLeaveOutTanksThatAreGone) {
    battleNeeds().getArenaTanks = [] { return BattleNeeds::Uuids{"b", "sold", "a"}; };
    const auto tanks = BattleTool::getChallengeTankInstanceList();
    // "sold" is not in the garage and is skipped without leaving a gap: b, a, and then the
    // opponent's tank with look 12.
    ASSERT_EQ(tanks.size(), 3u);
    EXPECT_EQ(tanks[0]->m_tankUuid, "b");
    EXPECT_EQ(tanks[2]->m_externalId, 12u);
}

TEST_F(BattleToolTest, TheResultKeepsEachTanksShare) {
    BattleResultModel& result = BattleResultModel::getInstance();
    NotifyBattleEnd end;
    // Account 7 has two rows, one for its assistant and one for the tank it drove, so a lookup by
    // account alone would be ambiguous.
    end.m_tankVec = {{.m_charId = 9, .m_iStatData = {2}},
                     {.m_charId = 7, .m_iStatData = {5}, .m_isAssist = 1},
                     {.m_charId = 7, .m_isAssist = 0, .m_iCharExp = 30}};
    EXPECT_EQ(result.getCharOnBattleTankSettleInfo(7), nullptr);
    result.battleResult = end;
    // The assistant's row comes first in the list but is passed over; the experience of 30 belongs
    // to the other row.
    EXPECT_EQ(result.getCharOnBattleTankSettleInfo(7)->m_iCharExp, 30);
    EXPECT_EQ(result.getCharAssistTankSettleInfos(7).size(), 1u);
    EXPECT_TRUE(result.getCharAssistTankSettleInfos(9).empty());
    EXPECT_EQ(result.getCharSettleInfo(8), nullptr);
    // Sums the value at index 0: 2 + 5 = 7 over all rows, and 5 for account 7 alone. For account
    // 8, which has no row, the sum over all rows comes back.
    EXPECT_EQ(BattleTool::analyzeBattleTechData(end.m_tankVec, 0), 7);
    EXPECT_EQ(BattleTool::analyzeBattleTechData(end.m_tankVec, 0, 7), 5);
    EXPECT_EQ(BattleTool::analyzeBattleTechData(end.m_tankVec, 0, 8), 7);

    const NotifySettleAward award{.m_opType = SETTLE_TYPE::ST_BATTLE_AWARD,
                                  .m_info = {.m_expVip = 4, .m_itemVec = {{1, 2}}},
                                  .m_Evaluation = {.m_iTotalEval = 3}};
    result.setReward(award);
    EXPECT_EQ(result.vipExp, 4);
    result.reset();
    EXPECT_FALSE(result.battleResult);
    EXPECT_TRUE(result.rewardItemList.empty());
    // Unlike the result and the items, the evaluation outlives reset.
    EXPECT_EQ(result.evaluation.m_iTotalEval, 3);
}

TEST_F(BattleToolTest, RanksAreSaidInTheLanguageOfThePlayer) {
    EXPECT_EQ(BattleTool::getHappyRankDesc(0), "");
    EXPECT_EQ(BattleTool::getHappyRankDesc(2), "（第2名）");
    // The ordinal follows LOCALE, while the text around it stays as it is.
    GameDefine::LOCALE = "en_US";
    EXPECT_EQ(BattleTool::getHappyRankDesc(2), "（第2nd名）");
}

}  // namespace
}  // namespace kv
