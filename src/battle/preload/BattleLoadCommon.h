#pragma once

#include "battle/preload/BattleFiles.h"

namespace kv {

/// Loads what all battles show. It stays until the player changes the quality of the resources.
class BattleLoadCommon : public PreloadBase {
public:
    i32 getLoadFileCount() const override { return static_cast<i32>(filesOfAllBattles().size()); }

protected:
    void loadResources() override {
        for (const BattleFile& file : filesOfAllBattles())
            addLoadFile(file.path, file.type, true, true);
    }
};

}  // namespace kv
