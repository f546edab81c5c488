/*
 * Gives each test a player who is already logged in over a real connection to a PracticeServer.
 * The constructor runs logIn, which points the static NetMsg link at the server's gate port, waits
 * for it to open, builds the managers and sends the login. After a request of its own, a test
 * calls settle before it looks at the models.
 */
#pragma once

#include <gtest/gtest.h>

#include "net/NetMsg.h"
#include "player/CharManager.h"
#include "player/CharModel.h"
#include "player/ItemManager.h"
#include "player/PackageItemModel.h"
#include "player/TankInstanceModel.h"
#include "practice/PracticeServer.h"
#include "support/TurnUntil.h"

namespace kv {

/// The player's managers on a real link, and the practice server at its other end, which knows the player.
struct PlayerLink : testing::Test {
    PlayerLink() { logIn(player); }

    void logIn(PracticePlayer& who) {
        NetMsg::connect = std::make_shared<CNetConnection>(CNetConnection::GATE_SERVER);
        who.session = 5;
        bool isReady = false;
        NetMsg::connect->connect("127.0.0.1", server.port(PracticeLink::Role::GATE), [&] { isReady = true; });
        EXPECT_TRUE(turnUntil([&] { return isReady; }));
        // Both managers exist before the login goes out, so they are there when its answers come
        // in. On a second logIn, emplace destroys the old manager before it builds the new one.
        itemManager.emplace();
        charManager.emplace();
        NetMsg::send(RequestServerLogin{.m_session = who.session, .m_nAcctId = who.accountId});
        settle();
    }

    /// Waits until the server has answered everything.
    void settle() {
        bool isAnswered = false;
        // The handler is in place before the ping leaves, so a quick answer can't be missed.
        const auto waiting = NetMsg::on<NotifyPingGateSvr>([&](const auto&) { isAnswered = true; });
        NetMsg::send(RequestPing());
        EXPECT_TRUE(turnUntil([&] { return isAnswered; }));
    }

    // The order counts: player refers into server, and members are destroyed in reverse, so the
    // managers go before the server does.
    PracticeServer server;
    PracticePlayer& player = server.addPlayer("甲", "1");
    std::optional<ItemManager> itemManager;
    std::optional<CharManager> charManager;
    CharModel& character = CharModel::getInstance();
    TankInstanceModel& tanks = TankInstanceModel::getInstance();
    PackageItemModel& items = PackageItemModel::getInstance();
};

}  // namespace kv
