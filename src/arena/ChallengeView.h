#pragma once

#include <deque>

#include "arena/SportsFrame.h"
#include "core/CModalWindow.h"
#include "protocol/ArenaMessages.h"
#include "theme/TopMenuProxy.h"

namespace kv {

/// Shows whether the player may challenge somebody, and when again.
class ChallengeStatusProxy {
public:
    explicit ChallengeStatusProxy(std::shared_ptr<SportsStatusFrame> frame);

private:
    void refreshState();
    void refreshCountDown();

    std::shared_ptr<SportsStatusFrame> m_frame;
    Subscription m_countDown;
    Subscriptions m_kept;
};

/// An opponent's card. Without an opponent there is none.
class ChallengeEnemyProxy {
public:
    explicit ChallengeEnemyProxy(std::shared_ptr<SportsItemFrame> frame);
    void setEnemy(const CHALLENGE_BRIEF* enemy);

private:
    void challenge() const;

    std::shared_ptr<SportsItemFrame> m_frame;
    u32 m_rank = 0;
    std::string m_uuid;
    Subscription m_tap;
};

/// The arena: whom the player may challenge, and who defends his own rank meanwhile.
class ChallengeView : public CModalWindow, public IBack {
public:
    ChallengeView();
    void back() override { closeSelf(); }

private:
    void listenToControls();
    void showEnemies();
    void showStanding();
    void showDefence();

    std::shared_ptr<SportsFrame> m_frame = std::make_shared<SportsFrame>();
    TopMenuProxy m_top{m_frame->frmMenu};
    ChallengeStatusProxy m_status{m_frame->frmStatus};
    std::deque<ChallengeEnemyProxy> m_enemies;
    bool m_hasEnemies = false;
};

}  // namespace kv
