/*
 * Settles what follows when something on the field is destroyed: score, removal, scripts, and the
 * way back for tanks with an owner. Such a tank stays in the world and waits, either for
 * `returnAt`, which `returnTanks` watches, or for a bought life until `buysUntil`. Zero in either
 * means that it doesn't wait for it.
 */
#include "practice/battle/Casualties.h"

#include "practice/battle/Gunnery.h"
#include "practice/battle/Records.h"
#include "practice/battle/Scripts.h"
#include "practice/battle/Victory.h"

namespace kv::field {
namespace {

using namespace GAME_OBJECT_TYPE;

constexpr i64 PAUSE_OF_ASSISTANTS = 15'000, TIME_TO_BUY = 10'000;

/// Only the boss counts where there is one to come.
bool counts(const World& world, const Thing& thing) {
    const auto* vehicle = dynamic_cast<const Vehicle*>(&thing);
    return vehicle && (vehicle->isBoss || !world.hasBoss);
}

/// Where lives have no end, a base would fall to somebody who never fights. So who has done more harm to
/// buildings than to tanks waits longer, for each tank that this would have been. The first two are free:
/// somebody has to begin with the turrets, and one has nearly as many hit points. Clients count whole
/// seconds.
i64 pauseOf(const World& world, const Vehicle& tank) {
    constexpr i64 SECOND = 1000, SHORTEST = 5, LONGEST = 25, FOR_EACH_TANK = 10;
    if (world.isPve() || world.map.gameMode != MatchMode::VS) return SHORTEST * SECOND;
    const i64 hp = std::max(1, tank.values.hp);
    const i64 toTanks = tank.stats[DATA_STAT_TYPE::STAT_HARM],
              toBuildings = tank.stats[DATA_STAT_TYPE::STAT_HARM_BASE];
    const i64 tooMuch = toBuildings - toTanks - 2 * hp;
    // Example with 1000 hit points: 3500 harm to buildings and 500 to tanks leave 1000 too much,
    // so 5 + 10 = 15 seconds. Less than nothing too much gives 5, and 2000 or more gives 25.
    return SECOND * std::clamp(SHORTEST + FOR_EACH_TANK * tooMuch / hp, SHORTEST, LONGEST);
}

void loseLife(World& world, Vehicle& tank) {
    // Neither time is set here, so in these battles a lost tank stays lost.
    if (world.isAutomatic()) return;
    if (tank.isAssistant) {
        tank.returnAt = world.now + PAUSE_OF_ASSISTANTS;
        return;
    }
    // Only exactly 0 means that no life is left. A negative number never runs out, since
    // `returnTank` takes lives from positive ones alone.
    if (tank.lives == 0)
        tank.buysUntil = world.now + TIME_TO_BUY;
    else
        tank.returnAt = world.now + pauseOf(world, tank);
    tellLoss(world, tank);
}

NotifySelfData ownData(const Vehicle& tank, const TankInfo& info) {
    NotifySelfData data{.m_selfData = info};
    for (const ReadySkill& skill : tank.skills)
        data.m_skillVec.push_back({skill.row->nId, skill.slot, -1, skill.level});
    return data;
}

}  // namespace

void onDestroyed(World& world, Thing& thing, i32 byCamp) {
    // Harm from the own side scores for nobody. The clamp keeps the camp inside the score table.
    if (counts(world, thing) && byCamp != thing.camp) {
        ++world.score[std::clamp(byCamp, 0, CAMP_TYPE::CAMP_MAX - 1)];
        tellScore(world);
    }
    if (auto* vehicle = dynamic_cast<Vehicle*>(&thing); vehicle && vehicle->owner != 0)
        return loseLife(world, *vehicle);
    world.herald.scene.m_delVec.push_back({thing.id, static_cast<u8>(thing.type)});
    if (const auto* structure = dynamic_cast<const Structure*>(&thing)) {
        // The terrain is cleared before the script runs, so the script finds the way open.
        world.terrain.remove(structure->id);
        runScripts(world, structure->deathScript);
    }
}

void tellLoss(World& world, const Vehicle& tank) {
    if (tank.returnAt != 0)
        world.herald.tellAll(NotifyTankRelive{.m_tankId = tank.id,
                                              .m_iReliveTime = static_cast<i32>(tank.returnAt - world.now)});
    if (const auto offer = lifeForSale(world, tank)) world.herald.tell(tank.owner, *offer);
    if (tank.buysUntil != 0)
        world.herald.tell(tank.owner, NotifyEndOnHand{.m_endTime = world.dateOf(tank.buysUntil)});
}

std::optional<NotifyBuyLifeInfo> lifeForSale(const World& world, const Vehicle& tank) {
    constexpr i32 GOLD = 500, DIAMONDS = 10;
    if (!world.isPve() || tank.isAlive() || tank.isAssistant) return std::nullopt;
    // A tank that will return anyway can do so sooner for either coin; one without lives has
    // diamonds alone, and only until its time to buy is over.
    if (tank.returnAt != 0) return NotifyBuyLifeInfo{.m_iCoin = GOLD, .m_iCash = DIAMONDS};
    if (world.now < tank.buysUntil) return NotifyBuyLifeInfo{.m_iCash = DIAMONDS};
    return std::nullopt;
}

void returnTank(World& world, Vehicle& tank) {
    // This has to read `returnAt` before the next line clears it: a tank that comes back out of
    // its time to buy has 0 there and spends no life.
    if (tank.returnAt != 0 && tank.lives > 0) --tank.lives;
    tank.returnAt = tank.buysUntil = 0;
    tank.hp = tank.values.hp;
    tank.place = world.startOf(tank.camp);
    tank.steps.clear();
    tank.correctedAt = world.now;
    tank.isBeingCorrected = true;
    for (const BattleMember& member : world.setup.members)
        if (!member.isComputer) showTank(world, tank, member.accountId);
}

void returnTanks(World& world) {
    for (const auto& vehicle : world.vehicles)
        if (vehicle->returnAt != 0 && world.now >= vehicle->returnAt) returnTank(world, *vehicle);
}

void showTank(World& world, const Vehicle& tank, u32 accountId) {
    const TankInfo info = tankRecord(tank);
    // Others get the bare record; the owner also gets the skills, and a message for each one
    // outside slot 0.
    if (tank.owner != accountId) return world.herald.tell(accountId, NotifyAddTank{.m_selfData = info});
    world.herald.tell(accountId, ownData(tank, info));
    for (const ReadySkill& skill : tank.skills)
        if (skill.slot != 0) tellSkill(world, tank, skill);
}

}  // namespace kv::field
