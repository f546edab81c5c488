/*
 * Keeps the chat's lines in memory and tells listeners when they change. appendChat numbers and
 * stamps a line, puts a copy into the list of all lines and one into its channel's list, announces
 * it, and then cuts both lists to their limit. The lists are cut and cleared independently, so a
 * line may be gone from one and still be in another.
 */
#include "social/chat/ChatModel.h"

#include <algorithm>
#include <fmt/format.h>

#include "core/CLog.h"
#include "core/ServerTimeManager.h"
#include "player/CharModel.h"
#include "protocol/ChatMessages.h"

namespace kv {

namespace {

constexpr const char* CHAT_MODEL = "ChatModel";

/// True when the oldest line had to go.
bool trim(std::vector<ChatStruct>& lines) {
    // Dropping one line is enough, because appendChat adds one to a list at a time: the 31st
    // pushes out the first.
    if (lines.size() <= ChatModel::MAX_CHAT_NUM) return false;
    lines.erase(lines.begin());
    return true;
}

}  // namespace

ChatModel& ChatModel::getInstance() {
    static ChatModel model;
    return model;
}

// Null means that the channel has no list of its own, so callers have to check.
std::vector<ChatStruct>* ChatModel::listOf(i32 channel) {
    switch (channel) {
        case CHAT_CHANNEL::CHANNEL_PRIVATE: return &m_private;
        case CHAT_CHANNEL::CHANNEL_ROOM: return &m_room;
        case CHAT_CHANNEL::CHANNEL_NORMAL: return &m_world;
        default: return nullptr;
    }
}

void ChatModel::appendChat(ChatStruct line) {
    line.nId = ++m_count;
    line.receiveUtcTime = ServerTimeManager::getInstance().serverUtcSecond();
    m_all.push_back(line);
    std::vector<ChatStruct>* own = listOf(line.channel);
    if (own) own->push_back(line);
    // The player's own private lines neither count as unread nor become the one to answer.
    if (own == &m_private && line.charOid != CharModel::getInstance().charOid) {
        setPrivateChatNum(m_privateChatNum + 1);
        m_lastPrivateChat = line;
    }
    // Sent before the cut, so a listener that reads a list right now may find 31 lines in it.
    dispatchMsg(ChatEvent::CHAT_ADD, line);
    // Cut in a statement of its own, since || would skip it whenever m_all had lost a line. One
    // CHAT_REFRESH serves both.
    const bool isOwnTrimmed = own && trim(*own);
    if (trim(m_all) || isOwnTrimmed) dispatchMsg(ChatEvent::CHAT_REFRESH);
}

void ChatModel::appendSystemChat(const std::string& text) {
    appendChat({.channel = CHAT_CHANNEL::CHANNEL_UNSPECIFIC, .content = text});
}

const std::vector<ChatStruct>& ChatModel::getChanelChat(i32 channel) const {
    const auto* own = const_cast<ChatModel*>(this)->listOf(channel);
    if (!own) CLog::log(fmt::format("未处理的获取频道类型：{}", channel), CHAT_MODEL);
    return own ? *own : m_all;
}

// m_all takes the lines of every channel and so fills first. A room line that 30 later lines have
// pushed out of it may still be found in m_room.
std::optional<ChatStruct> ChatModel::getChatStruct(u32 id) const {
    for (const auto* lines : {&m_all, &m_world, &m_room, &m_private})
        if (const auto line = std::ranges::find(*lines, id, &ChatStruct::nId); line != lines->end())
            return *line;
    return std::nullopt;
}

void ChatModel::clearChannel(i32 channel) {
    switch (channel) {
        case CHAT_CHANNEL::CHANNEL_PRIVATE:
            m_private.clear();
            setPrivateChatNum(0);
            break;
        case CHAT_CHANNEL::CHANNEL_ROOM: m_room.clear(); break;
        case CHAT_CHANNEL::CHANNEL_WORLD: m_world.clear(); break;
        case CHAT_CHANNEL::CHANNEL_UNSPECIFIC: m_all.clear(); break;
        // Returns before CHAT_CLEAR, as nothing was emptied.
        default: return CLog::log(fmt::format("未处理的清除频道的类型：{}", channel), CHAT_MODEL);
    }
    dispatchMsg(ChatEvent::CHAT_CLEAR);
}

void ChatModel::reset() {
    for (auto* lines : {&m_all, &m_world, &m_room, &m_private})
        lines->clear();
    // Set directly, because setPrivateChatNum would send a message. m_count runs on, so numbers
    // aren't used again for the next character.
    m_privateChatNum = 0;
    m_lastPrivateChat.reset();
}

void ChatModel::setPrivateChatNum(i32 count) {
    if (std::exchange(m_privateChatNum, count) != count) dispatchMsg(ChatEvent::PRIVATE_CHAT_NUM_CHANGE);
}

}  // namespace kv
