/*
 * Checks how a wait for a server's answer begins and ends. The fixture listens to the messages
 * that show or hide the overlay, open a box or show a tip, and writes them into one text in order.
 * The tests send through a fake link and move the clock around Waiting::PATIENCE.
 */
#include <gtest/gtest.h>

#include "core/GameText.h"
#include "core/MessageBoxes.h"
#include "core/Send.h"
#include "net/Samples.h"
#include "net/Waiting.h"
#include "platform/motion/Clock.h"
#include "support/FakeLink.h"

namespace kv {
namespace {

/// What becomes of the waiting overlay, and what the player reads.
struct WaitingTest : testing::Test {
    std::string events;
    std::function<void()> dismiss;
    Subscriptions heard;

    WaitingTest() {
        heard += Send::getMessage(MsgType::COMMON_BEGIN_WAITTING,
                                  [this](const auto& text) { events += "wait:" + text.value() + " "; });
        heard += Send::getMessage(MsgType::COMMON_END_WAITTING, [this] { events += "end "; });
        heard += Send::getMessage(MsgType::CALL_BACK_MESSAGE_BOX, [this](const auto& box) {
            // A box with another text is written out in full, so it would spoil the comparison.
            events += box.desc == GameText::SYS_5 ? "box " : box.desc;
            dismiss = box.confirmCallBack;
        });
        heard += Send::getMessage(MsgType::SHOW_SYSTEM_TIP_ON_UI,
                                  [this](const std::string& text) { events += text; });
    }
};

TEST_F(WaitingTest, TheAnswerEndsIt) {
    FakeLink link;
    EXPECT_TRUE(sendUntilEnded(Ping{}, {.text = "a"}));
    EXPECT_TRUE(link.sent<Ping>());
    clock().play(Waiting::PATIENCE - 100);
    Send::sendMessage(MsgType::COMMON_END_WAITTING);
    clock().play(Waiting::PATIENCE);
    EXPECT_EQ(events, "wait:a end ");

    // The player may leave, too: then the overlay goes by itself.
    waitForAnswer({.text = "b"});
    Send::sendMessage(MsgType::COMMOM_KEYDOWN_BACK);
    clock().play(2 * Waiting::PATIENCE);
    EXPECT_EQ(events, "wait:a end wait:b ");
}

TEST_F(WaitingTest, SilenceEndsItWithABoxAndAWayOn) {
    FakeLink link;
    sendUntilEnded(Ping{}, {.text = "a"});
    clock().play(Waiting::PATIENCE / 2);
    // The second wait replaces the first and starts the time anew: at one and a half times the
    // patience less 100, nothing has run out yet.
    sendUntilEnded(Ping{}, {.text = "b",
                         .giveUp = [this] { events += "given up "; },
                         .wayOn =
                             [this] {
                                 events += "on ";
                                 waitForAnswer({.text = "c"});
                             }});
    Send::sendMessage(MsgType::COMMOM_KEYDOWN_BACK);  // takes the overlay away, but not the way on
    clock().play(Waiting::PATIENCE - 100);
    EXPECT_EQ(events, "wait:a wait:b ");
    clock().play(200);
    EXPECT_EQ(events, "wait:a wait:b end given up box ");
    dismiss();
    clock().play(Waiting::PATIENCE + 100);
    EXPECT_EQ(events, "wait:a wait:b end given up box on wait:c end box ");
    // The last wait had no way on, so its box came with an empty callback.
    EXPECT_FALSE(dismiss);
}

TEST_F(WaitingTest, NothingWaitsForWhatWasNotSent) {
    // There is no FakeLink here, so the send fails: a text is shown at once, and neither overlay
    // nor box follows.
    EXPECT_FALSE(sendUntilEnded(Ping{}));
    clock().play(2 * Waiting::PATIENCE);
    EXPECT_EQ(events, GameText::SYS_1);
}

}  // namespace
}  // namespace kv
