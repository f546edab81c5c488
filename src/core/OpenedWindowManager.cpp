/*
 * Sends the Enter key to the latest open window, or to the screen when none is open, and turns
 * Back into messages on the bus. Windows are held weakly, so the entry of a destroyed one stays
 * until the next add or remove and is skipped whenever the list is read.
 */
#include "core/OpenedWindowManager.h"

#include "core/GameText.h"
#include "core/Send.h"
#include "platform/io/Device.h"

namespace kv {

OpenedWindowManager& OpenedWindowManager::getInstance() {
    static OpenedWindowManager manager;
    return manager;
}

void OpenedWindowManager::listenTo(Node& rootView) {
    m_keys = rootView.on(EventType::KEY_DOWN, [this](Event& event) { onKey(event); });
}

void OpenedWindowManager::answer() const {
    const auto open = openWindows();
    // The screen is asked only when the list is empty. A latest window that is no IEnter gives
    // null here, and then nobody answers.
    const auto asked = open.empty() ? m_screen.lock() : std::dynamic_pointer_cast<IEnter>(open.back());
    if (asked) asked->enter();
}

void OpenedWindowManager::onKey(Event& event) {
    if (event.key == Key::ENTER) return answer();
    const bool isBack =
        event.key == Key::BACK || (event.key == Key::KEYPAD_STAR && device().facts.isDevelopment);
    if (!isBack) return;
    event.preventDefault();
    Send::sendMessage(MsgType::COMMOM_KEYDOWN_BACK);
    // In battle only the first message goes out.
    if (GameViewData::getGameState() != GameState::BATTLE)
        Send::sendMessage(MsgType::GAME_EXIT_COMFIRM, GameText::SYS_8);
}

void OpenedWindowManager::addOpenWindow(const std::shared_ptr<IBack>& window) {
    // Taken out first, so a window that is added again moves to the end and counts as the latest.
    removeOpenWindow(window);
    if (window) m_windows.push_back(window);
}

void OpenedWindowManager::removeOpenWindow(const std::shared_ptr<IBack>& window) {
    std::erase_if(m_windows, [&](const auto& one) { return one.expired() || one.lock() == window; });
}

std::vector<std::shared_ptr<IBack>> OpenedWindowManager::openWindows() const {
    std::vector<std::shared_ptr<IBack>> open;
    for (const auto& one : m_windows)
        if (auto window = one.lock()) open.push_back(std::move(window));
    return open;
}

}  // namespace kv
