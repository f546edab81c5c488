#pragma once

#include "platform/display/Node.h"

namespace kv {

/// Windows spring up by themselves now (CModalWindow::showInMiddle). This goes with its last callers.
inline void popUp(Node&) {}

}  // namespace kv
