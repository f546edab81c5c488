#pragma once

#include "platform/display/Layout.h"
#include "platform/display/TextArea.h"
#include "theme/C2DButton.h"
#include "theme/Labels.h"
#include "theme/TopBand.h"

namespace kv {

/// How much the player has of one currency, and a button to get more.
///
/// States: "Money" (diamonds), "Diamond" (gold), "Spar" (stamina), "Expedition", "Challenge", "Pvp".
class IconLabelFrame : public Layout {
public:
    explicit IconLabelFrame(const std::string& state = "Money");
    std::shared_ptr<NumLabel> lblNum;
    std::shared_ptr<C2DImage> imgIcon;
    std::shared_ptr<C2DButton> btnAddCash;
};

/// Tells how stamina comes back.
class ThewTipsFrame : public Layout {
public:
    ThewTipsFrame();
    std::shared_ptr<TextArea> txtDesc;
};

/// The bar across the top of many screens, with what the player has. A `TopMenuProxy` brings it to life.
///
/// States: "Return" (room for a back button at the left), "State1" (without it), "hideCurrency".
class TopFunctionsFrame : public Layout {
public:
    explicit TopFunctionsFrame(const std::string& state = "Return");
    std::shared_ptr<IconLabelFrame> frmCash, frmGold, frmThew;
    std::shared_ptr<ThewTipsFrame> frmThewTip;
    std::shared_ptr<Node> frmMenu;  // what TopMenuNeeds::makeMenuFrame gives
};

/// The same, as long as the node in which it lies.
inline Part<TopFunctionsFrame> longTopBar(const std::string& state) {
    return part<TopFunctionsFrame>(state).set(&Node::clearSize).high(120).anchored({.left = 0, .right = 0});
}

}  // namespace kv
