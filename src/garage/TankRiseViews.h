#pragma once

#include "core/CModalWindow.h"
#include "core/LifeCycle.h"
#include "player/TankInstanceModel.h"
#include "shell/widgets/TankIconFrame.h"
#include "theme/C2DButton.h"
#include "theme/StatRow.h"

namespace kv {

/// A tank before and after a step up, in light and gold. What it gains stands below; a new skill too.
class TankRiseFrame : public Layout {
public:
    struct Skill {
        std::string picture, name, desc;
    };
    explicit TankRiseFrame(const std::vector<Stat>& gains, const std::optional<Skill>& skill = {});

    std::shared_ptr<TankIconFrame> frmOldIcon, frmNewIcon;
    std::shared_ptr<C2DAnimClip> mcUpgradeLight, mcUpgrade;
    std::shared_ptr<C2DButton> btnClose;

private:
    std::shared_ptr<C2DImage> m_rays;
};

/// Celebrates a tank's step up. Power that has changed meanwhile is shown when it closes.
class TankRiseView : public CModalWindow, public IBack {
public:
    void back() override;

protected:
    TankRiseView() : CModalWindow(false) {}
    void show(std::shared_ptr<TankRiseFrame> frame);

    std::shared_ptr<TankRiseFrame> m_frmSuccess;
};

/// Another star.
class TankAddStarSuccessView : public TankRiseView {
public:
    explicit TankAddStarSuccessView(const std::string& tankUuid);
};

/// Another grade, and perhaps a skill that it opens.
class TankUpgradeSuccessView : public TankRiseView {
public:
    explicit TankUpgradeSuccessView(const std::string& tankUuid);
};

}  // namespace kv
