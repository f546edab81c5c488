/*
 * Turns the map's scripts into messages on the bus or calls to the models. When the own tank
 * moves, the zone list of MapModel is searched for a zone under it, whose scripts then run in
 * their order, after which the zone is removed. Zones with high ids stay idle until BattleModel
 * has them as active, which a script of another zone can bring about.
 */
#include "battle/map/ScriptTool.h"

#include <algorithm>
#include <cstdlib>
#include <fmt/format.h>

#include "battle/model/BattleModel.h"
#include "battle/model/MapModel.h"
#include "core/CLog.h"
#include "core/Send.h"

namespace kv {
namespace {

void run(const ScriptStruct& script) {
    // The same field holds the id of whatever the script type acts on: a glow, a script, an
    // object, a dialog or a zone.
    const u32 target = static_cast<u32>(script.iReuseA);
    switch (script.iScriptType) {
        case ScriptType::ADD_GLOW: return Send::sendMessage(MsgType::NPC_ADD_GLOW, target);
        case ScriptType::REMOVE_GLOW: return Send::sendMessage(MsgType::NPC_REMOVE_GLOW, target);
        case ScriptType::REMOVE_SCRIPT: return MapModel::getInstance().removeScriptById(target);
        case ScriptType::REMOVE_NPC: return Send::sendMessage(MsgType::REMOVE_DECORATE_NPC, target);
        case ScriptType::SHOW_DIALOG: return Send::sendMessage(MsgType::SHOW_DIALOG, target);
        case ScriptType::REMOVE_DIALOG: return Send::sendMessage(MsgType::REMOVE_DIALOG, target);
        case ScriptType::ACTIVE_SCRIPT_ZONE: return BattleModel::getInstance().activeScriptZone(target);
        // These types are known but do nothing here; listing them keeps them out of the log of
        // unhandled types below.
        case ScriptType::REMOVE_CREATE_AI_POINT:
        case ScriptType::START_BIRTH:
        case ScriptType::WAVE_AI_DEAD:
        case ScriptType::FROZEN:
        case ScriptType::SVR_COMMON_SCRIPT: return;
        default: CLog::log(fmt::format("未处理的脚本类型：{}", script.iScriptType), "ScriptTool");
    }
}

}  // namespace

void ScriptTool::checkSelfHitScript(i32 x, i32 y) {
    MapModel& map = MapModel::getInstance();
    const auto& zones = map.getScriptZoneList();
    const auto touched = std::ranges::find_if(zones, [=](const ScriptZone& zone) {
        return touches(zone, {x, y});
    });
    if (touched == zones.end()) return;
    // The search has already settled on the first match, so a waiting zone ends the check even if
    // a later one is touched too.
    const bool isWaiting = touched->nId >= ScriptZone::FIRST_WAITING_ID;
    if (isWaiting && !BattleModel::getInstance().isScriptZoneActive(touched->nId)) return;
    const ScriptZone zone = *touched;  // its scripts may remove it, and others
    runScript(zone.arrScriptStruct);
    map.removeScriptByZone(zone);
}

void ScriptTool::runScript(const std::vector<ScriptStruct>& scripts) {
    for (const ScriptStruct& script : scripts)
        run(script);
}

}  // namespace kv
