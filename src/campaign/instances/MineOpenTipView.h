#pragma once

#include "campaign/instances/ActInstanceTool.h"
#include "core/CModalWindow.h"
#include "platform/display/List.h"
#include "theme/C2DButton.h"

namespace kv {

class MineOpenTipFrame : public Layout {
public:
    explicit MineOpenTipFrame(const std::string& name);
    std::shared_ptr<Label> lblOpenDesc, lblLevelRequire;
    std::shared_ptr<List> lstAward;
    std::shared_ptr<C2DButton> btnClose;
};

/// Tells when a closed chapter opens, and what it is good for. Lies in the hall, which closes it.
class MineOpenTipView : public CModalWindow {
public:
    MineOpenTipView(const ActInstanceStruct& chapter, const std::string& name, u32 level);

private:
    void initReward(const ActInstanceStruct& chapter);

    std::shared_ptr<MineOpenTipFrame> m_frame;
};

}  // namespace kv
