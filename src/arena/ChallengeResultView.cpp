/*
 * Builds the screen after an arena battle and the window for a new best rank. The screen reads the
 * outcome from BattleModel, the lineup from ChallengeModel and the level from CharModel, and lets
 * the clock call showNews() once the constructor is done. That news is told once, since reading it
 * also clears it in the models. On the way out the battle model is released first, then the game
 * state changes, then the arena window opens. SportsAwardFrame is only a layout, and
 * ChallengeBestRankView puts the numbers in.
 */
#include "arena/ChallengeResultView.h"

#include <algorithm>

#include "arena/ChallengeModel.h"
#include "battle/BattleTool.h"
#include "battle/model/BattleModel.h"
#include "battle/result/ResultScene.h"
#include "core/CWindowManager.h"
#include "core/GUITools.h"
#include "core/GameText.h"
#include "core/Send.h"
#include "platform/motion/Clock.h"
#include "platform/motion/SmallMotions.h"
#include "player/CharModel.h"
#include "player/CurrencyTool.h"
#include "player/TankInstanceTool.h"
#include "protocol/EconomyCodes.h"
#include "theme/Celebration.h"
#include "theme/DialogBackground.h"
#include "theme/TextLine.h"

namespace kv {

namespace {

/// In the middle of its place.
template <class Kind>
Part<Kind> middle(const Rect& place, f64 letters, Colour colour, const std::string& text = "") {
    return textLine<Kind>(place, letters, colour, text).set(&Label::setAlign, TextAlign::CENTRE);
}

// This refers into BattleModel and copies nothing, so it has to be read before leave() gives that
// model up.
const NotifyChallengeBattleEnd& result() {
    return BattleModel::getInstance().challengeResult;
}

}  // namespace

// ---- the result

TeamResultFrame::TeamResultFrame(bool isWon) : Layout(1920, 1080) {
    // Only the parts of the one outcome are made. The pointers of the other stay null, and the
    // view tests them before it sets anything in motion.
    auto scene = part<Node>().filling().with({resultScene(isWon, SceneRoom::UPPER_HALF).as(NAMED(grpScene))});
    if (isWon)
        scene.with({
            part<C2DImage>(ui("result/star_rays.png"))
                .as(NAMED(imgRays))
                .set(&Node::setPivot, Point{560, 560})
                .at(960, 220),
            part<C2DImage>(ui("result/cup.png")).at(770, 10),
            part<C2DImage>(ui("result/title_won.png")).as(NAMED(imgWin)).at(510, 338),
        });
    else
        scene.with({part<C2DImage>(ui("result/title_lost.png")).as(NAMED(imgLose)).at(510, 150)});
    // Counted from the middle of the layout: 960 - 246 puts the centre of the row at 714, which
    // leaves room for the button that begins at 1438.
    constexpr f64 LEFT_OF_THE_BUTTON = -246;
    const auto tanks = part<Row>(12.0).anchored({.top = 720, .centreX = LEFT_OF_THE_BUTTON});
    // All five cells are made however many tanks have fought; showTanks() marks the ones that stay
    // empty. The names count from 1, so frmTank[0] is called frmTank1.
    for (std::size_t i = 0; i < frmTank.size(); ++i) {
        frmTank[i] = std::make_shared<TankIconExpFrame>();
        frmTank[i]->setName("frmTank" + std::to_string(i + 1));
        frmTank[i]->setScale(1.2);
        tanks.node()->add(frmTank[i]);
    }
    build({
        scene,
        resultPanel(),
        part<Row>(24.0)
            .anchored({.top = 590, .centreX = 0})
            .high(76)
            .with({
                part<TextLabel>(GameText::ARENA_LEVEL)
                    .set(&Label::setFontSize, 42)
                    .set(&Label::setColour, Tone::QUIET),
                part<NumLabel>()
                    .as(NAMED(lblCharLevel))
                    .set(&Label::setFontSize, 64)
                    .set(&Label::setColour, 0xffd75a)
                    .set(&Label::setOutline, 0x4a2002, 4),
            }),
        tanks,
        part<C2DButton>(Btn_2_3, GameText::RESULT_CONTINUE).as(NAMED(btnContinue)).at(1438, 812),
    });
}

// Only a 1 counts as won; with any other value the screen of a defeat is built.
ChallengeResultView::ChallengeResultView()
    : m_frame(std::make_shared<TeamResultFrame>(result().m_bwin == 1)) {
    GUITools::windowScale(*this);
    add(m_frame);
    showTanks();
    m_frame->lblCharLevel->setText(std::to_string(u32(CharModel::getInstance().level)));
    keep(m_frame->btnContinue->on(EventType::TAP, [this] { leave(); }));
    // Windows can open once this is the screen.
    m_news = clock().after(0, [this] { showNews(); });
    // After a defeat there are neither rays nor a title of victory, and both pointers are null.
    if (m_frame->imgRays) turnSlowly(m_frame->imgRays);
    if (m_frame->imgWin) {
        land(m_frame->imgWin, 1.6);
        throwConfetti(*m_frame->grpScene);
    }
    comeIn({m_frame->frmTank.begin(), m_frame->frmTank.end()});
}

void ChallengeResultView::showTanks() {
    auto& lineup = ChallengeModel::getInstance().arrAttack;
    // This sorts the model's own list and not a copy, so the new order stays in arrAttack after
    // the screen has gone. The highest placeInLineup() comes first, and tanks of equal place keep
    // their order.
    std::ranges::stable_sort(lineup, std::greater(), [](const std::string& uuid) {
        return TankInstanceTool::placeInLineup(ownTank(uuid));
    });
    for (std::size_t i = 0; i < m_frame->frmTank.size(); ++i) {
        TankIconExpFrame& cell = *m_frame->frmTank[i];
        // A cell is empty for two reasons: the lineup is shorter than five, or ownTank() gives
        // nothing for the uuid. With three tanks in the lineup, cells 3 and 4 are past its end and
        // get no tank.
        const TankPtr tank = i < lineup.size() ? ownTank(lineup[i]) : nullptr;
        cell.setPresent(tank != nullptr);
        if (!tank) continue;
        TankIconProxy(cell.frmTank).setTank(*tank);
        // Every tank shows the same amount; it isn't divided among them here.
        cell.lblExp->setText(fmt::format("EXP+{}", result().m_nTankExp));
    }
}

void ChallengeResultView::showNews() {
    CWindowManager& windows = CWindowManager::getInstance();
    // Read and cleared in one step, so that the screen after the next battle doesn't announce the
    // same level again.
    if (std::exchange(CharModel::getInstance().isLevelUpInBattle, false))
        windows.openWindow(WindowId::CHAR_LEVEL_UP);
    // Taken out of the model before the window opens, for the same reason. It is opened after the
    // level window, so the order of these two blocks is the order in which the windows are asked
    // for.
    if (const auto best = std::exchange(ChallengeModel::getInstance().bestRankInfo, std::nullopt))
        windows.openWindow(WindowId::CHALLENGE_BEST_RANK, *best);
}

// Nothing after the first line may use result(), as it refers to the battle model.
void ChallengeResultView::leave() {
    BattleTool::releaseBattleModel();
    Send::sendMessage(MsgType::CHANGE_GAME_STATE, GameState::MAIN);
    CWindowManager::getInstance().openWindow(WindowId::UI_CHALLENGE);
}

// ---- a new best rank

SportsAwardFrame::SportsAwardFrame() : Layout(1100, 820) {
    // The first three parts reach far beyond the frame of 1100 by 820: the shade runs from -1000
    // to 2100 across and from -500 to 1400 down, and so darkens the surroundings of the dialog
    // too. They are mere decoration and get Touch::NONE, so that they don't catch taps.
    build({
        part<Box>(Tone::shade(0.35)).at(-1000, -500).sized(3100, 1900).touch(Touch::NONE),
        part<C2DImage>(ui("arena/hush.png")).at(-90, -430).sized(1280, 840).touch(Touch::NONE),
        part<C2DImage>(ui("tank/new_rays.png"))
            .at(-400, -960)
            .sized(1900, 1900)
            .set(&Node::setAlpha, 0.7)
            .touch(Touch::NONE),
        part<DialogBackground>(dialog3).filling(),
        part<C2DImage>(ui("tank/rise_title.png")).as(NAMED(imgStar)).at(90, -126).sized(920, 270),
        middle<TextLabel>({60, 144, 980, 64}, 50, 0xffd75a, GameText::ARENA_NEW_BEST)
            .set(&Label::setFadingColour, 0xfffbd0, 0xff9c10)
            .set(&Label::setOutline, 0x4a2002, 4),
        middle<TextLabel>({60, 240, 300, 46}, 34, Tone::QUIET, GameText::ARENA_OLD_BEST),
        middle<NumLabel>({60, 300, 300, 120}, 96, 0xb9cdda)
            .as(NAMED(lblOldBestRank))
            .set(&Label::setOutline, Tone::DARK, 4),
        part<C2DImage>(ui("arena/up.png")).at(500, 252).sized(100, 100),
        middle<NumLabel>({450, 356, 200, 70}, 64, 0x8dea45)
            .as(NAMED(lblRankChange))
            .set(&Label::setOutline, 0x0b2a05, 4),
        part<C2DImage>(ui("result/star_rays.png"))
            .as(NAMED(imgRays))
            .set(&Node::setPivot, Point{220, 220})
            .at(890, 362)
            .sized(440, 440)
            .set(&Node::setAlpha, 0.75),
        middle<TextLabel>({740, 240, 300, 46}, 34, FontDefine::FONT_COLOR_WHITE, GameText::ARENA_NOW),
        middle<NumLabel>({740, 286, 300, 150}, 140, 0xffd75a)
            .as(NAMED(lblNowRank))
            .set(&Label::setFadingColour, 0xffe88a, 0xffb52e)
            .set(&Label::setOutline, 0x4a2002, 6),
        part<C2DImage>(ui("public/inset.png")).at(60, 456).sized(980, 116),
        part<Row>(40.0)
            .anchored({.top = 466, .centreX = 0})
            .high(96)
            .with({
                part<TextLabel>(GameText::ARENA_REWARD)
                    .set(&Label::setFontSize, 40)
                    .set(&Label::setColour, 0xc0f2ff),
                part<PriceFrame>().as(NAMED(frmPrice)),
            }),
        part<C2DButton>(Btn_2_3, GameText::UI_TEXT_84).as(NAMED(btnConfirm)).at(339, 606),
    });
    // frmPrice is filled in by the parts above, so its picture and its label can be resized only
    // after build().
    frmPrice->imgCoinType->setSize(92, 92);
    frmPrice->lblPrice->setFontSize(60);
}

ChallengeBestRankView::ChallengeBestRankView(const NotifyGetChallengeBestRank& news) : CModalWindow(false) {
    showInMiddle(m_frame);
    m_frame->lblOldBestRank->setText(std::to_string(news.m_nOldRank));
    m_frame->lblNowRank->setText(std::to_string(news.m_nNewRank));
    land(m_frame->imgStar, 1.8);
    land(m_frame->lblNowRank, 1.6, 0.3);
    turnSlowly(m_frame->imgRays);
    // Rank 1 is the best, so a rise is the old rank less the new one: from 40 to 25 shows 15.
    m_frame->lblRankChange->setText(std::to_string(i64{news.m_nOldRank} - i64{news.m_nNewRank}));
    m_frame->frmPrice->imgCoinType->setSource(CurrencyTool::getCoinTypeImagePath(COIN_TYPE::COIN_CASH));
    m_frame->frmPrice->lblPrice->setText(std::to_string(news.m_nCash));
    // Nothing is claimed from the server here; the button only plays the flight and closes. The
    // flight starts from frmPrice and is therefore begun while the window is still open. Leaving
    // by back() goes without it.
    keep(m_frame->btnConfirm->on(EventType::TAP, [this] {
        flyToTopBar({m_frame->frmPrice});
        closeSelf();
    }));
}

}  // namespace kv
