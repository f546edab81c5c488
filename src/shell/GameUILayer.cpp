/*
 * Ties windows to the events that open them, and keeps hidden whatever a full-screen window
 * covers. The constructor listens to the models and to settlement notices, and registerWindows
 * hands this layer to CWindowManager under each window id. Adding or removing a child runs
 * checkVisual, whose result also reaches the screen beneath as a message. The ids are kept so that
 * release can take them back.
 */
#include "shell/GameUILayer.h"

#include "core/GUITools.h"
#include "core/Send.h"
#include "platform/motion/Clock.h"
#include "player/CharModel.h"
#include "player/CharTool.h"
#include "player/TankInstanceModel.h"
#include "shell/ShellNeeds.h"

namespace kv {

GameUILayer::GameUILayer() {
    setTouch(Touch::CHILDREN);
    keep(on(EventType::CHILD_ADDED, [this] { checkVisual(); }));
    keep(on(EventType::CHILD_REMOVED, [this] { checkVisual(); }));

    const auto openFor = [](const WindowOf<std::string>& id) {
        return [id](const std::string& uuid) { CWindowManager::getInstance().openWindow(id, uuid); };
    };
    TankInstanceModel& tanks = TankInstanceModel::getInstance();
    keep(CharModel::getInstance().getMessage(CharEvent::LEVEL_UP, [this] { onLevelUp(); }));
    keep(tanks.getMessage(TankInstanceEvent::STAR_UPDATE, openFor(WindowId::TANK_ADD_STAR_SUCCESS)));
    keep(tanks.getMessage(TankInstanceEvent::GRADE_UPDATE, openFor(WindowId::TANK_UPGRADE_SUCCESS)));
    keep(tanks.getMessage(TankInstanceEvent::SKILL_UPDATE, [this] {
        constexpr i64 UNTIL_ALL_HAVE_COME = 1000;
        m_skillUpdate = clock().after(UNTIL_ALL_HAVE_COME, [] { CharTool::checkIsNeedShowMilExpMovie(); });
    }));
    keep(Send::getMessage(MsgType::SHOW_SETTLE_ITEM_TIP,
                          [this](const NotifySettleAward& award) { showSettleAward(award); }));
}

void GameUILayer::registerWindows(const std::vector<GameWindow>& windows) {
    for (const GameWindow& window : windows) {
        // shared_from_this needs a shared_ptr that already owns this layer, so this can't be done
        // in the constructor.
        CWindowManager::getInstance().registerWindow(window.id, window.type, shared_from_this(),
                                                     window.hidesBackground);
        m_ids.push_back(window.id);
    }
}

void GameUILayer::release() {
    // A skill check may still be waiting out its second.
    m_skillUpdate.end();
    CWindowManager::getInstance().closeAllOpenedWindow();
    // The exchange leaves m_ids empty, so a second release unregisters nothing.
    for (const AnyWindow id : std::exchange(m_ids, {}))
        CWindowManager::getInstance().unRegisterWindow(id);
    Node::release();
}

void GameUILayer::checkVisual() {
    bool isHidden = false;
    // Goes from the topmost child down. With A, B, C from bottom to top and B filling the screen,
    // C and B stay visible, while A and the game's screen are hidden.
    for (auto child = children().rbegin(); child != children().rend(); ++child) {
        (*child)->setVisible(!isHidden);
        isHidden |= CWindowManager::getInstance().needHidBackground((*child)->className());
    }
    Send::sendMessage(MsgType::SET_CUR_GAME_STATE_VISIBLE, !isHidden);
}

void GameUILayer::onLevelUp() {
    if (GameViewData::getGameState() == GameState::BATTLE)
        CharModel::getInstance().isLevelUpInBattle = true;  // the result screen opens the window
    else
        CWindowManager::getInstance().openWindow(WindowId::CHAR_LEVEL_UP);
}

void GameUILayer::showSettleAward(const NotifySettleAward& award) {
    if (!shellNeeds().makeSettleAwardView) return;
    const auto window = shellNeeds().makeSettleAwardView(award);
    // The window keeps this listener itself, so a shared_ptr in it would keep the window alive for
    // ever.
    window->keep(window->windowClose.listen(
        [window = std::weak_ptr(window)] { GUITools::releaseChild(window.lock()); }));
    add(window);
}

}  // namespace kv
