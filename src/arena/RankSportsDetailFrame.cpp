/*
 * Lays out the details of one leaderboard player, with the portrait at the left, three lines of
 * text at the right and five tanks below; the contents are set from outside through the public
 * members.
 */
#include "arena/RankSportsDetailFrame.h"

#include "core/FontDefine.h"

namespace kv {

RankSportsDetailFrame::RankSportsDetailFrame() : Layout(1120, 592) {
    const auto text = [](f64 top, Colour colour) {
        return part<TextLabel>()
            .at(720, top)
            .wide(360)
            .set(&Label::setFontSize, 38)
            .set(&Label::setColour, colour)
            .set(&Label::setShrinking, true);
    };
    // place counts from 0, so the icons begin at 50, 258, 466, 674 and 882.
    const auto tank = [](int place) {
        constexpr f64 FIRST = 50, PITCH = 208, TOP = 304, SCALE = 1.28;
        return part<TankIconFrame>().at(FIRST + place * PITCH, TOP).scaled(SCALE);
    };
    build({
        part<C2DImage>(ui("public/card.png")).filling(),
        part<PortraitFrame>("Little").as(NAMED(frmHead)).at(50, 48).scaled(1.6),
        text(64, FontDefine::FONT_COLOR_WHITE).as(NAMED(lblRank)),
        text(122, FontDefine::FONT_COLOR_WHITE).as(NAMED(lblWin)),
        text(180, 0xffd75a).as(NAMED(lblScore)),
        tank(0).as(NAMED(frmTank1)),
        tank(1).as(NAMED(frmTank2)),
        tank(2).as(NAMED(frmTank3)),
        tank(3).as(NAMED(frmTank4)),
        tank(4).as(NAMED(frmTank5)),
    });
}

}  // namespace kv
