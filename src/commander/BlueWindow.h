#pragma once

#include "core/LifeCycle.h"
#include "theme/C2DButton.h"
#include "theme/DialogBackground.h"
#include "theme/Labels.h"

namespace kv {

/// The ground of the commander's blue-edged windows, with title and close button.
class BlueWindow : public Layout {
public:
    std::shared_ptr<C2DButton> btnClose;

protected:
    BlueWindow(f64 width, f64 height, const std::string& title) : Layout(width, height) {
        build({
            part<DialogBackground>(BlueEdgeBlackContent),
            part<C2DImage>(ui("public/frame_fill.png"))
                .anchored({.left = -3, .right = -3, .top = -3, .bottom = -3}),
            part<DialogTitle>(title),
            part<C2DButton>(BtnClose).as(NAMED(btnClose)).anchored(CLOSE_CORNER),
        });
    }
};

}  // namespace kv
