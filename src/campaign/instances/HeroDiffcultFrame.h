#pragma once

#include <array>

#include "platform/display/Layout.h"
#include "theme/C2DButton.h"
#include "theme/Labels.h"

namespace kv {

/// One difficulty of a chapter: a card that is a button as a whole.
class HeroDiffcultRender : public Layout {
public:
    explicit HeroDiffcultRender(std::size_t difficulty);
    std::shared_ptr<C2DImage> imgIcon;
    std::shared_ptr<Label> lblDifficult, lblScore;
};

class HeroDiffcultFrame : public Layout {
public:
    HeroDiffcultFrame();
    std::array<std::shared_ptr<HeroDiffcultRender>, 4> frmDifficults;  ///< rising
    std::shared_ptr<Label> lblLeftCount, lblCooldown, lblMultiTimes;
    std::shared_ptr<Node> grpState, grpUseBtn;  ///< the card in force, and the offer to use one
    std::shared_ptr<C2DButton> btnUse, btnClose;
};

}  // namespace kv
