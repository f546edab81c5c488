/*
 * Keeps the content of one loaded map and answers questions about it by linear search through its
 * lists. During the battle script zones are taken out one by one, and the camera position is
 * updated with a message to listeners. Lookups return pointers into the stored lists, so these end
 * when initMap or reset replaces the content.
 */
#include "battle/model/MapModel.h"

#include <algorithm>
#include <ranges>
#include <tuple>

namespace kv {
namespace {

// Searches from the back, so the last match wins. The result points into the list itself, which
// must therefore outlive it.
const auto* lastWith(const auto& list, auto member, auto value) {
    const auto backwards = std::views::reverse(list);
    const auto found = std::ranges::find(backwards, value, member);
    return found == backwards.end() ? nullptr : &*found;
}

}  // namespace

MapModel& MapModel::getInstance() {
    static MapModel model;
    return model;
}

void MapModel::initMap(MapContent map) {
    m_map = std::move(map);
}

void MapModel::reset() {
    // The new content is built from the head alone, so all lists of the old map become empty.
    m_map = MapContent{static_cast<const MapHead&>(m_map)};
    m_cameraPos = {};
}

std::vector<u32> MapModel::getPropIdList() const {
    std::vector<u32> ids;
    for (const PropPoint& prop : m_map.arrPropList)
        ids.push_back(prop.propId);
    return ids;
}

const FlagPoint* MapModel::getFlagPoint(i32 index) const {
    const auto flag = std::ranges::find(m_map.flagPointInfo, index, &FlagPoint::iIndex);
    return flag == m_map.flagPointInfo.end() ? nullptr : &*flag;
}

const NpcInstance* MapModel::getNpcInstance(u32 instanceId) const {
    return lastWith(m_map.npcInfo, &NpcInstance::nInstanceId, instanceId);
}

const WaveStartScript* MapModel::getWaveStartScript(i32 wave) const {
    return lastWith(m_map.arrWaveScript, &WaveStartScript::waveIndex, wave);
}

void MapModel::removeScriptById(u32 zoneId) {
    // Zones with id 0 can't be told apart by id; they are removed by their place instead.
    if (zoneId == 0) return;
    auto& zones = m_map.scriptZoneList;
    const auto zone = std::ranges::find(zones, zoneId, &ScriptZone::nId);
    if (zone != zones.end()) zones.erase(zone);
}

void MapModel::removeScriptByZone(const ScriptZone& zone) {
    const auto placeOf = [](const ScriptZone& one) {
        return std::tuple(one.beginX, one.beginY, one.width, one.height);
    };
    auto& zones = m_map.scriptZoneList;
    const auto found = std::ranges::find(zones, placeOf(zone), placeOf);
    if (found != zones.end()) zones.erase(found);
}

void MapModel::updateCurBattleFildePos(i32 x, i32 y) {
    // An unchanged position tells nobody. Otherwise it is stored before the message, so listeners
    // already read the new one.
    if (m_cameraPos == CPoint{x, y}) return;
    m_cameraPos = {x, y};
    dispatchMsg(MapEvent::BEGIN_POS_CHANGE);
}

}  // namespace kv
