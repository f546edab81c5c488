/*
 * Follows one query through its waiting overlay, its answer and its release, and checks the order
 * of the messages heard on the way. The tests move time on with clock().play, so they decide
 * whether release comes before or after the answer.
 */
#include <gtest/gtest.h>

#include "core/Send.h"
#include "net/Waiting.h"
#include "platform/motion/Clock.h"
#include "player/AwaitedQuery.h"

namespace kv {
namespace {

TEST(AwaitedQueryTest, TheOverlayGoesBeforeTheAnswerIsTakenAndWhenNobodyWantsIt) {
    std::string events;
    Subscriptions heard;
    heard += Send::getMessage(MsgType::COMMON_BEGIN_WAITTING,
                              [&](const auto& text) { events += "wait:" + text.value() + " "; });
    heard += Send::getMessage(MsgType::COMMON_END_WAITTING, [&] { events += "end "; });
    // No server has said where the scripts are, so nothing answers.
    heard += Send::getMessage(MsgType::SHOW_SYSTEM_TIP_ON_UI, [&](const std::string&) { events += "tip "; });
    // Returns whether the answer was of use. An empty one gives false, and the tip follows.
    const auto take = [&](const auto& answer) {
        events += answer ? *answer : "nothing ";
        return answer.has_value();
    };

    AwaitedQuery query;
    query.ask("/script.php", {}, take, "a");
    clock().play(100);
    EXPECT_EQ(events, "wait:a end nothing tip ");

    query.release();  // another one may be waiting by now
    EXPECT_EQ(events, "wait:a end nothing tip ");

    events.clear();
    // Released before the clock runs, the query ends the overlay and never calls take, so neither
    // "nothing" nor a tip follows.
    query.ask("/script.php", {}, take, "b");
    query.release();
    clock().play(100);
    EXPECT_EQ(events, "wait:b end ");
}

TEST(AwaitedQueryTest, AnAnswerThatThePlayerHasLeftDoesntEndTheNextWait) {
    bool isWaiting = false;
    Subscriptions heard;
    heard += Send::getMessage(MsgType::COMMON_BEGIN_WAITTING, [&](const auto&) { isWaiting = true; });
    heard += Send::getMessage(MsgType::COMMON_END_WAITTING, [&] { isWaiting = false; });
    bool isAnswered = false;
    AwaitedQuery query;
    query.ask("/script.php", {}, [&](const auto&) { return isAnswered = true; });
    // After the back key take still runs, but the overlay is no longer this query's to end:
    // isWaiting stays true even after release.
    Send::sendMessage(MsgType::COMMOM_KEYDOWN_BACK);
    waitForAnswer();
    clock().play(100);
    EXPECT_TRUE(isAnswered);
    EXPECT_TRUE(isWaiting);
    query.release();
    EXPECT_TRUE(isWaiting);
}

}  // namespace
}  // namespace kv
