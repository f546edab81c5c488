/*
 * Takes a gift code from an input field and sends it to the server. The button, the field's ENTER
 * event and the window's enter() all lead to confirm(), which turns down an empty code and a
 * second try within the pause. The outcome reaches the window as one of two messages: success
 * closes it, failure leaves it open for another try.
 */
#include "progress/activities/ActAwardView.h"

#include "core/FontDefine.h"
#include "core/GameText.h"
#include "core/Send.h"
#include "core/Tip.h"
#include "platform/motion/Clock.h"
#include "platform/motion/SmallMotions.h"
#include "player/PendingAnswer.h"
#include "protocol/RewardMessages.h"
#include "theme/DialogBackground.h"
#include "theme/Labels.h"

namespace kv {

AwardActivateFrame::AwardActivateFrame() : Layout(1000, 540) {
    build({
        part<DialogBackground>(dialog3).filling(),
        part<DialogTitle>(GameText::GIFT_CODE),
        part<C2DImage>(ui("act/light.png")).at(-10, 30).sized(460, 460).touch(Touch::NONE),
        part<C2DImage>(ui("act/code_gift.png"))
            .as(NAMED(imgGift))
            .at(40, 88)
            .sized(372, 372)
            .touch(Touch::NONE),
        part<TextLabel>(GameText::GIFT_CODE_DESC)
            .at(424, 96)
            .sized(516, 54)
            .set(&Label::setFontSize, 38)
            .set(&Label::setColour, FontDefine::FONT_COLOR_WHITE)
            .set(&Label::setShrinking, true),
        part<InputField>(GameText::CONTROL_TEXT405).as(NAMED(txtAwrdCode)).at(424, 186).sized(516, 104),
        part<C2DButton>(Btn_2_3, GameText::CONTROL_TEXT184).as(NAMED(btnConfirm)).at(518, 340),
        part<C2DButton>(BtnClose).as(NAMED(btnClose)).anchored(CLOSE_CORNER),
    });
}

ActAwardView::ActAwardView() : CModalWindow(false) {
    showInMiddle(m_frame);
    keep(m_frame->btnClose->on(EventType::TAP, [this] { closeSelf(); }));
    keep(m_frame->btnConfirm->on(EventType::TAP, [this] { confirm(); }));
    keep(m_frame->txtAwrdCode->on(EventType::ENTER, [this] { confirm(); }));
    keep(Send::getMessage(MsgType::REQUEST_ACT_AWARD_SUCCESS, [this] { closeSelf(); }));
    keep(Send::getMessage(MsgType::REQUEST_ACT_AWARD_FAIL, [this] {
        // Ends the pause early, so a corrected code can be sent at once instead of after the rest
        // of the second.
        m_pending.end();
        shake(m_frame->txtAwrdCode);
    }));
    land(m_frame->imgGift);
}

void ActAwardView::confirm() {
    constexpr i64 PAUSE = 1000;
    const std::string& code = m_frame->txtAwrdCode->text();
    // The tip is the same text that the field was built with.
    if (code.empty()) return tellPlayer(GameText::CONTROL_TEXT405);
    // A try during the pause is dropped with a tip, not queued: 400 ms after the last send nothing
    // goes out, and the player has to confirm again later.
    if (m_pending.isActive()) return tellPlayer(GameText::CONTROL_TEXT406);
    sendAndWait(RequestDrawAward{.m_validate = code}, {MSG_NOTIFY_DRAW_AWARD_RESULT});
    // The callback is empty because the timer matters only for keeping m_pending active for 1000
    // ms. It starts after the send, so a refused empty code costs no pause.
    m_pending = clock().after(PAUSE, [] {});
}

}  // namespace kv
