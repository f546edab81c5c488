/*
 * Holds the windows for creating, finding and locking a room, with the layouts they use. Each view
 * builds its frame, ties the buttons to its methods, sends one request through RoomTool and closes
 * without waiting for the answer. Numbers are typed into NumberField, which keeps its text within
 * what a u32 can hold. The two password windows share one base class and differ in what confirm()
 * does.
 */
#include "rooms/RoomDialogs.h"

#include <charconv>

#include "core/GUITools.h"
#include "core/GameText.h"
#include "core/Tip.h"
#include "platform/motion/SmallMotions.h"
#include "player/CharModel.h"
#include "player/tables/MapTables.h"
#include "rooms/RoomTool.h"
#include "theme/DialogBackground.h"
#include "theme/TextLine.h"

namespace kv {

namespace {

using namespace ROOM_TYPE;

// Gives nothing for an empty text or a number too large for a u32: 4294967295 is read, 4294967296
// is not. Reading stops at the first character that is no digit, so "12a" would give 12;
// NumberField lets no such letter in.
std::optional<u32> read(const std::string& text) {
    u32 number = 0;
    const auto result = std::from_chars(text.data(), text.data() + text.size(), number);
    return result.ec == std::errc() ? std::optional(number) : std::nullopt;
}

Part<C2DButton> closeButton() {
    return part<C2DButton>(BtnClose).anchored(CLOSE_CORNER);
}

/// A kind of room, with its sign at the left.
Part<C2DButton> kind(const std::string& icon, const std::string& name) {
    return part<C2DButton>(Btn_3_1).with({
        part<C2DImage>(icon).at(24, 5).sized(82, 82).touch(Touch::NONE),
        part<ButtonLabel1>(name)
            .at(112, 12)
            .sized(222, 68)
            .set(&Label::setAlign, TextAlign::CENTRE)
            .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE)
            .set(&Label::setShrinking, true),
    });
}

// The left edge is fixed at 60, and the width is chosen by the caller to leave as much at the
// right: 60 + 679 + 60 = 799 for FindRoomFrame, 60 + 676 + 60 = 796 for EnterPasswordFrame.
Part<NumberField> numberField(f64 y, f64 width) {
    return part<NumberField>().at(60, y).sized(width, 96).set(&TextField::setFontSize, 44);
}

/// What a field is for, with a sign before it.
Part<Node> heading(f64 y, const std::string& icon, const std::string& text) {
    return part<Node>()
        .at(58, y)
        .sized(600, 60)
        .touch(Touch::NONE)
        .with({
            part<C2DImage>(icon).sized(58, 58),
            textLine({70, 0, 500, 58}, 38, 0xc0f2ff, text),
        });
}

}  // namespace

NumberField::NumberField() {
    setAllowed([](char32_t letter) { return letter >= '0' && letter <= '9'; });
    keep(on(EventType::CHANGE, [this] {
        std::string shorter = text();
        // Cuts from the end until the number fits: 42949672960 loses two digits and becomes
        // 429496729. The test for an empty text ends the loop, since read() fails on that too.
        while (!shorter.empty() && !read(shorter))
            shorter.pop_back();
        // Text that already fits is not set again, so this handler can't keep calling itself,
        // whether or not setText() raises CHANGE.
        if (shorter != text()) setText(shorter);
    }));
}

// An empty field and a typed 0 look the same here. Callers for whom that matters test text()
// first.
u32 NumberField::number() const {
    return read(text()).value_or(0);
}

// ---- the layouts

CreatePvpRoomFrame::CreatePvpRoomFrame() : Layout(894, 390) {
    build({
        part<DialogBackground>(dialog8).filling(),
        part<DialogTitle>(GameText::CONTROL_TEXT18),
        closeButton().as(NAMED(btnClose)),
        kind("res/zh_CN/icon/quest/arena.png", GameText::ROOMS_LADDER).as(NAMED(btnLadder)).at(60, 84),
        kind(ui("icon/i0_fight.png"), GameText::ROOMS_FREE).as(NAMED(btnFree)).at(480, 84),
        part<TextLabel>()
            .as(NAMED(lblDesc))
            .at(60, 226)
            .sized(470, 114)
            .set(&Label::setFontSize, 34)
            .set(&Label::setColour, FontDefine::FONT_COLOR_WHITE)
            .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE)
            .set(&Label::setWrapping, true),
        part<C2DButton>(Btn_2_4, GameText::ROOMS_CREATE).as(NAMED(btnCreateRoom)).at(552, 232),
    });
}

FindRoomFrame::FindRoomFrame() : Layout(799, 636) {
    build({
        part<DialogBackground>(BlueEdgeBlackContent).filling(),
        part<C2DImage>(ui("public/frame_fill.png")).filling(),
        part<DialogTitle>(GameText::CONTROL_TEXT19),
        closeButton().as(NAMED(btnClose)),
        heading(76, "res/zh_CN/icon/item/goggles.png", GameText::ROOMS_NUMBER),
        numberField(140, 679).as(NAMED(txtRoomId)),
        heading(258, ui("pvp/locked.png"), GameText::LOGIN_PASSWORD),
        numberField(322, 679).as(NAMED(txtPassword)),
        part<C2DButton>(Btn_2_4, GameText::ROOMS_JOIN).as(NAMED(btnConfirm)).at(258, 474),
    });
}

