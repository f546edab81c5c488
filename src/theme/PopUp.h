#pragma once

#include "platform/display/Node.h"

namespace kv {

/// Lets what a box or small window shows spring up when it comes to the stage. Called once all of it is
/// there: at the end of the layout's constructor. The window can be used from the first moment on.
void popUp(Node& window);

}  // namespace kv
