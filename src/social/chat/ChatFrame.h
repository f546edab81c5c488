#pragma once

#include <deque>

#include "platform/display/Layout.h"
#include "platform/display/List.h"
#include "social/chat/ChatModel.h"
#include "theme/C2DButton.h"
#include "theme/C2DScroller.h"
#include "theme/Fields.h"
#include "theme/Labels.h"
#include "theme/Pictures.h"

namespace kv {

/// A line of the chat: who says what, and when. As high as its text needs.
class ChatRender : public Layout {
public:
    ChatRender();
    void show(const ChatStruct& line);
    u32 lineId() const { return m_lineId; }

    std::shared_ptr<C2DImage> iconVip;
    std::shared_ptr<TextLabel> lblSenderName, lblMsgContent;
    std::shared_ptr<NumLabel> lblSendTime;

private:
    u32 m_lineId = 0;
};

/// The lines of the chat beneath each other, the newest on top. Those that stay are not touched when others
/// come and go: many may come in a second.
class ChatLines : public C2DScroller {
public:
    ChatLines();
    /// Oldest first, as the model has them. Who reads further down keeps the place.
    void showLines(const std::vector<ChatStruct>& lines);

    int lineCount() const { return int(m_rows.size()); }
    const std::shared_ptr<ChatRender>& line(int index) const { return m_rows[std::size_t(index)]; }

private:
    std::shared_ptr<ChatRender> takeRow();

    std::shared_ptr<Column> m_column;
    std::shared_ptr<Node> m_note;                    ///< while nobody has said anything
    std::deque<std::shared_ptr<ChatRender>> m_rows;  ///< newest first
    std::vector<std::shared_ptr<ChatRender>> m_spare;
};

/// A channel that the player can write to. A tap sends "renderClick" with it.
class ChatChannelRenderer : public RowOf<i32> {
public:
    static constexpr const char* RENDER_CLICK = "renderClick";

    ChatChannelRenderer();
    std::shared_ptr<C2DImage> btnChannel;
    std::shared_ptr<TextLabel> lblChannel;

protected:
    void show(const i32& channel) override;

private:
    i32 m_channel = 0;
};

/// The chat: closed it is a bar with the newest line, open a panel with the lines of a channel and a field to
/// write in. States: "CLOSE", "OPEN".
class ChatFrame : public Layout {
public:
    static constexpr const char* CLOSE = "CLOSE";
    static constexpr const char* OPEN = "OPEN";

    ChatFrame();

    std::shared_ptr<C2DButton> btnToggle;
    std::shared_ptr<TextLabel> lblLastMsg;
    std::shared_ptr<C2DImage> imgVip;

    // The panel.
    std::shared_ptr<C2DRadioButton> btnTotal, btnWorld, btnRoom;
    std::shared_ptr<TextLabel> lblTotal, lblWorld, lblRoom, lblSendChannel;
    std::shared_ptr<ChatLines> lstChatContent;
    std::shared_ptr<List> lstChannel;
    std::shared_ptr<C2DButton> btnChangeChannel, btnSendMsg;
    std::shared_ptr<InputField> txtInput;

private:
    AnyPart panel();
};

}  // namespace kv
