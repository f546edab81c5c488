#pragma once

#include "theme/Pictures.h"

namespace kv {

/// Something waits here. It begins hidden.
class RedDot : public Picture {
public:
    RedDot() : Picture(ui("public/red_dot.png")) {
        setTouch(Touch::NONE);
        setVisible(false);
    }
};

}  // namespace kv
