#pragma once

#include "core/CModalWindow.h"
#include "core/LifeCycle.h"
#include "resources/update/SwitchResQualityProxy.h"
#include "shell/settings/SystemSetFrame.h"

namespace kv {

/// The settings. Switches take effect at once; another quality of the resources does when all of it is there,
/// or, if the player has abandoned that, at the next start (the window asks before it closes).
class SystemSetView : public CModalWindow, public IBack {
public:
    SystemSetView();
    void release() override;
    void back() override;

private:
    void bind(C2DCheckBox& box, const SettingSwitch& setting);
    void bind(C2DRadioButton& button, const std::string& quality);

    std::shared_ptr<SystemSetFrame> m_frame = std::make_shared<SystemSetFrame>();
    SwitchResQualityProxy m_switcher;
    std::string m_quality;  ///< the picked one
    bool m_isSwitched = false;
};

}  // namespace kv
