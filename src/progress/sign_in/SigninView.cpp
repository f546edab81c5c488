/*
 * Shows the month's sign-in rewards as a grid of days and leads from a tapped day to the window
 * about it. SigninView fills the list from SigninTool; each row works out its own state from the
 * sign-in count and sends a message when tapped, which SigninView turns into a window. When
 * CharModel reports a changed sign-in state, the whole list is filled again and the latest signed
 * day gets its stamp. The month is fixed when the window is made, so every refill shows the same
 * one.
 */
#include "progress/sign_in/SigninView.h"

#include "core/CTime.h"
#include "core/CWindowManager.h"
#include "core/FontDefine.h"
#include "core/GUITools.h"
#include "core/GameText.h"
#include "core/ResPath.h"
#include "core/Send.h"
#include "platform/display/Stage.h"
#include "platform/motion/Ambience.h"
#include "platform/motion/Motion.h"
#include "platform/motion/SmallMotions.h"
#include "player/CharModel.h"
#include "theme/DialogBackground.h"
#include "theme/RedDot.h"
#include "theme/StageBackground.h"
#include "theme/TextLine.h"
#include "theme/TopBand.h"

namespace kv {

namespace {

constexpr const char *SIGNIN_HAVENOT = "SIGNIN_HAVENOT", *SIGNIN_HAVE = "SIGNIN_HAVE",
                     *SIGNIN_TODAY = "SIGNIN_TODAY";
constexpr f64 CELL_WIDTH = 217, CELL_HEIGHT = 227, GAP = 14;
constexpr int COLUMNS = 6;

}  // namespace

// ---- a day

QianDaoRender::QianDaoRender() : Layout(CELL_WIDTH, CELL_HEIGHT) {
    // The middle of the 112 by 96 check mark. It serves as pivot, so that stamp() shrinks the mark
    // about its middle, and it is added to the position to make up for that.
    constexpr Point CHECK_MIDDLE{56, 48};
    build({
        part<C2DImage>(ui("signin/day_light.png"))
            .as(NAMED(imgLight))
            .at(-82, -76)
            .sized(380, 380)
            .only({SIGNIN_TODAY}),
        part<C2DImage>().varies(
            &Picture::setSource, ui("signin/day_later.png"),
            {{SIGNIN_HAVE, ui("signin/day_signed.png")}, {SIGNIN_TODAY, ui("signin/day_today.png")}}),
        part<BagItemNumFrame>(BagItemNumFrame::UP).as(NAMED(csvItem)).at(26, 34),
        part<Node>()
            .as(NAMED(grpVipDb))
            .at(-4, 8)
            .with({
                part<C2DImage>(ui("signin/day_vip.png")).as(NAMED(imgVipDoubleBg)),
                textLine({6, 6, 104, 34}, 26, 0xffffff)
                    .as(NAMED(lblVipDouble))
                    .set(&Label::setOutline, 0x2a0a5a, 2)
                    .set(&Label::setAlign, TextAlign::CENTRE),
            }),
        part<C2DImage>(ui("signin/day_check.png"))
            .as(NAMED(imgGeted))
            .at(48 + CHECK_MIDDLE.x, 56 + CHECK_MIDDLE.y)
            .sized(112, 96)
            .set(&Node::setPivot, CHECK_MIDDLE)
            .set(&Node::setAlpha, 0.9)
            .touch(Touch::NONE)
            .only({SIGNIN_HAVE}),
        part<RedDot>().as(NAMED(imgTip)).at(180, -10).set(&Node::setVisible, true).only({SIGNIN_TODAY}),
    });
    setStates({SIGNIN_HAVENOT, SIGNIN_HAVE, SIGNIN_TODAY});
}

// A row is 231 by 241 with the cell at (7, 12). The dot begins 10 above the cell and so still lies
// 2 inside the row.
QianDaoItemRender::QianDaoItemRender() : RowOf(CELL_WIDTH + GAP, CELL_HEIGHT + GAP) {
    // The red dot stands out of the cell, so the gap lies around it.
    build({part<QianDaoRender>().as(NAMED(frmItem)).at(GAP / 2, GAP - 2)});
    keep(on(EventType::TAP, [this] { choose(); }));
}

// Sets everything anew, since a refill can give the row another day. With five sign-ins and today
// open, days 1 to 5 are SIGNIN_HAVE, day 6 is SIGNIN_TODAY and the rest SIGNIN_HAVENOT; once today
// is signed, no day is SIGNIN_TODAY.
void QianDaoItemRender::show(const SigninTemplate* const& day) {
    m_day = day;
    m_award.emplace(frmItem->csvItem);
    // Cleared first, because showAward leaves the cell untouched when the item is unknown.
    frmItem->csvItem->lblNum->setText("");
    frmItem->csvItem->setVisible(day);
    frmItem->grpVipDb->setVisible(day && day->nVipLevel > 0);
    // m_day is null by now, which is what makes choose() ignore taps.
    if (!day) return showState(SIGNIN_HAVENOT);
    SigninTool::showAward(*m_award, *day);
    frmItem->lblVipDouble->setText(fmt::format("V{}{}", day->nVipLevel, GameText::CONTROL_TEXT274));
    showState(day->nMDay <= SigninTool::getMonthSigninCount() ? SIGNIN_HAVE
              : SigninTool::isDayToSign(*day)                 ? SIGNIN_TODAY
                                                              : SIGNIN_HAVENOT);
}

// States are compared by address, not by text, so callers must pass the constants of this file.
void QianDaoItemRender::showState(const char* state) {
    frmItem->setState(state);
    const Filters look = state == SIGNIN_HAVE ? Filters{GUITools::getRemoveColorFiler()} : Filters{};
    frmItem->csvItem->setFilters(look);
    frmItem->grpVipDb->setFilters(look);
    // The light of an earlier state must not go on pulsing. Since the old fade can stop at any
    // strength, the alpha is set back to 1 before a new one begins.
    m_breathing.end();
    if (state != SIGNIN_TODAY) return;
    frmItem->imgLight->setAlpha(1);
    m_breathing =
        play(repeat(fadeTo(frmItem->imgLight, 0.5, {1.6, Ease::QUAD_IN_OUT, true})), {}, ambience());
}

// The check mark is only visible in SIGNIN_HAVE, so the row must have been refreshed before this
// is called. It shrinks from double to normal size in 0.2 seconds. The motion holds a bare pointer
// to the mark; m_falling is declared after frmItem and is therefore destroyed before it.
void QianDaoItemRender::stamp() {
    constexpr f64 FROM = 2, SECONDS = 0.2;
    m_falling = play(change(FROM, 1, {SECONDS, Ease::QUAD_IN},
                            [check = frmItem->imgGeted.get()](f64 size) { check->setScale(size); }));
}

// The row opens no window itself: it sends the day along, and SigninView, which listens for both
// messages, opens the right one.
void QianDaoItemRender::choose() const {
    if (!m_day) return;
    Send::sendMessage(
        SigninTool::isDayToSign(*m_day) ? MsgType::OPEN_SIGNIN_AWARD_INFO : MsgType::OPEN_SIGNIN_AWARD_TIP,
        *m_day);
}

// ---- the calendar

QianDaoFrame::QianDaoFrame() : Layout(1920, 1080) {
    constexpr Point DOOR{960, 430};  // of the vault
    const auto veil = part<Box>(Tone::shade(0.4)).sized(1920, 1080).touch(Touch::NONE);
    GUITools::bgScale(*veil.node());
    // Takes any kind of label, as the title and the count differ in type. Both are centred on x =
    // 1172 (760 + 412), which is also the middle of the grid.
    const auto headline = [](auto label) {
        return label.set(&Label::setAlign, TextAlign::CENTRE).set(&Label::setShrinking, true);
    };
    // The list starts half a gap to the left because each row carries that gap inside: 486 - 7 + 7
    // puts the first cell at 486, in line with the rules button.
    build({
        part<StageBackground>(ui("public/room_vault.png"), DOOR).as(NAMED(imgBg)),
        veil,
        part<DialogBackground>(dialog5).at(0, 214).sized(1920, 850).set(&Node::setAlpha, 0.6),
        windowEdges({part<C2DImage>(ResPath::IMG_CHAR_AVATAR_PATH + "screw.png")
                         .as(NAMED(imgMechanic))
                         .sized(560, 770)
                         .anchored({.bottom = -20, .centreX = -730})
                         .touch(Touch::NONE)}),
        headline(part<wTitle>()).as(NAMED(lblTitle)).at(760, 30).sized(824, 96).set(&Label::setFontSize, 76),
        headline(part<TextLabel>())
            .as(NAMED(lblTotalSignin))
            .at(760, 136)
            .sized(824, 48)
            .set(&Label::setColour, FontDefine::FONT_COLOR_WHITE)
            .set(&Label::setOutline, 0x0a2234, 3),
        part<List>()
            .as(NAMED(lstSignin))
            .at(486 - GAP / 2, 218)
            .sized(COLUMNS * (CELL_WIDTH + GAP), 844)
            .set(&List::setColumns, COLUMNS)
            .set(&List::setSelectable, false),
        part<C2DButton>(Btn_2_1, GameText::SIGNIN_RULES).as(NAMED(btnDesc)).at(486, 86),
        part<C2DButton>(BtnClose).as(NAMED(btnClose)).at(1760, 10),
    });
    lstSignin->setRow<QianDaoItemRender>();
}

SigninView::SigninView() : CModalWindow(false), m_month(SigninMonth::at(CTime::getTimestamp())) {
    showInMiddle(m_frame);
    listenToControls();
    // The refresh must come first: it brings the signed day into the state that shows the check
    // mark, and only then can the mark fall.
    keep(CharModel::getInstance().getMessage(CharEvent::SIGN_IN_CHANGE, [this] {
        refresh();
        land(m_frame->lblTotalSignin);
        // Rows count from 0 and days from 1: after the sixth sign-in, row 5 is day 6. If the list
        // has no such row at the moment, there is no stamp.
        const i32 latest = static_cast<i32>(SigninTool::getMonthSigninCount()) - 1;
        if (const auto day = std::dynamic_pointer_cast<QianDaoItemRender>(m_frame->lstSignin->row(latest)))
            day->stamp();
    }));
    refresh();
}

void SigninView::onOpen() {
    comeIn({m_frame->imgMechanic}, {-300, 0});
    // The rows are asked for only after the layout. The window may be gone by then, so the weak
    // pointer is checked before `this` is used. It is taken here and not in the constructor, where
    // weak_from_this() would still be empty.
    stage()->afterLayout([this, weak = weak_from_this()] {
        if (weak.lock()) landDays();
    });
}

/// One after the other, as far as they are in sight.
void SigninView::landDays() {
    // The delay grows only for rows that exist, so the first one waits 0.03 seconds and the sixth
    // 0.18, however far down the list they are.
    constexpr f64 FROM = 1.2, APART = 0.03;
    f64 delay = 0;
    for (i32 i = 0; i < m_frame->lstSignin->itemCount(); ++i)
        if (const auto day = std::dynamic_pointer_cast<QianDaoItemRender>(m_frame->lstSignin->row(i)))
            land(day->frmItem, FROM, delay += APART);
}

void SigninView::listenToControls() {
    CWindowManager& windows = CWindowManager::getInstance();
    keep(m_frame->btnClose->on(EventType::TAP, [this] { closeSelf(); }));
    keep(m_frame->btnDesc->on(EventType::TAP, [&] { windows.openWindow(WindowId::SIGNIN_RULE); }));
    keep(Send::getMessage(MsgType::OPEN_SIGNIN_AWARD_INFO, [&](const SigninTemplate& day) {
        windows.openWindow(WindowId::SIGNIN_AWARD_INFO_VIEW, day);
    }));
    keep(Send::getMessage(MsgType::OPEN_SIGNIN_AWARD_TIP, [&](const SigninTemplate& day) {
        windows.openWindow(WindowId::SIGNIN_AWARD_TIP_VIEW, day);
    }));
    // Sent when the player leaves the reward window for the VIP page; the calendar makes way as
    // well.
    keep(Send::getMessage(MsgType::CLOSE_SIGNIN_AWARD_INFO, [this] { closeSelf(); }));
}

/// The next day to sign is in sight.
void SigninView::refresh() {
    // The highest index, not a date: index 30 is day 31.
    constexpr u32 LAST_DAY = 30;
    const u32 count = SigninTool::getMonthSigninCount();
    m_frame->lblTitle->setText(fill(GameText::SIGNIN_TIP1, {{GameText::WILDCARD_NUM_1, m_month.month}}));
    m_frame->lblTotalSignin->setText(fill(GameText::SIGNIN_TIP2, {{GameText::WILDCARD_NUM_1, count}}));
    m_frame->lstSignin->setItems(SigninTool::getMonthSigninAwards(m_month.year, m_month.month));
    // The count is at the same time the index of the next day: after five sign-ins, index 5 is day
    // 6. After 31 there is no next day, and the limit keeps day 31 in sight.
    m_frame->lstSignin->revealItem(static_cast<i32>(std::min(count, LAST_DAY)));
}

}  // namespace kv
