#pragma once

#include "platform/display/Layout.h"
#include "theme/C2DButton.h"

namespace kv {

/// The switches are selected while they are off.
class SystemSetFrame : public Layout {
public:
    SystemSetFrame();

    std::shared_ptr<C2DCheckBox> chkMusic, chkSoundEffect, chkSkillEffect, chkShowJoystick,
        chkShowEnmeySkillTip;
    std::shared_ptr<C2DRadioButton> rbtnFHD, rbtnStandard;
    std::shared_ptr<C2DButton> btnClose;
};

}  // namespace kv
