#pragma once

#include "core/CModalWindow.h"
#include "platform/display/Layout.h"
#include "theme/C2DButton.h"

namespace kv {

/// A skill, and the level at which it is described.
struct SkillInfoStruct {
    u32 skillId = 0, skillLevel = 0;
};

class TankSkillInfoFrame : public Layout {
public:
    TankSkillInfoFrame();
    std::shared_ptr<Label> lblSkillName, txtSkillDesc;
    std::shared_ptr<C2DButton> btnClose, btnConfirm;
};

/// Tells what a skill does.
class TankSkillInfoView : public CModalWindow {
public:
    explicit TankSkillInfoView(const SkillInfoStruct& info);

private:
    std::shared_ptr<TankSkillInfoFrame> m_frame = std::make_shared<TankSkillInfoFrame>();
};

}  // namespace kv
