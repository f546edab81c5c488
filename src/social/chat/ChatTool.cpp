/*
 * Turns chat lines into the markup a player reads, and typed text into packets for the chat
 * server. One table gives the known channels their names and colours; the getters look there and
 * fall back to a default for a channel it lacks. Typed text first becomes a ChatInputTextStruct,
 * whose fields match the parameters of sendChat. Nothing is stored here: the last private line
 * comes from ChatModel and the sender from CharModel.
 */
#include "social/chat/ChatTool.h"

#include <algorithm>
#include <fmt/format.h>

#include "core/CLog.h"
#include "core/CStringUtility.h"
#include "core/GameText.h"
#include "core/Send.h"
#include "core/Tip.h"
#include "player/CharModel.h"
#include "protocol/ChatMessages.h"
#include "social/chat/ChatServerProxy.h"

namespace kv {

namespace {

using namespace CHAT_CHANNEL;

struct Channel {
    i32 channel;
    // Points at the GameText string and copies nothing, so a lookup gives what that string holds
    // at the time of the call.
    const std::string* name;
    Colour colour;
};

const Channel* findChannel(i32 channel) {
    static const std::string NO_NAME;
    static const Channel CHANNELS[] = {
        {CHANNEL_UNSPECIFIC, &NO_NAME, ChatChanelColor::UNSPECIFIC},
        {CHANNEL_PRIVATE, &GameText::CHAT_4, ChatChanelColor::PRIVATE},
        {CHANNEL_NORMAL, &GameText::CHAT_2, ChatChanelColor::NOW},
        {CHANNEL_TEAM, &GameText::CHAT_7, ChatChanelColor::CLAN},
        {CHANNEL_ROOM, &GameText::CHAT_3, ChatChanelColor::ROOM},
        {CHANNEL_ROOM_CAMP, &GameText::CHAT_5, ChatChanelColor::SAME_CAMP},
        {CHANNEL_SCENE, &GameText::CHAT_6, ChatChanelColor::ROOM},
        {CHANNEL_SCENE_CAMP, &GameText::CHAT_5, ChatChanelColor::SAME_CAMP},
        {CHANNEL_WORLD, &GameText::CHAT_1, ChatChanelColor::WORLD},
        {CHANNEL_BUGLE, &GameText::CHAT_12, ChatChanelColor::BUGLE},
        {CHANNEL_GUILD, &GameText::CHAT_8, ChatChanelColor::CORPS},  // only the game speaks there
    };
    const auto* known = std::ranges::find(CHANNELS, channel, &Channel::channel);
    // The result points into the static table and stays valid after the call. An unknown channel
    // is logged and gives null, so each caller has to check.
    if (known != std::end(CHANNELS)) return known;
    CLog::log(fmt::format("未处理的频道类型：{}", channel), "ChatTool");
    return nullptr;
}

}  // namespace

std::string ChatTool::getChannelName(i32 channel) {
    const Channel* known = findChannel(channel);
    return known ? *known->name : "";
}

Colour ChatTool::getChannelColor(i32 channel) {
    const Channel* known = findChannel(channel);
    return known ? known->colour : Colour(0);
}

std::string ChatTool::getHtmlChannelColor(i32 channel) {
    const Channel* known = findChannel(channel);
    // The padding to six digits matters: 0x0ee7ea has to read "#0ee7ea", and plain hex would drop
    // its leading zero.
    return known ? fmt::format("#{:06x}", known->colour.rgb()) : "#ffffff";
}

std::string ChatTool::getChatContent(const ChatStruct& line) {
    if (line.channel == CHANNEL_UNSPECIFIC) return line.content;
    std::string text = "[" + getChannelName(line.channel) + "]";
    // A private line names its receiver only when the player wrote it, which the charOid tells.
    // The content is added as it stands, so it has to be markup already.
    if (line.channel == CHANNEL_PRIVATE && line.charOid == CharModel::getInstance().charOid)
        text +=
            fill(GameText::CHAT_24, {{GameText::WILDCARD_NAME, CHtml::replaceLessThan(line.receiverName)}});
    return text + GameText::COLON + line.content;
}

ChatInputTextStruct ChatTool::handleChatTextContent(const std::string& text, i32 channel) {
    return {channel, CHtml::replaceLessThan(text), ""};
}

std::optional<ChatInputTextStruct> ChatTool::handleBattleChatTextContent(const std::string& text,
                                                                         i32 channel) {
    ChatInputTextStruct written = handleChatTextContent(text, channel);
    if (!text.starts_with("/r") && !text.starts_with("/R")) return written;
    const auto& asked = ChatModel::getInstance().lastPrivateChat();
    // The prefix holds no "<", so it is still the first two characters after the replacement: "/r
    // hello" leaves " hello". The channel asked for gives way to the private one.
    if (asked) return ChatInputTextStruct{CHANNEL_PRIVATE, written.chatContent.substr(2), asked->roleName};
    Send::sendMessage(MsgType::SHOW_SYSTEM_TIP_ON_CHAT, GameText::TIP_75);
    tellPlayer(GameText::TIP_75);
    return std::nullopt;
}

bool ChatTool::sendChat(const std::string& text, i32 channel, const std::string& receiver) {
    const CharModel& self = CharModel::getInstance();
    // False also when there is no link at present. The text goes out as given, so what
    // handleChatTextContent does to it has to happen before.
    return ChatServerProxy::send(buildPacket(ChatMessage{.m_contents = {.channel = channel,
                                                                        .sender = self.charName,
                                                                        .senderUuid = self.charUuid(),
                                                                        .senderGid = {self.charOid, 0},
                                                                        .receiver = receiver,
                                                                        .content = text}}));
}

}  // namespace kv
