#pragma once

#include <optional>
#include <random>
#include <set>

#include "battle/map/RoomKinds.h"
#include "battle/model/BattleObjectTool.h"
#include "practice/battle/BattleSetup.h"
#include "practice/battle/Herald.h"
#include "practice/battle/Shots.h"
#include "practice/battle/Terrain.h"
#include "practice/battle/Things.h"

/// The server's side of a battlefield. The client has vehicles and shots of its own, which only show what is
/// decided here.
namespace kv::field {

/// Chance, the same for the same seed on every machine.
class Dice {
public:
    explicit Dice(u32 seed) : m_random(seed) {}
    /// From `low` to `high`, both included.
    i32 between(i32 low, i32 high) { return low + static_cast<i32>(m_random() % u32(high - low + 1)); }
    bool falls(i32 percent) { return between(0, 99) < percent; }

private:
    std::mt19937 m_random;
};

/// A battlefield with everything on it. The rules that change it stand in files of their own: how vehicles
/// drive (Driving), fire and use skills (Gunnery, SkillEffects, Buffs), what hits do (Harm, Casualties), what
/// lies about (Supplies), who comes (Reinforcements, Scripts), how computers play (Pilot), and who wins
/// (Victory).
struct World {
    World(const BattleSetup& setup, const MapTemplet& row, const MapContent& content, Herald::Mail mail);

    const BattleSetup setup;
    const MapTemplet& row;
    const MapContent& map;
    Herald herald;
    Dice dice;
    Terrain terrain;
    i64 now = 0;          ///< ms since the battle began
    i32 level = 1;        ///< of the map's own opponents
    u32 sceneId = 0;      ///< by which the client names the battle
    u32 startSecond = 0;  ///< the server's date at the beginning, in seconds

    // Destroyed vehicles of players stay, and may come back; everything else goes at the end of the tick.
    std::vector<std::unique_ptr<Vehicle>> vehicles;
    std::vector<std::unique_ptr<Structure>> structures;
    std::vector<Shot> shots;
    std::vector<Charge> charges;
    std::vector<Item> items;
    std::vector<Flag> flags;
    i64 flagsCountedAt = 0;
    i32 overtime = 0;                          ///< seconds that were added since nobody was better
    i32 score[CAMP_TYPE::CAMP_MAX] = {};       ///< what a side has destroyed, or held
    bool hasBoss = false;                      ///< the map has one, and only it counts
    std::set<u32> goneZones, wokenZones;       ///< script zones that have run, and that were started
    std::set<i32> closedPoints, openedPoints;  ///< where scripts stopped or started the coming of opponents
    std::optional<CPoint> lastSeen[2];         ///< where camp A and camp B last met an enemy

    /// The server's date at a moment of the battle, in seconds.
    u32 dateOf(i64 moment) const { return startSecond + static_cast<u32>(moment / 1000); }
    UINT64 newId(i32 type) { return BattleObjectTool::getObjectId(type, m_nextId++); }
    Vehicle* findVehicle(UINT64 id);
    Thing* find(UINT64 id);
    /// The tank that a player drives.
    Vehicle* tankOf(u32 accountId);

    /// Whether somebody of this side fights against this one. Neutral objects are everybody's targets; in
    /// happy battles all are on one side, and everybody fights alone.
    bool areEnemies(UINT64 fighter, i32 camp, const Thing& other) const;

    bool hasRoom(CPoint place, const Vehicle& vehicle) const;
    /// Opponents drive with larger boxes than tanks.
    static i32 edgeOf(const Vehicle& vehicle) {
        return std::max(TANK_EDGE, vehicle.isBoss ? vehicle.width : 0);
    }
    /// The starting places of a side, by turns.
    CPoint startOf(i32 camp);

    bool isAutomatic() const { return kv::isAutomatic(setup.roomType); }
    bool isPve() const { return kv::isPve(setup.roomType); }
    /// There the player looks at the middle of the map all the time: that is where the battle belongs. Beneath
    /// it lie the cards of an expedition.
    CPoint middle() const;
    bool isOnStage(CPoint place) const;

private:
    u32 m_nextId = 100'000;  ///< above the numbers that the map file gives
    std::size_t m_nextStart[CAMP_TYPE::CAMP_MAX] = {};
};

inline f64 distanceBetween(CPoint one, CPoint other) {
    return std::hypot(f64(one.x) - other.x, f64(one.y) - other.y);
}

}  // namespace kv::field
