#include "progress/AwardMoneyNotEnoughView.h"

#include "core/GUITools.h"
#include "core/GameText.h"
#include "theme/Labels.h"

namespace kv {

AwardMoneyNotenoughFrame::AwardMoneyNotenoughFrame() : Layout(1920, 1080) {
    const auto across = [](const char* file, f64 middle, f64 height) {
        return part<C2DImage>(ui(file)).anchored({.left = 0, .right = 0, .centreY = middle}).high(height);
    };
    build({
        across("public/band.png", 135, 210),
        across("public/line4.png", 30, 28),
        across("public/line1.png", 240, 28),
        part<C2DImage>(ui("chest/empty.png")).anchored({.centreX = 0, .centreY = -230}).sized(850, 575),
        part<TextLabel>(GameText::TIP_412)
            .anchored({.centreX = 0, .centreY = 134})
            .sized(1000, 136)
            .set(&Label::setFontSize, 100)
            .set(&Label::setFadingColour, 0xffffff, 0xbfeaff)
            .set(&Label::setOutline, 0x04101a, 6)
            .set(&Label::setAlign, TextAlign::CENTRE)
            .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE)
            .set(&Label::setShrinking, true),
        part<C2DButton>(Btn_2_3, GameText::CONTROL_TEXT183)
            .as(NAMED(btnPay))
            .anchored({.centreX = 0, .centreY = 366}),
    });
}

AwardMoneyNotEnoughView::AwardMoneyNotEnoughView() : CModalWindow(false) {
    constexpr f64 VEIL = 0.84;
    setBackgroundAlpha(VEIL);
    showInMiddle(m_frame);
    GUITools::stageSize(*m_frame);
    keep(m_frame->btnPay->on(EventType::TAP, [this] { closeSelf(); }));
}

}  // namespace kv
