/*
 * Checks that a request is not sent a second time while its answer is outstanding. PendingAnswer
 * does this for a button or a list row, and sendAndWait does it for the whole screen, with a wheel
 * that the player sees. A FakeLink plays the server: the tests read from it what was sent and tell
 * it what to answer. Waiting ends with the expected answer, a SystemErrorMessage, a silence longer
 * than Waiting::PATIENCE, or a new link. The clock is moved by hand, so no test really waits.
 */
#include <gtest/gtest.h>

#include "core/GameText.h"
#include "core/Send.h"
#include "net/Waiting.h"
#include "platform/motion/Clock.h"
#include "player/PendingAnswer.h"
#include "protocol/CurrencyMessages.h"
#include "protocol/LoginMessages.h"
#include "support/FakeLink.h"

namespace kv {
namespace {

TEST(PendingAnswerTest, ASecondTapAsksNothingUntilTheServerHasAnsweredOrRefusedOrIsSilent) {
    std::string tip;
    const auto heard =
        Send::getMessage(MsgType::SHOW_SYSTEM_TIP_ON_UI, [&](const auto& text) { tip = text; });
    FakeLink link;
    PendingAnswer exchange;
    int over = 0, read = 0;
    // Other readers of the message run while the exchange is still pending; it is released after
    // them.
    const auto reader = NetMsg::on<NotifyLuckyResult>([&] {
        ++read;
        EXPECT_TRUE(exchange.isPending()) << "who reads the answer comes first";
    });
    const auto tap = [&] {
        return exchange.ask(RequestLuckyHand(), {MSG_NOTIFY_LUCKY_RESULT}, [&] { ++over; });
    };
    // The three ways a wait can end: the expected answer, a refusal, and no answer at all.
    for (const auto& answer : std::initializer_list<std::function<void()>>{
             [&] { link.tell(NotifyLuckyResult()); }, [&] { link.tell(SystemErrorMessage()); },
             [] { clock().play(Waiting::PATIENCE + 100); }}) {
        over = 0;
        EXPECT_TRUE(tap());
        EXPECT_FALSE(tap());
        link.tell(NotifyLuckyNextime());  // is about something else
        EXPECT_FALSE(tap());
        answer();
        EXPECT_EQ(over, 1);
        // Three taps have sent one request.
        EXPECT_EQ(link.sentTypes(), std::vector<u16>{MSG_REQUEST_LUCKY_HAND});
        // Takes the request off the link, so that the next round counts from nothing.
        link.sent<RequestLuckyHand>();
    }
    // Only the first of the three rounds brings the real answer.
    EXPECT_EQ(read, 1);

    // The text is emptied as it is read, so the check with the link down sees only a new tip.
    EXPECT_EQ(std::exchange(tip, ""), GameText::SYS_5) << "the player hears of the silence";
    link.setUp(false);
    EXPECT_FALSE(tap());
    EXPECT_FALSE(tip.empty());
    link.setUp(true);
    EXPECT_TRUE(tap()) << "what didn't go out isn't waited for";
}

TEST(PendingAnswerTest, TheButtonOfAnotherWindowRestsToo) {
    FakeLink link;
    // One shared object for each type of request, which lets a reopened window find the wait of
    // the one before it.
    auto& purchase = PendingAnswer::of<RequestLuckyHand>();
    const auto first = std::make_shared<Button>(), second = std::make_shared<Button>();
    purchase.rest(first);
    EXPECT_FALSE(first->isWaiting());
    purchase.ask(RequestLuckyHand(), {MSG_NOTIFY_LUCKY_RESULT});
    // A button handed over during a wait rests at once, while the first, handed over before, began
    // with the request.
    purchase.rest(second);  // the window was closed and opened again
    EXPECT_TRUE(first->isWaiting() && second->isWaiting());
    link.tell(NotifyLuckyResult());
    EXPECT_FALSE(first->isWaiting() || second->isWaiting());

    purchase.ask(RequestLuckyHand(), {MSG_NOTIFY_LUCKY_RESULT});
    FakeLink next;
    EXPECT_FALSE(purchase.isPending()) << "nothing answers what was asked on another link";
}

/// The rows of a list change their places: what one has asked for may stand in another by now.
TEST(PendingAnswerTest, WhoAsksForTheSameWaitsForTheFirstAnswer) {
    FakeLink link;
    PendingAnswer first, second;
    // isQuery changes the content of the request and not its type, which is what tells two
    // requests apart here.
    const auto ask = [](PendingAnswer& row, u32 isQuery = 0) {
        return row.ask(RequestLuckyHand{.m_nIsQuery = isQuery}, {MSG_NOTIFY_LUCKY_RESULT});
    };
    EXPECT_TRUE(ask(first));
    // The second row sends nothing, yet counts as pending and is released by the answer to the
    // first.
    EXPECT_FALSE(ask(second));
    EXPECT_TRUE(second.isPending());
    EXPECT_EQ(link.sentTypes().size(), 1U);
    link.tell(NotifyLuckyResult());
    EXPECT_FALSE(first.isPending() || second.isPending()) << "the server answers once";

    EXPECT_TRUE(ask(first));
    EXPECT_TRUE(ask(second, 1)) << "that is something else";
}

/// Whoever is asked to wait, with the wheel that he sees.
struct WaitTest : testing::Test {
    WaitTest() {
        heard += Send::getMessage(MsgType::COMMON_BEGIN_WAITTING, [this](const auto&) { seesWheel = true; });
        heard += Send::getMessage(MsgType::COMMON_END_WAITTING, [this] { seesWheel = false; });
        heard += Send::getMessage(MsgType::COMMOM_KEYDOWN_BACK, [this] { seesWheel = false; });
        // The wheel is also hidden by the signal that an answer has come, not only by the end
        // message or the back key.
        heard += answerArrived.listen([this] { seesWheel = false; });
    }
    static bool use() { return sendAndWait(RequestLuckyHand(), {MSG_NOTIFY_LUCKY_RESULT}); }
    static bool look() { return sendAndWait(RequestLuckyHand{.m_nIsQuery = 1}, {MSG_NOTIFY_LUCKY_RESULT}); }
    static void leave() { Send::sendMessage(MsgType::COMMOM_KEYDOWN_BACK); }

