/*
 * Connects the chat's nodes with ChatModel and with what the player types and taps. ChatProxy runs
 * the bar throughout and makes a ChatOpenProxy at the first opening, which then lives on through
 * closing and reopening. New lines arrive as model messages: the bar shows them at once, the panel
 * gathers them into one pass on the clock. Written lines go out through ChatTool. ChatBar wraps
 * the whole as a node whose release ends it.
 */
#include "social/chat/ChatProxy.h"

#include "core/CStringUtility.h"
#include "core/GUITools.h"
#include "core/GameText.h"
#include "core/OthersWords.h"
#include "core/ServerTimeManager.h"
#include "core/Tip.h"
#include "match/RoomModel.h"
#include "platform/motion/Clock.h"
#include "player/CharModel.h"
#include "player/VipTool.h"
#include "protocol/ChatMessages.h"
#include "social/chat/ChatTool.h"

namespace kv {

namespace {

// Pointers to members let showTab treat the tabs in one loop, whichever frame it works on.
struct Tab {
    i32 channel;
    std::shared_ptr<C2DRadioButton> ChatFrame::*button;
    std::shared_ptr<TextLabel> ChatFrame::*label;
};
const Tab TABS[] = {
    {CHAT_CHANNEL::CHANNEL_UNSPECIFIC, &ChatFrame::btnTotal, &ChatFrame::lblTotal},
    {CHAT_CHANNEL::CHANNEL_NORMAL, &ChatFrame::btnWorld, &ChatFrame::lblWorld},
    {CHAT_CHANNEL::CHANNEL_ROOM, &ChatFrame::btnRoom, &ChatFrame::lblRoom},
};

bool isBlank(const std::string& text) {
    // The wide space U+3000 takes three bytes in UTF-8, and find_first_not_of compares single
    // bytes, so it is replaced first. An empty text counts as blank, too.
    const std::string plain = CStringUtility::replaceAll(text, "\u3000", " ");
    return plain.find_first_not_of(" \t\r\n") == std::string::npos;
}

}  // namespace

// ---- the panel

ChatOpenProxy::ChatOpenProxy(std::shared_ptr<ChatFrame> frame, i32 channel) : m_frame(std::move(frame)) {
    m_frame->txtInput->setMaxLength(OthersWords::LONGEST_LINE);
    m_frame->lstChannel->setRow<ChatChannelRenderer>();
    m_frame->lstChannel->setItems(std::vector{CHAT_CHANNEL::CHANNEL_NORMAL, CHAT_CHANNEL::CHANNEL_ROOM});
    // Forced, so that the tab is drawn even if the channel equals the starting value of m_tab.
    showTab(CHAT_CHANNEL::CHANNEL_UNSPECIFIC, true);
    setSendChannel(channel);
    listenToControls();
    // Many lines may come at once: they are shown together.
    for (const auto& change : {ChatEvent::CHAT_REFRESH, ChatEvent::CHAT_CLEAR})
        m_subscriptions += ChatModel::getInstance().getMessage(change, [this] { showLines(); });
    m_subscriptions +=
        ChatModel::getInstance().getMessage(ChatEvent::CHAT_ADD, [this](const ChatStruct& line) {
            const bool isShown = m_tab == CHAT_CHANNEL::CHANNEL_UNSPECIFIC || m_tab == line.channel;
            // The player's own line leads back to the top, while those of others leave the reader
            // alone. The scroll position changes now and the rows only in the later pass, so
            // showLines then finds the list at its top and lets the line move in.
            if (isShown && line.charOid == CharModel::getInstance().charOid) showNewest();
            showLines();
        });
}

void ChatOpenProxy::listenToControls() {
    const auto onTap = [this](const std::shared_ptr<Node>& node, std::function<void()> action) {
        m_subscriptions += node->on(EventType::TAP, std::move(action));
    };
    // Reading all channels leaves the channel to write to unchanged.
    onTap(m_frame->btnTotal, [this] { showTab(CHAT_CHANNEL::CHANNEL_UNSPECIFIC); });
    onTap(m_frame->btnWorld, [this] {
        showTab(CHAT_CHANNEL::CHANNEL_NORMAL);
        setSendChannel(CHAT_CHANNEL::CHANNEL_NORMAL);
    });
    onTap(m_frame->btnRoom, [this] {
        showTab(CHAT_CHANNEL::CHANNEL_ROOM);
        // Outside a room the tab can be read, but the channel to write to stays as it was.
        if (RoomModel::getInstance().isSelfInRoom()) setSendChannel(CHAT_CHANNEL::CHANNEL_ROOM);
    });
    onTap(m_frame->btnChangeChannel,
          [this] { m_frame->lstChannel->setVisible(!m_frame->lstChannel->isVisible()); });
    onTap(m_frame->btnSendMsg, [this] { send(); });
    m_subscriptions += m_frame->lstChannel->on(ChatChannelRenderer::RENDER_CLICK, [this](Event& event) {
        event.stop();
        // any_cast throws unless the content is exactly an i32, which is the type of m_channel
        // that ChatChannelRenderer sends.
        chooseSendChannel(std::any_cast<i32>(event.content));
    });
    m_subscriptions += m_frame->txtInput->on(EventType::ENTER, [this] { send(); });
    // Key releases end at the field, so that typing doesn't reach listeners further up.
    m_subscriptions += m_frame->txtInput->on(EventType::KEY_UP, [](Event& event) { event.stop(); });
}

void ChatOpenProxy::showTab(i32 channel, bool isForced) {
    if (channel == m_tab && !isForced) return;
    m_tab = channel;
    for (const Tab& tab : TABS) {
        const bool isChosen = tab.channel == channel;
        // shared_ptr has no ->* operator, hence the raw pointer.
        TextLabel& label = *(m_frame.get()->*tab.label);
        (m_frame.get()->*tab.button)->setSelected(isChosen);
        label.setColour(isChosen ? SELECT_LABEL_COLOR : UNSELECT_LABEL_COLOR);
        label.setFilters(isChosen ? Filters{Glow{0x6ff0ff, 2, 2, 1}} : Filters{});
    }
    showLines();
    showNewest();
}

void ChatOpenProxy::showNewest() {
    m_frame->lstChatContent->setScrollPosition({});
}

void ChatOpenProxy::showLines() {
    // The tab and the lists are read when the pass runs, not when it is asked for, so it shows the
    // latest state of both.
    m_refresh = clock().after(0, [this] {
        const ChatModel& model = ChatModel::getInstance();
        // getChanelChat would return all lines here as well, but would log the channel as
        // unhandled.
        const bool isAll = m_tab == CHAT_CHANNEL::CHANNEL_UNSPECIFIC;
        m_frame->lstChatContent->showLines(isAll ? model.getAllChat() : model.getChanelChat(m_tab));
    });
}

void ChatOpenProxy::setSendChannel(i32 channel) {
    m_sendChannel = channel;
    m_frame->lblSendChannel->setText(ChatTool::getChannelName(channel));
    m_frame->lblSendChannel->setColour(ChatTool::getChannelColor(channel));
}

void ChatOpenProxy::chooseSendChannel(i32 channel) {
    // A refusal leaves both the former channel and the open list in place, so the player can
    // choose again.
    if (channel == CHAT_CHANNEL::CHANNEL_ROOM && !RoomModel::getInstance().isSelfInRoom())
        return tellPlayer(GameText::TIP_5);
    setSendChannel(channel);
    m_frame->lstChannel->setVisible(false);
}

/// What couldn't be sent stays in the field.
void ChatOpenProxy::send() {
    const std::string& written = m_frame->txtInput->text();
    if (isBlank(written)) return;
    // From here on the channel in the result counts, not m_sendChannel, so that the limit applies
    // to where the line really goes.
    const auto line = ChatTool::handleChatTextContent(written, m_sendChannel);
    const u32 now = ServerTimeManager::getInstance().serverUtcSecond();
    const bool isForWorld = line.sendChannel == CHAT_CHANNEL::CHANNEL_NORMAL;
    // Widened to i64, as the server's clock may be set back. With now at 100 and the last line at
    // 103 the difference is -3, which counts as too soon; in u32 it would wrap to 4294967293 and
    // pass.
    if (isForWorld && m_lastWorldLine && i64(now) - *m_lastWorldLine < ChatTool::MIN_NORMAL_CHANNEL_INTERVAL)
        return tellPlayer(
            fill(GameText::CHAT_9, {{GameText::WILDCARD_NUM_1, ChatTool::MIN_NORMAL_CHANNEL_INTERVAL}}));
    if (!ChatTool::sendChat(line.chatContent, line.sendChannel, line.chatReceiver))
        return tellPlayer(GameText::CHAT_OFFLINE);
    // Noted only after a successful sending, so a failed attempt starts no waiting time.
    if (isForWorld) m_lastWorldLine = now;
    m_frame->txtInput->setText("");
}

// ---- the bar

ChatProxy::ChatProxy(std::shared_ptr<ChatFrame> frame, i32 channel)
    : m_frame(std::move(frame)), m_channel(channel) {
    ChatModel& model = ChatModel::getInstance();
    m_frame->imgVip->setVisible(false);
    // Lines may have come before this bar was made. The check is needed because back() on an empty
    // vector is undefined.
    if (!model.getAllChat().empty()) showNewest(model.getAllChat().back());
    m_subscriptions +=
        model.getMessage(ChatEvent::CHAT_ADD, [this](const ChatStruct& line) { showNewest(line); });
    m_subscriptions += m_frame->btnToggle->on(EventType::TAP, [this](Event& event) {
        event.stop();
        toggle();
    });
}

void ChatProxy::release() {
    // The handlers use m_frame, which is null after this method, so they end first.
    m_subscriptions.endAll();
    if (m_panel) m_panel->release();
    GUITools::releaseChild(std::exchange(m_frame, nullptr));
}

void ChatProxy::showNewest(const ChatStruct& line) {
    constexpr f64 LEFT = 177, LEFT_OF_VIP = 229, RIGHT = 787;
    const bool hasVip = line.senderVipLvl > 0;
    std::string text = line.content;
    // The name is plain text and has to be escaped before it joins the markup; the content is
    // markup already. Nameless lines of the game get no channel or colon in front.
    if (!line.roleName.empty())
        text = "[" + ChatTool::getChannelName(line.channel) + "]" + CHtml::replaceLessThan(line.roleName) +
               GameText::COLON + text;
    m_frame->lblLastMsg->setMarkup(text);
    m_frame->lblLastMsg->setColour(ChatTool::getChannelColor(line.channel));
    m_frame->lblLastMsg->setX(hasVip ? LEFT_OF_VIP : LEFT);
    // Keeps the right edge at 787: the label is 610 wide without a badge and 558 beside one.
    m_frame->lblLastMsg->setWidth(RIGHT - m_frame->lblLastMsg->x());
    // An empty source also records that the newest line has no badge. toggle reads it when the bar
    // closes.
    m_frame->imgVip->setSource(hasVip ? VipTool::getVipImage(line.senderVipLvl) : "");
    m_frame->imgVip->setVisible(hasVip && m_frame->state() == ChatFrame::CLOSE);
}

void ChatProxy::toggle() {
    const bool opens = m_frame->state() == ChatFrame::CLOSE;
    m_frame->setState(opens ? ChatFrame::OPEN : ChatFrame::CLOSE);
    m_frame->lblLastMsg->setVisible(!opens);
    m_frame->imgVip->setVisible(!opens && !m_frame->imgVip->source().empty());
    // Made once, so the chosen tab, the channel to write to and the time of the last world line
    // outlast a closing.
    if (opens && !m_panel) m_panel.emplace(m_frame, m_channel);
    if (opens) m_panel->showNewest();
}

// ---- in a screen

namespace {

class ChatBar : public Node {
public:
    // frame() runs while m_proxy is being initialised. It may use the Node base, which is complete
    // by then, but not m_proxy.
    explicit ChatBar(i32 channel) : m_proxy(frame(), channel) {}
    void release() override {
        // The proxy goes first: it ends its subscriptions and takes the frame off this node.
        m_proxy.release();
        Node::release();
    }

private:
    std::shared_ptr<ChatFrame> frame() {
        setTouch(Touch::CHILDREN);
        const auto made = std::make_shared<ChatFrame>();
        add(made);
        return made;
    }

    ChatProxy m_proxy;
};

}  // namespace

std::shared_ptr<Node> makeChatBar(i32 channel) {
    return std::make_shared<ChatBar>(channel);
}

}  // namespace kv
