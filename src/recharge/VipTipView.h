#pragma once

#include "core/CModalWindow.h"
#include "core/LifeCycle.h"
#include "player/VipTool.h"
#include "theme/C2DButton.h"
#include "theme/ReadingText.h"

namespace kv {

class VipTipsFrame : public Layout {
public:
    VipTipsFrame();
    std::shared_ptr<C2DImage> imgCrown;
    std::shared_ptr<ReadingText> txtContent;
    std::shared_ptr<C2DButton> btnConfirm, btnCancel;
};

/// Something needs a higher VIP level. Who agrees sees its privileges.
class VipTipView : public CModalWindow, public IBack {
public:
    explicit VipTipView(const VipTipStruct& tip);
    void back() override { closeSelf(); }

private:
    std::shared_ptr<VipTipsFrame> m_frame = std::make_shared<VipTipsFrame>();
};

}  // namespace kv
