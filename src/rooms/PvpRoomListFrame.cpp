/*
 * Lays out the hall in which rooms are listed. A room's cell has three states, open, closed to
 * joining and empty, and its parts declare in which of them they appear and how their colour
 * varies, so the owner only has to set the state and fill in the texts. The hall places four such
 * cells in a grid, with page buttons beside them and the player's tank, scores and actions below.
 * The helpers build the parts that recur.
 */
#include "rooms/PvpRoomListFrame.h"

#include "core/GameText.h"
#include "theme/DialogBackground.h"
#include "theme/EmptyNote.h"
#include "theme/StageBackground.h"

namespace kv {

namespace {

// For the title and the number of players in a cell that can't be joined.
constexpr Colour PALE = 0xb9cdda;

/// A line of a cell, which is quieter where nobody can join.
template <class LabelType>
Part<LabelType> line(f64 x, f64 y, f64 width, f64 height, f64 letters, Colour open, Colour busy) {
    // The open colour is the default, and only CAN_NOT_JOIN replaces it. In NO_ROOM the line isn't
    // shown, so texts left from an earlier room don't appear there. Touches pass it by, and long
    // texts shrink to fit the width.
    return part<LabelType>("")
        .at(x, y)
        .sized(width, height)
        .touch(Touch::NONE)
        .set(&Label::setFontSize, letters)
        .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE)
        .set(&Label::setShrinking, true)
        .varies(&Label::setColour, open, {{OneRoomFrame::CAN_NOT_JOIN, busy}})
        .only({OneRoomFrame::WAITING, OneRoomFrame::CAN_NOT_JOIN});
}

/// Of an empty place: a quiet line.
Part<Box> edge(const Anchors& anchors) {
    // Only the place is fixed here; the caller adds the thickness, with high for a level line and
    // wide for an upright one.
    return part<Box>(Colour(0x5fa3bd, 0.4)).anchored(anchors).only({OneRoomFrame::NO_ROOM});
}

/// A picture that is a button, with its name beneath.
Part<C2DButton> sign(const std::string& picture, const std::string& name) {
    // The picture ignores touches, so that a tap on it counts for the button. It leaves a margin
    // of 4 at both sides: 4 + 128 + 4 = 136.
    return part<C2DButton>(Btn_blank).sized(136, 192).with({
        part<C2DImage>(picture).at(4, 4).sized(128, 128).touch(Touch::NONE),
        part<ButtonLabel1>(name)
            .at(5, 140)
            .sized(126, 46)
            .set(&Label::setFontSize, 34)
            .set(&Label::setAlign, TextAlign::CENTRE)
            .set(&Label::setOutline, Tone::DARK, 3)
            .set(&Label::setShrinking, true),
    });
}

// The three lines are placed 46 apart; at a height of 44 that leaves a gap of 2.
Part<TextLabel> score(f64 y) {
    return part<TextLabel>()
        .at(278, y)
        .sized(284, 44)
        .set(&Label::setFontSize, 32)
        .set(&Label::setColour, FontDefine::FONT_COLOR_WHITE)
        .set(&Label::setShrinking, true);
}

}  // namespace

OneRoomFrame::OneRoomFrame() : Layout(748, 264) {
    // The upright edges begin and end 2 inside the cell, where the level ones stop. The edges are
    // translucent, so the corners would look stronger if they overlapped. The lock is limited to
    // the states with a room; whether that room is locked is for the owner to show.
    build({
        part<DialogBackground>(dialog8).filling().only({CAN_NOT_JOIN}),
        part<C2DImage>(ui("pvp/room_open.png")).only({WAITING}),
        part<C2DImage>(ui("pvp/room_busy.png")).only({CAN_NOT_JOIN}),
        part<Box>(Colour(0x061420, 0.45)).filling().only({NO_ROOM}),
        edge({.left = 0, .right = 0, .top = 0}).high(2),
        edge({.left = 0, .right = 0, .bottom = 0}).high(2),
        edge({.left = 0, .top = 2, .bottom = 2}).wide(2),
        edge({.right = 0, .top = 2, .bottom = 2}).wide(2),
        line<NumLabel>(36, 20, 106, 44, 34, 0xffd257, Tone::QUIET).as(NAMED(lblRoomID)),
        line<TextLabel>(150, 18, 500, 50, 38, FontDefine::FONT_COLOR_WHITE, PALE).as(NAMED(lblTitle)),
        part<C2DImage>(ui("pvp/locked.png"))
            .as(NAMED(imgLock))
            .at(664, 6)
            .sized(64, 64)
            .touch(Touch::NONE)
            .only({WAITING, CAN_NOT_JOIN}),
        line<TextLabel>(36, 90, 290, 44, 32, 0xc0f2ff, Tone::QUIET).as(NAMED(lblMapName)),
        line<TextLabel>(36, 142, 290, 44, 32, FontDefine::FONT_COLOR_WHITE, Tone::QUIET).as(NAMED(lblScore)),
        line<TextLabel>(36, 194, 290, 44, 32, 0x8dea45, 0xffab3a).as(NAMED(lblState)),
        line<NumLabel>(640, 200, 84, 56, 44, 0xffffff, PALE)
            .as(NAMED(lblPlayerNum))
            .set(&Label::setAlign, TextAlign::RIGHT),
    });
    // The states named here are those that the parts above refer to in only and varies.
    setStates({WAITING, CAN_NOT_JOIN, NO_ROOM});
}

