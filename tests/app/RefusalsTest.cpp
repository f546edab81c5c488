/*
 * Checks that the client shows a gain, a payment or a closed window only in step with what the
 * server has answered. The fixture plays as "rich" against a practice server whose options delay,
 * refuse or ignore requests, and gathers the text of system tips as they are shown. A test sets
 * these options, opens a window, taps its button and looks at both the moment before the answer
 * and the one after. Tips are cleared just before the step under test, and the options stay in
 * force until they are changed, so the order of these lines matters.
 */
#include <SDL_mixer.h>

#include "app/GameRun.h"
#include "core/CWindowManager.h"
#include "core/GameText.h"
#include "core/Send.h"
#include "net/Waiting.h"
#include "platform/display/List.h"
#include "player/CharModel.h"
#include "player/ItemTool.h"
#include "player/tables/ItemTables.h"
#include "practice/answers/Post.h"
#include "practice/answers/Quartermaster.h"
#include "progress/tables/RewardTables.h"
#include "protocol/ProgressCodes.h"
#include "protocol/QuestMessages.h"
#include "shell/SystemSetModel.h"
#include "shop/ShopModel.h"
#include "social/rank/RankStructs.h"

namespace kv {
namespace {

/// A server that may say no, and takes its time: nothing may look done before it has agreed.
struct Refusals : testing::Test {
    void SetUp() override {
        ASSERT_TRUE(run.goHomeAs("rich"));
        CharModel::getInstance().showPopularRank = true;  // it would come by itself, and wait for its list
    }

    PracticePlayer& player() { return *run.server.findPlayer("rich"); }
    static void open(const auto&... window) { CWindowManager::getInstance().openWindow(window...); }
    // The message number of a request, known at compile time, in the form that the server's
    // refuses and ignores options take.
    template <IsNetMessage Request>
    static constexpr u16 TYPE = Request::THIS_MSG_TYPE;

    /// Things on the stage beside the game itself.
    int flying() {
        // Children with an empty extent are passed over, so a layer that holds nothing does not
        // count as a flight.
        return int(std::ranges::count_if(run.stage()->children(), [this](const auto& node) {
            return node != run.game && !node->extent().isEmpty();
        }));
    }

