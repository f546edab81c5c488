#include "battle/result/PveResultFrame.h"

#include "battle/result/ResultScene.h"
#include "core/GameText.h"
#include "core/ResPath.h"
#include "theme/TextLine.h"

namespace kv {

namespace {

Part<NumLabel> number(f64 x, f64 width, f64 letters) {
    return textLine<NumLabel>({x, 0, width, 70}, letters, 0xffffff).set(&Label::setAlign, TextAlign::CENTRE);
}

/// A plate with a sign, which tells one number.
Part<Node> plate(f64 x, const std::string& sign, std::initializer_list<AnyPart> numbers) {
    return part<Node>()
        .at(x, 592)
        .scaled(0.9)
        .touch(Touch::NONE)
        .with({part<C2DImage>(ui("public/labelbg1.png")).at(40, 0).sized(368, 72),
               part<C2DImage>(sign).at(0, -4).sized(80, 80), part<Node>().with(numbers)});
}

}  // namespace

PveResultFrame::PveResultFrame(bool isWon) : Layout(1920, 1080) {
    const auto tank = [](f64 x) { return part<TankIconExpFrame>().at(x, 716).scaled(1.2); };
    build({
        scene(isWon),
        resultPanel(),
        plate(384, ui("result/lost_tanks.png"), {number(76, 278, 44).as(NAMED(lblDead))})
            .as(NAMED(gpDeadCount)),
        plate(776, ResPath::IMG_EXP,
              {number(92, 130, 44).as(NAMED(lblExp)),
               number(222, 164, 26).as(NAMED(lblVipExpPlus)).set(&Label::setAlign, TextAlign::RIGHT)})
            .as(NAMED(gpExp)),
        plate(1168, ui("icon/i0_gold.png"), {number(76, 278, 44).as(NAMED(lblCoin))}).as(NAMED(gpCoin)),
        tank(60).as(NAMED(frmTank1)),
        tank(324).as(NAMED(frmTank2)),
        tank(588).as(NAMED(frmTank3)),
        things(isWon),
        part<C2DButton>(Btn_2_3, GameText::RESULT_CONTINUE)
            .as(NAMED(btnContinue))
            .at(1224, isWon ? 906 : 896),
    });
}

/// The upper half: a battlefield, and the word for it.
AnyPart PveResultFrame::scene(bool isWon) {
    constexpr Point TITLE{450, 115};  // its middle
    const auto title = [&](const char* picture, f64 y) {
        return part<C2DImage>(ui(picture)).set(&Node::setPivot, TITLE).at(960, y + TITLE.y);
    };
    if (!isWon)
        return part<Node>().filling().with({
            resultScene(isWon),
            title("result/title_lost.png", 150).as(NAMED(imgLose)),
        });
    return part<Node>().filling().with({
        resultScene(isWon),
        part<C2DImage>(ui("result/star_rays.png"))
            .as(NAMED(imgRays))
            .set(&Node::setPivot, Point{560, 560})
            .at(960, 250),
        part<ResultStarFrame>().as(NAMED(imgStar)).at(754, 0),
        title("result/title_won.png", 348).as(NAMED(imgWin)),
    });
}

/// What the player has won, or else what helps the next time.
AnyPart PveResultFrame::things(bool isWon) {
    constexpr f64 LEFT = 1009, TOP = 722, ITEM_PITCH = 175, ITEM = 151, BUTTON_PITCH = 296;
    const auto items = std::make_shared<Node>();
    for (std::size_t i = 0; i < ITEMS; ++i) {
        frmItem[i] = std::make_shared<BagItemNumFrame>(BagItemNumFrame::UP);
        frmItem[i]->setName("frmItem" + std::to_string(i));
        frmItem[i]->setPivot({frmItem[i]->width() / 2, frmItem[i]->height() / 2});
        frmItem[i]->setPosition(LEFT + f64(i) * ITEM_PITCH + ITEM / 2, TOP + ITEM / 2);
        items->add(frmItem[i]);
    }
    if (isWon) return items;
    const auto way = [&](const std::string& caption, int place) {
        return part<C2DButton>(Btn_2_6, caption).at(place * BUTTON_PITCH, 56);
    };
    return part<Node>().with({
        AnyPart(items),
        part<Node>()
            .as(NAMED(gpStronger))
            .at(LEFT, TOP - 14)
            .with({
                part<TextLabel>(GameText::RESULT_STRONGER)
                    .sized(3 * BUTTON_PITCH - 14, 44)
                    .set(&Label::setFontSize, 32)
                    .set(&Label::setAlign, TextAlign::CENTRE)
                    .set(&Label::setShrinking, true),
                way(GameText::RESULT_TANKS, 0).as(NAMED(btnTanks)),
                way(GameText::RESULT_RESEARCH, 1).as(NAMED(btnResearch)),
                way(GameText::RESULT_CHESTS, 2).as(NAMED(btnChests)),
            }),
    });
}

}  // namespace kv
