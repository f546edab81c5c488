#pragma once

#include "platform/motion/Clock.h"

namespace kv {

/// The clock of what moves only to be looked at: clouds that drift, buttons that call for attention. It goes
/// on with the game's clock: for each frame while the player is at work, then 24 times a second. After some
/// minutes it comes to rest, so that a screen which nobody looks at is not drawn all night.
Clock& ambience();
/// The player has done something.
void wakeAmbience();
/// The player has turned to something else: it comes to rest now.
void restAmbience();

}  // namespace kv
