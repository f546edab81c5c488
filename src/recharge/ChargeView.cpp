/*
 * Lists the recharge tiers in two columns, each row made from a tier template and the character's
 * present state. The list is rebuilt whole on opening and whenever the operation flags or the
 * cashback time change, since these can alter which bonus or card offer applies. Each row then
 * picks its look: a month card offer, a first payment, or a plain tier. The window takes no money
 * itself; its buttons lead to the charge page and to the VIP privileges.
 */
#include "recharge/ChargeView.h"

#include "core/GameText.h"
#include "core/ResPath.h"
#include "platform/motion/SmallMotions.h"
#include "player/CharModel.h"
#include "player/VipTool.h"
#include "shell/GameTool.h"
#include "theme/DialogBackground.h"
#include "theme/EmptyNote.h"

namespace kv {

namespace {

// Added to the row height and to the y of the plate, so the mark at y 0 stays inside the row. The
// list starts higher by the same amount, which leaves the first plates at y 240.
constexpr f64 ABOVE = 12;  // the discount mark sticks out so far
constexpr f64 TEXT_WIDTH = 432, TEXT_WIDTH_BESIDE_MARK = 322, TWO_LINES = 92;

std::string amount(const std::string& text, u32 diamonds) {
    return fill(text, {{GameText::WILDCARD_NUM_1, diamonds}});
}

}  // namespace

// ---- the layouts

VipRender::VipRender() : RowOf(728, 170 + ABOVE) {
    // The column is centred on the plate, not on the row: the row is 182 high with its middle at
    // 91, the plate runs from 12 to 182 with its middle at 97, hence the shift of ABOVE / 2.
    build({
        part<C2DImage>(ui("vip/tier.png")).at(0, ABOVE),
        part<C2DImage>().as(NAMED(imgCharge)).at(16, ABOVE).sized(208, 170),
        part<Column>(4.0)
            .anchored({.left = 256, .centreY = ABOVE / 2})
            .with({
                part<TextLabel>()
                    .as(NAMED(lblCharge))
                    .set(&Label::setFontSize, 36)
                    .set(&Label::setWrapping, true)
                    .set(&Label::setShrinking, true),
                part<TextLabel>()
                    .as(NAMED(lblChargeExtra))
                    .set(&Label::setFontSize, 30)
                    .set(&Label::setColour, Tone::GOLD)
                    .set(&Label::setWrapping, true)
                    .set(&Label::setShrinking, true),
            }),
        part<C2DImage>(ui("vip/double.png")).as(NAMED(imgDouble)).at(586, 31 + ABOVE).sized(108, 108),
        part<C2DImage>(ui("shop/sign_discount.png")).as(NAMED(imgOffset)).at(582, 0).sized(134, 64),
    });
    for (const auto& mark : {imgDouble, imgOffset})
        land(mark, 1.6, 0.3);
}

void VipRender::show(const ChargeStageStruct& tier) {
    constexpr u32 DAYS_TO_RENEW = 3;
    // The card is offered with 0 to 3 days left. With 4 or more the tier is shown like a plain
    // one, with its later bonus.
    const bool offersCard = tier.m_monthcard && tier.m_mcardday <= DAYS_TO_RENEW;
    const bool isFirst = tier.m_isfirst && !tier.m_monthcard;
    // The m_szOff text itself is not displayed here; being non-empty is what switches the mark on.
    const bool isDouble = isFirst && !tier.m_szOff.empty();
    imgCharge->setSource(ResPath::CHARGE_ICON_PATH + tier.m_szIcon);
    imgOffset->setVisible(offersCard);
    imgDouble->setVisible(isDouble);
    // Beside a mark the text ends at 256 + 322 = 578, just short of the marks at 582 and 586. The
    // discount mark reaches down only to 64, so it narrows the upper label and leaves this one
    // wide.
    lblChargeExtra->setSize(isDouble ? TEXT_WIDTH_BESIDE_MARK : TEXT_WIDTH, offersCard ? 62 : 46);
    // A row can be shown again with another tier. Clearing first drops the fixed two-line height
    // that an earlier card offer may have left.
    lblCharge->clearSize();
    lblCharge->setWidth(isDouble || offersCard ? TEXT_WIDTH_BESIDE_MARK : TEXT_WIDTH);
    if (offersCard) lblCharge->setHeight(TWO_LINES);
    if (offersCard) {
        lblCharge->setText(amount(GameText::CHARGE_TIP1, tier.m_request));
        // With no day left the text invites to buy the card; otherwise it names the days that
        // remain.
        lblChargeExtra->setText(tier.m_mcardday == 0 ? GameText::CHARGE_TIP1_1
                                                     : amount(GameText::CHARGE_TIP1_2, tier.m_mcardday));
    } else {
        lblCharge->setText(amount(GameText::CHARGE_TIP2, tier.m_request));
        lblChargeExtra->setText(amount(GameText::CHARGE_TIP2_1, isFirst ? tier.m_first : tier.m_extra));
    }
}

VipTopupFrame::VipTopupFrame() : Layout(1560, 960) {
    constexpr f64 BETWEEN = 4;
    const auto hint = [](const std::string& text, Colour colour, f64 y) {
        return part<TextLabel>(text)
            .at(60, y)
            .sized(1140, 42)
            .set(&Label::setFontSize, 30)
            .set(&Label::setColour, colour)
            .set(&Label::setShrinking, true);
    };
    build({
        part<DialogBackground>(dialog3).filling(),
        part<DialogTitle>(GameText::CONTROL_TEXT183),
        part<VipCommonFrame>().as(NAMED(csvVipChargeCom)).at(60, 76),
        part<C2DButton>(Btn_2_3, GameText::CONTROL_TEXT183).as(NAMED(btnGoCharge)).at(1078, 76),
        part<List>()
            .as(NAMED(lstCharge))
            .at(60, 240 - ABOVE)
            .sized(1460, 542 + ABOVE)
            .set(&List::setNote, std::make_shared<EmptyNote>(GameText::SHOP_NONE))
            .set(&List::setColumns, 2)
            .set(&List::setGap, BETWEEN)
            .set(&List::setSelectable, false),
        hint(GameText::CHARGE_DOUBLE, FontDefine::FONT_COLOR_WHITE, 812),
        hint(GameText::CHARGE_MONTH_CARD, Tone::QUIET, 856),
        part<C2DButton>(Btn_2_1, GameText::VIP_LOOK).as(NAMED(btnPrivilegeWatch)).at(1244, 806),
        part<C2DButton>(BtnClose).as(NAMED(btnClose)).anchored(CLOSE_CORNER),
    });
    lstCharge->setRow<VipRender>();
}

// ---- the window

ChargeView::ChargeView() : CModalWindow(false) {
    showInMiddle(m_frame);
    keep(m_frame->btnClose->on(EventType::TAP, [this] { closeSelf(); }));
    keep(m_frame->btnGoCharge->on(EventType::TAP, [] { GameTool::openChargePage(); }));
    // Unlike the charge button, this one closes the window after leading away.
    keep(m_frame->btnPrivilegeWatch->on(EventType::TAP, [this] {
        VipTool::gotoSpecVipPrivilege();
        closeSelf();
    }));
    CharModel& character = CharModel::getInstance();
    // The first payments are kept in these flags, so a payment can turn a tier from its first
    // bonus to its later one.
    keep(character.getMessage(CharEvent::OP_FLAG_CHANGE, [this](const auto&) { showTiers(); }));
    keep(character.getMessage(CharEvent::CASHBACK_TIME_CHANGE, [this] { showTiers(); }));
    showTiers();
}

void ChargeView::showTiers() {
    std::vector<ChargeStageStruct> tiers;
    for (const ChargeTemplate* tier : ChargeTemplateData::getTempletList())
        tiers.push_back(ChargeStageStruct::fillChargeStageStruct(*tier));
    m_frame->lstCharge->setItems(tiers);
}

}  // namespace kv
