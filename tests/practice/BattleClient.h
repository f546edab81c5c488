/*
 * Plays battles over real links: a client logs in, stores the notices it hears and hands battle
 * messages to a BattleBot, whose own packets go back over the same link. The constructor does the
 * login, load() waits for the notice of a battle and creates the bot, and only after that may
 * play() drive the client. In each tick play() moves the shared clock, ends the turn and then
 * ticks the bots, so that they act after the turn's work is done.
 */
#pragma once

#include "net/CNetConnection.h"
#include "platform/base/Turn.h"
#include "practice/BattleBot.h"
#include "practice/BattleField.h"
#include "practice/answers/Commander.h"
#include "practice/battle/BattleHall.h"
#include "protocol/ArenaMessages.h"
#include "protocol/ChapterMessages.h"
#include "protocol/ItemMessages.h"
#include "protocol/LoginMessages.h"
#include "support/TurnUntil.h"

namespace kv {

/// A player on a gate link of his or her own, with a bot at the wheel.
struct BattleClient {
    PracticePlayer& player;
    CNetConnection link{CNetConnection::GATE_SERVER};
    std::optional<BattleBot> bot;
    std::vector<u16> heard;  ///< the types of all battle messages, in their order
    std::optional<NotifyStartGame> start;
    std::optional<NotifyChallengeBattleStart> challenge;
    std::optional<NotifyChallengeBattleEnd> challengeEnd;
    std::optional<NotifySettleAward> award;
    std::optional<UpdateCityInfo> stage;
    std::optional<NotifyExitBattle> exit;
    // The handlers write to the members above through `this` and references. Members are destroyed
    // from the last to the first, so this one has to stay last, and a client can't be moved to
    // another address while it listens.
    Subscriptions kept;

    BattleClient(PracticeServer& server, const std::string& name) : player(server.addPlayer(name, "")) {
        player.session = 1;
        player.part<Commander>().create(player, 1, name);
        bool isReady = false;
        link.connect("127.0.0.1", server.port(PracticeLink::Role::GATE), [&] { isReady = true; });
        EXPECT_TRUE(turnUntil([&] { return isReady; }));
        link.send(RequestServerLogin{.m_session = 1, .m_nAcctId = player.accountId});
        EXPECT_TRUE(turnUntil([&] { return !player.gate.expired(); }));
        keep(start);
        keep(challenge);
        keep(challengeEnd);
        keep(award);
        keep(stage);
        keep(exit);
        pass<NotifyBattleEnter, NotifySelfData, NotifyOtherList, NotifyAddTank, NotifySceneObject,
             NotifyAddObject, SyncSceneData, NotifyStopMove, UpdateTankAttr, NotifyBattleEnd>();
    }
    template <IsNetMessage M>
    void keep(std::optional<M>& place) {
        // A newer message replaces the older one, so a test that waits for a second one has to
        // reset the place first.
        kept += link.on<M>([&](const M& message) { place = message; });
    }
    template <IsNetMessage... M>
    void pass() {
        ((kept += link.on<M>([this](const M& message) {
             heard.push_back(M::THIS_MSG_TYPE);
             if (bot) bot->receive(buildPacket(message));
         })),
         ...);
    }
    /// From the list of commanders, where each link begins.
    void enterWorld() {
        link.send(WorldEnterMessage{.m_char_uuid = player.part<Commander>().character.charUuid});
        settle();
    }
    /// Until the server has answered all that was asked.
    void settle() {
        bool isAnswered = false;
        // The ping goes out behind all earlier requests on this link, so its answer shows that
        // they have been dealt with. The subscription ends with this method, as its handler writes
        // to a local.
        const auto waiting = link.on<NotifyPingGateSvr>([&](const auto&) { isAnswered = true; });
        link.send(RequestPing());
        EXPECT_TRUE(turnUntil([&] { return isAnswered; }));
    }
    void load(const MapContent& map) {
        EXPECT_TRUE(turnUntil([&] { return start || challenge; }));
        const u32 sceneId = start ? start->m_nSceneId : challenge->m_nSceneId;
        // The bot has to be there before the server hears that loading is done: without it pass()
        // only notes the types of battle messages, and the first picture of the field would be
        // lost.
        bot.emplace(map, [this](const Packet& packet) { link.send(packet); });
        link.send(SyncLoadAndDelay{.m_nSceneId = sceneId, .m_nTankId = player.accountId, .m_nLoaded = 100});
        link.send(RequestBattleEnter{.m_nSceneId = sceneId});
    }
};

/// Battles in which clients fight over real sockets.
struct ClientField : BattleField {
    /// Lets the bots fight, at most so many seconds.
    static void play(std::initializer_list<BattleClient*> clients, i64 seconds) {
        // Everybody listed needs a bot already. One client without a result keeps the loop going
        // to its last tick.
        const auto isOver = [&] {
            return std::ranges::all_of(clients,
                                       [](const auto* client) { return client->bot->result.has_value(); });
        };
        for (i64 tick = 0; tick < seconds * 24 && !isOver(); ++tick) {
            // This is 41 in whole milliseconds, so 24 ticks move the clock by 984 ms and play(…,
            // 300) by at most 295.2 s.
            clock().advance(1000 / 24);
            endTurn();
            for (BattleClient* client : clients)
                client->bot->tick();
        }
    }
};

}  // namespace kv
