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
    const auto reader = NetMsg::on<NotifyLuckyResult>([&] {
        ++read;
        EXPECT_TRUE(exchange.isPending()) << "who reads the answer comes first";
    });
    const auto tap = [&] {
        return exchange.ask(RequestLuckyHand(), {MSG_NOTIFY_LUCKY_RESULT}, [&] { ++over; });
    };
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
        EXPECT_EQ(link.sentTypes(), std::vector<u16>{MSG_REQUEST_LUCKY_HAND});
        link.sent<RequestLuckyHand>();
    }
    EXPECT_EQ(read, 1);

    EXPECT_EQ(std::exchange(tip, ""), GameText::SYS_5) << "the player hears of the silence";
    link.setUp(false);
    EXPECT_FALSE(tap());
    EXPECT_FALSE(tip.empty());
    link.setUp(true);
    EXPECT_TRUE(tap()) << "what didn't go out isn't waited for";
}

TEST(PendingAnswerTest, TheButtonOfAnotherWindowRestsToo) {
    FakeLink link;
    auto& purchase = PendingAnswer::of<RequestLuckyHand>();
    const auto first = std::make_shared<Button>(), second = std::make_shared<Button>();
    purchase.rest(first);
    EXPECT_FALSE(first->isWaiting());
    purchase.ask(RequestLuckyHand(), {MSG_NOTIFY_LUCKY_RESULT});
    purchase.rest(second);  // the window was closed and opened again
    EXPECT_TRUE(first->isWaiting() && second->isWaiting());
    link.tell(NotifyLuckyResult());
    EXPECT_FALSE(first->isWaiting() || second->isWaiting());

    purchase.ask(RequestLuckyHand(), {MSG_NOTIFY_LUCKY_RESULT});
    FakeLink next;
    EXPECT_FALSE(purchase.isPending()) << "nothing answers what was asked on another link";
}

TEST(PendingAnswerTest, TheScreenRestsUntilTheAnswerOrARefusal) {
    FakeLink link;
    bool isResting = false;
    Subscriptions heard;
    heard += Send::getMessage(MsgType::COMMON_BEGIN_WAITTING, [&](const auto&) { isResting = true; });
    heard += Send::getMessage(MsgType::COMMON_END_WAITTING, [&] { isResting = false; });
    const auto ask = [] { return sendAndWait(RequestLuckyHand(), {MSG_NOTIFY_LUCKY_RESULT}); };
    for (const bool isRefused : {true, false}) {
        EXPECT_TRUE(ask());
        EXPECT_FALSE(ask()) << "nobody pays twice, whatever asks";
        EXPECT_EQ(link.sentTypes().size(), 1U);
        link.sent<RequestLuckyHand>();
        link.tell(NotifyLuckyNextime());
        EXPECT_TRUE(isResting);
        isRefused ? link.tell(SystemErrorMessage()) : link.tell(NotifyLuckyResult());
        EXPECT_FALSE(isResting);
    }
}

}  // namespace
}  // namespace kv
