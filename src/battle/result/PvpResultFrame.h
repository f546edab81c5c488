#pragma once

#include "shell/widgets/TankIconFrame.h"
#include "theme/C2DButton.h"

namespace kv {

/// How a match between players has ended.
class PvpResultFrame : public Layout {
public:
    explicit PvpResultFrame(bool isWon);
    std::shared_ptr<Node> grpScene;                   ///< confetti falls in front of it
    std::shared_ptr<C2DBitmapImage> imgWin, imgLose;  ///< null: the other one
    std::shared_ptr<Node> grpResult;                  ///< the panel with all of these
    std::shared_ptr<TankIconFrame> frmTank1;
    std::shared_ptr<NumLabel> lblElo;
    std::shared_ptr<Label1> lblEloChange;
    std::shared_ptr<Row> grpAward;
    std::shared_ptr<C2DButton> btnBack, btnPair;
};

}  // namespace kv
