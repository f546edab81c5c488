/*
 * Puts timed effects on vehicles and takes them off again, and tells the clients. An added buff
 * holds its value and the moment when it ends; `endBuffs` compares that moment with the battle's
 * time. Speed is told after the list has changed, so clients get the new one.
 */
#include "practice/battle/Buffs.h"

#include "protocol/BattleMessages.h"

namespace kv::field {
namespace {

using namespace BUFF_TYPE;

// A moment on the battle's clock, not a length: 2^40 milliseconds are about 35 years.
constexpr i64 FOR_EVER = i64{1} << 40;

/// The client moves its own tank by itself: it must know the speed at once.
void tellSpeed(World& world, const Vehicle& vehicle, const BuffTemplet& buff) {
    if (vehicle.owner == 0 || (buff.nEffectType != BUT_SPEED && buff.nEffectType != BUT_STUN)) return;
    world.herald.tellAll(UpdateTankAttr{
        .m_tankId = vehicle.id, .m_updateType = TANK_ATTR_TYPE::ATTR_SPEED, .m_iUpdateVal = vehicle.speed()});
}

}  // namespace

void addBuff(World& world, Vehicle& vehicle, u32 buffId, std::optional<i32> value,
             std::optional<i64> milliseconds) {
    const BuffTemplet* row = BuffTempletData::getTemplet(buffId);
    if (!row || !vehicle.isAlive()) return;
    // A buff that is there already keeps its entry and its id; just the value and the end are set
    // anew, so it doesn't stack.
    auto place = std::ranges::find(vehicle.buffs, row, &Buff::row);
    if (place == vehicle.buffs.end())
        place = vehicle.buffs.insert(
            place, {.info = {buffId, world.newId(BattleObjectType::TYPE_PLAYER)}, .row = row});
    place->value = value.value_or(static_cast<i32>(row->fEffectValA));
    place->until = world.now + milliseconds.value_or(row->iTime);
    world.herald.tellAll(NotifyAddBuff{.m_nObjId = vehicle.id, .m_nBuffInfo = place->info});
    tellSpeed(world, vehicle, *row);
}

// Nothing is sent here, and an id without a row adds nothing.
void addInnateBuff(World& world, Vehicle& vehicle, i32 buffId) {
    if (const BuffTemplet* row = BuffTempletData::getTemplet(static_cast<u32>(buffId)))
        vehicle.buffs.push_back({.info = {row->nBuffId, world.newId(BattleObjectType::TYPE_PLAYER)},
                                 .row = row,
                                 .until = FOR_EVER,
                                 .value = static_cast<i32>(row->fEffectValA)});
}

void endBuffs(World& world) {
    for (const auto& vehicle : world.vehicles) {
        std::vector<Buff> over;
        std::erase_if(vehicle->buffs, [&](const Buff& buff) {
            if (buff.until > world.now) return false;
            over.push_back(buff);
            return true;
        });
        // Told only after all that is over has left the list.
        for (const Buff& buff : over) {
            world.herald.tellAll(NotifyRemoveBuff{.m_nObjId = vehicle->id, .m_nBuffInfo = buff.info});
            tellSpeed(world, *vehicle, *buff.row);
        }
    }
}

}  // namespace kv::field
