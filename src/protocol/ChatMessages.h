#pragma once

#include <string>

#include "net/NetMessage.h"
#include "protocol/MessageType.h"

// All of this travels on the chat link.

namespace kv {

/// Where a line is said. A line has one channel; only settings combine them.
namespace CHAT_CHANNEL {
inline constexpr i32 CHANNEL_UNSPECIFIC = 0;  // lines that the client adds itself
inline constexpr i32 CHANNEL_PRIVATE = 1 << 0;
inline constexpr i32 CHANNEL_NORMAL = 1 << 1;  // the world chat
inline constexpr i32 CHANNEL_TEAM = 1 << 2;
inline constexpr i32 CHANNEL_ROOM = 1 << 3;
inline constexpr i32 CHANNEL_ROOM_CAMP = 1 << 4;
inline constexpr i32 CHANNEL_SCENE = 1 << 5;  // a battle
inline constexpr i32 CHANNEL_SCENE_CAMP = 1 << 6;
inline constexpr i32 CHANNEL_WORLD = 1 << 7;
inline constexpr i32 CHANNEL_BUGLE = 1 << 8;
inline constexpr i32 CHANNEL_GM = 1 << 9;  // for the debug console
inline constexpr i32 CHANNEL_GUILD = 1 << 10;
inline constexpr i32 CHANNEL_MASK = 2047;
}  // namespace CHAT_CHANNEL

namespace ENUM_CHAT_ERROR {
inline constexpr i32 ECE_UNSPECFIC = 0;
inline constexpr i32 ECE_AUTH_OK = 1;
inline constexpr i32 ECE_AUTH_INVALID_KEY = 2;
inline constexpr i32 ECE_AUTH_NO_PLAYER = 3;
inline constexpr i32 ECE_PRIVATE_NO_PLAYER = 4;
inline constexpr i32 ECE_BEEN_BLOCKED = 5;
inline constexpr i32 ECE_NORMAL_CHANNEL_LIMIT = 6;
inline constexpr i32 ECE_BAN_CHAT = 7;
}  // namespace ENUM_CHAT_ERROR

/// One line of the chat.
struct ChatContents {
    i32 channel{};
    u8 senderVipLvl{}, receiverVipLvl{};
    std::string sender, senderUuid;
    UINT64 senderGid;  // the low half is the character id
    u32 receiverOid{};
    std::string receiver, receiverUuid;
    std::string content;  // "<" travels as "&lt;"

    void fields(auto& wire) {
        wire(channel, senderVipLvl, receiverVipLvl, sender, senderUuid, senderGid, receiverOid, receiver,
             receiverUuid, content);
    }
};

/// A line, to the server and from it.
struct ChatMessage : NetMessage<MSG_CHAT_MESSAGE> {
    ChatContents m_contents;

    void fields(auto& wire) { wire(m_contents); }
};

/// What the chat server has to say about the login or the last line.
struct ChatErrorInfo : NetMessage<MSG_CHAT_ERROR_INFO> {
    i32 m_errNo{};  // ENUM_CHAT_ERROR; 1 is the good news that the login worked
    std::string m_errDesc;

    void fields(auto& wire) { wire(m_errNo, m_errDesc); }
};

/// A text for all players.
struct SystemBulletinNotify : NetMessage<MSG_SYSTEM_BULLETIN_NOTIFY> {
    u32 m_nPos{};  // BULLETIN_POSITION
    std::string m_szColor, m_szContent;

    void fields(auto& wire) { wire(m_nPos, m_szColor, m_szContent); }
};

/// A question to the game masters was answered. Nothing shows it yet.
struct NotifyHaveAnswer : NetMessage<MSG_QUESTION_NOTIFY_HAVE_ANSWER> {
    void fields(auto&) {}
};

}  // namespace kv
