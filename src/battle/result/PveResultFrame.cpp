/*
 * Lays out the result screen on 1920 by 1080: the scene with its title above, three plates with
 * numbers in the middle, and the cards for tanks and rewards with the continue button below.
 * `isWon` decides which parts are built at all, so the members of the other outcome stay null.
 * Texts, visibility and motion are left to the window that owns it; apart from `arrangeItems`,
 * everything gets its place in the constructor.
 */
#include "battle/result/PveResultFrame.h"

#include "battle/result/ResultScene.h"
#include "core/GameText.h"
#include "core/ResPath.h"
#include "theme/TextLine.h"

namespace kv {

namespace {

// Centred unless the caller sets another alignment afterwards, as the VIP label does.
Part<NumLabel> number(f64 x, f64 width, f64 letters) {
    return textLine<NumLabel>({x, 0, width, 70}, letters, 0xffffff).set(&Label::setAlign, TextAlign::CENTRE);
}

/// A plate with a sign, which tells one number.
Part<Node> plate(f64 x, const std::string& sign, std::initializer_list<AnyPart> numbers) {
    // Places inside count before the scaling. Sign and label reach to 40 + 368 = 408, which is
    // 367.2 on the frame; with plates 392 apart, about 25 stay free between them.
    return part<Node>()
        .at(x, 592)
        .scaled(0.9)
        .touch(Touch::NONE)
        .with({part<C2DImage>(ui("public/labelbg1.png")).at(40, 0).sized(368, 72),
               part<C2DImage>(sign).at(0, -4).sized(80, 80), part<Node>().with(numbers)});
}

/// A part of the panel with a heading.
Part<Node> card(const Rect& place, const std::string& heading) {
    // The heading keeps 20 free on either side, hence the width less 40.
    return part<Node>()
        .at(place.x, place.y)
        .sized(place.width, place.height)
        .with({
            part<C2DImage>(ui("public/card.png")).filling(),
            textLine({20, 0, place.width - 40, 46}, 32, 0xc0f2ff, heading)
                .set(&Label::setAlign, TextAlign::CENTRE),
        });
}

}  // namespace

PveResultFrame::PveResultFrame(bool isWon) : Layout(1920, 1080) {
    build({
        scene(isWon),
        resultPanel(),
        plate(384, ui("result/lost_tanks.png"), {number(76, 278, 44).as(NAMED(lblDead))})
            .as(NAMED(gpDeadCount)),
        plate(776, ResPath::IMG_EXP,
              {number(92, 130, 44).as(NAMED(lblExp)),
               number(198, 170, 27).as(NAMED(lblVipExpPlus)).set(&Label::setAlign, TextAlign::RIGHT)})
            .as(NAMED(gpExp)),
        plate(1168, ui("icon/i0_gold.png"), {number(76, 278, 44).as(NAMED(lblCoin))}).as(NAMED(gpCoin)),
        tanks(),
        things(isWon),
        part<C2DButton>(Btn_2_3, GameText::RESULT_CONTINUE).as(NAMED(btnContinue)).at(1059, 928),
    });
}

/// The upper half: a battlefield, and the word for it.
AnyPart PveResultFrame::scene(bool isWon) {
    constexpr Point TITLE{450, 115};  // its middle
    const auto title = [&](const char* picture, f64 y) {
        // The pivot is the middle of the title, so `y` still means its upper edge: 150 for the
        // lost title puts the pivot at 265. Scaling then works from the middle.
        return part<C2DImage>(ui(picture)).set(&Node::setPivot, TITLE).at(960, y + TITLE.y);
    };
    // Built before the outcome is tested, so `grpScene` exists either way.
    const auto ground = resultScene(isWon, SceneRoom::UPPER_HALF).as(NAMED(grpScene));
    if (!isWon)
        return part<Node>().filling().with({
            ground,
            title("result/title_lost.png", 150).as(NAMED(imgLose)),
        });
    // Rays, stars and the winner's title exist in this branch alone. The rays have their pivot at
    // 560, 560, the point around which they turn and grow.
    return part<Node>().filling().with({
        ground,
        part<C2DImage>(ui("result/star_rays.png"))
            .as(NAMED(imgRays))
            .set(&Node::setPivot, Point{560, 560})
            .at(960, 250),
        part<ResultStarFrame>().as(NAMED(imgStar)).at(754, 0),
        title("result/title_won.png", 348).as(NAMED(imgWin)),
    });
}

AnyPart PveResultFrame::tanks() {
    // Called once for each frame, since every tank needs a node of its own.
    const auto tank = [] { return part<TankIconExpFrame>().scaled(0.9); };
    return card({60, 702, 580, 358}, GameText::GARAGE_MY_TANKS)
        .with({part<Row>()
                   .anchored({.top = 92, .centreX = 0})
                   .with({tank().as(NAMED(frmTank1)), tank().as(NAMED(frmTank2)),
                          tank().as(NAMED(frmTank3))})});
}

/// What the player has won, or else what helps the next time.
AnyPart PveResultFrame::things(bool isWon) {
    constexpr f64 BUTTON_PITCH = 296;
    // Starts 40 to the right of the tanks' card (60 + 580 = 640) and ends at 1860, which leaves
    // the same 60 at the right as at the left.
    auto things = card({680, 702, 1180, 214}, isWon ? GameText::RESULT_REWARD : "");
    // 590 is half the card's width, so the items' places count from its middle.
    const auto items = part<Node>().at(590, 127).scaled(0.88).touch(Touch::CHILDREN);
    things.with({items});
    // The item frames are made after a lost battle too, so the window can reach all of them
    // without a test for null.
    for (std::size_t i = 0; i < ITEMS; ++i) {
        frmItem[i] = std::make_shared<BagItemNumFrame>(BagItemNumFrame::UP);
        frmItem[i]->setName("frmItem" + std::to_string(i));
        // With the pivot in the middle, `setX` places an item by its centre, and it grows from
        // there.
        frmItem[i]->setPivot({frmItem[i]->width() / 2, frmItem[i]->height() / 2});
        items.node()->add(frmItem[i]);
    }
    if (isWon) return things;
    const auto way = [&](const std::string& caption, int place) {
        return part<C2DButton>(Btn_2_6, caption).at(place * BUTTON_PITCH, 74);
    };
    // The group is 3 * 296 - 14 = 874 wide; (1180 - 874) / 2 = 153 centres it on the card.
    return things.with(
        {part<Node>()
             .as(NAMED(gpStronger))
             .at(153, 0)
             .with({
                 textLine({0, 0, 3 * BUTTON_PITCH - 14, 46}, 32, 0xc0f2ff, GameText::RESULT_STRONGER)
                     .set(&Label::setAlign, TextAlign::CENTRE),
                 way(GameText::RESULT_TANKS, 0).as(NAMED(btnTanks)),
                 way(GameText::RESULT_RESEARCH, 1).as(NAMED(btnResearch)),
                 way(GameText::RESULT_CHESTS, 2).as(NAMED(btnChests)),
             })});
}

void PveResultFrame::arrangeItems(std::size_t count) {
    constexpr f64 ITEM_PITCH = 180;
    // Centres the row on 0: four items stand at -270, -90, 90 and 270. Frames beyond `count` get
    // places too, so hiding them is up to the caller. The count is converted before 1 is taken
    // off, so zero doesn't wrap around.
    for (std::size_t i = 0; i < ITEMS; ++i)
        frmItem[i]->setX(ITEM_PITCH * (f64(i) - (f64(count) - 1) / 2));
}

}  // namespace kv
