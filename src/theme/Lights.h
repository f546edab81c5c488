#pragma once

#include <vector>

#include "platform/display/Layout.h"
#include "theme/Pictures.h"

namespace kv {

// Lights that live, as long as somebody is there.

/// A star of light flashes up on something precious, now here, now there:
///
///     glitter(*m_frame, {{560, 330}, {1000, 352}, {690, 520}});
void glitter(Node& over, std::vector<Point> places, double pause = 0.8);

/// Rays that turn slowly behind something precious.
Part<C2DImage> turningRays(Point middle, double size, const char* picture = "result/star_rays.png");

/// The light around a lamp or a fire of the picture beneath. It gets fainter and comes back.
Part<C2DImage> lampLight(Point middle, double size, double seconds = 1.1);

}  // namespace kv
