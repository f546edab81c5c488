#pragma once

#include <array>

#include "shell/widgets/BagItemNumFrame.h"
#include "shell/widgets/LargeTankFrame.h"
#include "theme/C2DButton.h"

namespace kv {

/// How a battle of the activities has ended: the tank on its turntable, the word for it, what the battle
/// cost, and below that what it has brought.
class HeroResultFrame : public Layout {
public:
    static constexpr std::size_t ITEMS = 5;
    explicit HeroResultFrame(bool isWon);
    /// They stand in the middle of their row, and beside them how many times they counted.
    void arrangeItems(std::size_t count);

    std::shared_ptr<Node> grpScene;             ///< confetti falls in front of it
    std::shared_ptr<C2DImage> imgWin, imgLose;  ///< null: the other one
    std::shared_ptr<C2DImage> imgRays;          ///< behind the tank that has won
    std::shared_ptr<LargeTankFrame> frmLargeTank;
    std::shared_ptr<NumLabel> lblPassTime, lblDead, lblMultiTimes;
    std::array<std::shared_ptr<BagItemNumFrame>, ITEMS> frmItems;
    std::shared_ptr<Node> grpState;  ///< how many times the reward counted
    std::shared_ptr<C2DButton> btnContinue;

private:
    AnyPart scene(bool isWon);
    AnyPart items();
};

}  // namespace kv
