#pragma once

#include "battle/map/MapFileReader.h"
#include "resources/cache/PreloadBase.h"

namespace kv {

/// Loads what the battle needs that `BattleModel` tells of: first its map, into `MapModel`, which then says
/// what else. Pictures, animations and sounds that can't be had leave a line in the log.
class BattleLoadManager : public PreloadBase {
public:
    BattleLoadManager();

    /// The share of the files that are there, in whole percent.
    Signal<i32> UPDATE_PROGRESS;
    Signal<> LOAD_COMPLETE;
    /// There is no map, or it is damaged.
    Signal<> LOAD_FAIL;

    i32 getLoadFileCount() const override { return m_fileCount; }

protected:
    void loadResources() override;

private:
    void takeMap();
    void end();

    MapFileReader m_reader;
    std::string m_mapPath;
    bool m_hasMap = false;
    i32 m_fileCount = 1, m_loadedCount = 0;
    Subscriptions m_subscriptions;
};

}  // namespace kv
