#pragma once

#include "theme/DialogBackground.h"
#include "theme/Labels.h"
#include "theme/StageBackground.h"

namespace kv {

// What the leaderboards that fill the screen have in common.

/// The stadium, and over it the header with the name of the leaderboard.
Part<Node> rankHeader(const std::string& title);
/// The plate under a list.
Part<Node> rankPlate(const Rect& place);
/// The fires on the picture of the commanders' leaderboard, which lies at this place.
Part<Node> rankFires(Point picture);

/// An arrow at the edge, which leads to the neighbouring leaderboard. It breathes towards its edge.
Part<C2DImage> rankArrow(bool isRight);

}  // namespace kv
