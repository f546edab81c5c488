#pragma once

#include "battle/BattleFlowManager.h"
#include "core/CModalWindow.h"
#include "platform/display/Layout.h"
#include "theme/C2DAnimClip.h"
#include "theme/C2DButton.h"
#include "theme/Labels.h"

namespace kv {

class MatchingFrame : public Layout {
public:
    MatchingFrame();
    std::shared_ptr<C2DAnimClip> anim;
    std::shared_ptr<NumLabel> lblMatchTime;
    std::shared_ptr<C2DButton> btnJoinCancel;
};

/// Stands over everything while the server looks for opponents, and counts the seconds. It closes when the
/// server says that the search is over, not before; only one that is silent can't keep the player here.
class PvpPairView : public CModalWindow, public IMatchWindow {
public:
    /// Begins the search, unless it is on already.
    PvpPairView();
    void release() override;
    void startMatchTime() override;

private:
    void showSecond();

    std::shared_ptr<MatchingFrame> m_frmHall = std::make_shared<MatchingFrame>();
    u32 m_secondCount = 0;
    Subscription m_matchTime, m_pop, m_patience;
};

}  // namespace kv
