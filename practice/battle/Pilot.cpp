/*
 * Plays the vehicles that computers drive, and the map's turrets. Now and then a pilot looks
 * round, which picks the target and the goal; in between, play drives towards that goal and fires
 * at that target, as far as it is still alive and in sight. Reaction, aim and casting each have a
 * time in the world's clock before which nothing happens, and dice keep pilots from acting in
 * step. The target is kept as an id and sought anew, since the thing behind it may be gone by the
 * next call.
 */
#include "practice/battle/Pilot.h"

#include "core/CMath.h"
#include "practice/battle/Driving.h"
#include "practice/battle/Gunnery.h"
#include "practice/battle/Victory.h"

namespace kv::field {
namespace {

using namespace SKILL_TARGET_TYPE;

// Multiplied in 64 bits, because a hundredfold of large hit points wouldn't fit into 32. The lower
// bound of 1 keeps things without hit points of their own from causing a division by zero.
i32 percentOf(const Thing& thing) {
    return static_cast<i32>(i64{thing.hp} * 100 / std::max(1, thing.values.hp));
}

/// The nearest one worth a shot: tanks before turrets and bases, or the other way round.
Thing* chooseTarget(World& world, const Vehicle& vehicle, bool isAfterBuildings) {
    // The preference is a handicap in distance, not a strict order. With tanks preferred, a turret
    // 250 away costs 550 and loses to a tank 500 away, but wins against one 600 away.
    constexpr f64 RATHER = 300;
    Thing* best = nullptr;
    f64 lowest = 1e9;
    const auto consider = [&](Thing& thing, f64 worry) {
        if (!thing.canBeHurt() || !world.areEnemies(vehicle.id, vehicle.camp, thing) ||
            !sees(vehicle, thing) || !world.isOnStage(thing.place))
            return;
        const f64 cost = distanceBetween(vehicle.place, thing.place) + worry;
        if (cost >= lowest) return;
        lowest = cost;
        best = &thing;
    };
    for (const auto& other : world.vehicles)
        consider(*other, isAfterBuildings ? RATHER : 0);
    for (const auto& structure : world.structures)
        if (structure->camp != CAMP_TYPE::CAMP_NONE) consider(*structure, isAfterBuildings ? 0 : RATHER);
    return best;
}

// Turns `to` about `from` and keeps the distance, apart from the fractions that are cut off. From
// (0, 0), the point (100, 0) turned by 90 degrees lands at about (0, 100).
CPoint turned(CPoint from, CPoint to, i32 degrees) {
    const f64 angle = CMath::angleToRadian(degrees);
    const f64 x = to.x - from.x, y = to.y - from.y;
    return {from.x + static_cast<i32>(x * std::cos(angle) - y * std::sin(angle)),
            from.y + static_cast<i32>(x * std::sin(angle) + y * std::cos(angle))};
}

/// Who has no gun watches the enemy, and flies round him. Each of them has a third of the ring for itself.
CPoint placeOfScout(const World& world, const Vehicle& scout, const Thing& target) {
    // One degree in 25 ms makes a full round in 9 seconds.
    constexpr i32 AWAY = 90, MILLISECONDS_FOR_A_DEGREE = 25, THIRD = 120;
    i32 before = 0;
    for (const auto& other : world.vehicles) {
        if (other.get() == &scout) break;
        // Counts those without skills that stand earlier in the list, of either camp and whether
        // alive or not. The second one at 5000 ms is at 120 + 200 = 320 degrees; a fourth would
        // fly at the same angle as the first.
        before += other->skills.empty();
    }
    const i64 degrees = before * THIRD + world.now / MILLISECONDS_FOR_A_DEGREE;
    return turned(target.place, {target.place.x + AWAY, target.place.y}, static_cast<i32>(degrees % 360));
}

/// The friend whom a repair would help most.
const Vehicle* whoNeedsRepair(const World& world, const Vehicle& vehicle, i32 range) {
    // The vehicle itself is among the candidates, so it may well be its own patient. Shares of hit
    // points are compared, not amounts, and on a tie the earlier one in the list stays.
    const Vehicle* worst = nullptr;
    for (const auto& friendly : world.vehicles)
        if (friendly->camp == vehicle.camp && friendly->isAlive() && friendly->values.hp > 0 &&
            distanceBetween(friendly->place, vehicle.place) <= range &&
            (!worst || percentOf(*friendly) < percentOf(*worst)))
            worst = friendly.get();
    return worst;
}

/// Whether now is the time for a skill, and on what it would be used.
std::optional<Aim> occasionFor(const World& world, const Vehicle& vehicle, const SkillTemplet& skill,
                               const Thing* target) {
    constexpr i32 HURT = 60;
    // Comes before the check for a target, since friends can be repaired with no enemy about.
    if (skill.iSType == STARGET_CAMP) {
        const Vehicle* patient = whoNeedsRepair(world, vehicle, skill.iRange);
        return patient && percentOf(*patient) < HURT ? std::optional(Aim{patient->place, patient->id})
                                                     : std::nullopt;
    }
    if (!target) return std::nullopt;
    const f64 distance = distanceBetween(vehicle.place, target->place);
    // Skills for oneself need a target in sight as well. They are used when the vehicle is below
    // 60 percent or the enemy is closer than 260, and the aim stays empty.
    if (skill.iSType == STARGET_SELF) {
        constexpr f64 CLOSE = 260;
        return percentOf(vehicle) < HURT || distance < CLOSE ? std::optional(Aim{}) : std::nullopt;
    }
    return distance <= skill.iRange ? std::optional(Aim{target->place, target->id}) : std::nullopt;
}

}  // namespace

// Half a screen to each side, widened by half the other's size so that its edge is enough:
// something 80 wide is seen while its centre is less than 680 away. Walls don't count here;
// terrain.isInSight answers for them. Stealth hides a vehicle from the other camp only.
bool sees(const Thing& vehicle, const Thing& other) {
    constexpr i32 HALF_WIDTH = 640, HALF_HEIGHT = 360;
    const auto* tank = dynamic_cast<const Vehicle*>(&other);
    if (tank && tank->camp != vehicle.camp && tank->buff(BUFF_TYPE::BUT_STEALTH)) return false;
    return std::abs(vehicle.place.x - other.place.x) < HALF_WIDTH + other.width / 2 &&
           std::abs(vehicle.place.y - other.place.y) < HALF_HEIGHT + other.height / 2;
}

// Looking round comes first, as driving and shooting use what it finds. A sleeper stays still
// while its hit points are full, so any loss of them wakes it.
void Pilot::play(World& world, Vehicle& vehicle) {
    if (!vehicle.isAlive() || (m_style.sleeps && vehicle.hp == vehicle.values.hp)) return;
    if (world.now >= m_looksAt) lookRound(world, vehicle);
    drive(world, vehicle);
    const Thing* target = world.find(m_target);
    // The target is dropped for this call only. m_target itself stays until the next look round.
    if (target && (!target->isAlive() || !sees(vehicle, *target))) target = nullptr;
    if (target) shoot(world, vehicle, *target);
    if (m_style.usesSkills && world.now >= m_castsAt) useSkills(world, vehicle, target);
}

void Pilot::lookRound(World& world, const Vehicle& vehicle) {
    m_looksAt = world.now + world.dice.between(250, 450);
    const Thing* target = chooseTarget(world, vehicle, m_style.isAfterBuildings);
    const UINT64 id = target ? target->id : UINT64{};
    // A new target costs the reaction time before the first shot. The later of the two times is
    // taken, so that a change of target never shortens a wait that is already running.
    if (id != m_target) m_firesAt = std::max(m_firesAt, world.now + m_style.reaction);
    m_target = id;
    // Shared with the rest of the camp: index 1 is for CAMP_B, 0 for the other. Targets of type
    // QROBJ_NPC leave it as it was.
    if (target && target->type != GAME_OBJECT_TYPE::QROBJ_NPC)
        world.lastSeen[vehicle.camp == CAMP_TYPE::CAMP_B] = target->place;
    m_goal = placeToBe(world, vehicle, target);
}

// In order of urgency: repair when below 35 percent and a place for it is near, then the fight,
// then the objective. A vehicle that isn't on the stage yet goes for the objective even if it has
// a target.
CPoint Pilot::placeToBe(World& world, const Vehicle& vehicle, const Thing* target) {
    constexpr i32 WEAK = 35;
    if (percentOf(vehicle) < WEAK)
        if (const auto place = repairNear(world, vehicle)) return *place;
    if (target && world.isOnStage(vehicle.place)) return placeInFight(world, vehicle, *target);
    return objectiveOf(world, vehicle);
}

// Closes in until the target is within four fifths of the gun's range and in sight, then holds or
// sidesteps. With a range of 500 it stops closing in at 400, which leaves room for the target to
// move. Without skills it circles as a scout instead.
CPoint Pilot::placeInFight(World& world, const Vehicle& vehicle, const Thing& target) {
    if (vehicle.skills.empty()) return placeOfScout(world, vehicle, target);
    const f64 range = vehicle.skills.front().row->iRange * 0.8;
    if (distanceBetween(vehicle.place, target.place) > range ||
        !world.terrain.isInSight(vehicle.place, target.place))
        return target.place;
    // Keeps the chosen place for a while. Without this wait the dice would be thrown at each look
    // round, and the vehicle would jitter.
    if (world.now < m_staysUntil) return m_goal;
    m_staysUntil = world.now + world.dice.between(500, 1400);
    if (!world.dice.falls(m_style.restlessness)) return vehicle.destination();
    const i32 side = world.dice.falls(50) ? 1 : -1;
    // A point as far off as the target but 60 to 110 degrees aside, so the step leads across the
    // line of fire or a little back.
    const CPoint aside = turned(vehicle.place, target.place, side * world.dice.between(60, 110));
    // Shortens the way to that point to a step of 70 to 160. At a distance of 400, a step of 100
    // is a share of 0.25. The lower bound avoids dividing by zero when both are on one spot.
    const f64 share =
        world.dice.between(70, 160) / std::max(1.0, distanceBetween(vehicle.place, target.place));
    return {vehicle.place.x + static_cast<i32>((aside.x - vehicle.place.x) * share),
            vehicle.place.y + static_cast<i32>((aside.y - vehicle.place.y) * share)};
}

std::optional<CPoint> Pilot::repairNear(const World& world, const Vehicle& vehicle) const {
    constexpr f64 WORTH_THE_WAY = 700;
    std::optional<CPoint> nearest;
    const auto consider = [&](CPoint place) {
        const f64 distance = distanceBetween(place, vehicle.place);
        // The first place must be within 700, and each later one must beat the nearest so far.
        if (distance < (nearest ? distanceBetween(*nearest, vehicle.place) : WORTH_THE_WAY)) nearest = place;
    };
    for (const auto& platform : world.structures)
        if (platform->row->iType == NpcType::REPAIRE && platform->camp == vehicle.camp)
            consider(platform->place);
    // Only vehicles with an owner go for repair items; the map's opponents have their camp's
    // platforms alone.
    if (vehicle.owner != 0)
        for (const Item& item : world.items)
            if (const auto* effect = SkillEffectData::getTemplet(item.row->nEffectId);
                effect && effect->iEffect == PROPS_EFFECT_TYPE::PET_GAIN_HP)
                consider(item.place);
    return nearest;
}

void Pilot::drive(World& world, Vehicle& vehicle) {
    // Steps that reach beyond the next tick are enough for now. A new one is planned shortly
    // before they run out, so the vehicle needn't stop in between.
    if (!vehicle.steps.empty() && vehicle.steps.back().end > world.now + TICK) return;
    constexpr f64 NEAR = 150;
    std::vector<CPoint> crowd;
    // What counts for neighbours is where they are going, not where they are now, so that two
    // vehicles don't head for the same spot.
    for (const auto& other : world.vehicles)
        if (other.get() != &vehicle && other->isAlive() &&
            distanceBetween(other->place, vehicle.place) < NEAR)
            crowd.push_back(other->destination());
    const i32 way = world.terrain.wayTo(vehicle.destination(), m_goal, World::edgeOf(vehicle), crowd);
    stepOn(world, vehicle, vehicle.buff(BUFF_TYPE::BUT_REVERSAL) ? oppositeOf(way) : way);
}

// Fires the gun in slot 0 once the pilot's own wait and the gun's are both over, and the target is
// in range and not behind an obstacle. Half the target's width is added to the range: 400 against
// something 60 wide reaches 430.
void Pilot::shoot(World& world, Vehicle& vehicle, const Thing& target) {
    if (world.now < m_firesAt || world.now < vehicle.gunReadyAt || vehicle.skills.empty()) return;
    const i32 range = vehicle.skills.front().row->iRange;
    if (distanceBetween(vehicle.place, target.place) > range + target.width / 2 ||
        !world.terrain.isInSight(vehicle.place, target.place))
        return;
    // The aim is a point beside the target, turned by a few degrees, and carries no id. The same
    // error thus misses by more the farther the target is.
    const i32 error = world.dice.between(-m_style.aimError, m_style.aimError);
    if (useSkill(world, vehicle, 0, {turned(vehicle.place, target.place, error)}))
        m_firesAt = vehicle.gunReadyAt + world.dice.between(0, 300);
}

// Does without the waits and occasions that useSkills observes, because the player has asked for
// it. If no friend is in range or there is no target, nothing happens.
void Pilot::obey(World& world, Vehicle& vehicle, u8 slot) const {
    const ReadySkill* skill = vehicle.skillIn(slot);
    if (!skill) return;
    const i32 kind = skill->row->iSType;
    const Thing* target = kind == STARGET_SELF   ? &vehicle
                          : kind == STARGET_CAMP ? whoNeedsRepair(world, vehicle, skill->row->iRange)
                                                 : world.find(m_target);
    if (target) useSkill(world, vehicle, slot, {target->place, target->id});
}

void Pilot::useSkills(World& world, Vehicle& vehicle, const Thing* target) {
    // Set before anything is tried, so a round without a fitting skill also waits 700 to 1500 ms
    // for the next.
    m_castsAt = world.now + world.dice.between(700, 1500);
    for (const ReadySkill& skill : vehicle.skills) {
        // Slot 0 is the gun, which belongs to shoot.
        if (skill.slot == 0 || (m_style.leavesFirstSkill && skill.slot == SKILL_SLOT::SSLOT_STUNT)) continue;
        const auto aim = occasionFor(world, vehicle, *skill.row, target);
        // One skill at a time: the first that can be used ends the round, and one that is refused
        // lets the next have its turn.
        if (aim && useSkill(world, vehicle, skill.slot, *aim)) return;
    }
}

// Turrets have no pilot and no reaction time; one that is ready fires at the nearest living enemy
// within 500, off by up to 8 degrees.
void playTurrets(World& world) {
    constexpr i32 RANGE = 500, ERROR = 8;
    for (const auto& turret : world.structures) {
        if (turret->row->iType != NpcType::CANNON || !turret->isAlive() || world.now < turret->gunReadyAt)
            continue;
        const Vehicle* nearest = nullptr;
        f64 distance = RANGE;
        for (const auto& vehicle : world.vehicles) {
            const f64 apart = distanceBetween(vehicle->place, turret->place);
            // The distance is tested first, which spares the search for obstacles for whoever is
            // farther off than the best so far.
            if (apart < distance && vehicle->isAlive() && vehicle->camp != turret->camp &&
                sees(*turret, *vehicle) && world.terrain.isInSight(turret->place, vehicle->place)) {
                nearest = vehicle.get();
                distance = apart;
            }
        }
        if (nearest)
            fireTurret(world, *turret,
                       turned(turret->place, nearest->place, world.dice.between(-ERROR, ERROR)));
    }
}

}  // namespace kv::field
