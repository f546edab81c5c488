#pragma once

#include <vector>

#include "platform/display/Layout.h"
#include "theme/C2DButton.h"

namespace kv {

class SystemSetModel;

/// One switch of the settings: what it is called, and what it changes.
struct SettingSwitch {
    const char* name;
    const std::string& caption;
    bool (*isOn)(const SystemSetModel&);
    void (*set)(SystemSetModel&, bool on);

    /// All there are, in their order on the screen.
    static const std::vector<SettingSwitch>& all();
};

class SystemSetFrame : public Layout {
public:
    SystemSetFrame();

    std::vector<std::shared_ptr<C2DCheckBox>>
        switches;  ///< one for each `SettingSwitch`; selected while it is off
    std::shared_ptr<C2DRadioButton> rbtnFHD, rbtnStandard;
    std::shared_ptr<C2DButton> btnClose;
};

}  // namespace kv
