/*
 * Takes payment by prepaid phone card. The issuer button opens a list laid over the form; a tapped
 * row dispatches its issuer, the frame catches the event, and the window keeps the code for the
 * server and shows the name to the player. Confirming checks both fields and the issuer before the
 * request goes out. The outcome comes back as Send messages: an error leaves the form filled, a
 * success empties it for another card.
 */
#include "recharge/ChargeCardView.h"

#include "core/GameDefine.h"
#include "core/GameText.h"
#include "core/Send.h"
#include "core/Tip.h"
#include "platform/motion/SmallMotions.h"
#include "protocol/CurrencyMessages.h"
#include "theme/DialogBackground.h"
#include "theme/Pictures.h"
#include "theme/RowPlate.h"
#include "theme/TextLine.h"

namespace kv {

namespace {

constexpr f64 FORM_X = 596, FIELD_WIDTH = 684, FIELD_HEIGHT = 96, ROW_WIDTH = 652, ROW_HEIGHT = 78;

/// The prompt itself is no number of any card.
bool isMissing(const InputField& field) {
    return field.text().empty() || field.text() == field.prompt();
}

}  // namespace

const std::vector<ChargeCardType>& ChargeCardType::getChargeCardType() {
    // Built on the first call and kept for the rest of the run, so the returned reference stays
    // valid. The code goes into the request, the name onto the screen.
    static const std::vector<ChargeCardType> issuers = {
        {"FPT", "Gate"},      {"MGC", "Mega Card"},  {"VMS", "Mobifone"},
        {"VNP", "Vinaphone"}, {"VTC", "VTC Online"}, {"VTT", "Viettel"},
    };
    return issuers;
}

// ---- the layouts

ChargeCardTypeRender::ChargeCardTypeRender() : RowOf(ROW_WIDTH, ROW_HEIGHT) {
    build({
        part<RowPlate>().filling(),
        textLine({32, 0, 584, ROW_HEIGHT}, 38, FontDefine::FONT_COLOR_WHITE).as(NAMED(lblCardType)),
    });
    // The handler reads m_issuer at the moment of the tap, so a row that was given other data by
    // show() reports the issuer it displays now.
    keep(on(EventType::TAP, [this] { dispatch(RENDER_CLICK, m_issuer); }));
}

void ChargeCardTypeRender::show(const ChargeCardType& issuer) {
    m_issuer = issuer;
    lblCardType->setText(issuer.name);
}

ChargeCardFrame::ChargeCardFrame() : Layout(1340, 768) {
    const auto field = [](const std::string& prompt, f64 y) {
        return part<InputField>(prompt)
            .at(FORM_X, y)
            .sized(FIELD_WIDTH, FIELD_HEIGHT)
            .set(&InputField::setFontSize, 40);
    };
    // The issuer group comes last so that it lies over what it overlaps: it spans y 204 to 719,
    // across both fields and the lower buttons. Its list is 483 high, which is just six rows of 78
    // with five gaps of 3; a seventh issuer would not fit in without scrolling.
    build({
        part<DialogBackground>(dialog3).filling(),
        part<DialogTitle>(GameText::CHARGE_CARD),
        part<C2DImage>(ui("vip/prepaid.png")).at(60, 96),
        part<C2DButton>(Btn_4_2)
            .as(NAMED(btnCardType))
            .at(FORM_X, 96)
            .sized(FIELD_WIDTH, FIELD_HEIGHT)
            .with({
                textLine({36, 0, 500, 86}, 40, 0xffffff)
                    .as(NAMED(lblCardType))
                    .set(&Label::setAlign, TextAlign::LEFT),
                part<C2DImage>(ui("vip/choose.png")).at(592, 12),
            }),
        field(GameText::TIP_440, 228).as(NAMED(txtCardNum)),
        field(GameText::TIP_441, 360).as(NAMED(txtCardPwd)),
        part<C2DButton>(Btn_2_6, GameText::UI_TEXT_83).as(NAMED(btnCancel)).at(692, 606),
        part<C2DButton>(Btn_2_2, GameText::CONTROL_TEXT183).as(NAMED(btnConfirm)).at(998, 606),
        part<C2DButton>(BtnClose).as(NAMED(btnClose)).anchored(CLOSE_CORNER),
        part<Node>()
            .as(NAMED(grpCardType))
            .at(FORM_X, 204)
            .sized(FIELD_WIDTH, 515)
            .with({
                part<C2DImage>(ui("public/card.png")).filling(),
                part<List>().as(NAMED(lstCardType)).at(16, 16).sized(ROW_WIDTH, 483).set(&List::setGap, 3),
            }),
    });
    lstCardType->setRow<ChargeCardTypeRender>();
    lstCardType->setItems(ChargeCardType::getChargeCardType());
}

// ---- the window

ChargeCardView::ChargeCardView() : CModalWindow(false) {
    showInMiddle(m_frame);
    // The frame builds the issuer list visible, so this first call is also what hides it.
    clearForm();
    for (const auto& button : {m_frame->btnClose, m_frame->btnCancel})
        keep(button->on(EventType::TAP, [this] { closeSelf(); }));
    keep(m_frame->btnCardType->on(EventType::TAP, [this] { m_frame->grpCardType->setVisible(true); }));
    // The rows dispatch this event themselves; listening on the frame catches it from whichever
    // row was tapped. The content must be exactly a ChargeCardType, or any_cast throws.
    keep(m_frame->on(ChargeCardTypeRender::RENDER_CLICK, [this](Event& event) {
        event.stop();
        choose(std::any_cast<ChargeCardType>(event.content));
    }));
    keep(m_frame->btnConfirm->on(EventType::TAP, [this] { send(); }));
    keep(Send::getMessage(MsgType::PAYMENT_ERROR_INFO, &tellPlayer));
    // The window stays open, but the used card's number and code are gone, so another tap on
    // confirm does not send them again.
    keep(Send::getMessage(MsgType::PAYMENT_VALIDATE_SUCCESS, [this] {
        tellPlayer(GameText::TIP_442);
        clearForm();
    }));
}

void ChargeCardView::clearForm() {
    m_issuer.clear();
    m_frame->lblCardType->setText(GameText::TIP_443);
    m_frame->txtCardNum->setText("");
    m_frame->txtCardPwd->setText("");
    // Without this the old row would stay marked in the list while m_issuer is already empty.
    m_frame->lstCardType->select(-1);
    m_frame->grpCardType->setVisible(false);
}

void ChargeCardView::choose(const ChargeCardType& issuer) {
    m_issuer = issuer.code;
    m_frame->lblCardType->setText(issuer.name);
    m_frame->grpCardType->setVisible(false);
}

void ChargeCardView::send() {
    // The number is checked before the code, and the first missing one ends the attempt, so one
    // field shakes at a time.
    for (const auto& field : {m_frame->txtCardNum, m_frame->txtCardPwd})
        if (isMissing(*field)) {
            shake(field);
            return tellPlayer(GameText::TIP_389);
        }
    // Empty until choose() has run, and again after clearForm().
    if (m_issuer.empty()) {
        shake(m_frame->btnCardType);
        return tellPlayer(GameText::TIP_390);
    }
    // The awaited message is named for errors but answers both ways: ChargeManager reads error id
    // 0 as success.
    m_payment.askBy(m_frame->btnConfirm,
                    RequestPaymentRmb{.m_dataSerial = m_frame->txtCardNum->text(),
                                      .m_dataCode = m_frame->txtCardPwd->text(),
                                      .m_telco = m_issuer,
                                      .m_clientOS = CCapabilities::getOsString()},
                    {MSG_NOTIFY_PAYMENT_ERROR});
}

}  // namespace kv
