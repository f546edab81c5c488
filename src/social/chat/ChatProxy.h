#pragma once

#include "core/LifeCycle.h"
#include "social/chat/ChatFrame.h"

namespace kv {

/// The open chat: the lines of the chosen tab, and what the player writes.
class ChatOpenProxy : public IRelease {
public:
    static constexpr u32 UNSELECT_LABEL_COLOR = 0x92cbe8, SELECT_LABEL_COLOR = 0xf6fdfe;

    /// The channel is the one that the player writes to at first.
    ChatOpenProxy(std::shared_ptr<ChatFrame> frame, i32 channel);
    void release() override { m_subscriptions.endAll(); }
    /// Back from wherever the player has read.
    void showNewest();

private:
    void listenToControls();
    void showTab(i32 channel, bool isForced = false);
    void showLines();
    void setSendChannel(i32 channel);
    void chooseSendChannel(i32 channel);
    void send();

    std::shared_ptr<ChatFrame> m_frame;
    i32 m_sendChannel = 0, m_tab = 0;
    std::optional<u32> m_lastWorldLine;  ///< the server's second of the last line to the world
    Subscription m_refresh;
    Subscriptions m_subscriptions;
};

/// Brings a chat bar to life: it shows the newest line, and opens and closes the panel above it.
class ChatProxy : public IRelease {
public:
    ChatProxy(std::shared_ptr<ChatFrame> frame, i32 channel);
    /// Takes the bar off its screen, too.
    void release() override;

private:
    void showNewest(const ChatStruct& line);
    void toggle();

    std::shared_ptr<ChatFrame> m_frame;
    i32 m_channel;
    std::optional<ChatOpenProxy> m_panel;  ///< from the first opening on
    Subscriptions m_subscriptions;
};

/// The chat as it stands in a screen, which releases it.
std::shared_ptr<Node> makeChatBar(i32 channel);

}  // namespace kv
