#pragma once

#include <string>

#include "net/CNetConnection.h"
#include "protocol/ChatMessages.h"

namespace kv {

/// The link to the chat server, which stands beside the game's own while the player is in the world, and
/// comes back by itself when it is lost. It takes the lines of the players into the chat, and what the makers
/// of the game have to say to everybody to wherever they want it.
class ChatServerProxy {
public:
    ChatServerProxy();
    ~ChatServerProxy() { m_current = nullptr; }
    /// The session is the one that the login server has given the player.
    void connect(const std::string& host, i32 port, u32 sessionKey);

    /// Through the link that there is at present. Whether it went out.
    static bool send(const Packet& packet) { return m_current && m_current->m_link.send(packet); }

private:
    static void onLine(const ChatContents& line);
    static void onError(const ChatErrorInfo& error);
    static void onBulletin(const SystemBulletinNotify& bulletin);

    CNetConnection m_link{CNetConnection::CHAT_SERVER};
    Subscriptions m_handlers;
    static inline ChatServerProxy* m_current = nullptr;
};

}  // namespace kv
