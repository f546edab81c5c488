#pragma once

#include "core/CModalWindow.h"
#include "core/LifeCycle.h"
#include "platform/display/Layout.h"
#include "theme/C2DAnimClip.h"
#include "theme/C2DButton.h"
#include "theme/Labels.h"
#include "theme/Pictures.h"

namespace kv {

class MonthcardFrame : public Layout {
public:
    MonthcardFrame();
    std::shared_ptr<C2DImage> imgCard, imgDiamonds, imgDays;
    std::shared_ptr<C2DAnimClip> animJaoguan;
    std::shared_ptr<TextLabel> lblMcardLeft;
    std::shared_ptr<Node> grpCharge, grpGetCash;
    std::shared_ptr<C2DButton> btnClose, btnCharge, btnGetCash;
    std::shared_ptr<ButtonLabel1> lblGetCash;
};

/// How long the month card still runs, the diamonds of today, and the way to another month. The diamonds are
/// the reward of a quest.
class MonthcardView : public CModalWindow, public IBack {
public:
    MonthcardView();
    void back() override { closeSelf(); }

private:
    void refresh();

    std::shared_ptr<MonthcardFrame> m_frame = std::make_shared<MonthcardFrame>();
};

}  // namespace kv
