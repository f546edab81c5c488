#pragma once

#include <set>

#include "practice/PracticeServer.h"
#include "practice/battle/Battle.h"
#include "protocol/ArenaMessages.h"
#include "protocol/MatchMessages.h"
#include "protocol/RoomMessages.h"

namespace kv {

/// A battle as a feature orders it.
struct BattleOrder {
    BattleSetup setup;

    /// What the player takes home. The hall hands it out and shows it with the result: money, items,
    /// experience.
    std::function<SettleAwardInfo(PracticePlayer&, const BattleOutcome&)> reward = {};
    /// Hears how it ended, after everybody has been paid. Nobody hears of a battle that all players left.
    std::function<void(const BattleOutcome&)> ended = {};

    /// In arena and expedition: who is challenged, as the player sees him.
    CHALLENGE_BRIEF enemy = {};
};

/// The battles that run on the server. Any feature starts one, and everything from the loading screen to the
/// result goes its way:
///
///     server.part<BattleHall>().start({
///         .setup = {.mapId = 116,
///                   .roomType = ROOM_TYPE::ROOM_PVP,
///                   .members = {memberOf(player, TANK_EXT_FLAG_BIT::TEF_PVP, CAMP_TYPE::CAMP_A),
///                               computerMember(1, CAMP_TYPE::CAMP_B, itsTank)}},
///         .reward = [](PracticePlayer& player, const BattleOutcome& outcome) { ... },
///         .ended = [](const BattleOutcome& outcome) { ... }});
class BattleHall {
public:
    explicit BattleHall(PracticeServer& server);

    /// False when there is no such map, or nobody to fight.
    bool start(BattleOrder order);

    bool isFighting(u32 accountId) { return battleOf(accountId) != nullptr; }
    /// All battles against other players that have begun, as the hall lists them.
    std::vector<SceneInfo> scenes() const;
    /// The battle that a player is in, for tests and lists; nothing before everybody has loaded.
    field::Battle* find(u32 accountId);

    /// The player wants another match after this one: the feature that finds opponents fills it.
    std::function<void(PracticePlayer&)> matchAgain;

    // What players ask for
    void load(PracticePlayer& player, const SyncLoadAndDelay& progress);
    void enter(PracticePlayer& player);
    void move(PracticePlayer& player, const RequestMoveForward& request);
    void useSkill(PracticePlayer& player, const RequestUseSkill& request);
    void buyLife(PracticePlayer& player, const RequestBuyLife& request);
    void leave(PracticePlayer& player);
    /// A new link doesn't know the battle yet.
    void loseLink(PracticePlayer& player);
    /// A player has entered the world. If his link broke in a battle, it goes on, or he hears what it has
    /// brought.
    void comeBack(PracticePlayer& player);
    void leaveResult(PracticePlayer& player, const RequestExitBattleEnd& choice);

private:
    struct Running {
        u32 sceneId;
        BattleOrder order;
        const MapTemplet* row;
        std::unique_ptr<field::Battle> battle;  ///< from the moment on when everybody has loaded
        std::set<u32> players;                  ///< the people, as long as they stay
        std::set<u32> entered;
        i64 orderedAt = 0, begunAt = 0, ticks = 0;
    };

    Running* battleOf(u32 accountId);
    const MapContent* mapOf(const MapTemplet& row);
    void announce(const Running& running);
    void announce(const Running& running, const PracticePlayer& player, u8 enterType);
    void begin(Running& running);
    void show(Running& running, PracticePlayer& player);
    void work();
    /// Nobody waits for those who have lost the link. Their tanks stay.
    void dropTheLost();
    /// All who are in the world, that is: others can't come before they have chosen the commander.
    bool isEverybodyThere(const Running& running) const;
    void end(Running& running);
    void pay(const Running& running, const BattleOutcome& outcome);
    /// What a battle has brought that was over before the player came.
    void tellMissed(PracticePlayer& player);
    /// The battle has let the player go. After matches the result screen asks for it.
    void leadOut(u32 accountId, i32 roomType);
    /// The next map of a chain, with the same people. False at the end of the chain.
    bool goOn(const Running& running, const BattleOutcome& outcome);

    PracticeServer& m_server;
    std::list<Running> m_running;
    std::map<std::string, MapContent> m_maps;
    std::map<u32, SettleAwardInfo> m_missed;  ///< what battles brought, by those who weren't there at the end
    std::set<u32> m_inWorld;                  ///< with a link, and a commander who has been chosen
    u32 m_nextScene = 1;
    Subscription m_work;
    Subscriptions m_later;
};

/// A player, with whatever helps all the tanks, but with none yet.
BattleMember memberOf(PracticePlayer& player, i32 camp);
/// A player with the tank that has this role, one bit of TANK_EXT_FLAG_BIT; with the assistants too, if they
/// are wanted.
BattleMember memberOf(PracticePlayer& player, u32 role, i32 camp, bool withAssistants = false);
/// Somebody whom a computer plays, as strong as this tank. Each number is another one, with a name and a kind
/// of tank that goes with it.
BattleMember computerMember(u32 number, i32 camp, const TankInstance& equal);
/// How rooms and loading screens list a member.
CHAR_BRIEF briefOf(const PracticeServer& server, const BattleMember& member);

}  // namespace kv
