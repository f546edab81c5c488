#include "app/Korvenhale.h"

#include "app/GameScreens.h"
#include "core/GUITools.h"
#include "core/GlobalData.h"
#include "core/OpenedWindowManager.h"
#include "platform/base/Whole.h"
#include "platform/display/Stage.h"
#include "platform/io/Device.h"
#include "shell/home/MainMenuFrame.h"
#include "theme/MessageBoxFrame.h"

namespace kv {

Korvenhale::Korvenhale() {
    keep(on(EventType::ADDED_TO_STAGE, [this](Event&) { start(); }));
}

void Korvenhale::start() {
    Define::setStageSize(whole<i32>(stage()->width()), whole<i32>(stage()->height()));
    setPictureFolders({device().facts.packageFolder});
    dressMessageBoxes();
    fillTopBarMenu();
    stage()->setDefaultFocus(weak_from_this());
    OpenedWindowManager::getInstance().listenTo(*this);

    m_gameView = std::make_shared<GameView>(gameScreens(), gameWindows());
    addAt(m_gameView, 0);
}

void Korvenhale::release() {
    OpenedWindowManager::getInstance().release();
    GUITools::releaseChild(std::exchange(m_gameView, nullptr));
    Node::release();
}

}  // namespace kv
