/*
 * Ties the buildings in `MainFrame` to what they open, by way of one table that the constructor
 * walks through. Each row gives a building its glow and its tap. The red dots are set once at the
 * start and again when the home answers or the character's limits change. `release` ends all these
 * subscriptions.
 */
#include "shell/home/MainButtonProxy.h"

#include "core/CWindowManager.h"
#include "core/GameDefine.h"
#include "core/GameModel.h"
#include "core/ResPath.h"
#include "core/Send.h"
#include "net/NetMsg.h"
#include "player/CharModel.h"
#include "player/CharTool.h"
#include "protocol/ExpeditionMessages.h"
#include "shell/GameTool.h"
#include "shell/SoundTool.h"
#include "shell/home/HomeNeeds.h"
#include "theme/PressAnswer.h"

namespace kv {

namespace {

constexpr Glow BUTTON_GLOW{{0xff9600, 0.9}, 32, 32, 2};

/// The view of the town at rest, from its left edge.
constexpr double TOWN_OFFSET = 180;

// One row of the table. `button` is a pointer to a member, so the table can be constant and is
// joined with a real frame in the constructor.
struct Building {
    std::shared_ptr<TownBuilding> MainFrame::*button;
    void (*open)();
    /// What opens later, or not at all, makes its sound then.
    bool sounds;
};

const Building BUILDINGS[] = {
    {&MainFrame::btnPublicShop, [] { CWindowManager::getInstance().openWindow(WindowId::UI_SHOP_ENTRANCE); },
     true},
    {&MainFrame::btnEmail, [] { CWindowManager::getInstance().openWindow(WindowId::UI_MAIL); }, true},
    {&MainFrame::btnMine, [] { Send::sendMessage(MsgType::CHANGE_GAME_STATE, GameState::EARTH_MINE); }, true},
    {&MainFrame::btnChallenge, [] { Send::sendMessage(MsgType::OPEN_CHALLENGE_VIEW); }, true},
    {&MainFrame::btnRank, [] { Send::sendMessage(MsgType::OPEN_RANK_VIEW); }, true},
    {&MainFrame::btnPve,
     [] {
         // The remembered map is reset before the campaign opens, so that `openPve` already finds
         // 0.
         GameModel::getInstance().lastLocateMapId = 0;
         GameTool::openPve();
     },
     true},
    {&MainFrame::btnPvp, [] { GameTool::openPvp(); }, false},
    {&MainFrame::btnChest, [] { Send::sendMessage(MsgType::OPEN_CHEST_VIEW); }, true},
    {&MainFrame::btnExpedition, [] { Send::sendMessage(MsgType::OPEN_EXPEDITION_VIEW); }, false},
};

// Below the level for the ranking there is no dot, whatever the two checks say. From that level
// on, one of them is enough.
bool canFavourSomebody() {
    return CharModel::getInstance().level >= BuildOpenDefine::CHAR_LEVEL_RANK &&
           (CharTool::checkCanWorship() || CharTool::checkCanHelp());
}

}  // namespace

MainButtonProxy::MainButtonProxy(std::shared_ptr<MainFrame> frmMain) : m_frmMain(std::move(frmMain)) {
    m_frmMain->setScrollPosition({TOWN_OFFSET, 0});
    showTips();
    // Mail and chest answer through `HomeNeeds`; the rank's dot depends on the character, hence
    // the second subscription below.
    m_subscriptions += homeNeeds().changed.listen([this] { showTips(); });
    m_subscriptions +=
        CharModel::getInstance().getMessage(CharEvent::LIMIT_INFO_UPDATE, [this] { showTips(); });
    for (const Building& building : BUILDINGS) {
        const auto& button = m_frmMain.get()->*building.button;
        answerPress(*button, {BUTTON_GLOW});
        // The row is captured by reference. That holds because `BUILDINGS` lives as long as the
        // program; a local table would be gone by the time of the tap.
        m_subscriptions += button->on(EventType::TAP, [&building] {
            building.open();
            if (building.sounds) SoundTool::playUISoundEffect(ResPath::MP3_OPEN_BUILDING);
        });
    }
    NetMsg::send(ReqExpeditionInfo());
}

void MainButtonProxy::showTips() {
    m_frmMain->imgTipEmail->setVisible(homeNeeds().hasUnreadMail());
    m_frmMain->imgTipChest->setVisible(homeNeeds().isChestCanFreeOpenNow());
    m_frmMain->imgTipRank->setVisible(canFavourSomebody());
}

}  // namespace kv
