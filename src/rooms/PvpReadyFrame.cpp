/*
 * Lays out the screen on which a team waits for its match: three hexagons for the players above, a
 * clock, and a row of seven tank boxes below. The constructors only place the parts and leave most
 * texts and pictures empty for the owner to fill. The owner then adapts the places to the size of
 * the team and the number of tanks.
 */
#include "rooms/PvpReadyFrame.h"

#include <algorithm>

#include "core/GameText.h"
#include "theme/StageBackground.h"
#include "theme/TextLine.h"

namespace kv {

TankShowFrame::TankShowFrame() : Layout(200, 200) {
    const auto picture = [](const char* file) { return part<C2DImage>(ui(file)); };
    // The mark stays hidden until the box is selected.
    build({
        part<C2DAnimClip>()
            .as(NAMED(animTankAvatar))
            .at(22, 6)
            .sized(156, 185)
            .set(&C2DAnimClip::setAutoScale, true),
        picture("pvp/tank_frame.png"),
        picture("pvp/tank_mark.png").as(NAMED(imgOnBattle)).set(&Node::setVisible, false),
        part<TextLabel>()
            .as(NAMED(lblLevel))
            .at(32, 10)
            .sized(96, 32)
            .set(&Label::setFontSize, 24)
            .set(&Label::setOutline, Tone::DARK, 2.4),
        textLine({28, 152, 144, 38}, 28, FontDefine::FONT_COLOR_WHITE)
            .as(NAMED(lblTankName))
            .set(&Label::setAlign, TextAlign::CENTRE),
    });
}

PvpReadyFrame::PvpReadyFrame() : Layout(1920, 1080) {
    // The bands reach 400 beyond the layout on both sides, so they still cover the edges of a
    // wider view. The first also does so above and below, from -400 to 1480.
    const auto across = [](Colour colour, f64 y, f64 height) {
        return part<Box>(colour).anchored({.left = -400, .right = -400, .top = y}).high(height);
    };
    build({
        part<StageBackground>(ui("public/room_stadium.png")),
        across(Tone::shade(0.5), -400, 1880),
        across(Tone::shade(0.8), 690, 330),
        part<C2DImage>(ui("public/line4.png")).at(0, 676).sized(1920, 28),
        part<C2DImage>(ui("public/line4.png")).at(0, 1006).sized(1920, 28),
        part<C2DAnimClip>().as(NAMED(animTime)).at(840, 10).sized(240, 240),
        textLine<NumLabel>({880, 76, 160, 110}, 84, 0xffffff)
            .as(NAMED(lblTimeCount))
            .set(&Label::setAlign, TextAlign::CENTRE),
        part<BattleLoadingHexagonFrame>().as(NAMED(cvsLoading0)).at(273, 278),
        part<BattleLoadingHexagon2Frame>().as(NAMED(frmSelf)).at(731, 268),
        part<BattleLoadingHexagonFrame>().as(NAMED(cvsLoading1)).at(1213, 278),
        part<TextLabel>(GameText::UI_TEXT_92)
            .at(460, 706)
            .sized(1000, 48)
            .set(&Label::setFontSize, 36)
            .set(&Label::setAlign, TextAlign::CENTRE)
            .set(&Label::setColour, 0xc0f2ff)
            .set(&Label::setOutline, 0x0a2234, 2),
        part<C2DButton>(Btn_B1_9)
            .as(NAMED(btnRollLeft))
            .at(60, 826)
            .set(&C2DButton::setIcon, ui("shop/btn_pre.png")),
        part<C2DButton>(Btn_B1_9)
            .as(NAMED(btnRollRight))
            .at(1762, 826)
            .set(&C2DButton::setIcon, ui("shop/btn_next.png")),
    });
    constexpr f64 SCALE = 1.1;
    for (std::size_t i = 0; i < tanks.size(); ++i) {
        // A box is 200 wide, so at this scale it takes 220, which is just the pitch in
        // arrangeTanks: neighbours touch without overlapping.
        tanks[i] = std::make_shared<TankShowFrame>();
        tanks[i]->setName(fmt::format("tankShow{}", i));
        tanks[i]->setScale(SCALE);
        add(tanks[i]);
    }
}

void PvpReadyFrame::centrePair() {
    // The shift is added to the present position, so this may be called only once. It takes the
    // two frames from 273 and 731 to 509 and 967.
    constexpr f64 HALF_A_PLACE = 236;
    cvsLoading0->setX(cvsLoading0->x() + HALF_A_PLACE);
    frmSelf->setX(frmSelf->x() + HALF_A_PLACE);
}

void PvpReadyFrame::arrangeTanks(std::size_t count) {
    constexpr f64 FIRST = 190, PITCH = 220;
    // The places left empty on the page; 0 when the tanks fill it.
    const std::size_t free = tanks.size() - std::min(count, tanks.size());
    // Half of the free places go to the left. With 3 tanks 4 places are free, so the first box
    // stands at 190 + 2 * 220 = 630 and the third ends at 1290, evenly around 960. The unused
    // boxes are moved along too, and are expected to be hidden.
    for (std::size_t i = 0; i < tanks.size(); ++i)
        tanks[i]->setPosition(FIRST + (f64(i) + f64(free) / 2) * PITCH, 766);
    for (const auto& button : {btnRollLeft, btnRollRight})
        button->setVisible(count > tanks.size());
}

}  // namespace kv
