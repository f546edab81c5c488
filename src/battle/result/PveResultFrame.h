#pragma once

#include <array>

#include "battle/result/ResultStarFrame.h"
#include "shell/widgets/BagItemNumFrame.h"
#include "shell/widgets/TankIconFrame.h"
#include "theme/C2DButton.h"

namespace kv {

/// How a battle of the campaign has ended. A lost one has other pictures, and ways to become stronger in the
/// place of the things that a winner gets.
class PveResultFrame : public Layout {
public:
    static constexpr std::size_t ITEMS = 5;
    explicit PveResultFrame(bool isWon);

    /// Gives them places for so many.
    void arrangeItems(std::size_t count);

    std::shared_ptr<Node> grpScene;             ///< confetti falls in front of it
    std::shared_ptr<C2DImage> imgWin, imgLose;  ///< null: the other one
    std::shared_ptr<C2DImage> imgRays;          ///< behind the stars
    std::shared_ptr<ResultStarFrame> imgStar;
    std::shared_ptr<Node> gpDeadCount, gpExp, gpCoin;
    std::shared_ptr<NumLabel> lblDead, lblExp, lblCoin, lblVipExpPlus;
    std::shared_ptr<TankIconExpFrame> frmTank1, frmTank2, frmTank3;
    std::array<std::shared_ptr<BagItemNumFrame>, ITEMS> frmItem;
    // Null after a won battle
    std::shared_ptr<Node> gpStronger;
    std::shared_ptr<C2DButton> btnTanks, btnResearch, btnChests;
    std::shared_ptr<C2DButton> btnContinue;

private:
    AnyPart scene(bool isWon);
    AnyPart tanks();
    AnyPart things(bool isWon);
};

}  // namespace kv
