#pragma once

#include "battle/map/MapFileReader.h"
#include "battle/map/Passage.h"
#include "core/ModelBase.h"

namespace kv {

struct MapEvent {
    static constexpr Message<> BEGIN_POS_CHANGE{"beginPosChange"};  // the camera has moved
};

/// The map of the battle, and where the camera stands.
class MapModel : public ModelBase {
public:
    static MapModel& getInstance();
    /// Takes a file as a whole.
    void initMap(MapContent map);
    /// The battle is left. The map's head stays until the next one.
    void reset();

    i32 mapWidth() const { return m_map.mapWidth; }
    i32 mapHeight() const { return m_map.mapHeight; }
    i32 gameMode() const { return m_map.gameMode; }  // MatchMode
    i32 gameSecond() const { return m_map.gameSecond; }
    i32 killNum() const { return m_map.killNum; }  // how many make a victory

    Ground ground() const { return {m_map.mapWidth, m_map.mapHeight, m_map.blockInfo}; }
    /// A box with this centre has room there, between blocks and edges.
    bool canMoveTo(i32 x, i32 y, i32 width, i32 height) const {
        return ground().hasRoomFor({x, y, width, height});
    }

    const std::vector<AirPoint>& getAirPointList() const { return m_map.airPointInfo; }
    const std::vector<FlagPoint>& getFlagPointList() const { return m_map.flagPointInfo; }
    const std::vector<NpcInstance>& getNpcInstanceList() const { return m_map.npcInfo; }
    /// By the point where they come, and then as the file has them.
    const std::vector<std::vector<NpcCreateRule>>& getNpcCreateRuleList() const {
        return m_map.arrNpcCreateRule;
    }
    const std::vector<WaveStartScript>& getWaveScriptList() const { return m_map.arrWaveScript; }
    std::vector<u32> getPropIdList() const;
    std::set<u32> opponentIds() const { return m_map.opponentIds(); }
    std::set<u32> dialogIds() const { return m_map.dialogIds(); }
    /// Null when there is none. Of two with the same number the first one counts.
    const FlagPoint* getFlagPoint(i32 index) const;
    // Of two with the same number the later one.
    const NpcInstance* getNpcInstance(u32 instanceId) const;
    const WaveStartScript* getWaveStartScript(i32 wave) const;

    /// Those that are left.
    const std::vector<ScriptZone>& getScriptZoneList() const { return m_map.scriptZoneList; }
    void removeScriptById(u32 zoneId);
    /// The first one at this place.
    void removeScriptByZone(const ScriptZone& zone);

    /// The upper left corner of the screen, in map pixels times `GlobalData::scaleInBattle`.
    const CPoint& curBattleFiledPos() const { return m_cameraPos; }
    void updateCurBattleFildePos(i32 x, i32 y);
    /// More or less of the map is seen from the same place.
    void tellViewChanged() { dispatchMsg(MapEvent::BEGIN_POS_CHANGE); }

private:
    MapModel() = default;

    MapContent m_map;
    CPoint m_cameraPos;
};

}  // namespace kv
