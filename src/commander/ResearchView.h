#pragma once

#include <deque>

#include "commander/BlueWindow.h"
#include "commander/OneShotClips.h"
#include "commander/Research.h"
#include "core/CModalWindow.h"

namespace kv {

/// The card of one attribute: its level, what it gives now and next, and what the next level costs.
class ResearchPropertyFrame : public Layout {
public:
    ResearchPropertyFrame();
    std::shared_ptr<C2DImage> imgAttr;
    std::shared_ptr<TextLabel> lblName, lblNext, lblFull;
    std::shared_ptr<NumLabel> lblNowValue, lblNextValue, lblTechPoint;
    std::shared_ptr<Node> grpNeedPoint;
    std::shared_ptr<C2DButton> btnUpgrade;
};

class ResearchPropertyProxy : public IRelease {
public:
    ResearchPropertyProxy(std::shared_ptr<ResearchPropertyFrame> frame, const Research& research);
    void release() override;
    void refresh();

private:
    u32 level() const;
    void upgrade();
    void risen();

    std::shared_ptr<ResearchPropertyFrame> m_frmProperty;
    const Research& m_research;
    OneShotClips m_clips;
    Subscription m_movieCheck;
    Subscriptions m_subscriptions;
};

class ResearchCenterFrame : public BlueWindow {
public:
    ResearchCenterFrame();
    std::vector<std::shared_ptr<ResearchPropertyFrame>> properties;
    std::shared_ptr<TextLabel> lblTechPoint;
};

/// Raises six attributes of all tanks, for the points that others' help has brought.
class ResearchView : public CModalWindow, public IBack {
public:
    ResearchView();
    void back() override { closeSelf(); }
    void release() override;

private:
    void refresh();

    std::shared_ptr<ResearchCenterFrame> m_frame = std::make_shared<ResearchCenterFrame>();
    std::deque<ResearchPropertyProxy> m_properties;
};

}  // namespace kv
