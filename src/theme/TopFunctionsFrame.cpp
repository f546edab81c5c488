/*
 * Lays out the bar across the top of a screen: a dark band, a group held at the right edge with
 * three currency cells and the function menu, and a hidden tip about stamina. The constructors
 * build nodes and choose a state; the nodes named during build are the ones a TopMenuProxy later
 * fills and listens to. The menu comes from a slot of topMenuNeeds that is called while the bar is
 * built, so a slot filled afterwards has no effect on that bar.
 */
#include "theme/TopFunctionsFrame.h"

#include "theme/DialogBackground.h"
#include "theme/TopMenuProxy.h"

namespace kv {

IconLabelFrame::IconLabelFrame(const std::string& state) : Layout(409, 80) {
    setTouch(Touch::CHILDREN);
    // "Money" has no entry of its own and keeps the first picture, the diamonds. Mind the crossed
    // names: the state "Diamond" shows gold.
    build({
        part<C2DImage>(ui("public/labelbg1.png")),
        part<NumLabel>()
            .as(NAMED(lblNum))
            .anchored({.left = 84, .right = 78, .top = 9, .bottom = 12})
            .set(&Label::setFontSize, 42)
            .set(&Label::setAlign, TextAlign::CENTRE)
            .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE)
            .set(&Label::setShrinking, true),
        part<C2DImage>()
            .as(NAMED(imgIcon))
            .sized(80, 80)
            .varies(&C2DImage::setSource, ui("icon/i0_diamond2.png"),
                    {{"Diamond", ui("icon/i0_gold.png")},
                     {"Spar", ui("icon/i0_power.png")},
                     {"Expedition", ui("icon/i0_expedition.png")},
                     {"Challenge", ui("icon/i0_challenge.png")},
                     {"Pvp", ui("icon/i0_fight.png")}}),
        part<C2DButton>(Btn_blank)
            .as(NAMED(btnAddCash))
            .at(315, -12)
            .sized(109, 110)  // room for a finger
            .set(&C2DButton::setIcon, ui("icon/i15_plus.png")),
    });
    setStates({"Money", "Diamond", "Spar", "Expedition", "Challenge", "Pvp"});
    setState(state);
}

ThewTipsFrame::ThewTipsFrame() {
    setWidth(400);
    build({
        part<DialogBackground>(BlueEdgeBlackContent),
        part<TextArea>()
            .as(NAMED(txtDesc))
            .anchored({.left = 20, .top = 16, .bottom = 16})
            .wide(360)
            .set(&TextArea::setFontSize, 28),
    });
    // txtDesc is null until build has run, so this can't move further up.
    txtDesc->setAlign(TextAlign::CENTRE);
}

TopFunctionsFrame::TopFunctionsFrame(const std::string& state) : Layout(1920, 120) {
    // Cells begin at 716, 1051 and 1386. At 0.77 a cell of 409 takes about 315 of the pitch of
    // 335, and its plus button, which sticks out to 424, ends at about 326, still short of the
    // next cell. The plate behind them ends at 1746 in both widths: it starts at 600, or at 670 in
    // "State1".
    constexpr double CELL_SCALE = 0.77, CELL_PITCH = 335, FIRST_CELL = 716, PLATE_END = 1746;
    const auto cell = [&](const char* currency, int place) {
        return part<IconLabelFrame>(currency)
            .at(FIRST_CELL + place * CELL_PITCH, 14)
            .scaled(CELL_SCALE)
            .only({"Return", "State1"});
    };
    setTouch(Touch::CHILDREN);
    build({
        topBand(),
        // At the right, also where the bar is longer than it was drawn.
        part<Node>()
            .sized(1920, 120)
            .anchored({.right = 0})
            .touch(Touch::CHILDREN)
            .with({
                part<C2DImage>(ui("main/m0_1.png"))
                    .varies(&Node::setX, PLATE_END - 1146, {{"State1", PLATE_END - 1076}})
                    .varies(&Node::setWidth, 1146.0, {{"State1", 1076.0}}),
                cell("Diamond", 0).as(NAMED(frmGold)),
                cell("Money", 1).as(NAMED(frmCash)),
                cell("Spar", 2).as(NAMED(frmThew)),
                Part<Node>(topMenuNeeds().makeMenuFrame()).as(NAMED(frmMenu)).at(1760, 0),
            }),
        part<ThewTipsFrame>()
            .as(NAMED(frmThewTip))
            .anchored({.right = 180, .top = 100})
            .set(&Node::setVisible, false),
        part<C2DImage>(ui("main/m0_2.png")).only({"Return", "hideCurrency"}),
    });
    setStates({"Return", "State1", "hideCurrency"});
    setState(state);
}

}  // namespace kv
