#pragma once

#include "shell/home/PortraitFrame.h"
#include "theme/TopFunctionsFrame.h"

namespace kv {

/// What lies over the town: the commander with power and rank, the chat, a row of functions, the top bar. It
/// stands at the edges of the window.
class MainFixUIFrame : public Layout {
public:
    MainFixUIFrame();
    void showFunctionNames(bool isShown);

    std::shared_ptr<PortraitFrame> frmPortrait;
    std::shared_ptr<C2DImage> imgPowerBg, imgMilIcon;
    std::shared_ptr<NumLabel_s> lblCharPower;
    std::shared_ptr<Node> grpChat, grpFunctions, grpFcharge, grpOsact;
    std::shared_ptr<C2DButton> btnCharge, btnVip, btnSignin, btnStronger, btnFcharge, btnOsAct, btnInvest,
        btnMonthcard;
    std::shared_ptr<C2DImage> imgTipSignin, imgTipFcharge, imgTipOsAct, imgTipInvest;
    std::shared_ptr<TopFunctionsFrame> frmTop;
};

}  // namespace kv
