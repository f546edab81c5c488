#pragma once

#include "core/LifeCycle.h"
#include "platform/display/List.h"
#include "theme/C2DButton.h"

namespace kv {

/// What one tab of the commander's screen shows. It is made when the player first goes there, and stays.
class CharInfoTab : public IRelease {
public:
    virtual std::shared_ptr<Node> frame() const = 0;
    /// The player is back, or has chosen another piece of equipment.
    virtual void refreshSelectEquip() {}
};

/// The right half of the commander's screen: three tabs and the panel for what they show.
class CharInfoRightFrame : public Layout {
public:
    CharInfoRightFrame();
    std::shared_ptr<C2DRadioButton> btnProperty, btnUpgrade, btnEquipEnhance;
    std::shared_ptr<Node> grpTab;
};

class CharRightInfoProxy : public IRelease {
public:
    explicit CharRightInfoProxy(std::shared_ptr<CharInfoRightFrame> frame);
    void release() override;

private:
    struct Tab {
        std::shared_ptr<C2DRadioButton> button;
        std::unique_ptr<CharInfoTab> (*make)(const std::shared_ptr<Node>& panel);
        std::unique_ptr<CharInfoTab> content = nullptr;
    };
    void show(Tab& tab);

    std::shared_ptr<CharInfoRightFrame> m_frame;
    std::vector<Tab> m_tabs;
    Tab* m_shown = nullptr;
    Subscriptions m_taps;
};

}  // namespace kv
