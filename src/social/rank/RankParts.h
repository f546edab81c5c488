#pragma once

#include "core/ResPath.h"
#include "theme/DialogBackground.h"
#include "theme/Labels.h"
#include "theme/StageBackground.h"

namespace kv {

// What the leaderboards that fill the screen have in common.

/// The stadium behind them, a little darker than it is.
Part<Node> rankStadium();
/// The plate under a list.
Part<Node> rankPlate(const Rect& place);
/// The fires on the picture of the commanders' leaderboard, which lies at this place.
Part<Node> rankFires(Point picture);

/// The plate and the medal of the first three, or the number of a later place.
void showRank(const auto& row, i64 rank) {
    const bool isTop = rank >= 1 && rank <= 3;
    row.imgBg1->setVisible(isTop);
    row.imgBg2->setVisible(!isTop);
    row.imgRank->setVisible(isTop);
    if (isTop) row.imgRank->setSource(ResPath::IMG_RANK_ICON[std::size_t(rank)]);
    row.lblRank->setText(isTop ? "" : std::to_string(rank) + ".");
}

/// An arrow at the edge, which leads to the neighbouring leaderboard. It breathes towards its edge.
Part<C2DImage> rankArrow(bool isRight);

}  // namespace kv
