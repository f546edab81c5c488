/*
 * Turns the use of a skill into shots, and shots into hits. useSkill checks the rules and uses the
 * skill up, then releases it at once or leaves a charge in world.charges for releaseCharges. A
 * release either calls applySkill directly or goes through fire, which adds to world.shots;
 * turrets and rockets sent in return enter the same list. flyShots moves that list on by
 * world.now, in milliseconds, and calls applySkill for what is hit.
 */
#include "practice/battle/Gunnery.h"

#include "battle/map/Flight.h"
#include "core/CMath.h"
#include "practice/battle/Driving.h"
#include "practice/battle/SkillEffects.h"
#include "protocol/BattleMessages.h"

namespace kv::field {
namespace {

using namespace SKILL_TARGET_TYPE;
using namespace BULLET_FLAG_BIT;

constexpr i32 BLAST = 84;  ///< how far from its end a shot that flew over everything still hits

i32 flagsOf(const SkillTemplet& skill) {
    return static_cast<i32>(skill.fCondition);
}

/// A point this far from `from` on the way to `to`.
CPoint towards(CPoint from, CPoint to, f64 distance) {
    // Below a distance of 1 there is no direction to follow and the division would fail, so the
    // start is returned. Otherwise both parts are scaled and cut to whole numbers: 44 of the way
    // from (0,0) to (30,40) gives (26,35). A distance beyond `to` isn't held back here; the
    // callers limit it.
    const f64 whole = distanceBetween(from, to);
    if (whole < 1) return from;
    return {from.x + static_cast<i32>((to.x - from.x) * distance / whole),
            from.y + static_cast<i32>((to.y - from.y) * distance / whole)};
}

/// The client holds guns in eighths of the circle and aims at a point: a shot goes there, but not sideways.
CPoint pointAimedAt(const Thing& shooter, const Aim& aim) {
    // Up to 45 degrees off the gun's direction the aimed place stands as it is. Beyond that the
    // shot goes straight along the gun's direction instead, to a point far out. Without a valid
    // direction nothing is checked.
    constexpr i32 WIDEST = 45;  // degrees
    if (!isDirection(aim.direction)) return aim.place;
    const i32 degrees = CMath::getRotation(shooter.place.x, shooter.place.y, aim.place.x, aim.place.y);
    const Way way = wayOf(aim.direction);
    if (degreesBetween(degrees, way.rotation) <= WIDEST) return aim.place;
    constexpr i32 FAR_AWAY = 500;
    return {shooter.place.x + way.x * FAR_AWAY, shooter.place.y + way.y * FAR_AWAY};
}

// `attack` is taken by value because each shot writes its own source and origin into it; rain
// passes the same one several times.
void fire(World& world, const Thing& shooter, Attack attack, CPoint aim, UINT64 target = {}) {
    constexpr f64 BARREL = 44;
    const SkillTemplet& skill = *attack.skill;
    const bool appearsThere = flagsOf(skill) & BHT_TRACE;
    // Only a shot with neither flag is stopped by walls and enemies on its way. The others act
    // where they end.
    const bool hitsOnItsWay = !(flagsOf(skill) & (BHT_REACH | BHT_TRACE));
    // The shot begins 44 in front of the shooter's middle, or at the aim itself when that is
    // nearer, so it never starts behind its goal.
    const CPoint start = towards(shooter.place, aim, std::min(BARREL, distanceBetween(shooter.place, aim)));
    const CPoint end = flightEnd(&skill, start, aim, world.terrain.width(), world.terrain.height());
    const i32 speed = std::max(1, flightSpeed(&skill));
    // The range only shortens shots that can hit on their way. The end point stays where it is;
    // the shorter flight time is what stops them.
    const f64 way =
        hitsOnItsWay ? std::min<f64>(skill.iRange, distanceBetween(start, end)) : distanceBetween(start, end);
    // A way of 600 at speed 800 takes 750 ms. A shot that appears at its goal waits for the
    // skill's life time instead, whatever the distance.
    const i64 time = appearsThere ? skill.iLifeTime : static_cast<i64>(way * 1000 / speed);
    const UINT64 id = world.newId(BattleObjectType::TYPE_BULLET);
    // From here on the shot is named as the source of the harm, while `attacker` still names who
    // gets the credit.
    attack.source = id;
    attack.from = shooter.place;
    // `place` is the shooter's middle, not the start: the first piece checked in fly then also
    // covers the way along the barrel, so a wall or an enemy right in front isn't skipped.
    world.shots.push_back({.id = id,
                           .attack = attack,
                           .target = target,
                           .start = start,
                           .end = end,
                           .place = shooter.place,
                           .startedAt = world.now,
                           .endsAt = world.now + time,
                           .speed = speed,
                           .hitsOnItsWay = hitsOnItsWay});
    world.herald.scene.m_fireVec.push_back({.m_bullteId = id,
                                            .m_objId = shooter.id,
                                            .m_startX = static_cast<i16>(start.x),
                                            .m_startY = static_cast<i16>(start.y),
                                            .m_destX = static_cast<i16>(aim.x),
                                            .m_destY = static_cast<i16>(aim.y),
                                            .m_nTemplate = skill.nId});
}

// Skills without effects and without a charging time are not announced. One that charges is
// announced twice: with true when it is begun, and with false when releaseCharges lets it go.
void tellUse(World& world, const Vehicle& vehicle, const SkillTemplet& skill, const Aim& aim,
             bool isCharging) {
    if (skill.iSkillEffectId == 0 && skill.iChargeEffectId == 0 && skill.iReadyTime == 0) return;
    world.herald.tellAll(NotifyUseSkill{.m_nCasterId = vehicle.id,
                                        .m_nTargetId = aim.target,
                                        .m_nSkillId = skill.nId,
                                        .m_x = static_cast<i16>(aim.place.x),
                                        .m_y = static_cast<i16>(aim.place.y),
                                        .m_isReady = isCharging});
}

/// A few places around the vehicle that nobody chose.
void rain(World& world, const Vehicle& vehicle, const Attack& attack) {
    // Each drop is a shot of its own with its own id. The places lie in a square: a range of 400
    // spreads them up to 200 to either side on both axes.
    constexpr int DROPS = 6;
    const i32 reach = attack.skill->iRange / 2;
    for (int i = 0; i < DROPS; ++i) {
        const CPoint place{vehicle.place.x + world.dice.between(-reach, reach),
                           vehicle.place.y + world.dice.between(-reach, reach)};
        fire(world, vehicle, attack, place);
    }
}

/// The moment at which the skill leaves the vehicle.
void release(World& world, Vehicle& vehicle, const ReadySkill& skill, const Aim& aim) {
    // The attack is worked out now and not when the skill was asked for, so buffs gained or lost
    // while charging count. The use counts as one shot fired, even when it rains six.
    const Attack attack = attackOf(vehicle, *skill.row, skill.level);
    const bool flies = skill.row->iBulletEffectId != 0;
    ++vehicle.stats[DATA_STAT_TYPE::STAT_FIRE];
    if (skill.row->iSType == STARGET_POS_RANDOM) return rain(world, vehicle, attack);
    if (flies) return fire(world, vehicle, attack, pointAimedAt(vehicle, aim), aim.target);
    applySkill(world, attack, skill.row->iSType == STARGET_SELF ? &vehicle : world.find(aim.target),
               vehicle.place);
}

// The gun may fire half a tick (20 ms) early; otherwise a moment just missed would cost a whole
// tick. Other skills wait either for their cooldown or for full energy: with a cooldown, energy is
// not looked at.
bool isReady(const World& world, const Vehicle& vehicle, const ReadySkill& skill) {
    if (skill.slot == 0) return world.now + TICK / 2 >= vehicle.gunReadyAt;
    if (skill.row->iCoolTime > 0) return world.now >= skill.readyAt;
    return skill.energy >= skill.row->iSp;
}

void wearOut(World& world, Vehicle& vehicle, ReadySkill& skill) {
    if (skill.slot == 0) {
        // The rate is in percent: an interval of 3000 ms at a rate of 150 becomes 2000 ms. The
        // lower limit of 1 keeps the division valid.
        const i32 rate = vehicle.buffed(100, BUFF_TYPE::BUT_FIRE);
        vehicle.gunReadyAt = world.now + vehicle.values.fireInterval * 100 / std::max(1, rate);
        return;
    }
    // Both are reset whichever of the two the skill depends on, since isReady reads only the one
    // that applies. The owner's display is then brought up to date.
    skill.readyAt = world.now + skill.row->iCoolTime;
    skill.energy = 0;
    tellSkill(world, vehicle, skill);
}

bool isInRange(World& world, const Vehicle& vehicle, const SkillTemplet& skill, const Aim& aim) {
    // Only skills with iRangeLimit 1 that aim at something else are measured. A target that is
    // found counts where it stands now, not where the client saw it; with a range of 300, 372 is
    // still accepted.
    constexpr i32 ON_ITS_WAY = 72;  // the client measured a moment ago
    const Thing* target = world.find(aim.target);
    const CPoint place = target ? target->place : aim.place;
    return skill.iRangeLimit != 1 || skill.iSType == STARGET_SELF ||
           distanceBetween(vehicle.place, place) <= skill.iRange + ON_ITS_WAY;
}

/// What the shot meets first on its way from here to there, and where.
struct Impact {
    // Part of the way from `from` to `to`, between 0 and 1; 1 with neither thing nor wall means
    // that nothing was met.
    f64 at = 1;
    Thing* thing = nullptr;
    bool isWall = false;
};

// The wall is looked up first, and a thing only replaces it when it is strictly nearer. With a
// wall at 0.6, an enemy at 0.4 is hit and one at 0.7 is covered. Friends and what can't be hurt
// are flown through.
Impact firstImpact(World& world, const Shot& shot, CPoint from, CPoint to) {
    Impact first;
    const f64 wall = world.terrain.flightUntilWall(from, to);
    if (wall < 1) first = {wall, nullptr, true};
    const auto meet = [&](Thing& thing) {
        if (!thing.canBeHurt() || !world.areEnemies(shot.attack.attacker, shot.attack.camp, thing)) return;
        const f64 at = entryInto(thing.box(), from, to);
        if (at <= 1 && at < first.at) first = {at, &thing, false};
    };
    for (const auto& vehicle : world.vehicles)
        meet(*vehicle);
    for (const auto& structure : world.structures)
        meet(*structure);
    return first;
}

void explode(World& world, Shot& shot) {
    shot.isOver = true;
    world.herald.scene.m_blowUpVec.push_back(shot.id);
    // Big things are reached from further away: half of the shorter side is added, so something 60
    // by 80 is hit when its middle is less than 114 away.
    const auto reaches = [&](const Thing& thing) {
        const i32 edge = BLAST + std::min(thing.width, thing.height) / 2;
        return thing.canBeHurt() && distanceBetween(thing.place, shot.place) < edge &&
               world.areEnemies(shot.attack.attacker, shot.attack.camp, thing);
    };
    // Everybody in reach is collected before anybody is harmed, so what the first hit sets off
    // doesn't change who else is hit.
    std::vector<Thing*> hit;
    for (const auto& vehicle : world.vehicles)
        if (reaches(*vehicle)) hit.push_back(vehicle.get());
    for (const auto& structure : world.structures)
        if (reaches(*structure)) hit.push_back(structure.get());
    for (Thing* thing : hit)
        applySkill(world, shot.attack, thing, shot.place);
}

/// A rocket turns after a target that has moved on.
void follow(World& world, Shot& shot) {
    // Small moves are ignored, which saves a message for each of them. When the target is gone or
    // destroyed, the shot keeps its last course and goes off at its end.
    constexpr f64 WORTH_A_TURN = 40;
    const Thing* target = world.find(shot.target);
    if (shot.hitsOnItsWay || !target || !target->isAlive() ||
        distanceBetween(target->place, shot.end) < WORTH_A_TURN || flagsOf(*shot.attack.skill) & BHT_TRACE)
        return;
    // fly works out the place from start, end and startedAt, so all of them must change together
    // with endsAt. 320 left to go at speed 400 means another 800 ms.
    shot.start = shot.place;
    shot.end = target->place;
    shot.startedAt = world.now;
    shot.endsAt = world.now + static_cast<i64>(distanceBetween(shot.start, shot.end) * 1000 / shot.speed);
    world.herald.tellAll(UpdateBulletOrbit{.m_bullteId = shot.id,
                                           .m_startX = static_cast<i16>(shot.start.x),
                                           .m_startY = static_cast<i16>(shot.start.y),
                                           .m_destX = static_cast<i16>(shot.end.x),
                                           .m_destY = static_cast<i16>(shot.end.y)});
}

void fly(World& world, Shot& shot) {
    follow(world, shot);
    // The place is always worked out from the start of the flight and not added up step by step,
    // so rounding doesn't pile up. Time stops at endsAt, which keeps the shot within its range.
    const i64 time = std::min(world.now, shot.endsAt) - shot.startedAt;
    const f64 whole = distanceBetween(shot.start, shot.end);
    // The old place is kept because the whole piece flown since the last call is checked; checking
    // only the new place would let fast shots jump over things.
    const CPoint before = std::exchange(
        shot.place, towards(shot.start, shot.end, std::min(whole, f64(shot.speed) * f64(time) / 1000)));
    if (!shot.hitsOnItsWay) {
        if (world.now < shot.endsAt) return;
        shot.place = shot.end;
        return explode(world, shot);
    }
    // A wall ends the shot with an explosion but harms nobody. A shot that runs out of range is
    // removed without one.
    if (const Impact impact = firstImpact(world, shot, before, shot.place); impact.thing || impact.isWall) {
        shot.isOver = true;
        world.herald.scene.m_blowUpVec.push_back(shot.id);
        if (impact.thing) applySkill(world, shot.attack, impact.thing, shot.place);
    } else if (world.now >= shot.endsAt) {
        shot.isOver = true;
        world.herald.scene.m_delVec.push_back({shot.id, GAME_OBJECT_TYPE::QROBJ_BULLET});
    }
}

}  // namespace

// Nothing changes until all the checks have passed, so a refused call costs nothing.
bool useSkill(World& world, Vehicle& vehicle, u8 slot, const Aim& aim) {
    ReadySkill* skill = vehicle.skillIn(slot);
    if (!skill || !vehicle.isAlive() || vehicle.buff(BUFF_TYPE::BUT_STUN) ||
        !isReady(world, vehicle, *skill) || !isInRange(world, vehicle, *skill->row, aim))
        return false;
    // Used up before it is released, so that energy earned by the release itself isn't wiped out
    // again. A skill that charges is therefore paid for at the beginning, even if the vehicle is
    // destroyed before the release.
    wearOut(world, vehicle, *skill);
    const bool mustCharge = skill->row->iReadyTime > 0;
    tellUse(world, vehicle, *skill->row, aim, mustCharge);
    if (mustCharge)
        world.charges.push_back({vehicle.id, slot, aim, world.now + skill->row->iReadyTime});
    else
        release(world, vehicle, *skill, aim);
    return true;
}

// Turrets fire at the exact point, without the limits of the eight directions, and their interval
// isn't changed by buffs.
void fireTurret(World& world, Structure& turret, CPoint at) {
    constexpr u32 TURRET_SKILL = 203;
    const SkillTemplet* skill = SkillData::getTemplet(TURRET_SKILL);
    if (!skill || !turret.isAlive() || world.now < turret.gunReadyAt) return;
    turret.gunReadyAt = world.now + turret.values.fireInterval;
    fire(world, turret, attackOf(turret, *skill, 1), at);
}

void releaseCharges(World& world) {
    // Charges that are due but whose vehicle is gone or destroyed do nothing and are removed below
    // with the rest. Nothing released here may add to world.charges while this loop runs.
    for (const Charge& charge : world.charges) {
        Vehicle* vehicle = world.now >= charge.readyAt ? world.findVehicle(charge.vehicle) : nullptr;
        if (!vehicle || !vehicle->isAlive()) continue;
        const ReadySkill* skill = vehicle->skillIn(charge.slot);
        tellUse(world, *vehicle, *skill->row, charge.aim, false);
        release(world, *vehicle, *skill, charge.aim);
    }
    std::erase_if(world.charges, [&](const Charge& charge) { return world.now >= charge.readyAt; });
}

void flyShots(World& world) {
    // Counted by index with the size read anew, because hits can add shots to the list during the
    // loop. Finished ones are only removed afterwards, so the index stays right for writing back.
    for (std::size_t i = 0; i < world.shots.size(); ++i) {
        Shot shot = world.shots[i];  // a copy: what it hits may fire back
        fly(world, shot);
        world.shots[i] = shot;
    }
    std::erase_if(world.shots, [](const Shot& shot) { return shot.isOver; });
}

void hitBack(World& world, Vehicle& vehicle, const Attack& attack) {
    constexpr i64 PAUSE = 1000;
    // The buff's row names the skill that is sent back. The pause limits this to one rocket a
    // second, also when two vehicles keep answering each other.
    const Buff* buff = vehicle.buff(BUFF_TYPE::BUT_OFFSET);
    const SkillTemplet* rocket =
        buff ? SkillData::getTemplet(static_cast<u32>(buff->row->fEffectValA)) : nullptr;
    const Thing* attacker = world.find(attack.attacker);
    if (!rocket || !attacker || world.now < vehicle.hitsBackAt) return;
    vehicle.hitsBackAt = world.now + PAUSE;
    fire(world, vehicle, attackOf(vehicle, *rocket, 1), attacker->place, attacker->id);
}

// Vehicles without an owner have nobody to show it to. 2300 ms left are sent as 3 seconds, exactly
// 2000 ms as 2, and a time already past as 0.
void tellSkill(World& world, const Vehicle& vehicle, const ReadySkill& skill) {
    if (vehicle.owner == 0) return;
    // The client counts down from whole seconds of the date: rounded up, so that a button is never ready too
    // early.
    const u32 left = static_cast<u32>(std::max<i64>(0, skill.readyAt - world.now + 999) / 1000);
    world.herald.tellAll(SyncSkillCooltime{.m_nSceneId = world.sceneId,
                                           .m_nSkillId = skill.row->nId,
                                           .m_endTime = world.dateOf(world.now) + left,
                                           .m_tankId = vehicle.id,
                                           .m_iSp = static_cast<i32>(skill.energy)});
}

}  // namespace kv::field
