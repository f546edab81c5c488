/*
 * Builds the hall with one board for each row of ENTRANCES and leads a tap on a board either to
 * the difficulty window or to a tip about when the chapter opens. The constructor first fills the
 * boards and connects their taps, then lifts them out of view for their drop and sets the cart
 * rolling. Whether an entrance is open is worked out from the character's level and the server's
 * time at each question, and nothing stores the answer. The view holds one tip at most, and
 * release takes it down together with the windows behind the boards.
 */
#include "campaign/instances/EarthMineView.h"

#include "campaign/instances/ActInstanceTool.h"
#include "core/CWindowManager.h"
#include "core/GUITools.h"
#include "core/GameDefine.h"
#include "core/GameText.h"
#include "core/Send.h"
#include "core/ServerTimeManager.h"
#include "platform/motion/Ambience.h"
#include "platform/motion/Motion.h"
#include "platform/motion/SmallMotions.h"
#include "player/CharModel.h"
#include "protocol/BattleCodes.h"
#include "protocol/ProgressCodes.h"
#include "theme/Lights.h"
#include "theme/PressAnswer.h"
#include "theme/TextLine.h"
#include "theme/TopBand.h"

namespace kv {

namespace {

constexpr Size BOARD{363, 567};
// The four boards fill the width evenly: the last one ends at 144 + 3 * 423 + 363 = 1776, which
// leaves 144 on the right as well.
constexpr f64 FIRST_BOARD = 144, BOARD_PITCH = 423, BOARD_TOP = 206;

}  // namespace

struct EarthMineView::Entrance {
    // A pointer, so that the words are read when a board is set up and not already when the static
    // table is filled.
    const std::string* name;
    ActInstanceStruct chapter;
    // The lowest level of the character that may enter.
    u32 level;
    const char* picture;

