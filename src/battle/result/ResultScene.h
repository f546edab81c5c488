#pragma once

#include <string>
#include <vector>

#include "platform/display/Layout.h"

namespace kv {

// What the results of battles against the map and in the arena stand on.

/// The battlefield, in the upper half.
AnyPart resultScene(bool isWon);
/// The panel below, with a band for numbers along its upper edge.
AnyPart resultPanel();

/// What takes long to decode of the screen that follows a battle.
std::vector<std::string> resultPictures(i32 roomType, bool isWon);

}  // namespace kv
