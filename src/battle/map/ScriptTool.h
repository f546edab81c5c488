#pragma once

#include <vector>

#include "battle/map/MapRecords.h"

namespace kv {

/// Carries out what the map's scripts show to the player. The server does the rest of them.
struct ScriptTool {
    /// The own tank has come here: the first zone that it touches runs, and is gone. One that still waits
    /// holds back those behind it.
    static void checkSelfHitScript(i32 x, i32 y);
    static void runScript(const std::vector<ScriptStruct>& scripts);
};

}  // namespace kv
