#pragma once

#include <vector>

#include "platform/display/Node.h"

namespace kv {

/// A star of light flashes up on something precious, now here, now there, as long as somebody is there:
///
///     glitter(*m_frame, {{560, 330}, {1000, 352}, {690, 520}});
void glitter(Node& over, std::vector<Point> places, double pause = 0.8);

}  // namespace kv
