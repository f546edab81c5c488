/*
 * Decides when a battle ends and for whom, where a vehicle without an enemy should drive, and how
 * flags change hands. winnerOf picks the rules by the kind of room and asks the small tests above
 * it in a fixed order; it also changes the world when a draw leads to overtime. countFlags adds to
 * the same score that those tests read, so holding flags can win a battle. All state lies in the
 * World that is handed in.
 */
#include "practice/battle/Victory.h"

#include "practice/battle/Supplies.h"
#include "protocol/BattleMessages.h"

namespace kv::field {
namespace {

using namespace CAMP_TYPE;

constexpr i32 otherCamp(i32 camp) {
    return camp == CAMP_A ? CAMP_B : CAMP_A;
}

/// CAMP_NONE when both are equal.
i32 higher(f64 campA, f64 campB) {
    return campA > campB ? CAMP_A : campB > campA ? CAMP_B : CAMP_NONE;
}

// Null means that the side never had a base or that it is no longer among the structures;
// winnerByBase tells the two apart by the map's own list.
const Structure* baseOf(const World& world, i32 camp) {
    for (const auto& structure : world.structures)
        if (structure->row->iType == NpcType::BASE && structure->camp == camp) return structure.get();
    return nullptr;
}

/// Somebody of the side fights, or will again. Assistants don't fight on without who commands them.
bool isStanding(const World& world, i32 camp) {
    // A destroyed vehicle still counts while its return is set or the time in buysUntil has not
    // passed. One whose full hit points are 0 or less never counts.
    return std::ranges::any_of(world.vehicles, [&](const auto& one) {
        const bool counts =
            one->camp == camp && one->values.hp > 0 && (!one->isAssistant || world.isAutomatic());
        return counts && (one->isAlive() || one->returnAt != 0 || world.now < one->buysUntil);
    });
}

/// What is left of a side, in percent of all that it had.
f64 strengthOf(const World& world, i32 camp) {
    f64 left = 0, whole = 0;
    // A vehicle still listed with 0 hit points keeps its share in the whole: two of 1000, one at
    // 500 and one at 0, give 500 / 2000 = 0.25.
    for (const auto& vehicle : world.vehicles) {
        if (vehicle->camp != camp || vehicle->values.hp <= 0) continue;
        left += vehicle->hp;
        whole += vehicle->values.hp;
    }
    return whole > 0 ? left / whole : 0;
}

std::optional<i32> winnerByScore(const World& world) {
    // Without a goal there is no winner by score; otherwise 0 >= 0 would give camp A the battle at
    // once.
    if (world.map.killNum <= 0) return std::nullopt;
    for (const i32 camp : {CAMP_A, CAMP_B})
        if (world.score[camp] >= world.map.killNum) return camp;
    return std::nullopt;
}

/// A base that was there and is gone has lost the battle.
std::optional<i32> winnerByBase(const World& world) {
    // Goes through what the map placed, not what is left, so a map without bases never ends this
    // way.
    for (const NpcInstance& object : world.map.npcInfo) {
        const NpcTemplet* row = NpcTempletData::getTemplet(object.templetId);
        if (row && row->iType == NpcType::BASE && !baseOf(world, object.iCamp))
            return otherCamp(object.iCamp);
    }
    return std::nullopt;
}

/// Everybody of a side has left.
std::optional<i32> winnerByRetreat(const World& world) {
    // Being listed is enough here: a side whose tanks are all destroyed but still in the list has
    // not retreated.
    for (const i32 camp : {CAMP_A, CAMP_B})
        if (std::ranges::none_of(world.vehicles, [=](const auto& one) { return one->camp == camp; }))
            return otherCamp(camp);
    return std::nullopt;
}

std::optional<i32> winnerOfVersus(const World& world, bool isTimeOver) {
    if (const auto winner = winnerByRetreat(world)) return winner;
    if (const auto winner = winnerByBase(world)) return winner;
    if (const auto winner = winnerByScore(world)) return winner;
    // Up to here a goal was reached. From here on the time is over, and the result may be
    // CAMP_NONE, which winnerOf takes as a draw.
    if (!isTimeOver) return std::nullopt;
    const Structure *mine = baseOf(world, CAMP_A), *theirs = baseOf(world, CAMP_B);
    // Bases are compared by the share that is left, so 700 of 1000 beats 900 of 1500. The score
    // decides when the shares are equal or a base is missing.
    const i32 byBase = mine && theirs
                           ? higher(f64(mine->hp) / mine->values.hp, f64(theirs->hp) / theirs->values.hp)
                           : CAMP_NONE;
    return byBase != CAMP_NONE ? byBase : higher(world.score[CAMP_A], world.score[CAMP_B]);
}

/// The players against the map.
std::optional<i32> winnerOfStage(const World& world, bool isEverybodyThere, bool isTimeOver) {
    // Stands before all modes: if both sides fall at the same moment, the players have lost.
    if (!isStanding(world, CAMP_A)) return CAMP_B;
    // Without isEverybodyThere a pause between two groups of opponents would pass for a victory.
    const bool isAllBeaten = isEverybodyThere && !isStanding(world, CAMP_B);
    switch (world.map.gameMode) {
        case MatchMode::DEFENCE:
            // The base is looked at first, so losing it in the last moment still loses the stage,
            // though holding out until the end wins it.
            if (const auto winner = winnerByBase(world)) return winner;
            return isAllBeaten || isTimeOver ? std::optional(CAMP_A) : std::nullopt;
        case MatchMode::ALIVE:
            if (world.score[CAMP_A] >= world.map.killNum || isTimeOver) return CAMP_A;
            return std::nullopt;
        case MatchMode::KILL_AI:
            if (const auto winner = winnerByScore(world)) return winner;
            // Beating everybody wins even below the goal, but here running out of time loses.
            return isAllBeaten ? std::optional(CAMP_A) : isTimeOver ? std::optional(CAMP_B) : std::nullopt;
        default: {
            // Buildings that can be hurt must fall as well as the vehicles.
            const bool isLeft = std::ranges::any_of(
                world.structures, [](const auto& one) { return one->camp == CAMP_B && one->canBeHurt(); });
            if (isAllBeaten && !isLeft) return CAMP_A;
            return isTimeOver ? std::optional(CAMP_B) : std::nullopt;
        }
    }
}

/// Nobody was better: all begin anew, and whoever is better then has won.
void beginOvertime(World& world) {
    constexpr i32 SECONDS = 60;
    constexpr i64 PAUSE = 3000;
    // Moves the end that winnerOf works out, and being above 0 it also keeps a second overtime
    // from starting.
    world.overtime = SECONDS;
    world.herald.tellAll(NotifyOverTimeStart{.m_overTime = SECONDS});  // the clients let all tanks burst
    for (const auto& vehicle : world.vehicles) {
        vehicle->hp = 0;
        vehicle->steps.clear();
        vehicle->returnAt = world.now + PAUSE;
    }
}

/// The nearest flag that the side doesn't hold.
const Flag* flagToTake(const World& world, const Vehicle& vehicle) {
    const Flag* best = nullptr;
    // Flags that nobody holds are taken into account too, since just the side's own are passed
    // over.
    for (const Flag& flag : world.flags)
        if (flag.camp != vehicle.camp && (!best || distanceBetween(flag.place, vehicle.place) <
                                                       distanceBetween(best->place, vehicle.place)))
            best = &flag;
    return best;
}

/// What is left of the enemy's buildings, the base first.
const Structure* buildingToTake(const World& world, const Vehicle& vehicle) {
    if (const Structure* base = baseOf(world, otherCamp(vehicle.camp))) return base;
    for (const auto& structure : world.structures)
        if (structure->camp == otherCamp(vehicle.camp) && structure->canBeHurt()) return structure.get();
    return nullptr;
}

/// Where opponents come from, one place after the other.
CPoint patrolPoint(const World& world) {
    constexpr i64 STAY = 12'000;
    const auto& points = world.map.arrNpcCreateRule;
    if (points.empty() || points.front().empty()) return {world.map.mapWidth / 2, world.map.mapHeight / 2};
    // Moves on every 12 seconds and starts again after the last point: with three points, second
    // 40 gives 3 % 3 = 0, the first one.
    const NpcCreateRule& rule = points[static_cast<std::size_t>(world.now / STAY) % points.size()].front();
    return {rule.posX, rule.posY};
}

}  // namespace

std::optional<i32> winnerOf(World& world, bool isEverybodyThere) {
    const bool isTimeOver = world.now >= (i64{world.map.gameSecond} + world.overtime) * 1000;
    if (world.isAutomatic()) {
        if (!isStanding(world, CAMP_A)) return CAMP_B;
        if (!isStanding(world, CAMP_B)) return CAMP_A;
        if (!isTimeOver) return std::nullopt;
        // With equal strength camp B, the opponents' side, wins, so an automatic battle has no
        // draw.
        return strengthOf(world, CAMP_A) > strengthOf(world, CAMP_B) ? CAMP_A : CAMP_B;
    }
    if (world.isPve()) return winnerOfStage(world, isEverybodyThere, isTimeOver);
    // All share one camp here, so the camp says merely that the battle is over; hasWon then picks
    // the winner.
    if (world.setup.roomType == ROOM_TYPE::ROOM_HAPPY)
        return isTimeOver ? std::optional(CAMP_A) : std::nullopt;
    const auto winner = winnerOfVersus(world, isTimeOver);
    // An empty result also differs from CAMP_NONE, so a battle that is still going on returns
    // here. Only a draw at the end of the normal time goes further; a draw after overtime is
    // final.
    if (winner != CAMP_NONE || world.overtime > 0) return winner;
    beginOvertime(world);
    return std::nullopt;
}

bool hasWon(const World& world, const Vehicle& vehicle, i32 winCamp) {
    if (world.setup.roomType != ROOM_TYPE::ROOM_HAPPY) return vehicle.camp == winCamp;
    const auto kills = [](const Vehicle& one) { return one.stats[DATA_STAT_TYPE::STAT_KILL_TANK]; };
    // With equal kills the lower id comes first: of 7 and 9 with five kills each, 7 wins. A
    // vehicle is never before itself, so it need not be left out.
    const auto isBefore = [&](const auto& other) {  // as the clients rank them
        return kills(*other) > kills(vehicle) || (kills(*other) == kills(vehicle) && other->id < vehicle.id);
    };
    return kills(vehicle) > 0 && std::ranges::none_of(world.vehicles, isBefore);
}

CPoint objectiveOf(World& world, const Vehicle& vehicle) {
    constexpr f64 BESIDE = 200;
    if (world.isAutomatic()) return world.middle();
    // An assistant closes up to its leader and within 200 pixels keeps its own destination.
    // Without a living leader it follows the aims below.
    if (vehicle.isAssistant)
        if (const Vehicle* leader = world.findVehicle(vehicle.leader); leader && leader->isAlive())
            return distanceBetween(leader->place, vehicle.place) > BESIDE ? leader->place
                                                                          : vehicle.destination();
    if (const Flag* flag = flagToTake(world, vehicle)) return flag->place;
    const Structure* own = world.map.gameMode == MatchMode::DEFENCE ? baseOf(world, vehicle.camp) : nullptr;
    if (own) return own->place;
    auto& seen = world.lastSeen[vehicle.camp == CAMP_B];
    // Whoever arrives where the enemy was last met clears the place for the whole side, or its
    // vehicles would keep gathering there.
    if (seen && distanceBetween(*seen, vehicle.place) < BESIDE) seen.reset();
    if (seen) return *seen;
    if (const Structure* building = buildingToTake(world, vehicle)) return building->place;
    for (const StartPoint& start : world.map.startPointInfo)
        if (start.iCamp == otherCamp(vehicle.camp)) return {start.iCenterX, start.iCenterY};
    return patrolPoint(world);
}

void hoist(World& world, Flag& flag) {
    constexpr u32 FREE_FLAG = 31000;  // those of the sides follow
    // The camp of the flag must be set before this, as the new item is chosen by it; the old one
    // goes first, while its id is still known.
    takeAway(world, flag.item);
    flag.item = layItem(world, FREE_FLAG + static_cast<u32>(flag.camp), flag.place, CAMP_NONE);
}

NotifyCampKillNum scoreOf(const World& world) {
    return {.m_nRedKill = static_cast<u32>(world.score[CAMP_A]),
            .m_nBlueKill = static_cast<u32>(world.score[CAMP_B])};
}

void tellScore(World& world) {
    world.herald.tellAll(scoreOf(world));
}

void countFlags(World& world) {
    constexpr i32 REACH = 110;
    constexpr i64 PAUSE = 250, SECONDS_FOR_A_POINT = 4;
    // Each count stands for 250 ms of holding, however late it comes, so it must not run more
    // often than that.
    if (world.flags.empty() || world.now < world.flagsCountedAt + PAUSE) return;
    world.flagsCountedAt = world.now;
    SyncOccupyData news;
    for (Flag& flag : world.flags) {
        i32 there[CAMP_MAX] = {};
        for (const auto& vehicle : world.vehicles)
            if (vehicle->isAlive() && distanceBetween(vehicle->place, flag.place) < REACH)
                ++there[vehicle->camp];
        const i32 alone = there[CAMP_A] && !there[CAMP_B]   ? CAMP_A
                          : there[CAMP_B] && !there[CAMP_A] ? CAMP_B
                                                            : 0;
        // A claim has to be unbroken: leaving, or an enemy within reach, sets it back to nothing.
        if (alone != flag.claimedBy) flag.claimedFor = 0;
        flag.claimedBy = alone;
        // The time grows only for a claim against the holder. A holding time of 3000 ms takes 12
        // counts.
        if (alone != 0 && alone != flag.camp && (flag.claimedFor += PAUSE) >= flag.holdingTime) {
            flag.camp = alone;
            flag.heldFor = 0;
            hoist(world, flag);
            news.m_occupyVec.push_back({static_cast<i32>(&flag - world.flags.data()), flag.camp, 0, 100});
        }
        // A flag without a side gathers no time. A held one gives a point after 16 counts of 250
        // ms, and the count that took it is the first of them.
        if (flag.camp == CAMP_NONE || (flag.heldFor += PAUSE) < SECONDS_FOR_A_POINT * 1000) continue;
        flag.heldFor = 0;
        ++world.score[flag.camp];
        tellScore(world);
    }
    if (!news.m_occupyVec.empty()) world.herald.tellAll(news);
}

}  // namespace kv::field
