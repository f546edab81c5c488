/*
 * Checks how messages travel from a sender to its listeners, both over the global bus and from a
 * model that raises its own events. A listener is a lambda tied to a subscription object, which
 * the tests keep in a local variable while they send. Calls are recorded in a string, list or
 * counter, so the order of delivery is checked along with the payload.
 */
#include <gtest/gtest.h>

#include "core/GameModel.h"
#include "core/LifeCycle.h"
#include "core/Send.h"

namespace kv {
namespace {

TEST(BusTest, BringsThePayloadToThoseWhoListenForTheMessage) {
    std::vector<std::string> heard;
    auto tip = Send::getMessage(MsgType::SHOW_SYSTEM_TIP_ON_UI,
                                [&](const std::string& text) { heard.push_back("tip " + text); });
    auto visible = Send::getMessage(MsgType::SET_CUR_GAME_STATE_VISIBLE,
                                    [&](bool on) { heard.push_back(on ? "visible" : "hidden"); });
    auto back = Send::getMessage(MsgType::COMMOM_KEYDOWN_BACK, [&] { heard.push_back("back"); });
    // A listener without parameters may also hear a message that carries a payload. It comes
    // second in the result because it subscribed after the first tip listener.
    auto anyTip = Send::getMessage(MsgType::SHOW_SYSTEM_TIP_ON_UI, [&] { heard.push_back("a tip"); });

    Send::sendMessage(MsgType::SHOW_SYSTEM_TIP_ON_UI, "");
    Send::sendMessage(MsgType::SET_CUR_GAME_STATE_VISIBLE, false);
    Send::sendMessage(MsgType::COMMOM_KEYDOWN_BACK);
    Send::sendMessage(MsgType::SHOW_BATTLE_TIP, "nobody listens");

    EXPECT_EQ(heard, (std::vector<std::string>{"tip ", "a tip", "hidden", "back"}));
}

TEST(BusTest, AnOptionalPayloadMayBeMissingOrEmpty) {
    std::vector<std::string> heard;
    auto waiting = Send::getMessage(
        MsgType::COMMON_BEGIN_WAITTING,
        [&](const std::optional<std::string>& text) { heard.push_back(text ? "[" + *text + "]" : "none"); });
    Send::sendMessage(MsgType::COMMON_BEGIN_WAITTING);
    Send::sendMessage(MsgType::COMMON_BEGIN_WAITTING, "");
    EXPECT_EQ(heard, (std::vector<std::string>{"none", "[]"}));
}

// The nested send is finished before the outer one reaches its second listener: 1, then a and b,
// then 2. Queued delivery would give 12ab.
TEST(BusTest, AMessageSentByAListenerReachesEverybodyBeforeTheOuterOneGoesOn) {
    std::string order;
    auto first = Send::getMessage(MsgType::CHEST_REFRESH, [&] {
        order += "1";
        Send::sendMessage(MsgType::STORE_REFRESH);
    });
    auto second = Send::getMessage(MsgType::CHEST_REFRESH, [&] { order += "2"; });
    auto inner = Send::getMessage(MsgType::STORE_REFRESH, [&] { order += "a"; });
    auto innerToo = Send::getMessage(MsgType::STORE_REFRESH, [&] { order += "b"; });
    Send::sendMessage(MsgType::CHEST_REFRESH);
    EXPECT_EQ(order, "1ab2");
}

TEST(BusTest, AModelTellsOnlyWhatChanged) {
    GameModel& model = GameModel::getInstance();
    int changes = 0;
    auto pairing = model.getMessage(GameEvent::PAIR_CHANGE, [&] { ++changes; });
    // A count of 1 after two equal calls needs pairing to be off in the shared instance when the
    // test starts.
    model.setPairing(true);
    model.setPairing(true);
    EXPECT_EQ(changes, 1);
    model.setPairing(false);
    EXPECT_EQ(changes, 2);
    pairing.end();
    model.setPairing(true);
    EXPECT_EQ(changes, 2);
}

TEST(BusTest, AnObjectKnowsTheNameOfItsOwnClass) {
    // The struct is local to the test body, yet the expected name carries neither function nor
    // namespace.
    struct PreloadMap : GetClassInformation {};
    EXPECT_EQ(PreloadMap().className(), "PreloadMap");
}

}  // namespace
}  // namespace kv
