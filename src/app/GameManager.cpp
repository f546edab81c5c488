#include "app/GameManager.h"

#include "core/OpenedWindowManager.h"

namespace kv {

GameManager::GameManager(Node& rootView) : m_keyboard(rootView) {
    OpenedWindowManager::getInstance().listenTo(rootView);
}

GameManager::~GameManager() {
    OpenedWindowManager::getInstance().release();
}

}  // namespace kv
