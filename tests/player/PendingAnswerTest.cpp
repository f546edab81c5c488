#include <gtest/gtest.h>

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

    std::string tip;
    const auto heard =
        Send::getMessage(MsgType::SHOW_SYSTEM_TIP_ON_UI, [&](const auto& text) { tip = text; });
    link.setUp(false);
    EXPECT_FALSE(tap());
    EXPECT_FALSE(tip.empty());
    link.setUp(true);
    EXPECT_TRUE(tap()) << "what didn't go out isn't waited for";
}

}  // namespace
}  // namespace kv
