#pragma once

#include "practice/battle/Reinforcements.h"
#include "practice/battle/Scripts.h"
#include "practice/battle/Supplies.h"
#include "practice/battle/World.h"
#include "protocol/BattleMessages.h"

namespace kv::field {

/// One battle, from the first tick to the last. It knows no clock and no sockets: it moves on by a 24th of a
/// second whenever `tick` is called, takes what players ask for, and hands out what they hear as packets.
class Battle {
public:
    Battle(const BattleSetup& setup, const MapTemplet& row, const MapContent& content, Herald::Mail mail);

    /// Everything on the field, for a player who has just come: the own tanks, the others, the objects.
    void show(u32 accountId);
    void tick();

    // What players ask for. What the rules forbid changes nothing.
    void move(u32 accountId, const RequestMoveForward& request);
    void useSkill(u32 accountId, const RequestUseSkill& request);
    std::optional<NotifyBuyLifeInfo> lifeForSale(u32 accountId);
    void giveLife(u32 accountId);
    /// The player goes, and the tanks too.
    void leave(u32 accountId);

    /// The side that has won, once the battle is over.
    std::optional<i32> winner() const { return m_winner; }
    BattleOutcome outcome() const;
    const World& world() const { return m_world; }
    World& world() { return m_world; }

private:
    void placeObjects();
    void placeTanks();
    void placeTank(const BattleMember& member, std::size_t number);
    void removeDestroyed();
    void gainEnergy();

    World m_world;
    Reinforcements m_reinforcements;
    Supplies m_supplies;
    Speaker m_speaker;
    std::optional<i32> m_winner;
    i64 m_ticks = 0, m_nextEnergy = 1000;
};

}  // namespace kv::field
