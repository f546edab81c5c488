#pragma once

#include <string>
#include <vector>

#include "protocol/BattleCodes.h"
#include "protocol/TankRecords.h"

namespace kv {

/// What a commander's own equipment and research add to each of the tanks.
struct CommanderGains {
    struct Gain {
        f64 amount = 0, percent = 0;
        i32 with(i32 value) const { return i32((value + amount) * (100 + percent) / 100); }
    };
    Gain hp, attack, energyAttack, armour, energyArmour, piercing, energyPiercing;
};

/// Somebody who fights, with the tanks that he or she brings: the first one is driven, the others assist. In
/// arena and expedition all of them drive themselves.
struct BattleMember {
    u32 accountId = 0;
    std::string name;
    i32 camp = CAMP_TYPE::CAMP_A;
    std::vector<TankInstance> tanks;
    CommanderGains gains;
    bool isComputer = false;  ///< nobody is behind it
};

/// So many tanks fight on each side of arena and expedition at most.
inline constexpr std::size_t LINEUP = 5;

struct BattleSetup {
    u32 mapId = 0;
    i32 roomType = ROOM_TYPE::ROOM_PVE;
    std::vector<BattleMember> members;
    u32 seed = 1;  ///< the same setup, seed and requests give the same battle
};

/// How one tank came out of it.
struct TankOutcome {
    u32 accountId = 0, templateId = 0;
    i32 camp = CAMP_TYPE::CAMP_NONE;
    bool isAssistant = false, hasWon = false;
    i32 hp = 0, maxHp = 0;
    i32 energy[2] = {};      ///< of the skills that wait for energy
    std::vector<i32> stats;  ///< by DATA_STAT_TYPE
};

struct BattleOutcome {
    u32 mapId = 0;
    i32 winCamp = CAMP_TYPE::CAMP_NONE;
    u32 seconds = 0;
    std::vector<TankOutcome> tanks;

    i32 deathsOf(u32 accountId) const;
};

}  // namespace kv
