#pragma once

#include "platform/display/Layout.h"
#include "theme/Labels.h"
#include "theme/Pictures.h"

namespace kv {

/// The player's VIP level, and how far it is to the next one. It follows the VIP points by itself.
class VipCommonFrame : public Layout {
public:
    VipCommonFrame();
    std::shared_ptr<C2DImage> imgVipLv;
    std::shared_ptr<NumLabel> lblVipPoints;
    std::shared_ptr<TextLabel> lblGoNextVip;

private:
    void refresh();
};

}  // namespace kv
