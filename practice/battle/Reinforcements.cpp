/*
 * Brings the map's opponents into the battle. Each creation rule becomes a Point that sends its
 * group one by one, as often as the rule says, and work visits the points again and again to see
 * whose time has come. A point waits while the field is full, while its time hasn't come, or while
 * its id is among the closed ones. The first opponent of a higher wave announces that wave and
 * runs its scripts.
 */
#include "practice/battle/Reinforcements.h"

#include "battle/BattleTool.h"
#include "practice/battle/Buffs.h"
#include "practice/battle/Records.h"
#include "practice/battle/Scripts.h"
#include "protocol/BattleMessages.h"

namespace kv::field {
namespace {

/// A wave for each time that groups come; rules may begin with a later one.
i32 firstWave(const NpcCreateRule& rule) {
    return std::max(1, rule.waveIndex);
}

/// The others are still there when their successors come.
bool canFall(u32 templateId) {
    // Judged by the hit points at level 1. Opponents without any come with the first group only,
    // or they would pile up.
    const AINpcTemplet* row = AINpcData::getTemplet(templateId);
    return row && valuesOf(*row, 1).hp > 0;
}

}  // namespace

// Builds the vehicle completely before it is announced and handed to the world, so that the record
// carries its hit points and place. The world owns it; the pointer returned is only for use while
// it is there.
Vehicle* addOpponent(World& world, u32 templateId, CPoint place, i32 camp) {
    const AINpcTemplet* row = AINpcData::getTemplet(templateId);
    const AINpcArmsTemplet* arms = row ? AINpcArmsData::getTemplet(row->nArmsId) : nullptr;
    if (!arms) return nullptr;
    auto opponent = std::make_unique<Vehicle>();
    opponent->id = world.newId(BattleObjectType::TYPE_AI_NPC);
    opponent->type = GAME_OBJECT_TYPE::QROBJ_AINPC;
    opponent->templateId = templateId;
    opponent->camp = camp;
    opponent->values = valuesOf(*row, world.level);
    // Rows without hit points still start with 1, though their maximum stays 0. openPoint uses
    // that maximum to leave them out of its count.
    opponent->hp = std::max(1, opponent->values.hp);
    opponent->width = arms->iWidth;
    opponent->height = arms->iHeight;
    opponent->isBoss = BattleTool::isBoss(row->nType);
    // Size has to be set by now, as the free room is sought for the vehicle's edge.
    opponent->place = world.terrain.nearestRoom(place, World::edgeOf(*opponent));
    // Without a row for the gun the list of skills stays empty, and the pilot then circles its
    // target as a scout.
    if (const SkillTemplet* gun = SkillData::getTemplet(arms->nSkillId))
        opponent->skills.push_back({.row = gun});
    for (const i32 buff : {arms->iBuffId1, arms->iBuffId2, arms->iBuffId3})
        addInnateBuff(world, *opponent, buff);
    opponent->pilot = std::make_unique<Pilot>(
        PilotStyle{.reaction = 700,
                   .aimError = 9,
                   .restlessness = opponent->isBoss ? 30 : 45,
                   .isAfterBuildings = world.map.gameMode == MatchMode::DEFENCE && world.dice.falls(75),
                   .sleeps = row->nFireType == FireType::MANUAL});
    world.herald.tellAll(NotifyAddObject{.m_objVec = recordOf(*opponent)});
    return world.vehicles.emplace_back(std::move(opponent)).get();
}

Reinforcements::Reinforcements(const World& world) {
    for (const auto& rules : world.map.arrNpcCreateRule)
        for (const NpcCreateRule& rule : rules) {
            // The pointer leads into the world's map, so the rules there must stay in place as
            // long as this object is in use.
            m_points.push_back({&rule, std::max(1, rule.reliveCount), 0, i64{rule.beginSecond} * 1000});
            // A rule that begins with wave 2 and comes three times covers waves 2, 3 and 4. The
            // highest such number is the total shown to the players.
            m_waves = std::max(m_waves, firstWave(rule) + std::max(1, rule.reliveCount) - 1);
        }
}

void Reinforcements::work(World& world) {
    for (Point& point : m_points) {
        // Opening a point makes it due at once and is used up by that. It brings no further groups
        // to a point that has none left, and a closed point stays closed.
        if (world.openedPoints.erase(point.rule->createPointId)) point.nextAt = world.now;
        if (point.groupsLeft > 0 && world.now >= point.nextAt &&
            !world.closedPoints.contains(point.rule->createPointId))
            openPoint(world, point);
    }
}

void Reinforcements::openPoint(World& world, Point& point) {
    constexpr i64 BETWEEN_TWO = 1500;
    constexpr i32 WITH_EACH_TANK = 3;
    const i32 atLeast = world.map.gameMode == MatchMode::DEFENCE ? 8 : 4;
    const auto& group = point.rule->arrNpcId;
    const auto players =
        std::ranges::count_if(world.vehicles, [](const auto& one) { return one->owner != 0; });
    const auto opponents = std::ranges::count_if(world.vehicles, [](const auto& one) {
        return one->owner == 0 && one->values.hp > 0 && one->isAlive();
    });
    // The limit grows by 3 with each further vehicle that has an owner: with two of them, 11 in
    // defence and 7 elsewhere. nextAt stays untouched, so the point tries again at the next call.
    if (opponents >= atLeast + WITH_EACH_TANK * (players - 1)) return;

    // With a first wave of 2 and three groups, 3 left gives wave 2 and 1 left gives wave 4.
    const i32 wave = firstWave(*point.rule) + std::max(1, point.rule->reliveCount) - point.groupsLeft;
    // Several points may share a wave, and each comes here once per opponent. Only the first to
    // reach a higher number announces it.
    if (wave > m_wave) {
        m_wave = wave;
        world.herald.tellAll(NotifyAINpcWave{.m_iWave = wave, .m_iWaveMax = m_waves});
        for (const WaveStartScript& script : world.map.arrWaveScript)
            if (script.waveIndex == wave) runScripts(world, script.arrScript);
    }
    if (static_cast<std::size_t>(point.nextInGroup) < group.size()) {
        const u32 next = group[static_cast<std::size_t>(point.nextInGroup)];
        if (wave == firstWave(*point.rule) || canFall(next))
            addOpponent(world, next, {point.rule->posX, point.rule->posY}, point.rule->camp);
    }
    // Also applies to one that was left out, so the gap in the group still takes 1.5 seconds.
    point.nextAt = world.now + BETWEEN_TWO;
    if (static_cast<std::size_t>(++point.nextInGroup) < group.size()) return;
    // The group is complete, or was empty from the start. Either way it is used up, which lets
    // isOver come true in the end. An interval of 0 still leaves 1.5 seconds before the next
    // group.
    point.nextInGroup = 0;
    --point.groupsLeft;
    point.nextAt = world.now + std::max<i64>(i64{point.rule->intervalSecond} * 1000, BETWEEN_TWO);
}

// Says nothing about opponents still on the field. A closed point counts as finished even with
// groups left, and a map without rules is over from the beginning.
bool Reinforcements::isOver(const World& world) const {
    return std::ranges::all_of(m_points, [&](const Point& point) {
        return point.groupsLeft == 0 || world.closedPoints.contains(point.rule->createPointId);
    });
}

}  // namespace kv::field
