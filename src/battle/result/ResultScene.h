#pragma once

#include <string>
#include <vector>

#include "platform/display/Layout.h"

namespace kv {

// What the results of all battles stand on.

enum class SceneRoom : u8 {
    WHOLE_SCREEN,
    UPPER_HALF,  // a panel covers the rest
};

/// The harbour at dawn with fireworks over it, or in the rain with a wreck. Confetti falls over this part.
Part<Node> resultScene(bool isWon, SceneRoom room);
/// The panel below, with a band for numbers along its upper edge.
AnyPart resultPanel();

/// What takes long to decode of the screen that follows a battle.
std::vector<std::string> resultPictures(i32 roomType, bool isWon);

}  // namespace kv