    FakeLink link;
    bool seesWheel = false;
    Subscriptions heard;
};

TEST_F(WaitTest, TheScreenRestsUntilTheAnswerOrARefusal) {
    for (const bool isRefused : {true, false}) {
        EXPECT_TRUE(use());
        EXPECT_FALSE(use()) << "nobody pays twice, whatever asks";
        EXPECT_EQ(link.sentTypes().size(), 1U);
        link.sent<RequestLuckyHand>();
        // A notice about something else leaves the wheel turning.
        link.tell(NotifyLuckyNextime());
        EXPECT_TRUE(seesWheel);
        isRefused ? link.tell(SystemErrorMessage()) : link.tell(NotifyLuckyResult());
        EXPECT_FALSE(seesWheel);
    }
}

TEST_F(WaitTest, EverybodyWaitsForHisOwnAnswer) {
    const auto refuse = [this] { link.tell(SystemErrorMessage()); };
    const auto grant = [this] { link.tell(NotifyLuckyResult()); };
    // Runs all four orders of refusal and answer, since a refusal does not say which request it is
    // for.
    for (const auto& first : std::initializer_list<std::function<void()>>{refuse, grant})
        for (const auto& second : std::initializer_list<std::function<void()>>{refuse, grant}) {
            use();
            leave();
            EXPECT_TRUE(look());
            clock().play(1000);
            // What comes first belongs to the older request, the one that was left, so the wheel
            // of look() must stay.
            first();
            EXPECT_TRUE(seesWheel) << "that was for the one who has left";
            clock().play(1000);
            EXPECT_TRUE(seesWheel);
            second();
            EXPECT_FALSE(seesWheel);
            clock().play(1000);
        }
    look();
    clock().play(1000);
    grant();
    clock().play(1000);
    // This wait names no request, so neither an answer nor a refusal ends it.
    waitForAnswer();  // for a script
    grant();
    refuse();
    EXPECT_TRUE(seesWheel);
}

TEST_F(WaitTest, WhoLeavesItAndAsksAgainGetsTheWheelBack) {
    EXPECT_TRUE(use());
    // Leaving hides the wheel, but the request is still on its way.
    leave();
    clock().play(4000);
    // Nothing is sent, as the first request is still open; the player only joins its wait.
    EXPECT_FALSE(use());
    EXPECT_TRUE(seesWheel);
    // The time counts from the first request: 4000 and PATIENCE - 4100 make PATIENCE - 100, still
    // within it. The next 200 go past it.
    clock().play(Waiting::PATIENCE - 4100);
    EXPECT_TRUE(seesWheel);
    clock().play(200);
    EXPECT_FALSE(seesWheel) << "he has waited long enough";

    EXPECT_TRUE(use()) << "nobody expects that answer any more";
    leave();
    clock().play(1000);
    // The answer settles the request although nobody is looking, so the next use() is sent anew.
    link.tell(NotifyLuckyResult());
    EXPECT_TRUE(use()) << "what has come went to whoever asked before";
    leave();
    const FakeLink next;
    EXPECT_TRUE(use()) << "on another link nobody has asked";
}

}  // namespace
}  // namespace kv
