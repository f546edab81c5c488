#pragma once

#include "platform/display/Layout.h"

namespace kv {

// The machines of the tech centre at work. They rest when nobody is there.

/// Normal production: bubbles rise in the flask.
Part<Node> flaskMachine(Point place);
/// Advanced production: electrons go round the ring.
Part<Node> atomMachine(Point place);

}  // namespace kv
