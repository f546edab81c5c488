#pragma once

namespace kv {

/// What all parts of a battle ask for.
struct BattleTool {
    /// The battle is left: its models are emptied, and the music of the home screen plays.
    static void releaseBattleModel();
};

}  // namespace kv
