#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/ModelBase.h"
#include "platform/base/Types.h"

namespace kv {

/// One line of the chat, as the game keeps it.
struct ChatStruct {
    u32 nId = 0;      // counts all lines of the run, from 1
    i32 channel = 0;  // a CHAT_CHANNEL
    u32 charOid = 0;  // who says it; 0 and no name: the game itself
    std::string charUuid, roleName;
    std::string content;  // markup: "<" of a player stands in it as "&lt;"
    u32 senderVipLvl = 0;
    std::string receiverName, receivererUuid;  // of a private line
    u32 receiverOid = 0, receivererVipLvl = 0;
    u32 receiveUtcTime = 0;
};

struct ChatEvent {
    static constexpr Message<ChatStruct> CHAT_ADD{"chatAdd"};
    static constexpr Message<> CHAT_REFRESH{"chatRefresh"};  // old lines have gone
    static constexpr Message<> CHAT_CLEAR{"chatClear"};
    static constexpr Message<> PRIVATE_CHAT_NUM_CHANGE{"privateChatNumChange"};
};

/// The newest lines of the chat: all of them together, and those of the world, the room and private talks
/// once more by themselves. Whatever the game has to say in the chat is added here, too.
class ChatModel : public ModelBase {
public:
    static constexpr std::size_t MAX_CHAT_NUM = 30;  // lines in each list

    static ChatModel& getInstance();

    /// Its number and time are given here.
    void appendChat(ChatStruct line);
    /// A line of the game itself, which may have colours: it is markup.
    void appendSystemChat(const std::string& text);

    // Oldest first.
    const std::vector<ChatStruct>& getAllChat() const { return m_all; }
    /// All lines for a channel without a list of its own.
    const std::vector<ChatStruct>& getChanelChat(i32 channel) const;
    std::optional<ChatStruct> getChatStruct(u32 id) const;
    /// CHANNEL_WORLD empties the list of the world, CHANNEL_UNSPECIFIC that of all lines.
    void clearChannel(i32 channel);
    /// For another character: nothing is left, and nobody is told.
    void reset();

    /// Private lines of others since their list was last emptied.
    i32 privateChatNum() const { return m_privateChatNum; }
    void setPrivateChatNum(i32 count);
    /// The newest one of them: whom "/r" answers.
    const std::optional<ChatStruct>& lastPrivateChat() const { return m_lastPrivateChat; }

private:
    ChatModel() = default;
    std::vector<ChatStruct>* listOf(i32 channel);

    u32 m_count = 0;
    std::vector<ChatStruct> m_all, m_world, m_room, m_private;
    i32 m_privateChatNum = 0;
    std::optional<ChatStruct> m_lastPrivateChat;
};

}  // namespace kv
