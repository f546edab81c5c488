/*
 * Puts the client before a server that refuses or answers with empty messages, and checks that it
 * neither repeats its requests nor hides its buttons. Two ways lead there: the refusesAll option
 * turns down everything, and handlers set on the player's own link answer one kind of request.
 * These handlers have to be in place before the window opens, as opening it sends the request.
 */
#include "app/AllWindows.h"
#include "arena/ChallengeModel.h"
#include "protocol/CurrencyMessages.h"
#include "shop/chest/ChestModel.h"

namespace kv {
namespace {

/// A server may refuse whatever it is asked, and may have nothing but 0 to tell. Both are answers.
struct ReluctantServer : testing::Test {
    void SetUp() override { ASSERT_TRUE(run.goHomeAs("rich")); }

    template <IsNetMessage Request>
    void answer(const auto& zeros) {
        // The handler keeps its own copy of zeros, since callers pass a temporary, but just a
        // reference to the link, which belongs to the server.
        PracticeLink& link = *run.server.findPlayer("rich")->gate.lock();
        link.on<Request>([=, &link] { link.send(zeros); });
    }

    GameRun run;
};

TEST_F(ReluctantServer, NobodyAsksForEver) {
    int refusals = 0;
    const auto counting = NetMsg::after<SystemErrorMessage>([&] { ++refusals; });
    std::vector<Opening> all = allWindows(run);
    std::ranges::move(allScreens(run), std::back_inserter(all));
    // Switched on after the openings have been gathered, so that both lists are made while the
    // server still agrees.
    run.server.options().refusesAll = true;
    for (const Opening& opening : all) {
        if (opening.name == "battle") continue;  // it tells all the time how far it has loaded
        // Each opening is judged by its own share: with 7 refusals before it, it may bring the
        // count to 9.
        const int before = refusals;
        opening.open();
        run.step(1000);
        EXPECT_LE(refusals - before, 2) << opening.name;
        CWindowManager::getInstance().closeAllOpenedWindow();
        CWindowManager::getInstance().closeWindow(opening.window);
    }
    // Guards the limit above, which would also hold if no window had asked for anything.
    EXPECT_GT(refusals, 10);
    CWindowManager::getInstance().openWindow(WindowId::UI_PVP_PAIR);
    run.step(1000);
    EXPECT_FALSE(isOpen(WindowId::UI_PVP_PAIR)) << "nobody is searched for";
}

TEST_F(ReluctantServer, AStoreWithoutGoodsIsAskedOnceAndCloses) {
    int asked = 0;
    // The count is of requests that reach the server, so a window that asks again after the error
    // would show up as 2.
    PracticeLink& link = *run.server.findPlayer("rich")->gate.lock();
    link.on<RequestOpenStore>([&](const RequestOpenStore&) {
        ++asked;
        link.send(NotifyStoreError{.m_errorNo = NotifyStoreError::DATABASE_ERROR});
    });
    CWindowManager::getInstance().openWindow(WindowId::UI_SHOP, STORE_TYPE::STORE_PUBLIC);
    run.step(1000);
    EXPECT_EQ(asked, 1);
    EXPECT_FALSE(isOpen(WindowId::UI_SHOP));
}

TEST_F(ReluctantServer, ZeroIsAPriceAndARankToo) {
    // What the models learnt earlier would hide the zeros, so both forget it before the windows
    // open.
    ChestModel::getInstance().reset();
    arena().reset();
    answer<RequestLuckyHand>(NotifyLuckyNextime());
    answer<RequestChestUI>(NotifyCharChest());
    answer<RequestOpenStore>(NotifyStoreMerchandise());
    answer<RequestChallengeInfo>(NotifySelfChallengeInfo());
    answer<ReqExpeditionInfo>(NotifyExpeditionInfo());
    for (const auto& [opening, button] :
         {std::pair(openings::window("gold", WindowId::UI_GOLDHAND), "btnConfirm"),
          {openings::window("chests", WindowId::UI_CHEST), "btnBatchBuy"},
          {openings::window("store", WindowId::UI_SHOP, STORE_TYPE::STORE_PUBLIC), "btnRefresh"},
          {openings::window("arena", WindowId::UI_CHALLENGE), "btnResetChallenge"},
          {openings::window("expedition", WindowId::EXPEDITION_VIEW), "btnReset"}}) {
        opening.open();
        run.settle();
        // The button must be there although the message behind it holds default values; a client
        // that takes 0 for "not yet told" would go on waiting.
        EXPECT_TRUE(run.shows(button)) << opening.name;
        CWindowManager::getInstance().closeAllOpenedWindow();
        run.step(1000);
    }
}

}  // namespace
}  // namespace kv
