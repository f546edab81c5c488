#pragma once

#include <string>

#include "net/CNetConnection.h"
#include "protocol/ChatMessages.h"

namespace kv {

/// The link to the chat server, which stands beside the game's own while the player is in the world, and
/// comes back by itself when it is lost. It brings what the makers of the game have to say to everybody, and
/// the game masters' lines for the debug console.
class ChatServerProxy {
public:
    ChatServerProxy();
    /// The session is the one that the login server has given the player.
    void connect(const std::string& host, i32 port, u32 sessionKey);

private:
    static void onLine(const ChatContents& line);
    static void onError(const ChatErrorInfo& error);
    static void onBulletin(const SystemBulletinNotify& bulletin);

    CNetConnection m_link{CNetConnection::CHAT_SERVER};
    Subscriptions m_handlers;
};

}  // namespace kv
