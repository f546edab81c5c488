/*
 * Turns the scripts of a map into changes of the world: zone and point numbers go into sets, or
 * the map's own opponents are wounded or stunned. Entering a zone runs its scripts, and these may
 * wake or remove zones that the same pass has yet to look at. The speaker is apart from that: it
 * follows the clock and sends its dialogs to all players.
 */
#include "practice/battle/Scripts.h"

#include "battle/tables/DialogData.h"
#include "core/CStringUtility.h"
#include "practice/battle/Buffs.h"
#include "practice/battle/Harm.h"
#include "protocol/BattleMessages.h"

namespace kv::field {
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
            // The damage is just the hp that each one has left, dealt in the name of CAMP_A and
            // without an attacker.
            eachOpponent([&](Vehicle& one) { wound(world, one, {.camp = CAMP_TYPE::CAMP_A}, one.hp); });
            break;
        case ScriptType::FROZEN:
            eachOpponent([&](Vehicle& one) { addBuff(world, one, STUN, {}, FROZEN_FOR); });
            break;
        default: break;
    }
}

/// A picture that goes with the words before it.
bool isGuide(u32 dialogId) {
    const DialogTemplet* dialog = DialogData::getTemplet(dialogId);
    return dialog && dialog->iType == DialogType::BATTLE_UI_IMAGE_GUIDE;
}

}  // namespace

Speaker::Speaker(const World& world) {
    // With "5,0,7" in the table and 7 among the map's dialogs, only 5 is kept.
    const std::set<u32> shown = world.map.dialogIds();
    for (const i32 id : CStringUtility::parseSeparatorNumbers(world.row.szDialogIds, ","))
        if (id > 0 && !shown.contains(static_cast<u32>(id))) m_dialogs.push_back(static_cast<u32>(id));
}

void Speaker::speak(World& world) {
    constexpr i64 PAUSE = 7000;
    if (m_next == m_dialogs.size() || world.now < m_nextAt) return;
    m_nextAt = world.now + PAUSE;
    // Sends one dialog, then the picture guides right behind it, which would otherwise come 7
    // seconds after their words. The bounds are checked first, as m_next may have passed the last
    // dialog.
    do
        world.herald.tellAll(NotifySceneTalk{.m_nSceneId = world.sceneId, .m_nTalkId = m_dialogs[m_next++]});
    while (m_next < m_dialogs.size() && isGuide(m_dialogs[m_next]));
}

void runScripts(World& world, const std::vector<ScriptStruct>& scripts) {
    for (const ScriptStruct& script : scripts)
        runScript(world, script);
}

void enterZones(World& world) {
    for (const ScriptZone& zone : world.map.scriptZoneList) {
        // Zones from FIRST_WAITING_ID on do nothing until a script has woken them.
        const bool sleeps = zone.nId >= ScriptZone::FIRST_WAITING_ID && !world.wokenZones.contains(zone.nId);
        if (sleeps || world.goneZones.contains(zone.nId)) continue;
        const bool isEntered = std::ranges::any_of(world.vehicles, [&](const auto& vehicle) {
            return vehicle->owner != 0 && !vehicle->pilot && vehicle->isAlive() &&
                   touches(zone, vehicle->place);
        });
        if (!isEntered) continue;
        // The same set serves for removed and for entered zones, and so keeps these scripts from
        // running twice.
        world.goneZones.insert(zone.nId);
        runScripts(world, zone.arrScriptStruct);
    }
}

}  // namespace kv::field
