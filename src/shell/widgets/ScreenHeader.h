#pragma once

#include "platform/display/Layout.h"
#include "theme/C2DButton.h"
#include "theme/Labels.h"
#include "theme/Pictures.h"

namespace kv {

/// The upper edge of a window that fills the screen: the way back, and what the window is called.
class ScreenHeader : public Layout {
public:
    explicit ScreenHeader(const std::string& title);
    std::shared_ptr<C2DButton> btnBack;
};

}  // namespace kv
