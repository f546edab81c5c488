/*
 * Shows the hall where diamonds become drawings, and plays the production. A tap leads to
 * produce(), which checks the diamonds and sends the request; the yield comes back as an event of
 * CharModel, not as a return value. showProduct() stores it, plays the clip of the machine, then
 * sends the gain flying and lets the number of drawings count up. m_isAdvance links the two
 * halves: clip, position and multiple are chosen by it. The labels are filled again from the
 * worship data whenever it changes.
 */
#include "commander/TechCenterView.h"

#include <charconv>
#include <fmt/format.h>

#include "commander/TechMachines.h"
#include "core/CWindowManager.h"
#include "core/GameText.h"
#include "core/Tip.h"
#include "garage/FlyPropertyLabel.h"
#include "net/NetMsg.h"
#include "platform/motion/Motion.h"
#include "player/CharModel.h"
#include "player/CharTool.h"
#include "player/ItemTool.h"
#include "player/PendingAnswer.h"
#include "protocol/EconomyCodes.h"
#include "protocol/ProgressCodes.h"
#include "shell/ShellNeeds.h"
#include "theme/DialogBackground.h"
#include "theme/TextLine.h"

namespace kv {

namespace {

// The labels over the buttons and the check in produce() both use these, so the price shown is the
// price checked.
constexpr u32 CHEM_MERGE_PRICE = 250, NUCLEAR_MERGE_PRICE = 1000;

/// The two ways to produce: what plays over the machine, and when the yield has been multiplied.
struct Machine {
    ResFile merge;
    Point mergeAt;
    u32 luckyMultiple;
    ResFile lucky;
    Point gainAt;
};
// Points are in the frame's own coordinates. The x of gainAt is the middle of the price over the
// button: 173 + 354 / 2 = 350 for the flask, 1173 + 177 = 1350 for the atom.
const Machine FLASK{ResPath::ANIM_CHEM_MERGE, {90, 75}, 2, ResPath::ANIM_PRODUCT_X2, {350, 480}};
const Machine ATOM{ResPath::ANIM_NUCLEAR_MERGE, {1090, 63}, 3, ResPath::ANIM_PRODUCT_X3, {1350, 480}};

}  // namespace

TechCenterFrame::TechCenterFrame() : Layout(1700, 930) {
    const auto price = [](u32 diamonds, f64 x) {
        return part<Node>().at(x, 562).sized(354, 64).with({
            part<Row>(10.0)
                .anchored({.centreX = 0, .centreY = 0})
                .with({
                    part<C2DImage>(ui("icon/i0_diamond2.png")).sized(60, 60),
                    part<NumLabel>(fmt::to_string(diamonds))
                        .set(&Label::setFontSize, 46)
                        .set(&Label::setColour, FontDefine::FONT_COLOR_WHITE),
                }),
        });
    };
    const auto caption = [](const std::string& text, f64 x, f64 width) {
        return textLine({x, 772, width, 112}, 32, 0xa9c6d8, text);
    };
    const auto number = [](f64 x, f64 width) {
        return textLine<NumLabel>({x, 772, width, 112}, 50, FontDefine::FONT_COLOR_WHITE);
    };
    // The strip runs from y 772 to 884, so a line from 790 to 866 leaves 18 free above and below.
    const auto line = [](f64 x) { return part<Box>(Colour(0x5b8aa5, 0.6)).at(x, 790).sized(2, 76); };
    build({
        part<DialogBackground>(dialog3).filling(),
        part<C2DImage>(ui("tech/hall.png")).at(24, 25),
        flaskMachine({150, 133}),
        atomMachine({1150, 133}),
        part<DialogTitle>(GameText::TECH_TITLE),
        part<C2DButton>(BtnClose).as(NAMED(btnClose)).anchored(CLOSE_CORNER),
        part<C2DButton>(Btn_2_5, GameText::COMMANDER_RULES).as(NAMED(btnRule)).at(70, 64),
        part<BagItemFrame>().as(NAMED(frmItem)).at(766, 217),
        part<TextLabel>(GameText::TECH_DRAWINGS)
            .at(650, 574)
            .sized(400, 42)
            .set(&Label::setFontSize, 32)
            .set(&Label::setColour, 0xc1fbff)
            .set(&Label::setAlign, TextAlign::CENTRE),
        part<NumLabel>()
            .as(NAMED(lblTechItemNum))
            .at(650, 614)
            .sized(400, 102)
            .set(&Label::setFontSize, 84)
            .set(&Label::setColour, Tone::GOLD)
            .set(&Label::setOutline, 0x3a1c00, 3)
            .set(&Label::setAlign, TextAlign::CENTRE),
        price(CHEM_MERGE_PRICE, 173),
        part<C2DButton>(Btn_3_1, GameText::TECH_PRODUCE).as(NAMED(btnChemMerge)).at(173, 632),
        price(NUCLEAR_MERGE_PRICE, 1173),
        part<C2DButton>(Btn_2_3, GameText::TECH_PRODUCE_MORE)
            .as(NAMED(btnNuclearMerge))
            .at(1173, 628)
            .scaled(0.84),
        part<C2DImage>(ui("public/row.png")).at(60, 772).sized(1580, 112),
        line(650),
        line(1000),
        caption(GameText::TECH_GIVE, 96, 150),
        number(256, 150).as(NAMED(lblSendNum)),
        part<C2DButton>(Btn_2_1, GameText::TECH_SET).as(NAMED(btnSetNum)).at(420, 786).sized(220, 84),
        caption(GameText::TECH_HELPED, 680, 204),
        number(896, 98).as(NAMED(lblGetCount)),
        caption(GameText::TECH_POINTS, 1030, 160),
        number(1200, 190).as(NAMED(lblTechPoint)),
        part<C2DButton>(Btn_2_1, GameText::TECH_RESEARCH)
            .as(NAMED(btnEnterResearch))
            .at(1398, 786)
            .sized(220, 84),
    });
}

TechCenterView::TechCenterView() : CModalWindow(false) {
    showInMiddle(m_frame);
    m_proxyItem.setItem(ItemTool::TECH_ITEM_ID);
    // Fills the labels from what CharModel already holds; the event further down brings later
    // changes.
    refreshDisplay();
    const auto does = [this](const std::shared_ptr<C2DButton>& button, std::function<void()> action) {
        keep(button->on(EventType::TAP, std::move(action)));
    };
    const auto opens = [](const WindowOf<>& id) {
        // The action holds a copy of the id, because the tap comes after the constructor has
        // returned, when a reference might be dangling.
        return [id] { CWindowManager::getInstance().openWindow(id); };
    };
    does(m_frame->btnClose, [this] { closeSelf(); });
    does(m_frame->btnRule, opens(WindowId::TECH_RULE));
    does(m_frame->btnEnterResearch, opens(WindowId::BATTLE_RESEARCH));
    does(m_frame->btnSetNum, [] { openGiftNumber(); });
    does(m_frame->btnChemMerge, [this] { produce(false); });
    does(m_frame->btnNuclearMerge, [this] { produce(true); });
    CharModel& character = CharModel::getInstance();
    keep(character.getMessage(CharEvent::WORSHIP_DATA_UPDATE, [this] { refreshDisplay(); }));
    keep(character.getMessage(CharEvent::TECH_PRODUCT_NUM_UPDATE,
                              [this](const NotifyWorshipProduce& product) { showProduct(product); }));
}

void TechCenterView::onOpen() {
    shellNeeds().notifyOpenUI(UI_TYPE::UI_RESEARCH_CENTER);
}

void TechCenterView::release() {
    // The count and the clips both call back into this view, so they end before the base class
    // releases it.
    m_counting.end();
    m_clips.end();
    CModalWindow::release();
}

void TechCenterView::refreshDisplay() {
    const WorshipData data = CharModel::getInstance().worshipData().value_or(WorshipData());
    m_frame->lblTechItemNum->setText(fmt::to_string(data.nItemCount));
    m_frame->lblSendNum->setText(fmt::to_string(data.nGiveNum));
    m_frame->lblGetCount->setText(fmt::to_string(data.nWorshipTimes));
    m_frame->lblTechPoint->setText(fmt::to_string(data.nPoint));
}

void TechCenterView::produce(bool isAdvanced) {
    // The check for diamonds comes before the one for a running clip, so a commander who is short
    // of them ends up in dealCashNotEnough() even while a clip plays.
    if (!CharTool::checkCurrencyEnough(COIN_TYPE::COIN_CASH,
                                       isAdvanced ? NUCLEAR_MERGE_PRICE : CHEM_MERGE_PRICE))
        return CharTool::dealCashNotEnough(COIN_TYPE::COIN_CASH);
    // A second request during the clips could replace m_productResult and m_isAdvance while the
    // first yield is still being shown.
    if (m_clips.isPlaying()) return;
    // m_isAdvance changes only if sendAndWait() returns true; otherwise it still describes the
    // earlier request.
    if (sendAndWait(RequestWorshipProduce{.m_isAdvanced = isAdvanced}, {MSG_NOTIFY_WORSHIP_PRODUCE}))
        m_isAdvance = isAdvanced;
}

void TechCenterView::showProduct(const NotifyWorshipProduce& product) {
    m_productResult = product;
    const Machine& machine = m_isAdvance ? ATOM : FLASK;
    // machine refers to FLASK or ATOM, which last as long as the program, so the reference still
    // holds when the clip calls back.
    m_clips.play(machine.merge, machine.mergeAt, [this, &machine] {
        // On the atom a yield times 3 plays the second clip; times 2 doesn't, though showGain()
        // still prints it large.
        if (m_productResult.m_nMult == machine.luckyMultiple) m_clips.play(machine.lucky, machine.mergeAt);
        showGain();
        countUp();
    });
}

void TechCenterView::showGain() {
    constexpr u32 SIZE = 48, LUCKY_SIZE = 72;
    const auto gain = std::make_shared<FlyPropertyLabel>();
    gain->initLabel(fmt::format("+{}", m_productResult.m_itemCount),
                    m_productResult.m_nMult > 1 ? LUCKY_SIZE : SIZE);
    gain->setAlign(TextAlign::CENTRE);
    const Point middle = (m_isAdvance ? ATOM : FLASK).gainAt;
    // gainAt is the middle of the label, so half its size goes off, and the text must be set
    // before that. A label of 100 by 60 over the flask lands at 300, 450.
    gain->setPosition(middle.x - gain->width() / 2, middle.y - gain->height() / 2);
    m_frame->add(gain);
    gain->doFly();
}

void TechCenterView::countUp() {
    constexpr f64 TOTAL_RUN_TIME = 1;
    // Starts from the number on the screen, so the count goes on from what the player sees. Text
    // that is no number leaves it at 0.
    const std::string& shown = m_frame->lblTechItemNum->text();
    u32 from = 0;
    std::from_chars(shown.data(), shown.data() + shown.size(), from);
    m_counting =
        play(change(from, m_productResult.m_nRemain, {TOTAL_RUN_TIME, Ease::LINEAR}, [this](f64 count) {
            // Cuts off the fraction: a count of 14.9 shows as 14.
            m_frame->lblTechItemNum->setText(fmt::to_string(static_cast<u32>(count)));
        }));
}

void TechCenterView::openGiftNumber() {
    const auto& data = CharModel::getInstance().worshipData();
    // With no drawings there is nothing to choose from, and the window would still ask for at
    // least 1.
    if (data && data->nItemCount > 0)
        CWindowManager::getInstance().openWindow(WindowId::SET_PRODUCT_NUM);
    else
        tellPlayer(GameText::TIP_41);
}

}  // namespace kv
