#pragma once

#include "battle/loading/PlayerLoadingProxy.h"
#include "player/TankInstanceTool.h"
#include "rooms/PvpReadyFrame.h"

namespace kv {

/// Shows a tank that can be chosen. Nothing hides the box.
class TankBoxProxy {
public:
    explicit TankBoxProxy(std::shared_ptr<TankShowFrame> frame);
    void setTank(const TankPtr& tank);
    const TankPtr& tank() const { return m_tankInstance; }
    /// It is faint until the server has agreed.
    void setSelect(bool isSelected, bool isAgreed);

    Signal<TankPtr> tankSelect;

private:
    std::shared_ptr<TankShowFrame> m_frmTank;
    TankPtr m_tankInstance;
    Subscription m_taps;
};

/// Opponents are found: the player has some seconds to choose the tank for this match. Then the battle begins
/// by itself.
class PvpReadyWindow : public Node {
public:
    PvpReadyWindow();
    void release() override;

private:
    void showTeam();
    void showPage(std::size_t page);
    void turnPage(int by);
    void markWanted();
    void choose(const TankPtr& tank);
    void showChoice();
    void startCountdown();
    void tick();
    void closeChoice();

    std::shared_ptr<PvpReadyFrame> m_frame = std::make_shared<PvpReadyFrame>();
    std::vector<TankPtr> m_tanks;  ///< those that have fought most come first
    TankPtr m_wanted = TankInstanceTool::getPVPOnBattleTank();
    std::vector<std::unique_ptr<TankBoxProxy>> m_boxes;
    std::size_t m_page = 0;
    ReadySelfProxy m_self{m_frame->frmSelf};
    PlayerLoadingProxy m_mates[2] = {PlayerLoadingProxy(m_frame->cvsLoading0),
                                     PlayerLoadingProxy(m_frame->cvsLoading1)};

    i64 m_ticks = 0, m_allTicks = 0;  ///< of a tenth of a second
    u32 m_leftSecond = 0;
    Subscription m_starTimer;
};

}  // namespace kv
