#pragma once

#include <array>

#include "core/CModalWindow.h"
#include "core/LifeCycle.h"
#include "protocol/ArenaMessages.h"
#include "shell/widgets/TankIconFrame.h"
#include "theme/C2DButton.h"
#include "theme/PriceFrame.h"

namespace kv {

class TeamResultFrame : public Layout {
public:
    explicit TeamResultFrame(bool isWon);
    std::shared_ptr<Node> grpScene;                      ///< confetti falls in front of it
    std::shared_ptr<C2DImage> imgRays, imgWin, imgLose;  ///< null where the battle has ended otherwise
    std::shared_ptr<Label> lblCharLevel;
    std::array<std::shared_ptr<TankIconExpFrame>, 5> frmTank;
    std::shared_ptr<C2DButton> btnContinue;
};

/// The screen after a battle in the arena, and the way back there. What else has come of the battle opens
/// above it: a higher level, a new best rank.
class ChallengeResultView : public Node {
public:
    ChallengeResultView();

private:
    void showTanks();
    void showNews();
    void leave();

    std::shared_ptr<TeamResultFrame> m_frame;
    Subscription m_news;
};

class SportsAwardFrame : public Layout {
public:
    SportsAwardFrame();
    std::shared_ptr<C2DImage> imgStar, imgRays;
    std::shared_ptr<Label> lblOldBestRank, lblNowRank, lblRankChange;
    std::shared_ptr<PriceFrame> frmPrice;
    std::shared_ptr<C2DButton> btnConfirm;
};

/// The player has never stood higher.
class ChallengeBestRankView : public CModalWindow, public IBack {
public:
    explicit ChallengeBestRankView(const NotifyGetChallengeBestRank& news);
    void back() override { closeSelf(); }

private:
    std::shared_ptr<SportsAwardFrame> m_frame = std::make_shared<SportsAwardFrame>();
};

}  // namespace kv
