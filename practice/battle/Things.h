#pragma once

#include <deque>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "battle/map/Passage.h"
#include "battle/tables/SkillTables.h"
#include "player/tables/MapTables.h"
#include "player/tables/SkillData.h"
#include "practice/battle/Pilot.h"
#include "practice/battle/Values.h"
#include "protocol/BattleCodes.h"
#include "protocol/BattleRecords.h"
#include "protocol/TankCodes.h"

// What is on a battlefield. Times are milliseconds since the battle began.

namespace kv::field {

/// Whatever can be shot at.
struct Thing {
    virtual ~Thing() = default;

    UINT64 id;
    i32 type = GAME_OBJECT_TYPE::QROBJ_UNKN;
    u32 templateId = 0;
    i32 camp = CAMP_TYPE::CAMP_NONE;
    CPoint place;
    i32 hp = 0;
    FightValues values;  ///< hp: the most that it can have, or less than 0 when nothing hurts it
    i32 width = 0, height = 0;
    i64 gunReadyAt = 0;
    std::vector<i32> stats = std::vector<i32>(DATA_STAT_TYPE::STAT_MAX);

    bool isAlive() const { return hp > 0; }
    bool canBeHurt() const { return hp > 0 && values.hp > 0; }
    MapBox box() const { return {place.x, place.y, width, height}; }
};

/// A building, base, turret or repair point of the map.
struct Structure : Thing {
    const NpcTemplet* row = nullptr;
    std::vector<ScriptStruct> deathScript;
};

struct Buff {
    BuffInfo info;
    const BuffTemplet* row = nullptr;
    i64 until = 0;
    i32 value = 0;  ///< percent, or the damage that a shield still takes
};

/// A skill in one of a vehicle's slots.
struct ReadySkill {
    const SkillTemplet* row = nullptr;
    u8 slot = 0;
    i32 level = 1;
    i64 readyAt = 0;
    f64 energy = 0;
};

/// One step of the grid, and when it is made.
struct TimedStep {
    CPoint from, to;
    i32 direction = DirectionType::NONE;
    i64 begin = 0, end = 0;
};

/// A tank or a computer opponent.
struct Vehicle : Thing {
    u32 owner = 0;  ///< account id; 0: one of the map's opponents
    bool isAssistant = false;
    UINT64 leader;
    std::string name;
    i32 star = 0;
    bool isBoss = false;
    std::vector<ReadySkill> skills;
    std::vector<Buff> buffs;
    std::unique_ptr<Pilot> pilot;  ///< nothing when a person drives

    std::deque<TimedStep> steps;  ///< the running one, and those that are to follow
    i32 facing = DirectionType::UP;
    i64 correctedAt = -10'000;
    bool isBeingCorrected = false;  ///< the client hasn't driven on from there yet
    i32 corrections = 0;  ///< how often the client had to be put back to where the tank is
    i64 hitsBackAt = 0;

    i32 lives = -1;     ///< after this one; -1: without end
    i64 returnAt = 0;   ///< when it comes back; 0: it doesn't, or is there
    i64 buysUntil = 0;  ///< how long the player can buy another life after the last one
    std::map<UINT64, i32> harmFrom;
    i32 killStreak = 0;

    /// Where it will stand when all that is planned is done.
    CPoint destination() const { return steps.empty() ? place : steps.back().to; }
    /// The strongest of its kind.
    const Buff* buff(u32 effect) const {
        const Buff* best = nullptr;
        for (const Buff& one : buffs)
            if (one.row->nEffectType == effect && (!best || one.value > best->value)) best = &one;
        return best;
    }
    i32 buffed(i32 value, u32 effect) const {
        const Buff* found = buff(effect);
        return found ? static_cast<i32>(i64{value} * (100 + found->value) / 100) : value;
    }
    i32 speed() const { return buff(BUFF_TYPE::BUT_STUN) ? 0 : buffed(values.speed, BUFF_TYPE::BUT_SPEED); }
    ReadySkill* skillIn(u8 slot) {
        for (ReadySkill& skill : skills)
            if (skill.slot == slot) return &skill;
        return nullptr;
    }
};

/// An item on the ground.
struct Item {
    UINT64 id, owner;  ///< owner: who left it there, if anybody did
    const PropTemplet* row = nullptr;
    i32 camp = 0;
    CPoint place;
    i64 until = 0;                ///< 0: for ever
    std::optional<i32> strength;  ///< of what a skill has laid: replaces what the item has by itself
    bool isTaken = false;
};

/// A flag that a side holds when it alone has stood there long enough.
struct Flag {
    UINT64 item;  ///< what the players see of it
    CPoint place;
    i32 camp = 0;
    i64 holdingTime = 10'000;
    i32 claimedBy = 0;
    i64 claimedFor = 0, heldFor = 0;
};

}  // namespace kv::field
