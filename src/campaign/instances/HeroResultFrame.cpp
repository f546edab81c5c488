/*
 * Builds the result screen for a victory or a defeat and places the rewards once their number is
 * known. The constructor creates all parts, but the item cells and grpState get their places only
 * from arrangeItems, which has to be called before they are shown. Parts that belong to one
 * outcome stay null in the other.
 */
#include "campaign/instances/HeroResultFrame.h"

#include "battle/result/ResultScene.h"
#include "core/GameText.h"
#include "theme/TextLine.h"

namespace kv {

namespace {

// The middles of two cells are 204 apart, which leaves a gap of 36. ITEM_MIDDLE is the height of
// their centres.
constexpr f64 ITEM = 168, ITEM_PITCH = 204, ITEM_MIDDLE = 798;

Part<NumLabel> number(const Rect& place, f64 letters) {
    return textLine<NumLabel>(place, letters, 0xffffff).set(&Label::setAlign, TextAlign::CENTRE);
}

}  // namespace

HeroResultFrame::HeroResultFrame(bool isWon) : Layout(1920, 1080) {
    const auto plate = [](f64 x) {
        return part<C2DImage>(ui("public/labelbg1.png")).at(x, 592).sized(368, 72);
    };
    build({
        scene(isWon),
        resultPanel(),
        plate(572),
        plate(980),
        part<C2DImage>("res/zh_CN/icon/item/watch.png").at(552, 576).sized(104, 104),
        part<C2DImage>(ui("result/lost_tanks.png")).at(972, 588).sized(80, 80),
        number({648, 592, 278, 70}, 46).as(NAMED(lblPassTime)),
        number({1056, 592, 278, 70}, 46).as(NAMED(lblDead)),
        items(),
        part<Node>()
            .as(NAMED(grpState))
            .set(&Node::setPivot, Point{103, 103})
            .with({
                part<C2DImage>(ui("chest/tank_light.png")).sized(206, 206),
                number({0, 58, 206, 90}, 100)
                    .as(NAMED(lblMultiTimes))
                    .set(&Label::setFadingColour, 0xfffbd0, 0xffb020)
                    .set(&Label::setOutline, 0x4a2002, 6),
            }),
        part<C2DButton>(Btn_2_3, GameText::RESULT_CONTINUE).as(NAMED(btnContinue)).at(749, 906),
    });
}

/// The upper half: a battlefield, the tank, and the word for what has happened.
AnyPart HeroResultFrame::scene(bool isWon) {
    constexpr Point TITLE{450, 115};  // its middle
    // The pivot is the middle of the picture, so it can be scaled in place. It lands at x 960, the
    // middle of the screen, and y 463.
    const auto title = [&](const char* picture) {
        return part<C2DImage>(ui(picture)).set(&Node::setPivot, TITLE).at(510 + TITLE.x, 348 + TITLE.y);
    };
    const auto tank = part<LargeTankFrame>().as(NAMED(frmLargeTank)).at(762, -6).scaled(0.49);
    const auto ground = resultScene(isWon, SceneRoom::UPPER_HALF).as(NAMED(grpScene));
    // After a defeat imgRays is null as well as imgWin, so both need the victory to be known
    // before they are used.
    if (!isWon)
        return part<Node>().filling().with({
            ground,
            tank,
            title("result/title_lost.png").as(NAMED(imgLose)),
        });
    // The order is the depth: the rays lie between the ground and the tank, and the title covers
    // them all.
    return part<Node>().filling().with({
        ground,
        part<C2DImage>(ui("result/star_rays.png"))
            .as(NAMED(imgRays))
            .set(&Node::setPivot, Point{560, 560})
            .at(960, 190),
        tank,
        title("result/title_won.png").as(NAMED(imgWin)),
    });
}

AnyPart HeroResultFrame::items() {
    const auto row = std::make_shared<Node>();
    // All cells are created whatever has been won, and none is hidden here.
    for (std::size_t i = 0; i < ITEMS; ++i) {
        row->add(frmItems[i] = std::make_shared<BagItemNumFrame>(BagItemNumFrame::UP));
        frmItems[i]->setName("frmItem" + std::to_string(i));
        frmItems[i]->setPivot({ITEM / 2, ITEM / 2});
    }
    return row;
}

void HeroResultFrame::arrangeItems(std::size_t count) {
    // Three items stand at 756, 960 and 1164, and grpState follows at 1401. The count is converted
    // before 1 is taken off, so 0 does not wrap around.
    const f64 first = (width() - ITEM_PITCH * (f64(count) - 1)) / 2;
    // Cells beyond the count are placed too, further to the right; hiding them is up to the
    // caller.
    for (std::size_t i = 0; i < ITEMS; ++i)
        frmItems[i]->setPosition(first + ITEM_PITCH * f64(i), ITEM_MIDDLE);
    grpState->setPosition(count == 0 ? width() / 2 : first + ITEM_PITCH * f64(count) + 33, ITEM_MIDDLE);
}

}  // namespace kv
