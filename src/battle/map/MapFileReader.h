#pragma once

#include <set>

#include "battle/map/MapRecords.h"
#include "resources/load/CUrlLoader.h"

namespace kv {

/// What a battle on a map is about.
namespace MatchMode {
inline constexpr i32 NONE = 0;
inline constexpr i32 DEFENCE = 1;
inline constexpr i32 VS = 2;
inline constexpr i32 KILL_AI = 3;
inline constexpr i32 ALIVE = 4;
inline constexpr i32 HAPPY = 5;
}  // namespace MatchMode

/// How large a map is, and what the battle on it is about: a MatchMode, its length, how many kills win.
struct MapHead {
    i32 version{}, mapId{}, mapWidth{}, mapHeight{}, size{};
    u32 chunkCount{};
    i32 gameSecond{}, gameMode{}, killNum{};

    void fields(auto& file) {
        file(version, mapId, mapWidth, mapHeight, size, chunkCount, gameSecond, gameMode, killNum);
    }
};

/// Everything that a map file says. What it does not mention is empty.
struct MapContent : MapHead {
    std::vector<BlockStruct> blockInfo;
    std::vector<NpcInstance> npcInfo;
    std::vector<StartPoint> startPointInfo;
    std::vector<RebirthPoint> rebirthInfo;
    std::vector<AirPoint> airPointInfo, scorePointInfo;
    i32 contextMode{};
    std::vector<FlagPoint> flagPointInfo;
    std::vector<ScriptZone> scriptZoneList;
    std::vector<PathStruct> pathList;
    std::vector<FindPathLogic> arrFindPathLogic;
    std::vector<std::vector<NpcCreateRule>>
        arrNpcCreateRule;  ///< by creation point, each in the order of the file
    std::vector<WaveStartScript> arrWaveScript;
    std::vector<PropPoint> arrPropList;

    /// Rows of AINpcData: whom the creation points bring.
    std::set<u32> opponentIds() const;
    /// Rows of DialogData: what the scripts show.
    std::set<u32> dialogIds() const;
};

/// False when the bytes end too early; the content is of no use then. Unknown parts are logged and skipped.
bool readMap(std::string_view bytes, MapContent& map);

/// Fetches and reads one map file.
class MapFileReader {
public:
    void load(const std::string& url);

    Signal<const FetchProgress&> progress;
    Signal<> LOAD_COMPLETE;
    /// There is no such file, or it is damaged.
    Signal<> LOAD_FAIL;

    /// After LOAD_COMPLETE.
    const MapContent& map() const { return m_map; }

private:
    void parse();

    CUrlLoader m_loader;
    MapContent m_map;
    Subscriptions m_subscriptions;
};

}  // namespace kv
