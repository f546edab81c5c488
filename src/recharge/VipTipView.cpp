/*
 * Shows a tip as a dialog with a text and two buttons. The frame lays out the parts, and the view
 * fills in the text and wires the buttons: cancelling only closes the dialog, while confirming
 * first goes to the privileges of the tip's level.
 */
#include "recharge/VipTipView.h"

#include "core/GameText.h"
#include "platform/motion/SmallMotions.h"
#include "theme/DialogBackground.h"
#include "theme/Lights.h"

namespace kv {

VipTipsFrame::VipTipsFrame() : Layout(1000, 540) {
    build({
        turningRays({500, -10}, 740),
        part<DialogBackground>(dialog3).filling(),
        part<C2DImage>(ui("public/inset.png")).at(60, 104).sized(880, 246),
        part<C2DImage>(ui("home/vip.png")).as(NAMED(imgCrown)).at(390, -120).sized(220, 220),
        part<ReadingText>()
            .as(NAMED(txtContent))
            .at(100, 124)
            .sized(800, 206)
            .set(&ReadingText::setFontSize, 42)
            .set(&ReadingText::setColour, FontDefine::FONT_COLOR_WHITE)
            .set(&ReadingText::setAlign, TextAlign::CENTRE)
            .set(&ReadingText::setVerticalAlign, VerticalAlign::MIDDLE),
        part<C2DButton>(Btn_2_6, GameText::UI_TEXT_83).as(NAMED(btnCancel)).at(189, 382),
        part<C2DButton>(Btn_2_2, GameText::VIP_LOOK).as(NAMED(btnConfirm)).at(529, 382),
    });
}

VipTipView::VipTipView(const VipTipStruct& tip) : CModalWindow(false) {
    showInMiddle(m_frame);
    comeIn({m_frame->imgCrown}, {0, -160});
    m_frame->txtContent->setText(tip.content);
    keep(m_frame->btnCancel->on(EventType::TAP, [this] { closeSelf(); }));
    // The level is copied into the handler. The tip is only a reference and may be gone by the
    // time the button is tapped.
    keep(m_frame->btnConfirm->on(EventType::TAP, [this, level = tip.vipLevel] {
        VipTool::gotoSpecVipPrivilege(level);
        closeSelf();
    }));
}

}  // namespace kv
