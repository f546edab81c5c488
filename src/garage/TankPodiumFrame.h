#pragma once

#include "player/TankInstanceModel.h"
#include "shell/widgets/LargeTankFrame.h"
#include "shell/widgets/TankIconFrame.h"

namespace kv {

/// The tank that is to fight, large, with its stars, level and power on a plate at its feet. All of it is one
/// place to tap, also while nobody stands there.
class TankPodiumFrame : public Layout {
public:
    TankPodiumFrame();
    /// Null: the place is empty.
    void setTank(const TankPtr& tank);

    std::shared_ptr<LargeTankFrame> frmLargeTank;

private:
    bool hits(Point point) const override;

    std::shared_ptr<Node> m_place, m_plate;
    std::shared_ptr<TankIconStarsFrame> m_stars;
    std::shared_ptr<NumLabel> m_level, m_power;
};

}  // namespace kv
