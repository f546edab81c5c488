/*
 * Plays someone on a slow line who taps again before the answer has come, and checks that this
 * does no harm: one payment, one sale, one draw of opponents, and no waiting that never ends. The
 * fixture prepares a rich player on a fast line and only then adds the delay. The tests act
 * through the client's windows and messages, let open answers arrive with settle(), and then
 * compare the screen with the server's own records. The last test lets the server ignore requests
 * altogether.
 */
#include <algorithm>

#include "app/GameRun.h"
#include "arena/ChallengeModel.h"
#include "campaign/StageKind.h"
#include "core/CWindowManager.h"
#include "core/GameText.h"
#include "core/Send.h"
#include "net/Waiting.h"
#include "player/CharModel.h"
#include "player/ItemStructs.h"
#include "player/ItemTool.h"
#include "player/SkillTool.h"
#include "player/TankInstanceModel.h"
#include "player/tables/StageTables.h"
#include "player/tables/TankTables.h"
#include "practice/answers/ArenaLadder.h"
#include "practice/answers/Quartermaster.h"
#include "practice/answers/StageAnswers.h"
#include "protocol/BattleCodes.h"
#include "protocol/CurrencyMessages.h"
#include "protocol/StoreMessages.h"
#include "rooms/RoomTool.h"
#include "shop/chest/ChestModel.h"

