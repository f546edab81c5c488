#pragma once

#include <array>

#include "battle/loading/BattleLoadingFrame.h"
#include "theme/C2DButton.h"

namespace kv {

/// A tank that can be chosen before a match.
class TankShowFrame : public Layout {
public:
    TankShowFrame();
    std::shared_ptr<C2DAnimClip> animTankAvatar;
    std::shared_ptr<C2DImage> imgOnBattle;
    std::shared_ptr<TextLabel> lblLevel, lblTankName;
};

/// The team, the time that is left, and a page of tanks.
class PvpReadyFrame : public Layout {
public:
    static constexpr std::size_t TANKS_ON_PAGE = 7;
    PvpReadyFrame();
    /// A team of two stands in the middle: nobody is in the third place.
    void centrePair();
    /// Places so many tanks, few of them in the middle. Only where they fill more than a page can one turn
    /// it.
    void arrangeTanks(std::size_t count);
    std::shared_ptr<C2DAnimClip> animTime;
    std::shared_ptr<NumLabel> lblTimeCount;
    std::shared_ptr<BattleLoadingHexagonFrame> cvsLoading0, cvsLoading1;
    std::shared_ptr<BattleLoadingHexagon2Frame> frmSelf;
    std::array<std::shared_ptr<TankShowFrame>, TANKS_ON_PAGE> tanks;  // "tankShow0" and so on
    std::shared_ptr<C2DButton> btnRollLeft, btnRollRight;
};

}  // namespace kv
