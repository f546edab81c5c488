#pragma once

#include "platform/display/Layout.h"
#include "platform/display/Node.h"

namespace kv {

/// A screen of the lobby: what the layout shows, and the chat at its lower left corner.
class LobbyScreen : public Node {
public:
    void release() override;

protected:
    /// The channel is a CHAT_CHANNEL.
    LobbyScreen(std::shared_ptr<Layout> frame, i32 chatChannel);

private:
    std::shared_ptr<Layout> m_content;
    std::shared_ptr<Node> m_chat;
};

}  // namespace kv