namespace kv {
namespace {

/// Who has far to go to the server, and taps everything again while nothing happens.
struct Impatience : testing::Test {
    void SetUp() override {
        ASSERT_TRUE(run.goHomeAs("rich"));
        const auto* first = CityTempleteData::getTempletByInfo(CITY_TYPE::CITY_TRUNK, 1, 1);
        player().tell(UpdateCityInfo{.m_infoVec = {player().part<StageRecords>().pass(first->nMapId, 3)}});
        constexpr u32 HIGH_VIP = 260'000;
        run.setVipPoints(player(), HIGH_VIP);
        stores().addMoney(COIN_TYPE::COIN_CASH, 100'000, COIN_OPERATE::CO_NONE);
        // What the server has told so far must have arrived before the line gets slow; login and
        // preparation would otherwise be slowed as well.
        run.settle();
        run.server.options().delay = 400;
        run.server.options().jitter = 130;
    }

    PracticePlayer& player() { return *run.server.findPlayer("rich"); }
    Quartermaster stores() { return Quartermaster(player()); }
    static void open(const auto&... window) { CWindowManager::getInstance().openWindow(window...); }
    void payOnce(bool comesBack);
    /// All that can be read on the screen, without the commas of large numbers.
    std::string everything() {
        // The root needs a name so that the text of the whole game can be asked for by it. Commas
        // go because prices are searched for as plain digits: "1,200" has to match "1200".
        run.game->setName("game");
        std::string text = run.text("game");
        std::erase(text, ',');
        return text;
    }

    GameRun run;
};

// Opens each feature and keeps tapping its buttons until a payment arrives. Then it waits for
// stragglers and demands that there was exactly one, whose amount stood on the screen at the
// paying tap. With comesBack the player leaves right after that tap and opens the feature again.
void Impatience::payOnce(bool comesBack) {
    struct Feature {
        const char* name;
        std::function<void()> open;
        // In the order in which they appear. The first also tells whether the feature is open at
        // all.
        std::vector<const char*> buttons;  ///< the last one pays
    };
    const u32 tankId = TankInstanceModel::getInstance().getTankList().front()->m_tpltId;
    const std::string tank = TankInstanceModel::getInstance().getTankList().front()->m_tankUuid;
    const auto fightToday = [&] {
        const auto* stage = CityTempleteData::getTempletByInfo(CITY_TYPE::CITY_TRUNK_HERO, 1, 1);
        CITY_INFO& record = player().part<StageRecords>().stages[stage->nMapId];
        // Writes a record whose passes equal the entries allowed, so the day's entries are used up
        // and a reset is on offer. The client must hear of it before the window opens.
        record = {.m_mapId = stage->nMapId, .m_bEvalEasy = 3};
        record.m_nDiffPass = u32(StageKind::ofMap(stage->nMapId)->entries);
        player().tell(UpdateCityInfo{.m_infoVec = {record}});
        run.settle();
        open(WindowId::STATION_DETAIL_WINDOW, stage->nMapId);
    };
    // Changes the server's record alone; the client learns of it when the window asks. With 300
    // and 5 only the cooldown stands in the way, with 0 and 0 only the lack of challenges, so each
    // case gets its own button.
    const auto coolDown = [&](u32 seconds, u32 challenges) {
        auto& arena = player().part<ArenaRecord>();
        arena.coolEnd = serverSecond() + seconds;
        arena.today->challenges = challenges;
        open(WindowId::UI_CHALLENGE);
    };
    // The rows run in this order on one and the same player, so each finds what the earlier ones
    // have left.
    const Feature FEATURES[] = {
        {"stamina", [] { open(WindowId::UI_BUY_THEW); }, {"btnBuy"}},
        {"gold", [] { open(WindowId::UI_GOLDHAND); }, {"btnConfirm"}},
        {"chests", [] { Send::sendMessage(MsgType::OPEN_CHEST_VIEW); }, {"btnBatchBuy"}},
        {"new goods",
         [] { open(WindowId::UI_SHOP, STORE_TYPE::STORE_PUBLIC); },
         {"btnRefresh", "btnConfirm"}},
        {"goods", [] { open(WindowId::UI_SHOP, STORE_TYPE::STORE_PUBLIC); }, {"frmItem1", "btnConfirm"}},
        {"merchant", [] { open(WindowId::UI_SHOP_ENTRANCE); }, {"csvRoveShop", "btnConfirm"}},
        {"mall", [] { open(WindowId::UI_DIAMOND_MALL); }, {"btnConfirm"}},
        {"quick purchase",
         [] {
             open(WindowId::QUICK_BUY_ITEM, BuyMeterialStruct{ItemTool::TANK_EXP_ITEM_3_ID, 1});
         },
         {"btnConfirm"}},
        {"cooldown", [&] { coolDown(300, 5); }, {"btnResetCool", "btnConfirm"}},
        {"challenges", [&] { coolDown(0, 0); }, {"btnResetChallenge", "btnConfirm"}},
        {"entries", fightToday, {"btnReset", "btnConfirm"}},
        {"research", [] { open(WindowId::TECH_CENTER); }, {"btnChemMerge"}},
        {"skill points", [] { SkillTool::showBuySkillPointAsk(); }, {"btnConfirm"}},
        {"star",
         [&] {
             stores().addItem(TankBaseData::getTemplet(tankId)->nItemId, 500);
             run.settle();
             open(WindowId::UI_TANK_INFO, tank);
         },
         {"btnAddStar", "btnConfirm"}},
    };
    for (const Feature& feature : FEATURES) {
        const CharModel& character = CharModel::getInstance();
        std::vector<i64> payments;
        i64 cash = character.cash, gold = character.gold;
        const auto counting = NetMsg::after<CharCurrencyAction>([&](const CharCurrencyAction& payment) {
            // Runs after the client has booked the change, so the old balance less the new one is
            // the price. Whichever currency fell wins: 50 cash spent for 2000 gold gives max(50,
            // -2000) = 50. Income isn't counted, but the balances are still brought up to date, or
            // the next difference would be wrong.
            const i64 paid = std::max(cash - character.cash, gold - character.gold);
            if (payment.m_flow == COIN_FLOW::COIN_WITHDRAW) payments.push_back(paid);
            cash = character.cash;
            gold = character.gold;
        });
        feature.open();
        std::string shown;
        const auto tapAgain = [&] {
            // After leaving, this round only opens the feature again; the buttons follow in a
            // later round.
            if (comesBack && !run.shows(feature.buttons.front())) return feature.open();
            for (const char* button : feature.buttons) {
                if (!run.shows(button)) continue;
                // A tap under the waiting frame isn't taken for a paying one, so it doesn't
                // replace the remembered text.
                const bool pays = button == feature.buttons.back() && !run.shows("WaittingFrame");
                // Read before the tap, as the tap may change what is on the screen.
                if (pays) shown = everything();
                run.tap(button);
                if (!pays || !comesBack) continue;
                // Leaves while the request is still under way, so the answer finds the window
                // closed.
                Send::sendMessage(MsgType::COMMOM_KEYDOWN_BACK);
                CWindowManager::getInstance().closeAllOpenedWindow();
            }
        };
        constexpr int PAUSE = 5;
        int turns = 0;
        ASSERT_TRUE(run.until([&] {
            // The condition is asked once per step, so it also serves as the clock for the taps:
            // at 16 ms a step there are 80 ms between two rounds, besides what the taps take. The
            // first payment ends the tapping.
            if (++turns % PAUSE == 0 && payments.empty()) tapAgain();
            return !payments.empty();
        })) << feature.name;
        // Any second payment from the surplus taps would arrive now, so the count is taken after
        // this.
        run.settle();
        ASSERT_EQ(payments.size(), 1U) << feature.name;
        EXPECT_NE(shown.find(std::to_string(payments[0])), std::string::npos)
            << feature.name << " costs " << payments[0] << ", and showed\n"
            << shown;
        CWindowManager::getInstance().closeAllOpenedWindow();
        run.step(4000);  // tips go
    }
}

TEST_F(Impatience, PaysOnceAndWhatWasShown) {
    payOnce(false);
}

TEST_F(Impatience, PaysOnceAlsoWhenHeLeavesAndComesBack) {
    payOnce(true);
}

/// Until the new order has come, the old places would name something else.
TEST_F(Impatience, SellsWhatWasChosenWhileTheBagIsTidied) {
    constexpr i32 BAG = CONTAINER_TYPE::CT_GROCERY;
    // A reference to the server's bag, so inTheBag() sees its state at each call.
    const auto& slots = player().part<Commander>().items[BAG];
    stores().takeFrom(BAG, slots.begin()->first, 1000);  // all others move up
    run.settle();
    open(WindowId::UI_BAG);
    run.step(500);
    // Adds up by item, whatever the slot: stacks of 20 and 5 count as 25. Tidying may therefore
    // move things about without changing the result.
    const auto inTheBag = [&] {
        std::map<u32, i32> counts;
        for (const auto& [slot, item] : slots)
            counts[item.m_templateId] += item.m_count;
        return counts;
    };
    auto expected = inTheBag();
    constexpr u32 CHOSEN = 53001;
    run.tap("btnSort");
    // The order to tidy is still unanswered, so this item is named by its old place.
    open(WindowId::SELL_ITEM, ItemTool::getFirstItemInstanceById(CHOSEN, BAG));
    while (run.shows("btnConfirm")) {
        run.tap("btnConfirm");
        run.step(80);
    }
    run.settle();
    // Exactly one may be gone, however often the button was tapped. The bag must hold at least two
    // of them, as a count of 0 here would not equal a missing entry.
    --expected[CHOSEN];
    EXPECT_EQ(inTheBag(), expected);
}

TEST_F(Impatience, DrawsOtherOpponentsOnce) {
    open(WindowId::UI_CHALLENGE);
    ASSERT_TRUE(run.untilShown("btnChangeEnemy"));
    // The first list of opponents has to be complete, so that the waiting frame seen below belongs
    // to the taps.
    run.settle();
    run.step(500);
    for (int tap = 0; tap < 4; ++tap) {
        run.tap("btnChangeEnemy");
        run.step(150);
    }
    EXPECT_TRUE(run.shows("WaittingFrame"));
    run.settle();
    // The server's own count: of four taps one request got through.
    EXPECT_EQ(player().part<ArenaRecord>().otherOpponents, 1U);
}

TEST_F(Impatience, WaitsForNoOtherRoomOnceHeIsInOne) {
    Send::sendMessage(MsgType::CHANGE_GAME_STATE, GameState::PVP_ROOM_LIST);
    // Both requests go out without a step in between, so the second is sent while the first is
    // still unanswered.
    for (const char* name : {"one", "another"}) {
        Send::sendMessage(MsgType::COMMOM_KEYDOWN_BACK);
        RoomTool::reqCreateRoom(0, ROOM_TYPE::ROOM_PVP, name);
    }
    ASSERT_TRUE(run.untilState(GameState::LADDER_ROOM));
    // Being in a room ends the waiting for the other request too.
    EXPECT_FALSE(run.shows("WaittingFrame"));
}

TEST_F(Impatience, MayTryAgainAtOnceWhenAStageWasRefused) {
    player().part<Commander>().character.thew = 0;  // the game hasn't heard of it
    open(WindowId::STATION_DETAIL_WINDOW, CityTempleteData::arrCitys().front()->nMapId);
    run.tap("btnQuickJoin");
    // Checked before settle(), while the request is still on its way.
    EXPECT_TRUE(run.find<Button>("btnQuickJoin")->isWaiting());
    run.settle();
    run.step(500);
    // The refusal has to set the button free again, not just a success.
    EXPECT_FALSE(run.find<Button>("btnQuickJoin")->isWaiting());
}

TEST_F(Impatience, NothingIsOfferedBeforeItsPriceIsKnown) {
    struct Window {
        const char* name;
        std::function<void()> open;
        const char* button;
        // The message the server leaves unanswered in the first half of the round.
        u16 request;
    };
    // Forgets what the client may already know of chests and arena, or their prices could be shown
    // without an answer.
    ChestModel::getInstance().reset();
    arena().reset();
    const Window WINDOWS[] = {
        {"gold", [] { open(WindowId::UI_GOLDHAND); }, "btnConfirm", MSG_REQUEST_LUCKY_HAND},
        {"chests", [] { Send::sendMessage(MsgType::OPEN_CHEST_VIEW); }, "btnBatchBuy", MSG_REQUEST_CHEST_UI},
        {"store", [] { open(WindowId::UI_SHOP, STORE_TYPE::STORE_PUBLIC); }, "btnRefresh",
         MSG_REQUEST_OPEN_STORE},
        {"arena", [] { open(WindowId::UI_CHALLENGE); }, "frmStatus", RequestChallengeInfo::THIS_MSG_TYPE},
        {"expedition", [] { open(WindowId::EXPEDITION_VIEW); }, "btnReset", MSG_REQUEST_EXPEDITION_INFO},
    };
    for (const Window& window : WINDOWS) {
        // Has to be set before the window opens, as opening it sends the request.
        run.server.options().ignores = window.request;
        window.open();
        run.step(1000);
        EXPECT_FALSE(run.shows(window.button)) << window.name;
        // Together with the second above, more than the whole patience has now passed since the
        // request, so the message about it must be there.
        run.step(Waiting::PATIENCE);
        EXPECT_EQ(run.text("txtContent"), GameText::SYS_5) << window.name << ": nobody waits without a word";
        run.step(300);
        run.tap("btnConfirm");
        CWindowManager::getInstance().closeAllOpenedWindow();

        // The server answers again, and opening the window once more must be enough to get the
        // price: the failed attempt may not block a new request.
        run.server.options().ignores.reset();
        window.open();
        EXPECT_TRUE(run.untilShown(window.button)) << window.name;
        CWindowManager::getInstance().closeAllOpenedWindow();
        run.step(3000);
    }
}

}  // namespace
}  // namespace kv
