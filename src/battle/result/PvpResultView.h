#pragma once

#include <deque>

#include "battle/result/PvpResultFrame.h"
#include "shell/widgets/BagItemNumFrame.h"

namespace kv {

/// The screen after a match between players: the tank's rating, and what the battle has brought. Both ways on
/// are asked of the server, which leads there.
class PvpResultView : public Node {
public:
    PvpResultView();
    void release() override;

private:
    void showTank();
    void showAwards();
    void showEntrance(i32 oldElo, i32 newElo);

    bool m_isWon;
    std::shared_ptr<PvpResultFrame> m_frame;
    std::optional<TankIconProxy> m_tank;
    std::deque<BagItemNumFrameProxy> m_awards;
    Subscriptions m_movements;
};

}  // namespace kv
