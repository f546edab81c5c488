#pragma once

#include "core/CModalWindow.h"
#include "core/LifeCycle.h"
#include "platform/display/Layout.h"
#include "theme/C2DButton.h"
#include "theme/Fields.h"

namespace kv {

class AwardActivateFrame : public Layout {
public:
    AwardActivateFrame();
    std::shared_ptr<C2DImage> imgGift;
    std::shared_ptr<InputField> txtAwrdCode;
    std::shared_ptr<C2DButton> btnConfirm, btnClose;
};

/// Redeems a gift code. What it brings comes from the server, which also says why a code isn't taken.
class ActAwardView : public CModalWindow, public IBack, public IEnter {
public:
    ActAwardView();
    void back() override { closeSelf(); }
    void enter() override { confirm(); }

private:
    void confirm();

    std::shared_ptr<AwardActivateFrame> m_frame = std::make_shared<AwardActivateFrame>();
    Subscription m_pending;  // the same code isn't sent twice in a second
};

}  // namespace kv