EnterPasswordFrame::EnterPasswordFrame() : Layout(796, 361) {
    build({
        part<DialogBackground>(BlueEdgeBlackContent).filling(),
        part<C2DImage>(ui("public/frame_fill.png")).filling(),
        part<DialogTitle>(GameText::ROOMS_PASSWORD),
        closeButton().as(NAMED(btnClose)),
        numberField(92, 676).as(NAMED(txtPassword)),
        part<C2DButton>(Btn_2_4)
            .as(NAMED(btnConfirm))
            .at(257, 215)
            .with({part<ButtonLabel1>(GameText::UI_TEXT_84).as(NAMED(lblStart))}),
    });
}

// ---- creating a room

CreatePvpRoomView::CreatePvpRoomView() : CModalWindow(false) {
    showInMiddle(m_frame);
    // Makes the ladder the first choice, which also sets the grey button and the description.
    // Without it create() would send the type m_selectRoomType starts with.
    select(ROOM_PVP);
    keep(m_frame->btnLadder->on(EventType::TAP, [this] { select(ROOM_PVP); }));
    keep(m_frame->btnFree->on(EventType::TAP, [this] { select(ROOM_FREELY); }));
    keep(m_frame->btnCreateRoom->on(EventType::TAP, [this] { create(); }));
    keep(m_frame->btnClose->on(EventType::TAP, [this] { closeSelf(); }));
}

void CreatePvpRoomView::select(i32 roomType) {
    m_selectRoomType = roomType;
    const bool isLadder = roomType == ROOM_PVP;
    // Grey marks the kind that is not chosen. Both buttons are set each time, because the empty
    // filters must also take the grey off the one chosen now.
    const Filters grey{GUITools::getGrayFilter()};
    m_frame->btnLadder->setFilters(isLadder ? Filters{} : grey);
    m_frame->btnFree->setFilters(isLadder ? grey : Filters{});
    m_frame->lblDesc->setText(isLadder ? GameText::TIP_1 : GameText::TIP_2);
}

// The room starts with the random map, and its name is a text into which the player's name is
// filled. The change of screen comes later, when RoomManager hears that the room was entered.
void CreatePvpRoomView::create() {
    RoomTool::reqCreateRoom(
        MapTempletData::RANDOM_MAP_ID, m_selectRoomType,
        fill(GameText::CONTROL_TEXT33, {{GameText::WILDCARD_NAME, CharModel::getInstance().charName}}));
    closeSelf();
}

// ---- finding one

FindRoomView::FindRoomView() : CModalWindow(false) {
    showInMiddle(m_frame);
    keep(m_frame->btnConfirm->on(EventType::TAP, [this] { confirm(); }));
    keep(m_frame->on(EventType::ENTER, [this] { confirm(); }));
    keep(m_frame->btnClose->on(EventType::TAP, [this] { closeSelf(); }));
}

void FindRoomView::confirm() {
    // Tests the text and not the number, because number() would give 0 for an empty field too. The
    // window stays open for another try.
    if (m_frame->txtRoomId->text().empty()) {
        shake(m_frame->txtRoomId);
        return tellPlayer(GameText::TIP_100);
    }
    // Only the number is known here, so the type is sent as ROOM_NONE. The password may be left
    // empty and then goes out as 0.
    RoomTool::reqJoinRoom(m_frame->txtRoomId->number(), ROOM_NONE, BATTLE_MODE::MODE_RANDOM,
                          m_frame->txtPassword->number());
    closeSelf();
}

// ---- passwords

RoomPasswordView::RoomPasswordView() : CModalWindow(false) {
    showInMiddle(m_frame);
    // confirm() is pure virtual here, but it is called only from the handlers, when the derived
    // window is complete. A direct call in this constructor would not reach the derived class.
    keep(m_frame->btnConfirm->on(EventType::TAP, [this] { confirm(); }));
    keep(m_frame->on(EventType::ENTER, [this] { confirm(); }));
    keep(m_frame->btnClose->on(EventType::TAP, [this] { closeSelf(); }));
}

void EnterRoomPasswordView::confirm() {
    // Unlike in FindRoomView, an empty password is refused: this window is opened for rooms known
    // to be locked.
    if (m_frame->txtPassword->text().empty()) {
        shake(m_frame->txtPassword);
        return tellPlayer(GameText::TIP_21);
    }
    RoomTool::reqJoinRoom(m_roomInfo.id, m_roomInfo.roomType, BATTLE_MODE::MODE_RANDOM,
                          m_frame->txtPassword->number());
    closeSelf();
}

SetRoomPasswordView::SetRoomPasswordView() {
    // Offers the present password for editing. Without one the field stays empty, so that the
    // value standing for none is not shown as a number.
    if (const u32 password = RoomModel::getInstance().password; password != RoomModel::NO_PASSWORD)
        m_frame->txtPassword->setText(fmt::to_string(password));
}

void SetRoomPasswordView::confirm() {
    // An empty field is not refused, as it is when joining; 0 is sent for it.
    RoomTool::sendTeamOptionRequest(ROOM_OP_TYPE::ROPT_PASSWORD, m_frame->txtPassword->number());
    closeSelf();
}

}  // namespace kv
