#pragma once

#include <optional>

#include "core/CPoint.h"
#include "net/UINT64.h"

namespace kv::field {

struct ReadySkill;
struct Thing;
struct Vehicle;
struct World;

/// How well a computer plays.
struct PilotStyle {
    i64 reaction = 600;     ///< ms until it fires at somebody new
    i32 aimError = 10;      ///< degrees to either side
    i32 restlessness = 50;  ///< percent: how often it changes its place in a fight
    bool usesSkills = false;
    bool leavesFirstSkill = false;  ///< it is for the player, who has a button for it
    bool isAfterBuildings = false;  ///< rather than after tanks
    bool sleeps = false;            ///< until something hits it
};

/// Plays a vehicle by the rules of people: it looks round a few times a second, sees as far as a screen
/// shows, takes a moment before it fires, and misses now and then. It goes where the battle is decided, keeps
/// its distance in a fight, and has itself repaired.
class Pilot {
public:
    explicit Pilot(const PilotStyle& style) : m_style(style) {}

    void play(World& world, Vehicle& vehicle);
    /// The player wants this skill used now, on whomever it makes sense.
    void obey(World& world, Vehicle& vehicle, u8 slot) const;

private:
    void lookRound(World& world, const Vehicle& vehicle);
    CPoint placeToBe(World& world, const Vehicle& vehicle, const Thing* target);
    CPoint placeInFight(World& world, const Vehicle& vehicle, const Thing& target);
    std::optional<CPoint> repairNear(const World& world, const Vehicle& vehicle) const;
    void drive(World& world, Vehicle& vehicle);
    void shoot(World& world, Vehicle& vehicle, const Thing& target);
    void useSkills(World& world, Vehicle& vehicle, const Thing* target);

    PilotStyle m_style;
    UINT64 m_target;
    CPoint m_goal;
    i64 m_looksAt = 0, m_firesAt = 0, m_staysUntil = 0, m_castsAt = 3000;
};

/// The turrets of the map fire at who comes near.
void playTurrets(World& world);

/// Whether somebody on this vehicle's place would have the other one on the screen.
bool sees(const Thing& vehicle, const Thing& other);

}  // namespace kv::field
