#pragma once

#include "platform/display/Scroller.h"

namespace kv {

/// Drags and throws its content. `setOvershootEnabled(false)` holds it within its edges at every moment.
using C2DScroller = Scroller;

}  // namespace kv
