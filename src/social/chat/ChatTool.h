#pragma once

#include <optional>
#include <string>

#include "platform/display/Colour.h"
#include "social/chat/ChatModel.h"

namespace kv {

/// What the player has written, taken apart.
struct ChatInputTextStruct {
    i32 sendChannel = 0;
    std::string chatContent;
    std::string chatReceiver;  // empty: everybody in the channel
};

/// The colours of the channels, as numbers and for markup.
struct ChatChanelColor {
    static constexpr Colour BUGLE = 0xffcc00, WORLD = 0x0ee7ea, PRIVATE = 0xf78fec, SAME_CAMP = 0x49ff5e,
                            CLAN = 0xfca238, CORPS = 0x62b5ff, NOW = 0x30d154, ROOM = 0xaf3cb9,
                            UNSPECIFIC = 0x30d154;
};

/// The chat's channels, what the lines in them read, and how a line is sent.
struct ChatTool {
    static constexpr i32 MIN_NORMAL_CHANNEL_INTERVAL = 10;  // seconds between two lines to the world

    static std::string getChannelName(i32 channel);
    static Colour getChannelColor(i32 channel);
    static std::string getHtmlChannelColor(i32 channel);  // "#30d154"

    /// What a row says beside the name: "[世界]：hi". It is markup.
    static std::string getChatContent(const ChatStruct& line);

    /// As it is written, to that channel.
    static ChatInputTextStruct handleChatTextContent(const std::string& text, i32 channel);
    /// The same, but "/r hello" answers the last private line. Nothing, and the player is told, when there is
    /// none.
    static std::optional<ChatInputTextStruct> handleBattleChatTextContent(const std::string& text,
                                                                          i32 channel);
    /// Whether it went out.
    static bool sendChat(const std::string& text, i32 channel, const std::string& receiver = "");
};

}  // namespace kv