PvpRoomListFrame::PvpRoomListFrame() : Layout(1920, 1080) {
    // Cells are 748 by 264, so columns at 200 and 972 and rows at 136 and 424 both leave gaps of
    // 24. The note about missing rooms starts hidden, and the owner must show it when the list is
    // empty. The two narrow boxes at 572 and 574 form one divider: the lighter covers the right
    // half of the darker. The bar, the coins and the back button are grouped in windowEdges, apart
    // from the parts with fixed places in the hall.
    build({
        part<StageBackground>(ui("pvp/hall.png")),
        part<OneRoomFrame>().as(NAMED(frmRoom1)).at(200, 136),
        part<OneRoomFrame>().as(NAMED(frmRoom2)).at(972, 136),
        part<OneRoomFrame>().as(NAMED(frmRoom3)).at(200, 424),
        part<OneRoomFrame>().as(NAMED(frmRoom4)).at(972, 424),
        part<EmptyNote>(GameText::ROOMS_NONE)
            .as(NAMED(grpNoRooms))
            .anchored({.top = 240, .centreX = 0})
            .touch(Touch::NONE)
            .set(&Node::setVisible, false),
        part<C2DButton>(ButtonSkinPageLeft).as(NAMED(btnLastPage)).at(60, 230),
        part<C2DButton>(ButtonSkinPageRight).as(NAMED(btnNextPage)).at(1750, 230),
        part<C2DImage>(ui("public/card.png")).at(60, 710).sized(820, 240),
        part<TankIconFrame>().as(NAMED(frmTankIcon)).at(88, 734).scaled(1.08),
        part<Label1>(GameText::ROOMS_TANK)
            .at(278, 734)
            .sized(284, 52)
            .set(&Label::setFontSize, 38)
            .set(&Label::setColour, 0x8fe9f5)
            .set(&Label::setAlign, TextAlign::LEFT)
            .set(&Label::setShrinking, true),
        score(794).as(NAMED(lblScore)),
        score(840).as(NAMED(lblTotalScore)),
        score(886).as(NAMED(lblWin)),
        part<Box>(Tone::DARK).at(572, 738).sized(4, 184),
        part<Box>(0x5fa3bd).at(574, 738).sized(2, 184),
        sign("res/zh_CN/icon/quest/arena.png", GameText::TOWN_RANK).as(NAMED(btnRank)).at(582, 734),
        sign(ui("icon/i0_fight.png"), GameText::TOWN_SHOP).as(NAMED(btnShop)).at(726, 734),
        part<C2DButton>(Btn_3_1, GameText::CONTROL_TEXT19).as(NAMED(btnFindRoom)).at(972, 712),
        part<C2DButton>(Btn_3_1, GameText::CONTROL_TEXT18).as(NAMED(btnCreateRoom)).at(1366, 712),
        part<C2DImage>(ui("shop/stall_light_gold.png"))
            .as(NAMED(imgLight))
            .at(966, 900)
            .sized(760, 180)
            .touch(Touch::NONE),
        part<C2DButton>(Btn_2_3, GameText::ROOMS_ALONE).as(NAMED(btnSinglePair)).at(1135, 876),
        windowEdges({
            longTopBar("Return").as(NAMED(frmTopMenu)),
            part<IconLabelFrame>("Pvp").as(NAMED(frmPvpCoin)).at(268, 14).scaled(0.77),
            part<C2DButton>(ButtonSkin_back).as(NAMED(btnBack)),
        }),
    });
    // The coins are only displayed here, so the button for adding more is taken away.
    frmPvpCoin->btnAddCash->setVisible(false);
}

}  // namespace kv
