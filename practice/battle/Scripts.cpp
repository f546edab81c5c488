#include "practice/battle/Scripts.h"

#include "practice/battle/Buffs.h"
#include "practice/battle/Harm.h"

namespace kv {
namespace {

void runScript(World& world, const ScriptStruct& script) {
    constexpr u32 STUN = 10;
    constexpr i64 FROZEN_FOR = 4000;
    const auto eachOpponent = [&](auto&& call) {
        for (const auto& vehicle : world.vehicles)
            if (vehicle->owner == 0 && vehicle->isAlive()) call(*vehicle);
    };
    switch (script.iScriptType) {
        case ScriptType::REMOVE_SCRIPT: world.goneZones.insert(static_cast<u32>(script.iReuseA)); break;
        case ScriptType::ACTIVE_SCRIPT_ZONE: world.wokenZones.insert(static_cast<u32>(script.iReuseA)); break;
        case ScriptType::REMOVE_CREATE_AI_POINT: world.closedPoints.insert(script.iReuseA); break;
        case ScriptType::START_BIRTH: world.openedPoints.insert(script.iReuseA); break;
        case ScriptType::WAVE_AI_DEAD:
            eachOpponent([&](Vehicle& one) { wound(world, one, {.camp = CAMP_TYPE::CAMP_A}, one.hp); });
            break;
        case ScriptType::FROZEN:
            eachOpponent([&](Vehicle& one) { addBuff(world, one, STUN, {}, FROZEN_FOR); });
            break;
        default: break;
    }
}

}  // namespace

void runScripts(World& world, const std::vector<ScriptStruct>& scripts) {
    for (const ScriptStruct& script : scripts)
        runScript(world, script);
}

void enterZones(World& world) {
    for (const ScriptZone& zone : world.map.scriptZoneList) {
        const bool sleeps = zone.nId >= ScriptZone::FIRST_WAITING_ID && !world.wokenZones.contains(zone.nId);
        if (sleeps || world.goneZones.contains(zone.nId)) continue;
        const MapBox box{zone.beginX + zone.width / 2, zone.beginY + zone.height / 2, zone.width,
                         zone.height};
        const bool isEntered = std::ranges::any_of(world.vehicles, [&](const auto& vehicle) {
            return vehicle->owner != 0 && !vehicle->pilot && vehicle->isAlive() &&
                   overlap(box, {vehicle->place.x, vehicle->place.y, TANK_EDGE, TANK_EDGE});
        });
        if (!isEntered) continue;
        world.goneZones.insert(zone.nId);
        runScripts(world, zone.arrScriptStruct);
    }
}

}  // namespace kv
