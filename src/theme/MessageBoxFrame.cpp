/*
 * Lays out the two small windows for messages and questions, and gives the common boxes a factory
 * for each. Both windows share panel, text and size, and differ in their second control: a cross
 * at the corner or a second button. A factory makes a new window on each call and returns it
 * together with the label, caption and buttons of that window.
 */
#include "theme/MessageBoxFrame.h"

#include "core/GameText.h"
#include "core/MessageBoxes.h"
#include "theme/DialogBackground.h"

namespace kv {

namespace {

// The offset is from the window's middle: 0 for a single button, -170 and 170 for a pair, whose
// middles are then 340 apart.
Anchors atBottom(double fromCentre) {
    return {.bottom = 56, .centreX = fromCentre};
}

}  // namespace

Part<C2DImage> boxPanel() {
    return part<C2DImage>(ui("public/inset.png"))
        .anchored({.left = 60, .right = 60, .top = 64, .bottom = 190});
}

Part<ReadingText> boxText(const std::string& text) {
    // These insets belong to those of the panel: the text stays 30 inside its left and right edges
    // and 12 inside the upper and lower ones. Change both together.
    auto part = kv::part<ReadingText>(text)
                    .anchored({.left = 90, .right = 90, .top = 76, .bottom = 202})
                    .set(&ReadingText::setFontSize, 38)
                    .set(&ReadingText::setAlign, TextAlign::CENTRE)
                    .set(&ReadingText::setVerticalAlign, VerticalAlign::MIDDLE);
    // The cast holds because the part was made as a ReadingText just above.
    std::static_pointer_cast<ReadingText>(part.node())->label()->setBold(true);
    return part;
}

MessageBoxFrame::MessageBoxFrame() : Layout(1000, 540) {
    build({
        part<DialogBackground>(dialog3).filling(),
        boxPanel(),
        boxText().as(NAMED(txtContent)),
        part<C2DButton>(Btn_2_2, GameText::UI_TEXT_84).as(NAMED(btnConfirm)).anchored(atBottom(0)),
        part<C2DButton>(BtnClose).as(NAMED(btnClose)).anchored(CLOSE_CORNER),
    });
}

AskBoxFrame::AskBoxFrame() : Layout(1000, 540) {
    build({
        part<DialogBackground>(dialog3).filling(),
        boxPanel(),
        boxText().as(NAMED(txtContent)),
        part<C2DButton>(Btn_2_6, GameText::UI_TEXT_83).as(NAMED(btnCancel)).anchored(atBottom(-170)),
        part<C2DButton>(Btn_2_2, GameText::UI_TEXT_84).as(NAMED(btnConfirm)).anchored(atBottom(170)),
    });
}

void dressMessageBoxes() {
    boxNeeds().makeMessageBoxFrame = [] {
        const auto box = std::make_shared<MessageBoxFrame>();
        return BoxFrame{box, box->txtContent->label(), box->btnConfirm->caption(), box->btnConfirm,
                        box->btnClose};
    };
    boxNeeds().makeAskBoxFrame = [] {
        const auto box = std::make_shared<AskBoxFrame>();
        return BoxFrame{box, box->txtContent->label(), box->btnConfirm->caption(), box->btnConfirm,
                        box->btnCancel};
    };
}

}  // namespace kv
