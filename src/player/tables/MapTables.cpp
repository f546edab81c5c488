/*
 * Lists maps by type and mode, follows chains of maps back to their start, and groups scene items
 * by tank. MapTempletData::init notes for each map which one leads to it; the PVE list and
 * getFirstMap read these links, so the table must be initialised before they are called.
 */
#include "player/tables/MapTables.h"

#include "core/GameText.h"
#include "core/tables/ReadTable.h"
#include "protocol/BattleCodes.h"

namespace kv {

std::string MapTemplet::markedName() const {
    const bool isHard = nDifficulty == u32{MAP_DIFFICUTY_TYPE::MAP_DT_DIFFICULT};
    return isHard ? szMapName + "(" + GameText::CONTROL_TEXT310 + ")" : szMapName;
}

void MapTempletData::init(pugi::xml_node table) {
    // Links of an earlier load would otherwise survive beside the new ones.
    s_previous.clear();
    fill(table, [](const MapTemplet& map) {
        if (map.nNextMapId != 0) s_previous[map.nNextMapId] = map.nMapId;
    });
}

MapTempletData::Maps MapTempletData::getPVETempletList() {
    return select([](const MapTemplet& map) {
        // Keeps only maps that no map leads to, so a chain shows up as its first map.
        return map.iMapType == BATTLE_MAP_TYPE::MAPT_PVE && !s_previous.contains(map.nMapId);
    });
}

MapTempletData::Maps MapTempletData::ofType(u32 mapType, u32 mode) {
    return select([=](const MapTemplet& map) { return map.iMapType == mapType && map.nModeType == mode; });
}

MapTempletData::Maps MapTempletData::getPVPTempletList(u32 mode) {
    // Random takes the PVP maps of all modes, not just rows marked random.
    if (mode != BATTLE_MODE::MODE_RANDOM) return ofType(BATTLE_MAP_TYPE::MAPT_PVP, mode);
    return select([](const MapTemplet& map) { return map.iMapType == BATTLE_MAP_TYPE::MAPT_PVP; });
}

MapTempletData::Maps MapTempletData::getTutorialMapsByMode(u32 mode) {
    return ofType(BATTLE_MAP_TYPE::MAPT_PVE_TUTOR, mode);
}

MapTempletData::Maps MapTempletData::getRobotMapsByMode(u32 mode) {
    return ofType(BATTLE_MAP_TYPE::MAPT_PVE_TRAIN, mode);
}

const MapTemplet* MapTempletData::getFirstMap(u32 mapId) {
    // The bound ends the walk if the links form a ring. With 1 leading to 2 and 2 to 3 there are
    // two links: from 3 it goes to 2, then 1.
    for (std::size_t steps = 0; steps < s_previous.size(); ++steps) {
        const auto previous = s_previous.find(mapId);
        if (previous == s_previous.end()) break;
        mapId = previous->second;
    }
    return getTemplet(mapId);
}

namespace {
u32 firstId(const MapTempletData::Maps& maps) {
    return maps.empty() ? 0 : maps.front()->nMapId;
}
}  // namespace

u32 MapTempletData::DEFAULT_MAP_ID() {
    return firstId(getPVPTempletList(BATTLE_MODE::MODE_RANDOM));
}

u32 MapTempletData::DEFAULT_HAPPY_MAP_ID() {
    return firstId(select([](const MapTemplet& map) { return map.iMapType == BATTLE_MAP_TYPE::MAPT_HAPPY; }));
}

void SceneItemTempletData::init(pugi::xml_node table) {
    s_ofTank.clear();
    fill(table, [](const SceneItemTemplet& item) {
        if (item.nTankId != 0) s_ofTank[item.nTankId].push_back(item.nItemId);
    });
}

const std::vector<u32>* SceneItemTempletData::getTankItemIdList(u32 tankId) {
    const auto items = s_ofTank.find(tankId);
    // Points into s_ofTank, which the next init clears.
    return items == s_ofTank.end() ? nullptr : &items->second;
}

}  // namespace kv
