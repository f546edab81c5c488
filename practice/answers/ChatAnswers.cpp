#include "practice/PracticeServer.h"
#include "protocol/ChatMessages.h"

namespace kv {

/// Brings each line to everybody who is on a chat link, also back to who wrote it.
void answerChat(PracticeLink& link, PracticePlayer&) {
    link.send(ChatErrorInfo{.m_errNo = ENUM_CHAT_ERROR::ECE_AUTH_OK});
    link.on<ChatMessage>([&link](const ChatMessage& line) {
        for (const auto& player : link.server().players())
            if (const auto listener = player->chat.lock()) listener->send(line);
    });
}

}  // namespace kv
