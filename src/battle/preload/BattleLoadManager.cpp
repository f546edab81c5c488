/*
 * Loads a battle in two stages: the map file, then the files it calls for. `loadResources`
 * registers the map, `takeMap` hands it to MapModel and adds the rest, and `end` reports success
 * or failure by whether a map was taken.
 */
#include "battle/preload/BattleLoadManager.h"

#include <fmt/format.h>

#include "battle/model/BattleModel.h"
#include "battle/model/MapModel.h"
#include "battle/preload/BattleFiles.h"
#include "core/CLog.h"
#include "core/ResPath.h"
#include "player/tables/MapTables.h"

namespace kv {

BattleLoadManager::BattleLoadManager() {
    m_subscriptions += m_reader.LOAD_COMPLETE.listen([this] { takeMap(); });
    m_subscriptions += m_reader.LOAD_FAIL.listen([this] { onLoadSingleFailed(m_mapPath); });
    m_subscriptions += loadMessage.UPDATE_PROGRESS.listen([this](i32 files) {
        m_loadedCount += files;
        // The count starts at 1 for the map, so the division is defined. With 49 further files,
        // the finished map gives 1 * 100 / 50 = 2 percent.
        UPDATE_PROGRESS.send(m_loadedCount * 100 / m_fileCount);
    });
    m_subscriptions += loadMessage.COMPLETE.listen([this] { end(); });
}

void BattleLoadManager::loadResources() {
    ResourcesPools::instance().keep();
    const u32 mapId = BattleModel::getInstance().mapId;
    const MapTemplet* map = MapTempletData::getTemplet(mapId);
    if (!map) return CLog::log(fmt::format("无效的地图模板ID:{}", mapId), className());
    m_mapPath = ResPath::MAP_PATH + map->szFileName;
    addLoadFile(m_mapPath, [this] { m_reader.load(m_mapPath); });
}

void BattleLoadManager::takeMap() {
    // Has to come before `filesOfBattle`, which asks MapModel for opponents, objects and dialogs.
    MapModel::getInstance().initMap(m_reader.map());
    m_hasMap = true;
    const std::vector<BattleFile> files = filesOfBattle();
    m_fileCount += static_cast<i32>(files.size());
    listMore([&] {
        for (const BattleFile& file : files)
            addLoadFile(file.path, file.type);
        // The map is reported as done after the others are added, when `m_fileCount` already
        // includes them.
        loadFileSuccess(m_mapPath);
    });
}

void BattleLoadManager::end() {
    ResourcesPools::instance().releaseUnused();  // what only the last battle needed
    m_hasMap ? LOAD_COMPLETE.send() : LOAD_FAIL.send();
}

}  // namespace kv
