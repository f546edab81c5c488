/*
 * Builds the arena's screen from fixed coordinates. The constructors hand the parts that change to
 * public members by way of NAMED, and ChallengeView and its proxies fill these and listen to the
 * buttons. The helper row fills an array member and returns the node that holds the frames, so it
 * can stand among the parts passed to build. SportsStatusFrame keeps the parts of three states in
 * one corner, and setState chooses between them.
 */
#include "arena/SportsFrame.h"

#include "arena/ChallengeTool.h"
#include "core/GameText.h"
#include "player/CurrencyTool.h"
#include "protocol/EconomyCodes.h"
#include "theme/Lights.h"
#include "theme/StageBackground.h"
#include "theme/TextLine.h"

namespace kv {

namespace {

// Names count from 1, the index from 0. The cards of frmEnemy begin at 286, 750 and 1214; being
// 420 wide they leave 44 between them and 286 at the right, so the row is centred in 1920.
template <class Frame, std::size_t COUNT>
std::shared_ptr<Node> row(std::array<std::shared_ptr<Frame>, COUNT>& frames, const std::string& name,
                          Point first, f64 pitch, f64 scale) {
    const auto all = std::make_shared<Node>();
    for (std::size_t i = 0; i < COUNT; ++i) {
        frames[i] = std::make_shared<Frame>();
        frames[i]->setName(name + std::to_string(i + 1));
        frames[i]->setPosition(first.x + pitch * f64(i), first.y);
        frames[i]->setScale(scale);
        all->add(frames[i]);
    }
    return all;
}

}  // namespace

// The word hangs over the lower edge: it reaches from 94 to 134, while the button is 114 high.
// Whatever stands below has to leave these 20 free.
Part<C2DButton> signButton(const char* picture, const std::string& word) {
    return part<C2DButton>(Btn_blank)
        .sized(136, 114)
        .set(&C2DButton::setIcon, ui(picture))
        .with({part<ButtonLabel1>(word)
                   .at(4, 94)
                   .sized(128, 40)
                   .set(&Label::setFontSize, 28)
                   .set(&Label::setShrinking, true)
                   .set(&Label::setAlign, TextAlign::CENTRE)
                   .set(&Label::setOutline, 0x0a2234, 3.4)});
}

// The portrait and most texts are empty until ChallengeEnemyProxy::setEnemy fills them. Rank and
// portrait are centred in the width of 420: 20 + 380 + 20 and 110 + 200 + 110.
SportsItemFrame::SportsItemFrame() : Layout(420, 502) {
    build({
        part<C2DImage>(ui("arena/card.png")),
        textLine({20, 22, 380, 44}, 34, 0xffe07a)
            .as(NAMED(lblRank))
            .set(&Label::setAlign, TextAlign::CENTRE)
            .set(&Label::setOutline, 0x3a0a12, 3),
        part<C2DImage>().as(NAMED(imgHead)).at(110, 72).sized(200, 200),
        textLine({24, 290, 372, 48}, 38, FontDefine::FONT_COLOR_WHITE)
            .as(NAMED(lblPlayerName))
            .set(&Label::setAlign, TextAlign::CENTRE),
        textLine<NumLabel>({72, 344, 100, 40}, 32, 0x8fe9ff).as(NAMED(lblLevel)),
        textLine<NumLabel>({236, 342, 160, 44}, 36, 0xffd75a).as(NAMED(lblScore)),
        part<C2DButton>(Btn_2_4, GameText::MODE_7).as(NAMED(btnChallenge)).at(69, 400),
    });
}

// The buttons share the same ground, so each part is bound to its state with only. In
// STATE_COUNT_DOWN four parts show together: the time, its caption, the price and the button that
// clears the wait.
SportsStatusFrame::SportsStatusFrame() : Layout(440, 170) {
    build({
        part<C2DButton>(Btn_3_1, GameText::ARENA_OTHERS)
            .as(NAMED(btnChangeEnemy))
            .at(40, 46)
            .only({STATE_NORMAL}),
        textLine<NumLabel>({12, 6, 190, 40}, 34, 0x8fe9ff).as(NAMED(lblCountDown)).only({STATE_COUNT_DOWN}),
        textLine({206, 6, 230, 40}, 30, 0xd5e8f2, GameText::ARENA_AGAIN).only({STATE_COUNT_DOWN}),
        part<PriceFrame>().as(NAMED(frmResetPrice)).at(6, 74).only({STATE_COUNT_DOWN}),
        part<C2DButton>(Btn_2_2, GameText::ARENA_CLEAR_COOL)
            .as(NAMED(btnResetCool))
            .at(152, 56)
            .only({STATE_COUNT_DOWN}),
        part<C2DButton>(Btn_2_2, GameText::ARENA_BUY)
            .as(NAMED(btnResetChallenge))
            .at(76, 46)
            .only({STATE_RESET}),
    });
    // Has to follow build, which creates frmResetPrice. The price is read from
    // ChallengeTool::CLEAR_COOL_COST, so a change there shows here as well.
    frmResetPrice->imgCoinType->setSource(CurrencyTool::getCoinTypeImagePath(COIN_TYPE::COIN_CASH));
    frmResetPrice->lblPrice->setText(std::to_string(ChallengeTool::CLEAR_COOL_COST));
    setStates({STATE_NORMAL, STATE_COUNT_DOWN, STATE_RESET});
}

// frmMenu and frmStatus must be set when this constructor ends, since ChallengeView initialises
// its next members from them.
SportsFrame::SportsFrame() : Layout(1920, 1080) {
    // right is the distance from the right edge. The four signs use 460, 324, 188 and 52, in steps
    // of 136, which is the width of a sign, so they stand side by side without a gap.
    const auto sign = [](const char* picture, const std::string& word, f64 right) {
        return signButton(picture, word).anchored({.right = right, .top = 112});
    };
    build({
        part<StageBackground>(ui("arena/ground.jpg"))
            .with({
                lampLight({151, 347}, 460, 1.9),
                lampLight({1769, 347}, 460, 2.3),
            }),
        row(frmEnemy, "frmEnemy", {286, 252}, 464, 1),
        part<C2DImage>(ui("public/card.png"))
            .anchored({.left = -400, .right = -400, .top = 798, .bottom = -400}),
        textLine({60, 834, 280, 44}, 38, FontDefine::FONT_COLOR_WHITE, GameText::CONTROL_TEXT322),
        textLine({60, 886, 280, 40}, 30, 0xffd75a).as(NAMED(lblDefenceScore)),
        part<C2DButton>(Btn_2_1, GameText::ARENA_ADJUST).as(NAMED(btnSetDefence)).at(54, 952),
        row(frmDefence, "frmDefence", {370, 834}, 194, 1.13),
        part<Box>(0xf7b733).at(1384, 826).sized(5, 230),
        textLine({1430, 834, 270, 44}, 38, FontDefine::FONT_COLOR_WHITE, GameText::ARENA_TODAY),
        textLine<NumLabel>({1710, 826, 150, 60}, 50, 0xffffff)
            .as(NAMED(lblLeftTime))
            .set(&Label::setAlign, TextAlign::RIGHT),
        part<SportsStatusFrame>().as(NAMED(frmStatus)).at(1430, 890),
        windowEdges({
            longTopBar("Return").as(NAMED(frmMenu)),
            part<C2DButton>(ButtonSkin_back).as(NAMED(btnBack)).at(2, 0),
            part<C2DImage>(ui("arena/rank.png")).at(40, 126),
            part<C2DImage>(ui("arena/ranking.png")).as(NAMED(imgCup)).at(72, 132),
            textLine({222, 141, 170, 32}, 28, 0xd5e8f2, GameText::ARENA_MY_RANK),
            textLine<NumLabel>({220, 168, 180, 66}, 58, 0xffd75a).as(NAMED(lblSelfRank)),
            sign("arena/ranking.png", GameText::TOWN_RANK, 460).as(NAMED(btnRank)),
            sign("arena/record.png", GameText::ARENA_RECORD, 324).as(NAMED(btnRecord)),
            sign("arena/rules.png", GameText::ARENA_RULES, 188).as(NAMED(btnRule)),
            sign("arena/shop.png", GameText::TOWN_SHOP, 52).as(NAMED(btnShop)),
        }),
    });
}

}  // namespace kv
