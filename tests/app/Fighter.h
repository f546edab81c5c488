#pragma once

#include <set>

#include "app/GameRun.h"
#include "practice/battle/BattleHall.h"

namespace kv {

/// Plays battles as a player does: drives with the keys or with a finger, aims by tapping, and uses skills
/// when they are ready. Its eyes are the server's truth; the gun fires by itself.
class Fighter {
public:
    enum class Steering { KEYS, FINGER };

    Fighter(GameRun& run, u32 accountId, Steering steering = Steering::KEYS)
        : m_run(run), m_accountId(accountId), m_steering(steering) {}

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

    /// Goes where the battle is decided, and fights whoever is there.
    void fight();
    /// Holds the arrow keys for a direction, and no others; or a finger, which lifts where there is none.
    void steer(i32 direction);

    /// Enemies that can be seen and shot at from here.
    bool isNear(const std::function<bool(const field::Vehicle&)>& isWanted) const;
    /// Uses whatever skill is ready.
    void useSkills() {
        for (const char* key : {"1", "2", "3"})
            m_run.press(Key::CHARACTER, key);
    }

private:
    const field::Thing* chooseTarget(const field::Vehicle& tank) const;
    std::optional<CPoint> nearestFlagToTake(const field::Vehicle& tank) const;
    void aim(const field::Thing& target);
    void steerWithKeys(Way way);
    void steerWithFinger(Way way);

    GameRun& m_run;
    u32 m_accountId;
    Steering m_steering;
    std::set<Key> m_held;
    std::optional<Point> m_finger;
    i64 m_nextTap = 0;
};

}  // namespace kv
