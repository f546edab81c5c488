#include "progress/AwardMoneyNotEnoughView.h"

#include "core/FontDefine.h"
#include "core/GUITools.h"
#include "core/GameText.h"
#include "theme/DialogBackground.h"
#include "theme/Labels.h"

namespace kv {

AwardMoneyNotenoughFrame::AwardMoneyNotenoughFrame() : Layout(1920, 1080) {
    build({
        part<DialogBackground>(dialog4).anchored({.left = 0, .right = 0, .centreY = 0}).high(460),
        part<TextLabel>(GameText::CONTROL_TEXT289)
            .anchored({.left = 0, .right = 0, .centreY = -70})
            .high(90)
            .set(&Label::setFontSize, 60)
            .set(&Label::setColour, FontDefine::FONT_COLOR_WHITE)
            .set(&Label::setAlign, TextAlign::CENTRE)
            .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE),
        part<C2DButton>(Btn_2_3, GameText::CONTROL_TEXT183)
            .as(NAMED(btnPay))
            .anchored({.centreX = 0, .centreY = 90}),
    });
}

AwardMoneyNotEnoughView::AwardMoneyNotEnoughView() : CModalWindow(false) {
    showInMiddle(m_frame);
    GUITools::stageSize(*m_frame);
    keep(m_frame->btnPay->on(EventType::TAP, [this] { closeSelf(); }));
}

}  // namespace kv
