/*
 * Keeps the list of items on the ground and tells the clients when it changes. Each round first
 * hands items to the vehicles on them and removes those whose time is over, then sends and lands
 * crates, and last repairs tanks on platforms of their camp. Taking an item runs its effects
 * through applyItem, and a mine's effect comes back here through blowUp. As crates land after the
 * handing out, they can be picked up from the next round on.
 */
#include "practice/battle/Supplies.h"

#include "practice/battle/Harm.h"
#include "practice/battle/Records.h"
#include "practice/battle/SkillEffects.h"

namespace kv::field {
namespace {

constexpr i32 ITEM_EDGE = 48;
constexpr u32 BY_PLANE = 1;  // the kind of item that comes so

// `all` must have at least one element, since the last index is its size less 1.
const auto& oneOf(World& world, const auto& all) {
    return all[static_cast<std::size_t>(world.dice.between(0, static_cast<i32>(all.size()) - 1))];
}

}  // namespace

UINT64 layItem(World& world, u32 propId, CPoint place, i32 camp, UINT64 owner, i64 milliseconds,
               std::optional<i32> strength) {
    const PropTemplet* row = PropTempletData::getTemplet(propId);
    if (!row) return {};
    // A stay of 0 is stored as 0, which means for ever. Adding it to the present time would make
    // the item run out at once.
    const Item& item = world.items.emplace_back(Item{.id = world.newId(BattleObjectType::TYPE_ITEM),
                                                     .owner = owner,
                                                     .row = row,
                                                     .camp = camp,
                                                     .place = place,
                                                     .until = milliseconds ? world.now + milliseconds : 0,
                                                     .strength = strength});
    world.herald.tellAll(NotifyAddObject{.m_objVec = recordOf(item)});
    return item.id;
}

void takeAway(World& world, UINT64 item) {
    // The number of erased items is the condition, so clients hear nothing about an id that is no
    // longer there.
    if (std::erase_if(world.items, [&](const Item& one) { return one.id == item; }))
        world.herald.scene.m_delVec.push_back({item, GAME_OBJECT_TYPE::QROBJ_PROPS});
}

void layMapItems(World& world) {
    for (const PropPoint& point : world.map.arrPropList)
        layItem(world, point.propId, {point.iCenterX, point.iCenterY}, point.iCamp);
}

void blowUp(World& world, const Item& mine, i32 percent) {
    constexpr i32 REACH = 96;
    const SkillTemplet* shell = SkillData::getTemplet(1);
    // The blast takes its strength from the owner as it is now, so a mine whose owner can't be
    // found does no harm.
    const Thing* owner = world.find(mine.owner);
    if (!shell || !owner) return;
    Attack attack = attackOf(*owner, *shell, 1);
    attack.source = mine.id;
    attack.camp = mine.camp;
    attack.from = mine.place;
    for (const auto& vehicle : world.vehicles)
        if (world.areEnemies(mine.owner, mine.camp, *vehicle) &&
            distanceBetween(vehicle->place, mine.place) < REACH)
            hurt(world, *vehicle, attack, percent);
}

void Supplies::work(World& world) {
    handOut(world);
    drop(world);
    repairOnPlatforms(world);
}

void Supplies::handOut(World& world) {
    // Goes by index and reads the size anew each time, because the list may grow and move while an
    // item takes effect. Items added meanwhile stand at the end and still get their turn.
    for (std::size_t i = 0; i < world.items.size(); ++i) {
        const Item item = world.items[i];  // a copy: what one does may lay others
        const bool isOver = item.until != 0 && world.now >= item.until;
        // Such an item works on enemies of its owner or camp, computer opponents included. Any
        // other needs a vehicle with an account.
        const bool isMine = item.row->isEnemyInvisible;
        const auto wouldTake = [&](const Vehicle& vehicle) {
            const MapBox box{item.place.x, item.place.y, ITEM_EDGE, ITEM_EDGE};
            return vehicle.isAlive() && overlap(vehicle.box(), box) &&
                   (isMine ? world.areEnemies(item.owner, item.camp, vehicle) : vehicle.owner != 0);
        };
        bool isTaken = false;
        // The first vehicle in the list that gains something gets the item; one that gains nothing
        // leaves it to the next. An item whose time is over goes to nobody.
        for (std::size_t v = 0; v < world.vehicles.size() && !isTaken && !isOver; ++v)
            isTaken = wouldTake(*world.vehicles[v]) && applyItem(world, item, *world.vehicles[v]);
        if (!isTaken && !isOver) continue;
        // The mark goes on the item in the list, not on the copy. Erasing waits until the loop is
        // done, so that no index shifts.
        world.items[i].isTaken = true;
        world.herald.scene.m_delVec.push_back(
            {item.id, GAME_OBJECT_TYPE::QROBJ_PROPS, static_cast<u8>(isOver)});
    }
    std::erase_if(world.items, [](const Item& item) { return item.isTaken; });
}

void Supplies::drop(World& world) {
    constexpr i64 PAUSE = 25'000, FALL = 2000, STAY = 40'000;
    const auto& places = world.map.airPointInfo;
    if (!places.empty() && world.now >= m_nextDrop) {
        m_nextDrop = world.now + PAUSE;
        const AirPoint& place = oneOf(world, places);
        auto crates = PropTempletData::getAllTemplet();
        std::erase_if(crates, [](const PropTemplet* one) { return one->nType != BY_PLANE; });
        const u32 propId = oneOf(world, crates)->nTemplateId;
        const CPoint there{place.iCenterX, place.iCenterY};
        // Players are told now, but the item is laid 2 seconds later, and its 40 seconds count
        // from then.
        m_falling.push_back({world.now + FALL, propId, there});
        world.herald.tellAll(NotifyAirDropProp{.m_nSceneId = world.sceneId,
                                               .m_propId = propId,
                                               .m_x = static_cast<i16>(there.x),
                                               .m_y = static_cast<i16>(there.y)});
    }
    // The condition does the work as well: a crate that has landed becomes an item that belongs to
    // nobody, and leaves the list of falling ones.
    std::erase_if(m_falling, [&](const Crate& crate) {
        if (world.now < crate.landsAt) return false;
        layItem(world, crate.propId, crate.place, CAMP_TYPE::CAMP_NONE, {}, STAY);
        return true;
    });
}

void Supplies::repairOnPlatforms(World& world) {
    constexpr i64 PAUSE = 1000;
    constexpr i32 PERCENT = 6;
    if (world.now < m_nextRepair) return;
    m_nextRepair = world.now + PAUSE;
    for (const auto& platform : world.structures) {
        if (platform->row->iType != NpcType::REPAIRE) continue;
        const MapBox box{platform->place.x, platform->place.y, platform->row->iImageWidth,
                         platform->row->iImageHeight};
        // A tank with at most 500 hp gets 30 each second. With 10 hp the division gives 0, so 1 is
        // the least.
        for (const auto& vehicle : world.vehicles)
            if (vehicle->isAlive() && vehicle->camp == platform->camp && overlap(vehicle->box(), box))
                repair(world, *vehicle, std::max(1, vehicle->values.hp * PERCENT / 100), platform->id);
    }
}

}  // namespace kv::field
