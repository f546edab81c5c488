/*
 * Lays out the leaderboard of commanders and the window with another player's tanks, and fills
 * their rows. Each frame builds its parts, which also sets the named members, and then tells its
 * list which row class to use. The lists hand each record to the row's show, which writes it into
 * the labels and pictures. CharRankRender also keeps the record, so that its watch button can send
 * it on to whoever listens to the list.
 */
#include "social/rank/CharRankFrames.h"

#include "core/FontDefine.h"
#include "core/GameText.h"
#include "core/ResPath.h"
#include "social/rank/RankParts.h"
#include "theme/EmptyNote.h"

namespace kv {

namespace {

// Gives the row's three figures one look, at the same height. The caller adds the member's name to
// the part that is returned. The widths end just before the next picture: 478 + 160 = 638, with
// the picture at 648. A longer number shrinks instead of running into it.
Part<NumLabel> number(f64 x, f64 width, Colour colour) {
    return part<NumLabel>()
        .at(x, 34)
        .wide(width)
        .set(&Label::setFontSize, 34)
        .set(&Label::setColour, colour)
        .set(&Label::setShrinking, true);
}

}  // namespace

CharRankRender::CharRankRender() : RowOf(1112, 112) {
    build({
        part<C2DImage>(ui("rank/top_row.png")).as(NAMED(imgBg1)).filling(),
        part<C2DImage>(ui("public/row.png")).as(NAMED(imgBg2)).filling(),
        part<C2DImage>(ui("public/row_selected.png")).as(NAMED(m_highlight)).filling(),
        part<C2DImage>().as(NAMED(imgRank)).at(26, 4).sized(104, 104),
        part<NumLabel>()
            .as(NAMED(lblRank))
            .at(26, 28)
            .wide(104)
            .set(&Label::setFontSize, 46)
            .set(&Label::setColour, FontDefine::FONT_COLOR_WHITE)
            .set(&Label::setAlign, TextAlign::CENTRE),
        part<TextLabel>()
            .as(NAMED(lblName))
            .at(150, 32)
            .wide(250)
            .set(&Label::setFontSize, 38)
            .set(&Label::setColour, FontDefine::FONT_COLOR_WHITE)
            .set(&Label::setShrinking, true),
        part<C2DImage>(ui("arena/swords.png")).at(417, 27).sized(58, 58),
        number(478, 160, Tone::GOLD).as(NAMED(lblScore)),
        part<C2DImage>(ResPath::QUEST_ICON_PATH + "tech.png").at(648, 26).sized(56, 56),
        number(708, 116, 0xffffff).as(NAMED(lblWorship)),
        part<C2DImage>(ResPath::ITEM_ICON_PATH + "tech.png").as(NAMED(imgProduct)).at(834, 24).sized(64, 64),
        number(902, 94, 0xbef5ff).as(NAMED(lblGiveNum)),
        part<C2DButton>(Btn_2_5).as(NAMED(btnWatch)).at(1002, 15),
    });
    btnWatch->setIcon(ResPath::ITEM_ICON_PATH + "goggles.png");
    // Brings the highlight in line with the row's state from the start. It has to follow build,
    // which creates m_highlight.
    selectionChanged();
    // The tap is stopped here so that it doesn't go on to the row as well; watching a commander is
    // separate from choosing him.
    keep(btnWatch->on(EventType::TAP, [this](Event& event) {
        event.stop();
        dispatch(RankEvent::RENDER_WATCH, m_commander);
    }));
}

// Stores the record before anything else is drawn, as the watch button sends m_commander and must
// name the player the row shows now. showRank gets the whole row, because the place is told by
// members of it.
void CharRankRender::show(const CharRankStruct& commander) {
    m_commander = commander;
    showRank(*this, commander.rank);
    lblName->setText(commander.charName);
    lblScore->setText(":" + commander.value);
    lblWorship->setText(":" + std::to_string(commander.totalWorship));
    lblGiveNum->setText(":" + std::to_string(commander.giveNum));
    // The figure changes colour when less is left than would be given: with giveNum 5, a leftNum
    // of 5 keeps 0xbef5ff, while 3 gives 0xff9d8a. CharRankView refuses help in the same case.
    lblGiveNum->setColour(commander.leftNum >= commander.giveNum ? 0xbef5ff : 0xff9d8a);
    // With nothing to give, both the picture and the figure go. They are set both ways, so a row
    // that gets another record shows them again.
    imgProduct->setVisible(commander.giveNum > 0);
    lblGiveNum->setVisible(commander.giveNum > 0);
}

CharRankFrame::CharRankFrame() : Layout(1920, 1080) {
    const auto notice = [](const std::string& text, f64 top, f64 size, Colour colour) {
        return part<TextLabel>(text)
            .at(1354, top)
            .sized(412, 90)
            .set(&Label::setFontSize, size)
            .set(&Label::setColour, colour)
            .set(&Label::setAlign, TextAlign::CENTRE)
            .set(&Label::setWrapping, true)
            .set(&Label::setShrinking, true);
    };
    // lblTip with grpHelpTech and lblAlreadyHelp take up the same area: the button's group starts
    // at 678, within the 640 to 730 of the other notice. CharRankView::showHelp shows one or the
    // other, so a change of place concerns all three.
    build({
        rankStadium(),
        rankPlate({150, 128, 1160, 920}),
        part<List>()
            .as(NAMED(lstRank))
            .at(174, 142)
            .sized(1112, 892)
            .set(&List::setNote, std::make_shared<EmptyNote>(GameText::RANK_NONE))
            .set(&List::setGap, 8),
        part<C2DImage>(ui("icon/rank_char.png")).at(1334, 126).sized(452, 686),
        rankFires({1334, 126}),
        notice(GameText::RANK_HELP_TIP, 570, 32, FontDefine::FONT_COLOR_WHITE).as(NAMED(lblTip)),
        part<Node>()
            .as(NAMED(grpHelpTech))
            .at(1419, 678)
            .touch(Touch::CHILDREN)
            .with({part<C2DButton>(Btn_2_2, GameText::RANK_HELP).as(NAMED(btnHelpTech))}),
        notice(GameText::RANK_HELP_DONE, 640, 34, 0x8ee54e).as(NAMED(lblAlreadyHelp)),
        part<Node>()
            .as(NAMED(grpTechCenter))
            .at(1334, 832)
            .sized(452, 216)
            .touch(Touch::CHILDREN)
            .with({
                part<C2DImage>(ui("public/card.png")).filling(),
                part<C2DImage>(ResPath::QUEST_ICON_PATH + "tech.png").at(26, 44).sized(116, 116),
                part<C2DButton>(Btn_2_6, GameText::TECH_TITLE).as(NAMED(btnTechCenter)).at(150, 60),
            }),
        rankArrow(false).as(NAMED(btnPreRank)),
        rankArrow(true).as(NAMED(btnNextRank)),
        part<ScreenHeader>(GameText::RANK_CHAR_TITLE).as(NAMED(frmHeader)),
    });
    // Has to follow build, which creates lstRank.
    lstRank->setRow<CharRankRender>();
}

// The icon is drawn at 1.3 times its size, and the row's size allows for that: 195 / 1.3 leaves
// 150 for the icon's own width. Change the scale and the row's size together.
CharTankListRender::CharTankListRender() : RowOf(195, 231) {
    constexpr f64 SCALE = 1.3;
    build({part<TankIconFrame>().as(NAMED(frmItem)).scaled(SCALE)});
    m_icon.emplace(frmItem);
}

void CharTankListRender::show(const CharWatchTankStruct& tank) {
    m_icon->setTank(u32(tank.tankId), u32(tank.tankStar), u32(tank.tankLevel), u32(tank.tankGrade),
                    u32(tank.tankPower));
}

CharRankDetailFrame::CharRankDetailFrame() : Layout(1180, 632) {
    // Five tanks just fit the list: 5 * 195 + 4 * 21 = 1059 of 1060. A wider row or gap needs
    // fewer columns.
    constexpr int TANKS_IN_A_ROW = 5;
    build({
        part<DialogBackground>(dialog8).filling(),
        part<DialogTitle>().as(NAMED(lblTitle)),
        part<List>()
            .as(NAMED(lstTank))
            .at(60, 92)
            .sized(1060, 500)
            .set(&List::setGap, 21)
            .set(&List::setColumns, TANKS_IN_A_ROW),
        part<C2DButton>(BtnClose).as(NAMED(btnClose)).anchored(CLOSE_CORNER),
    });
    lstTank->setRow<CharTankListRender>();
    // The tanks are only looked at, so a tap leaves none of them marked.
    lstTank->setSelectable(false);
}

}  // namespace kv
