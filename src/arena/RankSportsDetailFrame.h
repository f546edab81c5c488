#pragma once

#include <array>

#include "shell/home/PortraitFrame.h"
#include "shell/widgets/TankIconFrame.h"

namespace kv {

/// A player of a leaderboard: the portrait, how good he is, and his five best tanks. The leaderboards of the
/// arena and of the competition show it.
class RankSportsDetailFrame : public Layout {
public:
    /// How far below the middle of its window it covers whole rows of the ranking.
    static constexpr f64 BELOW_MIDDLE = 50;

    RankSportsDetailFrame();
    std::shared_ptr<PortraitFrame> frmHead;
    std::shared_ptr<TextLabel> lblRank, lblWin, lblScore;
    std::shared_ptr<TankIconFrame> frmTank1, frmTank2, frmTank3, frmTank4, frmTank5;
    std::array<std::shared_ptr<TankIconFrame>, 5> tanks() const {
        return {frmTank1, frmTank2, frmTank3, frmTank4, frmTank5};
    }
};

}  // namespace kv
