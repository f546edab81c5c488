/*
 * Checks the game's tables together with the practice server's rules: whether needed items can be
 * had, and whether money and time are dealt with fairly. The first tests need no server and gather
 * item ids from stage rewards, quests and recipes. The later ones connect a client, send requests
 * and compare the player's state on the server before and after. They read that state directly
 * through player.part, so a request must have been handled before its effect is looked at.
 */
#include <gmock/gmock.h>

#include "core/CTime.h"
#include "core/GameDefine.h"
#include "player/ItemTool.h"
#include "player/tables/ItemTables.h"
#include "player/tables/LevelTables.h"
#include "player/tables/StageTables.h"
#include "player/tables/TankTables.h"
#include "practice/BattleClient.h"
#include "practice/answers/ArenaLadder.h"
#include "practice/answers/Post.h"
#include "practice/answers/Quartermaster.h"
#include "practice/answers/StageAnswers.h"
#include "progress/tables/QuestData.h"
#include "protocol/EconomyCodes.h"
#include "protocol/StoreMessages.h"

namespace kv {
namespace {

using Items = std::set<u32>;

/// Where a commander gets what he needs. Whoever changes the tables finds here which road he has closed.
struct Sources : ClientField {
    PracticePlayer player;

    /// What a victory on the stage can bring, so many times.
    Items broughtBy(u32 mapId, int victories, bool isFirstTime = false) {
        constexpr i32 ALL_STARS = 3;
        Items items;
        for (int i = 0; i < victories; ++i)
            for (const SettleItemInfo& item : rewardOfStage(player, mapId, ALL_STARS, isFirstTime).m_itemVec)
                items.insert(item.m_itemId);
        return items;
    }
};

TEST_F(Sources, StagesAndQuestsGiveWhateverIsWornOrBuiltFrom) {
    Items found;
    for (const CityTemplete* stage : CityTempleteData::arrCitys())
        found.merge(broughtBy(stage->nMapId, 1, true));
    for (const QuestTemplet* quest : QuestData::getAllTemplet())
        found.insert({quest->nItemId1, quest->nItemId2, quest->nItemId3, quest->nItemId4, quest->nItemId5});
    // Goes over all items until a round finds nothing new. One round isn't enough: if A is made
    // from B and B turns up only later in the same round, A is found in the next. The set only
    // grows and the tables are finite, so this ends.
    for (std::size_t known = 0; known != found.size();) {  // what can be made of what there is
        known = found.size();
        for (const ItemTemplet* item : ItemTempletData::getAllTemplet()) {
            const ConvertTemplet* recipe = ConvertData::getTempletByResultItem(item->nItemId);
            // A recipe counts only when every input has been found already. The amounts needed are
            // not looked at.
            if (recipe && std::ranges::all_of(recipe->inputs(), [&](const auto& input) {
                    return found.contains(input.itemId);
                }))
                found.insert(item->nItemId);
            if (item->nType == ITEM_TYPE::ITEM_T_CHAR_EQUIP && found.contains(item->nItemId))
                found.insert(u32(item->iReuseB));  // its next form
        }
    }
    using namespace ITEM_TYPE;
    // Each item that can't be reached is reported by number and name, so one run shows all the
    // gaps.
    for (const i32 type : {ITEM_T_ENGINE, ITEM_T_EQUIP, ITEM_T_CHAR_EQUIP, ITEM_T_TANK_SKIN})
        for (const ItemTemplet* item : ItemTempletData::getTempletList(type))
            EXPECT_TRUE(found.contains(item->nItemId)) << item->nItemId << " " << item->szName;
}

TEST_F(Sources, AStageGivesInTimeAllThatItShows) {
    for (const CityTemplete* stage : CityTempleteData::arrCitys())
        if (const auto* drop = MapDropTempletData::getTemplet(stage->nMapId)) {
            // Fifty victories are the limit within which each shown item must have come at least
            // once. They don't count as first ones, so an award for the first victory can't hide a
            // drop that never comes.
            const Items brought = broughtBy(stage->nMapId, 50);
            for (const u32 item : drop->items())
                EXPECT_TRUE(brought.contains(item)) << item << " on stage " << stage->nMapId;
        }
}

TEST_F(Sources, TwoChaptersGiveThePiecesForAGrade) {
    Items pieces;
    // One first victory on each trunk stage of the chapters up to 2 must do, without repeating
    // any.
    for (const CityTemplete* stage : CityTempleteData::arrCitys())
        if (stage->nCityType == CITY_TYPE::CITY_TRUNK && stage->nChapterId <= 2)
            pieces.merge(broughtBy(stage->nMapId, 1, true));
    const auto* grade = TankStrengthData::getTemplet(GameDefine::FIRST_TANK_ID, 0);
    ASSERT_TRUE(grade);
    for (const u32 piece : grade->equipment())
        EXPECT_TRUE(pieces.contains(piece)) << piece;
}

/// Else gold or diamonds grow by themselves.
TEST_F(Sources, NoStoreSellsMoneyForLess) {
    PracticeServer server{{.package = PACKAGE}};
    BattleClient client(server, "Mei");
    std::optional<NotifyStoreMerchandise> store;
    client.keep(store);
    for (u32 round = 0; round < 10; ++round)
        for (const u32 type : {STORE_TYPE::STORE_PUBLIC, STORE_TYPE::STORE_GOLDENVIP}) {
            // Each look comes a day after the last, twenty days in all over both stores, so that
            // more than one day's goods are checked.
            clock().setDate(clock().date() + i64{CTime::DAY_SECOND} * 1000);
            client.link.send(RequestOpenStore{.m_storeType = type});
            ASSERT_TRUE(turnUntil([&] { return store.has_value(); }));
            // Empties the optional while taking the goods, so that the next round waits for its
            // own answer.
            const auto offers = std::exchange(store, {})->m_storeGoods;
            for (const STORE_GOODS& goods : offers) {
                const auto* item = ItemTempletData::getTemplet(goods.m_nItemId);
                const SettleAwardInfo inside = contentsOfPack(goods.m_nItemId, goods.m_nQuantity);
                const bool isForGold = goods.m_nCurrency == COIN_TYPE::COIN_GOLDEN;
                // Only money of the kind that is paid counts: gold inside a pack against a price
                // in gold, otherwise cash.
                i64 money = isForGold ? inside.m_golden : inside.m_cash;
                // What the item sells for is added if it brings the same coin. Ten pieces at 30
                // gold each with no gold inside are worth 300, so a price of 300 gold fails and
                // 301 passes.
                if (ItemTool::getItemSellCoinType(i32(item->nType)) == goods.m_nCurrency)
                    money += i64{item->iSalePrice} * goods.m_nQuantity;
                EXPECT_LT(money, goods.m_nPrice) << item->nItemId << " " << item->szName;
            }
        }
}

TEST_F(Sources, NobodyPaysTwiceForTheSame) {
    constexpr u32 HARD_STAGE = 52011;
    PracticeServer server{{.package = PACKAGE}};
    BattleClient client(server, "rich");
    std::optional<NotifyPingGateSvr> pong;
    client.keep(pong);
    // Requests on one link are handled in order, so the answer to the ping shows that the one
    // before it is done, even if that has no answer of its own. cash is a reference to the live
    // value, while before is a copy, so the difference is what was spent.
    const auto costOf = [&](const auto& request) {
        const i32& cash = client.player.part<Commander>().currency.m_iCash;
        const i32 before = cash;
        client.link.send(request);
        client.link.send(RequestPing{});
        EXPECT_TRUE(turnUntil([&] { return std::exchange(pong, {}).has_value(); }));
        return before - cash;
    };
    // Sets up something to pay for: a cooldown with 600 seconds left and a stage that has been
    // passed.
    client.player.part<ArenaRecord>().coolEnd = serverSecond() + 600;
    client.player.part<StageRecords>().pass(HARD_STAGE, 3);
    // The same request goes out twice. The first must cost something, and the second must cost
    // nothing because its effect is still there.
    const auto expectOnce = [&](const char* what, const auto& request) {
        EXPECT_GT(costOf(request), 0) << what;
        EXPECT_EQ(costOf(request), 0) << what;
    };
    expectOnce("an end of the cooldown", RequestClearChallengeCD{});
    expectOnce("new entries", RequestRestMapEnterCount{.m_nMapId = HARD_STAGE});
    expectOnce("a merchant", RequestStoreEnable{.m_storeType = STORE_TYPE::STORE_GOLDENVIP});
}

TEST_F(Sources, ANightBringsAnAwardStaminaSkillPointsAndHelp) {
    constexpr i64 MORNING = 1'700'000'000'000, SECOND = 1000;
    // The date is set before the server and the player exist, so that their first day starts at a
    // known moment.
    clock().setDate(MORNING);
    PracticeServer server{{.package = PACKAGE}};
    BattleClient client(server, "rich");  // is among the first ten
    std::optional<NotifySelfChallengeInfo> standing;
    std::optional<NotifyCharData> home;
    client.keep(standing);
    client.keep(home);
    client.link.send(RequestChallengeInfo{});
    ASSERT_TRUE(turnUntil([&] { return standing.has_value(); }));
    clock().advance(SECOND);
    Commander& commander = client.player.part<Commander>();
    Quartermaster stores(client.player);
    // Adding the negative of what is there leaves nothing, so whatever is found next day came
    // overnight. Skill points are cast to a signed type before the minus, which would wrap around
    // on an unsigned one.
    stores.addStamina(-commander.character.thew);
    stores.addSkillPoints(-i32(commander.character.skill_points));
    // This has to be a copy, as commander.research itself changes overnight.
    const WorshipData before = commander.research;

    clock().setDate(MORNING + i64{CTime::DAY_SECOND} * SECOND);
    // Entering the world a day later is what brings the night's gains up to date. The character
    // data in the answer shows that it was handled.
    client.link.send(WorldEnterMessage{.m_char_uuid = commander.character.charUuid});
    ASSERT_TRUE(turnUntil([&] { return home.has_value(); }));
    clock().advance(SECOND);
    EXPECT_EQ(commander.character.thew, i32(CharLevelData::getTemplet(commander.character.level)->nThewMax));
    EXPECT_EQ(commander.character.skill_points, 10U);
    EXPECT_GT(commander.research.nPoint, before.nPoint);
    // Research went on during the absence: its points rose while the count of items fell.
    EXPECT_LT(commander.research.nItemCount, before.nItemCount);
    EXPECT_TRUE(std::ranges::any_of(client.player.part<Mailbox>().mails, [](const auto& letter) {
        const auto& coins = letter.inside.m_coinVec;
        // The list is indexed by coin type and may be shorter, so its size is checked before the
        // entry is read.
        return coins.size() > COIN_TYPE::COIN_CHALLENGE && coins[COIN_TYPE::COIN_CHALLENGE] >= 300;
    }));
}

}  // namespace
}  // namespace kv
