/*
 * Builds a full-size screen from a given layout and an optional chat bar, and hands both to
 * releaseChild at the end.
 */
#include "rooms/LobbyScreen.h"

#include "core/GUITools.h"
#include "core/GameDefine.h"
#include "shell/ShellNeeds.h"

namespace kv {

LobbyScreen::LobbyScreen(std::shared_ptr<Layout> frame, i32 chatChannel)
    : m_content(std::move(frame)), m_chat(shellNeeds().makeChatBar(chatChannel)) {
    setTouch(Touch::CHILDREN);
    GUITools::windowScale(*this);
    setSize(GameDefine::GAME_WIDTH, GameDefine::GAME_HEIGHT);
    add(m_content);
    // Without a chat bar the screen consists of the layout alone.
    if (!m_chat) return;
    constexpr Point CHAT{60, 276};
    m_chat->setPosition(CHAT.x, CHAT.y);
    add(m_chat);
}

void LobbyScreen::release() {
    Node::release();
    // The exchange empties the member first, so a second release finds null here.
    GUITools::releaseChild(std::exchange(m_chat, nullptr));
    GUITools::releaseChild(std::exchange(m_content, nullptr));
}

}  // namespace kv
