/*
 * Builds the whole result screen of a match from fixed coordinates on a 1920 by 1080 layout.
 * Backdrop, title, card and the two buttons are made in one go, and the parts that change later
 * are bound to named members. The card comes without figures: rating, change and award row stay
 * empty until the owner of the frame fills them.
 */
#include "battle/result/PvpResultFrame.h"

#include "battle/result/ResultScene.h"
#include "core/GameText.h"
#include "core/ResPath.h"
#include "theme/TextLine.h"

namespace kv {

PvpResultFrame::PvpResultFrame(bool isWon) : Layout(1920, 1080) {
    // Used as the pivot, so the title is placed by its middle: x 960 is half of 1920.
    constexpr Point TITLE{450, 115};  // its middle
    const std::string picture = ui(isWon ? "result/title_won.png" : "result/title_lost.png");
    auto title = part<C2DBitmapImage>(picture).set(&Node::setPivot, TITLE).at(960, 238);
    // One title is made, but it is bound to the member that fits the outcome, so check for null
    // before using either.
    isWon ? title.as(NAMED(imgWin)) : title.as(NAMED(imgLose));
    const auto heading = [](const std::string& text, f64 x, f64 width) {
        return part<Label1>(text).at(x, 42).sized(width, 56).set(&Label::setAlign, TextAlign::LEFT);
    };
    // The tint over the scene reaches 400 beyond each edge, to cover windows that show more than
    // the layout. The card runs from 120 to 1800 and so is centred. Its divider is a dark bar from
    // 748 to 753 with a lighter one from 750 to 752 on it.
    build({
        resultScene(isWon, SceneRoom::WHOLE_SCREEN)
            .as(NAMED(grpScene))
            .with({part<Box>(Colour(0x0a2a40, 0.3))
                       .anchored({.left = -400, .right = -400, .top = -400, .bottom = -400})}),
        title,
        part<Node>()
            .as(NAMED(grpResult))
            .at(120, 450)
            .sized(1680, 350)
            .with({
                part<C2DImage>(ui("public/card.png")).filling(),
                part<Box>(Tone::DARK).at(748, 34).sized(5, 282),
                part<Box>(0x5fa3bd).at(750, 34).sized(2, 282),
                part<TankIconFrame>().as(NAMED(frmTank1)).at(44, 38).scaled(1.52),
                heading(GameText::RESULT_ELO, 310, 410),
                textLine<NumLabel>({310, 102, 410, 140}, 110, 0xffffff)
                    .as(NAMED(lblElo))
                    .set(&Label::setFadingColour, 0xffe88a, 0xffb52e)
                    .set(&Label::setOutline, 0x4a2002, 6.6),
                part<Label1>("")
                    .as(NAMED(lblEloChange))
                    .at(310, 244)
                    .sized(418, 64)
                    .set(&Label::setAlign, TextAlign::LEFT)
                    .set(&Label::setShrinking, true),
                part<C2DImage>(ResPath::ITEM_ICON_PATH + "pack_small.png").at(782, 28).sized(84, 84),
                heading(GameText::RESULT_REWARD, 880, 700),
                part<Row>(24.0, Row::Align::START).as(NAMED(grpAward)).at(788, 132).high(168),
            }),
        part<C2DButton>(Btn_2_6, GameText::RESULT_BACK).as(NAMED(btnBack)).at(578, 895),
        part<C2DButton>(Btn_2_3, GameText::RESULT_PAIR).as(NAMED(btnPair)).at(920, 876),
    });
}

}  // namespace kv
