/*
 * Builds a bare message box frame for tests and registers it as the maker of both message and ask
 * boxes. The frame's fields and its layout share the same parts.
 */
#pragma once

#include "core/MessageBoxes.h"
#include "platform/display/Button.h"
#include "platform/display/Shapes.h"

namespace kv {

/// Boxes without a theme: 1000 x 540, with the buttons side by side at the bottom.
inline BoxFrame makePlainFrame() {
    BoxFrame frame;
    frame.layout = std::make_shared<Box>(Colour{0x334455});
    frame.layout->setSize(1000, 540);
    // Adding a part to the layout makes it a child there, while the frame's own pointer still
    // gives direct access.
    const auto place = [&](const std::shared_ptr<Node>& part, const char* name, double x, double y) {
        part->setName(name);
        part->setPosition(x, y);
        frame.layout->add(part);
    };
    place(frame.txtContent = std::make_shared<Label>(), "txtContent", 100, 100);
    place(frame.btnConfirm = std::make_shared<Button>(), "btnConfirm", 100, 400);
    place(frame.btnCancel = std::make_shared<Button>(), "btnCancel", 600, 400);
    frame.btnConfirm->setSize(300, 100);
    frame.btnCancel->setSize(300, 100);
    // This label belongs to the button, not to the layout.
    frame.btnConfirm->add(frame.lblConfirm = std::make_shared<Label>());
    return frame;
}

inline void usePlainBoxes() {
    boxNeeds().makeMessageBoxFrame = boxNeeds().makeAskBoxFrame = makePlainFrame;
}

}  // namespace kv
