/*
 * Builds the nodes of the chat bar and its panel, and keeps the rows of the panel in step with the
 * lines it is given. ChatFrame only lays out and names its parts; what they show and do is set
 * from outside through its public members. Lines reach the screen through ChatLines::showLines,
 * which compares them by number with the rows it has and fills new or spare ChatRender rows for
 * the rest. Each row works out its own height, which showLines needs for holding the reader's
 * place.
 */
#include "social/chat/ChatFrame.h"

#include <algorithm>

#include "core/CTime.h"
#include "core/FontDefine.h"
#include "core/GameText.h"
#include "core/GlobalData.h"
#include "platform/display/Shapes.h"
#include "platform/motion/SmallMotions.h"
#include "player/VipTool.h"
#include "social/chat/ChatTool.h"
#include "theme/EmptyNote.h"

namespace kv {

// ---- a line

namespace {
// Also the size of the button that opens the channel list. The list in panel() is 174 high, which
// is two of these rows.
constexpr f64 CHANNEL_WIDTH = 190, CHANNEL_HEIGHT = 87;
constexpr f64 ROW_WIDTH = 784, ROW_HEIGHT = 100, TEXT_TOP = 54, NAME_LEFT = 20, NAME_LEFT_OF_VIP = 114;
}  // namespace

ChatRender::ChatRender() : Layout(ROW_WIDTH, ROW_HEIGHT) {
    setTouch(Touch::CHILDREN);
    build({
        part<C2DImage>().as(NAMED(iconVip)).at(16, 10).sized(94, 41).touch(Touch::NONE),
        part<TextLabel>()
            .as(NAMED(lblSenderName))
            .at(NAME_LEFT, 12)
            .wide(500)
            .set(&Label::setFontSize, 30)
            .set(&Label::setColour, FontDefine::FONT_COLOR_WHITE)
            .set(&Label::setEllipsis, true),
        part<TextLabel>()
            .as(NAMED(lblMsgContent))
            .at(NAME_LEFT, TEXT_TOP)
            .wide(610)
            .set(&Label::setFontSize, 30)
            .set(&Label::setWrapping, true),
        part<NumLabel>()
            .as(NAMED(lblSendTime))
            .at(640, 34)
            .wide(124)
            .set(&Label::setColour, Tone::QUIET)
            .set(&Label::setAlign, TextAlign::RIGHT),
        part<Box>(Colour(0x7fe4f5, 0.14)).anchored({.left = 20, .right = 20, .bottom = 0}).high(2),
    });
}

void ChatRender::show(const ChatStruct& line) {
    m_lineId = line.nId;
    // Without a badge the name starts at 20. The badge covers 16 to 110, so beside it the name
    // moves to 114.
    const bool hasVip = line.senderVipLvl > 0 && !GlobalData::isBlockFunc();
    iconVip->setVisible(hasVip);
    if (hasVip) iconVip->setSource(VipTool::getVipImage(line.senderVipLvl));
    lblSenderName->setX(hasVip ? NAME_LEFT_OF_VIP : NAME_LEFT);
    lblSenderName->setText(line.roleName);
    // The content is markup already, while the name goes in as plain text. Both the content and
    // its width must be set before the height is read below.
    lblMsgContent->setMarkup(ChatTool::getChatContent(line));
    lblMsgContent->setColour(ChatTool::getChannelColor(line.channel));
    lblSendTime->setText(CTime::utc2Date(line.receiveUtcTime, "H:NN:SS"));

    constexpr f64 MARGIN = 8;
    // With a name, a text 72 high gives 54 + 72 + 8 = 134. One 36 high gives 98, which is raised
    // to the least height of 100.
    const f64 text = lblMsgContent->height(), above = line.roleName.empty() ? MARGIN : TEXT_TOP;
    setHeight(std::max(ROW_HEIGHT, above + text + MARGIN));
    // Needs the height set just above. A nameless text 36 high stands in a row of 100 at (100 -
    // 36) / 2 = 32.
    lblMsgContent->setY(line.roleName.empty() ? (height() - text) / 2 : TEXT_TOP);
}

// ---- the lines

ChatLines::ChatLines()
    : m_column(std::make_shared<Column>()), m_note(std::make_shared<EmptyNote>(GameText::CHAT_NONE)) {
    m_column->setTouch(Touch::CHILDREN);
    setContent(m_column);
    m_note->setAnchors({.centreX = 0, .centreY = 0});
    m_note->setTouch(Touch::NONE);
    add(m_note);
}

// A spare row still holds its former line and number, so the caller has to call show before using
// it.
std::shared_ptr<ChatRender> ChatLines::takeRow() {
    if (m_spare.empty()) return std::make_shared<ChatRender>();
    const auto row = m_spare.back();
    m_spare.pop_back();
    return row;
}

void ChatLines::showLines(const std::vector<ChatStruct>& lines) {
    const auto isGone = [&](const std::shared_ptr<ChatRender>& row) {
        return std::ranges::find(lines, row->lineId(), &ChatStruct::nId) == lines.end();
    };
    for (auto row = m_rows.begin(); row != m_rows.end();) {
        if (!isGone(*row)) {
            ++row;
            continue;
        }
        // The row goes to the spares before erase, which ends the deque's own hold on it and
        // returns the iterator to go on with.
        m_column->remove(*row);
        m_spare.push_back(*row);
        row = m_rows.erase(row);
    }
    // Decided before rows are inserted. Up to 50 from the top still counts as looking at the
    // newest line.
    const bool isReadingOldOnes = scrollPosition().y > ROW_HEIGHT / 2;
    // The highest number among the rows that stayed. 0 stands for no rows, which works because the
    // model numbers lines from 1.
    const u32 newest = m_rows.empty() ? 0 : m_rows.front()->lineId();
    f64 grown = 0;
    for (std::size_t place = 0; place < lines.size(); ++place) {
        // Places count from the top and the lines from the oldest: of three lines, place 0 takes
        // lines[2].
        const ChatStruct& line = lines[lines.size() - 1 - place];
        // Rows without a line have left by now and the others are in order, so a matching number
        // here means that this row can stay.
        if (place < m_rows.size() && m_rows[place]->lineId() == line.nId) continue;
        const auto row = takeRow();
        row->show(line);
        m_rows.insert(m_rows.begin() + i64(place), row);
        m_column->addAt(row, place);
        // A first filling, or older lines that come in below the newest row after a change of tab,
        // neither move in nor count as growth.
        if (newest == 0 || line.nId < newest) continue;
        grown += row->height();
        if (!isReadingOldOnes) comeIn({row}, FROM_ABOVE);
    }
    // Two new rows of 100 and 134 make 234, the distance by which the lines being read have been
    // pushed down.
    if (isReadingOldOnes) keepPlace({0, grown});
    m_note->setVisible(m_rows.empty());
}

// ---- the channels

ChatChannelRenderer::ChatChannelRenderer() : RowOf(CHANNEL_WIDTH, CHANNEL_HEIGHT) {
    build({
        part<C2DImage>(ui("chat/btn_channel.png")).as(NAMED(btnChannel)).filling(),
        part<TextLabel>()
            .as(NAMED(lblChannel))
            .anchored({.left = 8, .right = 8, .top = 18})
            .set(&Label::setAlign, TextAlign::CENTRE)
            .set(&Label::setShrinking, true)
            .set(&Label::setOutline, Tone::DARK, 2.5),
    });
    // m_channel is read at the tap, so a row that has since been given another channel sends the
    // present one.
    keep(on(EventType::TAP, [this] { dispatch(RENDER_CLICK, m_channel); }));
}

void ChatChannelRenderer::show(const i32& channel) {
    m_channel = channel;
    lblChannel->setText(ChatTool::getChannelName(channel));
    lblChannel->setColour(ChatTool::getChannelColor(channel));
}

// ---- all of it

namespace {
// CHANNEL has the size and picture of a row in the channel list, so the button and the choices
// above it look alike.
constexpr ButtonLook TOGGLE{{88, 84}, "chat/btn_open_chat.png"}, SEND{{110, 80}, "chat/img_send.png"},
    CHANNEL{{CHANNEL_WIDTH, CHANNEL_HEIGHT}, "chat/btn_channel.png"};
}

// btnToggle stands outside panel(), whose nodes belong to OPEN alone, so the same button can both
// open and close the chat.
ChatFrame::ChatFrame() : Layout(820, 798) {
    setTouch(Touch::CHILDREN);
    build({
        part<C2DImage>(ui("chat/bg.png")).at(0, 694).sized(820, 98),
        part<C2DImage>().as(NAMED(imgVip)).at(116, 719).sized(106, 47).touch(Touch::NONE),
        part<TextLabel>()
            .as(NAMED(lblLastMsg))
            .at(177, 725)
            .wide(610)
            .set(&Label::setFontSize, 28)
            .set(&Label::setEllipsis, true),
        panel(),
        part<C2DButton>(TOGGLE).as(NAMED(btnToggle)).at(20, 701),
    });
    setStates({CLOSE, OPEN});
}

AnyPart ChatFrame::panel() {
    const auto tabs = std::make_shared<RadioGroup>();
    // NAMED yields two arguments, the member to fill and its name, so four written arguments serve
    // six parameters. The tabs share one group, which is what makes them alternatives.
    const auto tab = [&](double x, std::shared_ptr<C2DRadioButton>& button, const char* buttonName,
                         std::shared_ptr<TextLabel>& label, const char* labelName, const std::string& name) {
        return part<C2DRadioButton>(RadioButtonChatChannel)
            .as(button, buttonName)
            .at(x, 0)
            .set(&RadioButton::setGroup, tabs)
            .with({part<TextLabel>(name).as(label, labelName).set(&Label::setFontSize, 34)});
    };
    return part<Node>()
        .set(&Node::setName, "chatPanel")
        .only({OPEN})
        .touch(Touch::CHILDREN)
        .with({
            tab(26, NAMED(btnTotal), NAMED(lblTotal), GameText::CONTROL_TEXT108),
            tab(198, NAMED(btnWorld), NAMED(lblWorld), GameText::CHAT_2),
            tab(370, NAMED(btnRoom), NAMED(lblRoom), GameText::CHAT_3),
            part<C2DImage>(ui("public/card.png")).at(0, 66).sized(820, 732),
            part<C2DImage>(ui("chat/img_content_bg.png")).at(18, 74).sized(784, 606),
            part<ChatLines>().as(NAMED(lstChatContent)).at(18, 86).sized(ROW_WIDTH, 590),
            part<C2DButton>(CHANNEL).as(NAMED(btnChangeChannel)).at(118, 692),
            part<TextLabel>()
                .as(NAMED(lblSendChannel))
                .at(130, 715)
                .wide(128)
                .set(&Label::setFontSize, 30)
                .set(&Label::setAlign, TextAlign::CENTRE)
                .set(&Label::setShrinking, true)
                .set(&Label::setOutline, Tone::DARK, 2.5),
            part<C2DImage>(ui("chat/img_up.png")).at(262, 718).sized(36, 28).touch(Touch::NONE),
            part<InputField>(GameText::CHAT_INPUT).as(NAMED(txtInput)).at(318, 694).sized(362, 82),
            part<C2DButton>(SEND).as(NAMED(btnSendMsg)).at(690, 694),
            part<List>()
                .as(NAMED(lstChannel))
                .at(118, 512)
                .sized(CHANNEL_WIDTH, 174)
                .set(&Node::setVisible, false),
        });
}

}  // namespace kv
