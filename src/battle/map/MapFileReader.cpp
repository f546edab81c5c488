/*
 * Fetches a map file and turns its bytes into a MapContent. load() starts the fetch, parse() runs
 * when it is complete, and readMap() reads the head and then as many chunks as the head announces,
 * each handed to readChunk() by its tag. All reading goes through one MapBytes, whose position
 * moves on with every value and whose isGood() turns false for good at the first read past the
 * end. That flag stops the loop and decides between LOAD_COMPLETE and LOAD_FAIL.
 */
#include "battle/map/MapFileReader.h"

#include <algorithm>

#include "battle/map/MapBytes.h"
#include "core/CLog.h"

namespace kv {
namespace {

constexpr const char* MAP_FILE_READER = "MapFileReader";

/// The file's parts. Each begins with its tag and the number of bytes that follow.
enum ChunkTag : i32 {
    TAG_BLOCK = 1,
    TAG_NPC,
    TAG_START_POINT,
    TAG_REBIRTH,
    TAG_AIR,
    TAG_GRID,
    TAG_FLAG,
    TAG_SCRIPT,
    TAG_PATH,
    TAG_WAVE_SCRIPT,
    TAG_PROP,
    TAG_SCORE,
};

// Groups keep the order in which their points first appear: rules for points 5, 3, 5 give {5, 5}
// and {3}. A new group gets its rule at once, so front() never meets an empty one.
std::vector<std::vector<NpcCreateRule>> byCreatePoint(std::vector<NpcCreateRule> rules) {
    std::vector<std::vector<NpcCreateRule>> groups;
    for (auto& rule : rules) {
        auto group = std::ranges::find_if(
            groups, [&](const auto& one) { return one.front().createPointId == rule.createPointId; });
        if (group == groups.end()) group = groups.emplace(groups.end());
        group->push_back(std::move(rule));
    }
    return groups;
}

/// The content of one chunk. It is read by its own counts, whatever size it claims: `size` only helps over
/// what nobody can read.
void readChunk(MapBytes& file, i32 tag, i32 size, MapContent& map) {
    switch (tag) {
        case TAG_BLOCK: return file(map.blockInfo);
        case TAG_NPC: return file(map.npcInfo);
        case TAG_START_POINT: return file(map.startPointInfo);
        case TAG_REBIRTH: return file(map.rebirthInfo);
        case TAG_AIR: return file(map.airPointInfo);
        case TAG_FLAG: return file(map.contextMode, map.flagPointInfo);
        case TAG_SCRIPT: return file(map.scriptZoneList);
        case TAG_PATH: {
            std::vector<NpcCreateRule> rules;
            file(map.pathList, map.arrFindPathLogic, rules);
            map.arrNpcCreateRule = byCreatePoint(std::move(rules));
            return;
        }
        case TAG_WAVE_SCRIPT: return file(map.arrWaveScript);
        case TAG_PROP: return file(map.arrPropList);
        case TAG_SCORE: return file(map.scorePointInfo);
        case TAG_GRID: break;
        default: CLog::log("未识别的块类型：" + std::to_string(tag), MAP_FILE_READER);
    }
    // Only the grid and unknown tags get here, as the other cases return. A negative size counts
    // as 0.
    file.skip(static_cast<std::size_t>(std::max(size, 0)));
}

}  // namespace

u32 MapBytes::next() {
    if (m_left.size() < 4) {
        m_isGood = false;
        m_left = {};
        return 0;
    }
    u32 value = 0;
    // The lowest byte comes first: 2C 01 00 00 gives 0x2C + 0x100 = 300. The step through u8 keeps
    // bytes from 0x80 up from being sign-extended where char is signed.
    for (std::size_t i = 0; i < 4; ++i)
        value |= static_cast<u32>(static_cast<u8>(m_left[i])) << (8 * i);
    m_left.remove_prefix(4);
    return value;
}

void MapBytes::skip(std::size_t bytes) {
    // Skipping more than is left uses up the rest and counts as an early end.
    m_isGood = m_isGood && bytes <= m_left.size();
    m_left.remove_prefix(std::min(bytes, m_left.size()));
}

std::set<u32> MapContent::opponentIds() const {
    std::set<u32> ids;
    for (const auto& rules : arrNpcCreateRule)
        for (const NpcCreateRule& rule : rules)
            ids.insert(rule.arrNpcId.begin(), rule.arrNpcId.end());
    return ids;
}

std::set<u32> MapContent::dialogIds() const {
    std::set<u32> ids;
    const auto addFrom = [&](const std::vector<ScriptStruct>& scripts) {
        for (const ScriptStruct& script : scripts)
            if (script.iScriptType == ScriptType::SHOW_DIALOG) ids.insert(static_cast<u32>(script.iReuseA));
    };
    for (const NpcInstance& placed : npcInfo)
        addFrom(placed.arrDeathScript);
    for (const ScriptZone& zone : scriptZoneList)
        addFrom(zone.arrScriptStruct);
    for (const WaveStartScript& wave : arrWaveScript)
        addFrom(wave.arrScript);
    return ids;
}

bool readMap(std::string_view bytes, MapContent& map) {
    MapBytes file(bytes);
    map = {};
    map.fields(file);
    for (u32 i = 0; i < map.chunkCount && file.isGood(); ++i) {
        i32 tag = 0, size = 0;
        file(tag, size);
        // A tag that is cut off reads as 0 and would be logged as an unknown chunk.
        if (file.isGood()) readChunk(file, tag, size, map);
    }
    return file.isGood();
}

void MapFileReader::load(const std::string& url) {
    // The listeners are in place before the fetch begins, so that none of its signals is missed.
    m_subscriptions += m_loader.progress.listen([this](const FetchProgress& news) { progress.send(news); });
    m_subscriptions += m_loader.complete.listen([this] { parse(); });
    m_subscriptions += m_loader.LOAD_ERROR.listen([this] { LOAD_FAIL.send(); });
    m_loader.load({.address = url});
}

void MapFileReader::parse() {
    if (readMap(m_loader.data(), m_map)) {
        LOAD_COMPLETE.send();
        return;
    }
    CLog::log("map file ends too early: " + m_loader.path(), MAP_FILE_READER);
    LOAD_FAIL.send();
}

}  // namespace kv