    // The order of these members matters: heard is destroyed first, so its handler cannot write to
    // tips once that is gone. Tips are joined without a separator, so comparing with a single text
    // also proves that no second tip came.
    GameRun run;
    std::string tips;
    Subscription heard =
        Send::getMessage(MsgType::SHOW_SYSTEM_TIP_ON_UI, [this](const auto& tip) { tips += tip; });
};

TEST_F(Refusals, OnlyWhatTheServerGrantsFliesToTheTopBar) {
    // Gives the player three of the first item of this type that has a sale price and lies in the
    // grocery container, then waits until the client holds it. It runs again for each opening, so
    // the granted round still has something to sell after the refused one.
    const auto itemOf = [this](u32 type) {
        for (const ItemTemplet* item : ItemTempletData::getTempletList(type))
            if (item->iSalePrice > 0 && item->nContType == u32{CONTAINER_TYPE::CT_GROCERY}) {
                Quartermaster(player()).addItem(item->nItemId, 3);
                EXPECT_TRUE(run.until([&] { return ItemTool::getItemNum(item->nItemId) > 0; }));
                return ItemTool::getFirstItemInstanceById(item->nItemId, CONTAINER_TYPE::CT_GROCERY);
            }
        throw std::runtime_error("nothing to sell");
    };
    // One way to gain something: the request that may be refused, how to bring up its window, and
    // the button that sends the request.
    struct Gain {
        const char* name;
        u16 request;
        std::function<void()> open;
        const char* button;
    };
    const Gain GAINS[] = {
        {"stamina", TYPE<RequestBuyThew>, [] { open(WindowId::UI_BUY_THEW); }, "btnBuy"},
        {"sale", TYPE<RequestSaleItem>, [&] { open(WindowId::SELL_ITEM, itemOf(ITEM_TYPE::ITEM_T_EXP)); },
         "btnConfirm"},
        {"valuables", TYPE<RequestSaleItem>,
         [&] { open(WindowId::SELL_GOLD_ITEM, ItemList{itemOf(ITEM_TYPE::ITEM_T_GOLDEN)}); }, "btnConfirm"},
        {"store", TYPE<RequestStorePurchase>,
         [&] {
             // The item window needs goods from the store, so the list has to arrive before one of
             // them can be opened.
             NetMsg::send(RequestOpenStore{.m_storeType = STORE_TYPE::STORE_PUBLIC});
             open(WindowId::UI_SHOP, STORE_TYPE::STORE_PUBLIC);
             ASSERT_TRUE(run.until([] { return !ShopModel::getInstance().goodsList().empty(); }));
             open(WindowId::UI_BUY_ITEM, ShopModel::getInstance().goodsList()[1]);
         },
         "btnConfirm"},
        {"mail", TYPE<ReuqestPickUpMailItem>,
         [&] {
             post(player(), {.sender = "军需处", .title = "奖励", .text = "收好。", .coins = {0, 500, 20}});
             open(WindowId::UI_MAIL);
             // post() has just added the mail, so the last one in the server's mailbox is the one
             // to open.
             const std::string uuid = player().part<Mailbox>().mails.back().brief.m_strUuid;
             run.step(500);
             open(WindowId::UI_MAIL_CONTENT, uuid);
             ASSERT_TRUE(run.untilShown("btnGetAward"));
         },
         "btnGetAward"},
    };
    constexpr i64 UNTIL_THE_TIP_HAS_GONE = 4000;
    // The check after the tap comes after a step of 100, less than this delay of 150, so it looks
    // while the answer is still on its way.
    run.server.options().delay = 150;
    for (const Gain& gain : GAINS)
        for (const bool isRefused : {true, false}) {
            // Just this one request is refused, so whatever else the window asks for while it
            // opens is still answered.
            run.server.options().refuses = isRefused ? std::optional(gain.request) : std::nullopt;
            gain.open();
            run.step(500);
            // Anything said while the window opened is dropped here; a tip after this belongs to
            // the tap.
            tips.clear();
            run.tap(gain.button);
            run.step(100);
            EXPECT_EQ(flying(), 0) << gain.name << " flies before the server has answered";
            if (isRefused) {
                ASSERT_TRUE(run.until([&] { return !tips.empty(); })) << gain.name;
                // The tip may come before a flight would start, so the count is taken after things
                // have come to rest.
                run.settle();
                EXPECT_EQ(flying(), 0) << gain.name << " flies though it was refused";
            } else {
                ASSERT_TRUE(run.until([&] { return flying() > 0; })) << gain.name;
                run.step(250);
                EXPECT_FALSE(run.shows("busy")) << gain.name << ": a wheel covers the answer";
                run.picture(fmt::format("granted-{}", gain.name));
            }
            // The next round begins by expecting nothing in the air, so tip and flight must both
            // be over by then.
            run.step(UNTIL_THE_TIP_HAS_GONE);
            EXPECT_EQ(flying(), 0) << gain.name;
            CWindowManager::getInstance().closeAllOpenedWindow();
        }
}

TEST_F(Refusals, ANervousFingerPaysOnce) {
    CharModel& character = CharModel::getInstance();
    int payments = 0;
    // Counts withdrawals as the client receives them, so a second payment shows even if the window
    // has already closed.
    const auto counting = NetMsg::after<CharCurrencyAction>(
        [&](const auto& payment) { payments += payment.m_flow == COIN_FLOW::COIN_WITHDRAW; });
    run.server.options().delay = 150;
    open(WindowId::UI_BUY_THEW);  // it closes at the first tap, and fades out
    run.step(1000);
    // The place is worked out before the first tap, so the second one lands there even though the
    // window is closing.
    run.doubleTap(Drive::middleOf(*run.find("btnBuy")));
    run.settle();
    // exchange() hands over the count and sets it back to 0, so the gold hand below starts afresh.
    EXPECT_EQ(std::exchange(payments, 0), 1);

    open(WindowId::UI_GOLDHAND);
    run.settle();
    run.step(500);
    const i32 gold = character.gold;
    // The steps between the taps add up to 90, less than the delay of 150, so the later taps meet
    // a request that is still unanswered.
    for (int tap = 0; tap < 3; ++tap) {
        run.tap("btnConfirm");
        run.step(30);
    }
    run.settle();
    EXPECT_GT(character.gold, gold);
    EXPECT_EQ(payments, 1);

    run.step(500);  // to look at the new price
    // One payment has been counted so far. The refused tap must add none and the one after it must
    // add one, which makes 2.
    run.server.options().refuses = TYPE<RequestLuckyHand>;
    run.tap("btnConfirm");
    ASSERT_TRUE(run.until([&] { return !tips.empty(); }));
    run.server.options().refuses.reset();
    run.step(4000);  // the tip goes
    run.tap("btnConfirm");
    EXPECT_TRUE(run.until([&] { return payments == 2; })) << "a refusal frees the button";
}

/// The sound and the flight belong to the reward; the button comes back when there is none.
TEST_F(Refusals, AClaimIsCelebratedWhenItHasBeenGranted) {
    // With -1, Mix_Playing gives the number of channels that are playing, so 0 means that no sound
    // effect is heard.
    const auto soundsPlaying = [] { return Mix_Playing(-1); };
    SystemSetModel::getInstance().setIsMusicOn(false);
    open(WindowId::QUEST_VIEW, QUEST_TYPE::QTT_ACT_DAILY);
    ASSERT_TRUE(run.untilShown("btnGetReward"));
    run.step(3000);
    EXPECT_EQ(soundsPlaying(), 0);

    // An ignored request gets no answer at all, unlike a refused one, so the button has to come
    // back through its own time limit.
    run.server.options().ignores = TYPE<RequestCompleteQuest>;
    const auto button =
        std::dynamic_pointer_cast<Button>(run.find<List>("lstQuest")->row(0)->find("btnGetReward"));
    run.tap(*button);
    run.step(200);
    // Waits for the background work to end; otherwise the silence checked below could merely mean
    // that a sound was still being read.
    EXPECT_TRUE(run.until([] { return !isBackgroundBusy(); }));  // sounds are read there
    EXPECT_TRUE(button->isWaiting());
    EXPECT_EQ(soundsPlaying(), 0);
    EXPECT_EQ(flying(), 0);
    tips.clear();
    // With the step of 200 before it, this goes past the limit: the button is free again and SYS_5
    // is the one tip shown.
    run.step(Waiting::PATIENCE);
    EXPECT_FALSE(button->isWaiting());
    EXPECT_EQ(tips, GameText::SYS_5);
    run.step(3000);  // the tip goes

    run.server.options().ignores.reset();
    run.tap(*button);
    EXPECT_TRUE(run.until([&] { return flying() > 0; }));
    EXPECT_TRUE(run.until([&] { return soundsPlaying() > 0; }));
}

TEST_F(Refusals, AWorshipCountsWhenItHasBeenPaidFor) {
    Send::sendMessage(MsgType::OPEN_TANK_RANK_VIEW);
    const auto tanks = run.find<List>("lstTank");
    ASSERT_TRUE(run.until([&] { return tanks->itemCount() > 1; }));
    run.step(500);
    tanks->select(1);
    // Reads the list's item afresh at each call, so a change made after the answer is seen.
    const auto worships = [&] { return std::any_cast<FirstTankRankStruct>(tanks->item(1)).charWorship; };
    const auto before = worships();
    for (const bool isRefused : {true, false}) {
        run.server.options().refuses = isRefused ? std::optional(TYPE<RequestAdoredChar>) : std::nullopt;
        run.tap("btnGoldWorship");
        ASSERT_TRUE(run.untilShown("btnConfirm"));
        run.step(500);
        tips.clear();
        run.tap("btnConfirm");
        ASSERT_TRUE(run.until([&] { return !tips.empty(); }));
        EXPECT_EQ(tips == GameText::TIP_426, !isRefused) << tips;
        // The bool counts as 0 or 1: after a refusal the number stays at before, and after a grant
        // it is before + 1.
        EXPECT_EQ(worships(), before + !isRefused);
        run.step(4000);  // the tip goes
    }
}

TEST_F(Refusals, ARewardThatWasRefusedIsntShown) {
    const SigninTemplate* day = SigninTemplateData::getTemplet(1, 1);
    run.server.options().refuses = TYPE<RequestSingIn>;
    open(WindowId::SIGNIN_AWARD_INFO_VIEW, *day);
    // The window has to close by itself after the refusal. The second half opens it again without
    // one and waits twice the patience, which shows that time alone does not close it.
    EXPECT_TRUE(run.until([] { return !isOpen(WindowId::SIGNIN_AWARD_INFO_VIEW); }));
    EXPECT_FALSE(tips.empty());

    run.server.options().refuses.reset();
    open(WindowId::SIGNIN_AWARD_INFO_VIEW, *day);
    run.settle();
    run.step(2 * Waiting::PATIENCE);
    EXPECT_TRUE(isOpen(WindowId::SIGNIN_AWARD_INFO_VIEW));
}

TEST_F(Refusals, ASilentServerKeepsNobody) {
    // The answer would take three times the patience, so it cannot be what closes the window. At
    // half the patience the window must still be there, and 100 past the whole it must be gone.
    run.server.options().delay = 3 * Waiting::PATIENCE;
    open(WindowId::UI_PVP_PAIR);
    run.step(1000);
    run.tap("btnJoinCancel");
    run.step(Waiting::PATIENCE / 2);
    EXPECT_TRUE(isOpen(WindowId::UI_PVP_PAIR));
    run.step(Waiting::PATIENCE / 2 + 100);
    EXPECT_FALSE(isOpen(WindowId::UI_PVP_PAIR));
}

}  // namespace
}  // namespace kv
