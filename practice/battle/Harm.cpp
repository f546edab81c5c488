/*
 * Works out what an attack does and keeps the books on it. attackOf takes down the attacker's
 * values, hurt turns them into points using armour, luck and protection, and wound takes the
 * points off, counts them and pays energy for them. At zero hit points wound goes on to destroy,
 * which settles the kill and hands over to onDestroyed. wound can also be called directly, which
 * leaves out armour and protection.
 */
#include "practice/battle/Harm.h"

#include "core/CMath.h"
#include "practice/battle/Buffs.h"
#include "practice/battle/Casualties.h"
#include "practice/battle/Gunnery.h"
#include "protocol/BattleMessages.h"

namespace kv::field {

using namespace DATA_STAT_TYPE;

namespace {

void tellHp(World& world, const Thing& target, const Attack& attack, bool isCritical) {
    // Sends the hit points that are left and not the change, so it must be called after `hp` is
    // set. Repairs use it too.
    world.herald.scene.m_hpVec.push_back({.m_objId = target.id,
                                          .m_objType = static_cast<u8>(target.type),
                                          .m_objHp = target.hp,
                                          .m_casterId = attack.source,
                                          .m_nSkillId = attack.skill ? attack.skill->nId : 0,
                                          .m_nFury = isCritical});
}

/// Whether the hit comes from where the vehicle looks.
bool hitsTheFront(const Vehicle& vehicle, CPoint from) {
    // To either side, so the front covers 120 degrees in all. `from` is where the shooter stood
    // when firing, not where the shot came down.
    constexpr i32 HALF_OF_THE_FRONT = 60;  // degrees
    const i32 towards = CMath::getRotation(vehicle.place.x, vehicle.place.y, from.x, from.y);
    return degreesBetween(towards, wayOf(vehicle.facing).rotation) <= HALF_OF_THE_FRONT;
}

// The order matters: full protection spares the shields, and the plate lessens the hit before
// shields pay for it. 200 points on a plate of 30 become 140; a shield of 100 takes 100 of them
// and the next one the other 40.
i32 afterProtection(Vehicle& vehicle, const Attack& attack, i32 points) {
    if (vehicle.buff(BUFF_TYPE::BUT_SAFE)) return 0;
    const Buff* plate = vehicle.buff(BUFF_TYPE::BUT_DEFEND_FACE_ATTACK);
    if (plate && hitsTheFront(vehicle, attack.from)) points = points * (100 - plate->value) / 100;
    for (Buff& one : vehicle.buffs) {
        if (one.row->nEffectType != BUFF_TYPE::BUT_SHIELD) continue;
        const i32 taken = std::min(points, one.value);
        one.value -= taken;
        points -= taken;
        // Marked as run out and not erased, since the loop is still going through the list.
        if (one.value <= 0) one.until = 0;
    }
    return points;
}

// The attacker may have left the world since firing; then nothing is counted.
void count(World& world, UINT64 attacker, i32 stat, i32 amount) {
    if (Thing* thing = world.find(attacker)) thing->stats[static_cast<std::size_t>(stat)] += amount;
}

/// The killer's reward, and what everybody hears.
void tellKill(World& world, Vehicle& dead, Vehicle& killer) {
    const f64 earned[] = {killer.values.energyPerKill[0], killer.values.energyPerKill[1]};
    addEnergy(world, killer, earned);
    ++killer.killStreak;
    ++killer.stats[STAT_KILL_TANK];
    // The counters travel as single bytes, so they stop at 255 instead of starting again at 0.
    KillInfo info{.m_killerObjId = killer.id,
                  .m_deadObjId = dead.id,
                  .m_contKillCount = static_cast<u8>(std::min(killer.killStreak, 255)),
                  .m_killerKillCount = static_cast<u8>(std::min(killer.stats[STAT_KILL_TANK], 255)),
                  .m_deadKillCount = static_cast<u8>(std::min(dead.killStreak, 255)),
                  .m_isKillEnemy = 1};
    // Whoever did the most harm is named, the killer included; on a tie the first one in the list
    // stays. Everybody but the killer gets an assist. With A at 300, killer B at 200 and C at 100,
    // A is named and A and C assist.
    i32 most = 0;
    for (const auto& [attacker, harm] : dead.harmFrom) {
        if (harm > most) info.m_maulTankId = attacker;
        most = std::max(most, harm);
        if (attacker == killer.id) continue;
        info.m_assistTankId.push_back(attacker);
        count(world, attacker, STAT_ASSIST, 1);
    }
    count(world, info.m_maulTankId, STAT_MAUL, 1);
    if (world.setup.roomType == ROOM_TYPE::ROOM_HAPPY) {
        constexpr i32 POINT = 1000;  // scores count thousandths
        world.herald.tellAll(UpdateObjScoreInfo{.m_values = {killer.id, killer.stats[STAT_KILL_TANK] * POINT},
                                                .m_target = dead.id});
    }
    world.herald.tellAll(NotifySceneStat{.m_statVec = {{killer.id, killer.stats}, {dead.id, dead.stats}}});
    world.herald.tellAll(NotifyKillInfo{.m_killInfo = info});
}

void destroy(World& world, Thing& target, const Attack& attack) {
    ++target.stats[STAT_DEAD];
    auto* killer = world.findVehicle(attack.attacker);
    // tellKill needs harmFrom and the killStreak of the dead, so both are cleared only after it. A
    // killer that isn't a vehicle, such as a turret, gets no reward and no kill message.
    if (auto* vehicle = dynamic_cast<Vehicle*>(&target)) {
        if (killer) tellKill(world, *vehicle, *killer);
        vehicle->harmFrom.clear();
        vehicle->killStreak = 0;
        vehicle->steps.clear();
        // The list is emptied first and the old one walked through, so the vehicle has no buffs
        // left while the removals are told.
        for (const Buff& buff : std::exchange(vehicle->buffs, {}))
            world.herald.tellAll(NotifyRemoveBuff{.m_nObjId = vehicle->id, .m_nBuffInfo = buff.info});
    } else if (killer) {
        const auto* structure = dynamic_cast<const Structure*>(&target);
        const bool isBase = structure && structure->row->iType == NpcType::BASE;
        ++killer->stats[isBase ? STAT_KILL_BASE : STAT_KILL_BARBETTE];
    }
    onDestroyed(world, target, attack.camp);
}

}  // namespace

// A skill with neither cooldown nor energy cost uses the plain attack. Others use the energy
// attack if it is higher: with 500 and 700, a shell has 500 and a skill 700, which then meets
// energy armour. The values are a snapshot that later changes don't touch, but `skill` is kept as
// a pointer and must outlive the attack.
Attack attackOf(const Thing& attacker, const SkillTemplet& skill, i32 level) {
    const FightValues& values = attacker.values;
    const bool isShell = skill.iCoolTime == 0 && skill.iSp == 0;
    const bool isEnergy = !isShell && values.energyAttack > values.attack;
    i32 power = isEnergy ? values.energyAttack : values.attack;
    // Only vehicles have buffs. The second buff works on the result of the first.
    if (const auto* vehicle = dynamic_cast<const Vehicle*>(&attacker))
        power = vehicle->buffed(vehicle->buffed(power, BUFF_TYPE::BUT_ATTACK), BUFF_TYPE::BUT_FURY);
    return {.attacker = attacker.id,
            .source = attacker.id,
            .camp = attacker.camp,
            .skill = &skill,
            .level = level,
            .power = power,
            .piercing = isEnergy ? values.energyPiercing : values.piercing,
            .isEnergy = isEnergy,
            .criticalChance = values.criticalChance,
            .criticalDamage = values.criticalDamage,
            .from = attacker.place};
}

void hurt(World& world, Thing& target, const Attack& attack, i32 percent) {
    // Without power the formula below could divide by zero.
    if (!target.canBeHurt() || attack.power <= 0) return;
    const i32 plates = attack.isEnergy ? target.values.energyArmour : target.values.armour;
    const f64 armour = std::max(0, plates - attack.piercing);
    // Armour weakens but never stops a hit. Power 300 against armour 250 with piercing 150 leaves
    // 100 of armour: 300 * 300 / 400 = 225 points at 100 percent. Critical damage of 50 makes that
    // 337, and luck then moves it by up to a tenth.
    f64 points = f64(attack.power) * attack.power / (attack.power + armour) * percent / 100;
    const bool isCritical = world.dice.falls(attack.criticalChance);
    if (isCritical) points *= 1 + attack.criticalDamage / 100.0;
    points *= world.dice.between(90, 110) / 100.0;
    // At least one point gets through the armour; only the protection below can bring it down to
    // 0.
    i32 whole = std::max(1, static_cast<i32>(points));
    if (auto* vehicle = dynamic_cast<Vehicle*>(&target)) {
        whole = afterProtection(*vehicle, attack, whole);
        // Before wound, because destroying the vehicle clears its buffs: this way even the last
        // hit is answered, and so is one that was fully absorbed.
        hitBack(world, *vehicle, attack);
    }
    if (whole > 0) wound(world, target, attack, whole, isCritical);
}

void wound(World& world, Thing& target, const Attack& attack, i32 points, bool isCritical) {
    if (!target.canBeHurt()) return;
    // Points beyond what is left don't count: 200 on a target with 80 left are 80 in the
    // statistics and for energy. It also makes hp end at exactly 0, which the check at the end
    // relies on.
    points = std::min(points, target.hp);
    target.hp -= points;
    target.stats[STAT_BE_HARM] += points;
    const bool isObject = target.type == GAME_OBJECT_TYPE::QROBJ_NPC;
    count(world, attack.attacker, isObject ? STAT_HARM_BASE : STAT_HARM, points);
    count(world, attack.attacker, STAT_HIT, 1);
    tellHp(world, target, attack, isCritical);
    auto* vehicle = dynamic_cast<Vehicle*>(&target);
    if (vehicle) vehicle->harmFrom[attack.attacker] += points;
    if (auto* attacker = world.findVehicle(attack.attacker); attacker && attacker->isAlive()) {
        // Measured against the attacker's own full hit points: 150 points by a vehicle with 3000
        // are 5 percent and earn five times energyPerHarm.
        const f64 percent = points * 100.0 / attacker->values.hp;
        const f64 earned[] = {attacker->values.energyPerHarm[0] * percent,
                              attacker->values.energyPerHarm[1] * percent};
        addEnergy(world, *attacker, earned);
    }
    if (target.hp == 0) destroy(world, target, attack);
}

void repair(World& world, Thing& target, i32 points, UINT64 by, u32 skillId) {
    // Never above the full value. When nothing changes, nobody is told.
    const i32 hp = std::min(target.values.hp, target.hp + points);
    if (!target.canBeHurt() || hp == target.hp) return;
    target.hp = hp;
    tellHp(world, target, {.source = by, .skill = SkillData::getTemplet(skillId)}, false);
}

void addEnergy(World& world, Vehicle& vehicle, const f64 (&amounts)[2]) {
    for (ReadySkill& skill : vehicle.skills) {
        // Skills with a cooldown don't use energy, and full ones are skipped.
        const bool needsEnergy = skill.row->iCoolTime <= 0 && skill.row->iSp > 0;
        if (!needsEnergy || skill.energy >= skill.row->iSp) continue;
        const i32 before = static_cast<i32>(skill.energy);
        // The first amount is for slot 1, the second for all other slots. Fractions are kept but
        // only a new whole number is told: from 4.6 to 4.9 is silent, on to 5.2 is sent.
        skill.energy = std::min(f64(skill.row->iSp), skill.energy + amounts[skill.slot == 1 ? 0 : 1]);
        if (static_cast<i32>(skill.energy) != before) tellSkill(world, vehicle, skill);
    }
}

}  // namespace kv::field
