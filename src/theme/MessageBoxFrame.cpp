#include "theme/MessageBoxFrame.h"

#include "core/FontDefine.h"
#include "core/GameText.h"
#include "core/MessageBoxes.h"
#include "theme/DialogBackground.h"
#include "theme/PopUp.h"

namespace kv {

namespace {

Anchors atBottom(double fromCentre) {
    return {.bottom = 56, .centreX = fromCentre};
}

}  // namespace

Part<C2DImage> boxPanel() {
    return part<C2DImage>(ui("public/inset.png"))
        .anchored({.left = 60, .right = 60, .top = 64, .bottom = 190});
}

Part<TextLabel> boxText(const std::string& text) {
    return part<TextLabel>(text)
        .anchored({.left = 100, .right = 100, .top = 84, .bottom = 210})
        .set(&Label::setFontSize, 38)
        .set(&Label::setColour, FontDefine::FONT_COLOR_WHITE)
        .set(&Label::setLineGap, 12)
        .set(&Label::setAlign, TextAlign::CENTRE)
        .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE)
        .set(&Label::setWrapping, true)
        .set(&Label::setShrinking, true);
}

MessageBoxFrame::MessageBoxFrame() : Layout(1000, 540) {
    build({
        part<DialogBackground>(dialog3).filling(),
        boxPanel(),
        boxText().as(NAMED(txtContent)),
        part<C2DButton>(Btn_2_2, GameText::UI_TEXT_84).as(NAMED(btnConfirm)).anchored(atBottom(0)),
        part<C2DButton>(BtnClose).as(NAMED(btnClose)).anchored(CLOSE_CORNER),
    });
    popUp(*this);
}

AskBoxFrame::AskBoxFrame() : Layout(1000, 540) {
    build({
        part<DialogBackground>(dialog3).filling(),
        boxPanel(),
        boxText().as(NAMED(txtContent)),
        part<C2DButton>(Btn_2_6, GameText::UI_TEXT_83).as(NAMED(btnCancel)).anchored(atBottom(-170)),
        part<C2DButton>(Btn_2_2, GameText::UI_TEXT_84).as(NAMED(btnConfirm)).anchored(atBottom(170)),
    });
    popUp(*this);
}

void dressMessageBoxes() {
    boxNeeds().makeMessageBoxFrame = [] {
        const auto box = std::make_shared<MessageBoxFrame>();
        return BoxFrame{box, box->txtContent, box->btnConfirm->caption(), box->btnConfirm, box->btnClose};
    };
    boxNeeds().makeAskBoxFrame = [] {
        const auto box = std::make_shared<AskBoxFrame>();
        return BoxFrame{box, box->txtContent, box->btnConfirm->caption(), box->btnConfirm, box->btnCancel};
    };
}

}  // namespace kv