    bool isOpen() const {
        return CharModel::getInstance().level >= level &&
               ActInstanceTool::isChapterOpen(chapter.cityType, chapter.chapter,
                                              ServerTimeManager::getInstance().serverUtcSecond());
    }
};

// The order is that of the boards from left to right, since initEntrance uses one index for both.
// There must not be more rows than frmStages has places.
const EarthMineView::Entrance EarthMineView::ENTRANCES[4] = {
    {&GameText::UI_TEXT_64,
     {CITY_TYPE::CITY_TREASURE, 1, COMMON_CONSTS_TYPE::CITY_TREASURE_COUNT},
     BuildOpenDefine::CHAR_LEVEL_LOST_TREASURE,
     "mine/1.png"},
    {&GameText::UI_TEXT_68,
     {CITY_TYPE::CITY_TREASURE, 2, COMMON_CONSTS_TYPE::CITY_TREASURE_COUNT},
     BuildOpenDefine::CHAR_LEVEL_LOST_TREASURE,
     "mine/2.png"},
    {&GameText::UI_TEXT_62,
     {CITY_TYPE::CITY_TRIALS, 1, COMMON_CONSTS_TYPE::CITY_TRIALS_COUNT},
     BuildOpenDefine::CHAR_LEVEL_HERO,
     "mine/3.png"},
    {&GameText::UI_TEXT_63,
     {CITY_TYPE::CITY_TRIALS, 2, COMMON_CONSTS_TYPE::CITY_TRIALS_COUNT},
     BuildOpenDefine::CHAR_LEVEL_HERO,
     "mine/4.png"},
};

EarthMineRender::EarthMineRender() : Layout(BOARD.width, BOARD.height) {
    setTouch(Touch::SELF);
    build({
        part<C2DImage>().as(NAMED(imgEnemy)).filling(),
        textLine({24, 464, 315, 74}, 48, 0xffffff)
            .as(NAMED(lblName))
            .set(&Label::setAlign, TextAlign::CENTRE)
            .set(&Label::setFadingColour, 0xffffff, 0xffe6bd)
            .set(&Label::setOutline, 0x06111b, 3.5),
    });
}

EarthMineFrame::EarthMineFrame() : Layout(1920, 1080) {
    constexpr Point HALL{-320, -180};  // it goes on beside the design area
    constexpr f64 FAR = 10'000;        // and darkness beyond it
    const auto boards = std::make_shared<Node>();
    for (std::size_t i = 0; i < frmStages.size(); ++i) {
        boards->add(frmStages[i] = std::make_shared<EarthMineRender>());
        frmStages[i]->setName("frmStage" + std::to_string(i + 1));
        // The pivot is the middle of the upper edge, so the board swings from the beam and not
        // around its own centre. The position means the pivot, hence half a width is added: the
        // first board has x 325.5.
        frmStages[i]->setPivot({BOARD.width / 2, 0});
        frmStages[i]->setPosition(FIRST_BOARD + BOARD_PITCH * f64(i) + BOARD.width / 2, BOARD_TOP);
    }
    // The order is the depth: the cart comes after the hall and before crystals and boards, so it
    // passes behind them. The lamps are children of the picture, so HALL is taken off their
    // places: 538 becomes 858.
    build({
        part<Box>(0x2c2140).anchored({.left = -FAR, .right = -FAR, .top = -FAR, .bottom = -FAR}),
        part<C2DImage>(ui("mine/hall.jpg"))
            .at(HALL.x, HALL.y)
            .with({
                lampLight({538 - HALL.x, 261 - HALL.y}, 260, 1.1),
                lampLight({961 - HALL.x, 261 - HALL.y}, 260, 1.4),
                lampLight({1383 - HALL.x, 261 - HALL.y}, 260, 1.2),
            }),
        part<C2DImage>(ui("mine/cart.png"))
            .as(NAMED(imgCart))
            .at(821, 778)
            .sized(279, 213)
            .touch(Touch::NONE),
        // Nearer than the rails
        part<C2DImage>(ui("mine/crystals_left.png")).at(-125, 600).touch(Touch::NONE),
        part<C2DImage>(ui("mine/crystals_right.png")).at(1455, 600).touch(Touch::NONE),
        boards,
        windowEdges({
            longTopBar("Return").as(NAMED(frmMenu)),
            part<C2DButton>(ButtonSkin_back).as(NAMED(btnBack)).at(2, 0),
        }),
    });
}

EarthMineView::EarthMineView() {
    GUITools::windowScale(*this);
    add(m_frame);
    for (std::size_t i = 0; i < std::size(ENTRANCES); ++i)
        initEntrance(i);
    keep(m_frame->btnBack->on(EventType::TAP,
                              [] { Send::sendMessage(MsgType::CHANGE_GAME_STATE, GameState::MAIN); }));
    hangBoards();
    rollCart();
}

void EarthMineView::release() {
    // The member is emptied before the tip is released, so it never points to a tip that is
    // already gone.
    GUITools::releaseChild(std::exchange(m_viewOpenTip, nullptr));
    m_top.release();
    Node::release();
    // These windows are held by CWindowManager and not added to this node, so they have to be
    // closed by name.
    for (const AnyWindow window :
         {AnyWindow(WindowId::ACT_INSTANCE_SELECT_TANK), AnyWindow(WindowId::ACT_INSTANCE_DIFFICULT)})
        CWindowManager::getInstance().closeWindow(window);
}

void EarthMineView::initEntrance(std::size_t place) {
    const Entrance& entrance = ENTRANCES[place];
    EarthMineRender& board = *m_frame->frmStages[place];
    board.imgEnemy->setSource(ui(entrance.picture));
    board.lblName->setText(*entrance.name);
    // The grey is set once, while the tap asks again. A board can therefore look closed and still
    // open after the day has changed.
    if (!entrance.isOpen()) board.setFilters({GUITools::getGpuGrayFilter()});
    answerPress(board);
    // The reference may outlive this call because it points into the static ENTRANCES.
    keep(board.on(EventType::TAP, [this, &entrance, place] {
        if (!entrance.isOpen()) shake(m_frame->frmStages[place]);
        onEntranceClick(entrance);
    }));
}

/// The day may have changed since the boards were hung up.
void EarthMineView::onEntranceClick(const Entrance& entrance) {
    if (!entrance.isOpen()) return openMineInfoTip(entrance);
    CWindowManager::getInstance().openWindow(WindowId::ACT_INSTANCE_DIFFICULT, entrance.chapter);
}

void EarthMineView::openMineInfoTip(const Entrance& entrance) {
    // Further taps on closed boards leave the first tip standing until it is closed.
    if (m_viewOpenTip) return;
    m_viewOpenTip = std::make_shared<MineOpenTipView>(entrance.chapter, *entrance.name, entrance.level);
    // The exchange hands over the last reference kept here, which holds the tip until releaseChild
    // is done, and leaves the member null so that the next tap can open a new one.
    m_tipClosing = m_viewOpenTip->windowClose.listen(
        [this] { GUITools::releaseChild(std::exchange(m_viewOpenTip, nullptr)); });
    add(m_viewOpenTip);
}

/// They drop on their chains one after the other, and swing out.
void EarthMineView::hangBoards() {
    constexpr f64 ABOVE = 700, SECONDS = 0.3, PITCH = 0.07, SWING = 2;
    const auto hang = [=](const std::shared_ptr<Node>& board, f64 later) {
        // Happens at once and not after the wait, or the later boards would be seen in their
        // places before they drop. The last one starts after 0.21 seconds and is at rest after
        // 1.03.
        board->setY(BOARD_TOP - ABOVE);
        return inOrder({wait(later), moveToY(board, BOARD_TOP, SECONDS), turnTo(board, SWING, 0.12),
                        turnTo(board, -SWING / 2, 0.2), turnTo(board, 0, 0.2)});
    };
    const auto& boards = m_frame->frmStages;
    m_hanging = play(together({hang(boards[0], 0), hang(boards[1], PITCH), hang(boards[2], 2 * PITCH),
                               hang(boards[3], 3 * PITCH)}));
}

void EarthMineView::rollCart() {
    constexpr f64 ROUND = 24, LEFT = -700, RIGHT = 2400;
    const auto& cart = m_frame->imgCart;
    // One speed for both parts of the round: from 821 to -700 takes about 11.8 seconds, from 2400
    // back to 821 about 12.2, together ROUND. The jump between them happens outside the picture,
    // and the round ends where it began, so the repeat is not seen.
    const f64 start = cart->x(), speed = (RIGHT - LEFT) / ROUND;
    m_rolling = play(repeat(inOrder({moveToX(cart, LEFT, {(start - LEFT) / speed, Ease::LINEAR}),
                                     call([cart] { cart->setX(RIGHT); }),
                                     moveToX(cart, start, {(RIGHT - start) / speed, Ease::LINEAR})})),
                     {}, ambience());
}

}  // namespace kv
