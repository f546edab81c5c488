#pragma once

#include <set>

#include "app/GameRun.h"
#include "practice/battle/BattleHall.h"

namespace kv {

/// Plays battles as a player does, with the keys; the eyes are the server's truth.
class Fighter {
public:
    Fighter(GameRun& run, u32 accountId) : m_run(run), m_accountId(accountId) {}

    /// The battle that the player is in; none before and after it.
    field::Battle* battle() const { return m_run.server.part<BattleHall>().find(m_accountId); }
    field::Vehicle& tank() const { return *battle()->world().tankOf(m_accountId); }

    /// Fights on until something is so. False when the battle ends before.
    bool fightUntil(const std::function<bool()>& condition) {
        constexpr i64 TURN = 32;
        while (battle() && !condition()) {
            fight();
            m_run.step(TURN);
        }
        steer(DirectionType::NONE);
        return battle() != nullptr;
    }
    void fightToTheEnd() {
        fightUntil([] { return false; });
    }

    /// Drives to the nearest opponent. The gun fires by itself.
    void fight() {
        field::World& world = battle()->world();
        const field::Vehicle* tank = world.tankOf(m_accountId);
        if (!tank) return;
        const field::Vehicle* nearest = nullptr;
        for (const auto& other : world.vehicles)
            if (other->camp != tank->camp && other->canBeHurt() &&
                (!nearest || field::distanceBetween(other->place, tank->place) <
                                 field::distanceBetween(nearest->place, tank->place)))
                nearest = other.get();
        const bool isThere = nearest && field::distanceBetween(nearest->place, tank->place) < 300 &&
                             world.terrain.isInSight(tank->place, nearest->place);
        steer(nearest && !isThere ? world.terrain.wayTo(tank->destination(), nearest->place, TANK_EDGE)
                                  : DirectionType::NONE);
    }
    /// Uses whatever skill is ready.
    void useSkills() {
        for (const char* key : {"1", "2", "3"})
            m_run.press(Key::CHARACTER, key);
    }
    /// Holds the arrow keys for a direction, and no others.
    void steer(i32 direction) {
        const Way way = wayOf(direction);
        const std::pair<Key, bool> keys[] = {
            {Key::UP, way.y < 0}, {Key::DOWN, way.y > 0}, {Key::LEFT, way.x < 0}, {Key::RIGHT, way.x > 0}};
        for (const auto& [key, isWanted] : keys)
            if (m_held.contains(key) != isWanted) {
                isWanted ? m_run.hold(key) : m_run.letGo(key);
                isWanted ? void(m_held.insert(key)) : void(m_held.erase(key));
            }
    }

private:
    GameRun& m_run;
    u32 m_accountId;
    std::set<Key> m_held;
};

}  // namespace kv
