/*
 * Builds the mail list, its rows and the window for a single letter. A row draws one brief and
 * remembers its uuid, which a tap sends on for whoever opens the letter. The letter window builds
 * all its parts once; showAward then shifts between two arrangements, with attachments and
 * without. The frames only lay things out: filling the letter and handling the buttons is left to
 * the code that owns them.
 */
#include "social/mail/MailFrames.h"

#include "core/CTime.h"
#include "core/FontDefine.h"
#include "core/GameText.h"
#include "core/ResPath.h"
#include "core/Send.h"
#include "platform/motion/SmallMotions.h"
#include "social/mail/MailModel.h"
#include "theme/DialogBackground.h"
#include "theme/EmptyNote.h"

namespace kv {

// The row is 202 high and its picture 188, which leaves a gap of 14 before the next one.
EmailRender::EmailRender() : RowOf(590, 202) {
    const auto text = [](auto label, f64 top, f64 size, Colour colour) {
        return label.at(194, top)
            .wide(340)
            .set(&Label::setFontSize, size)
            .set(&Label::setColour, colour)
            .set(&Label::setShrinking, true);
    };
    build({
        part<C2DImage>(ui("public/row.png")).sized(590, 188),
        part<C2DImage>().as(NAMED(imgMail)).at(12, 20),
        text(part<TextLabel>(), 32, 32, FontDefine::FONT_COLOR_WHITE).as(NAMED(lblTitle)),
        text(part<TextLabel>(), 84, 28, Tone::QUIET).as(NAMED(lblSender)),
        text(part<NumLabel>(), 128, 26, Tone::QUIET).as(NAMED(lblTime)),
        part<C2DImage>(ui("shop/btn_next.png"))
            .at(522, 66)
            .sized(50, 55)
            .set(&Picture::setTint, 0x5fd3e6)
            .set(&Node::setAlpha, 0.8),
    });
    keep(on(EventType::TAP, [this](Event& event) {
        event.stop();
        // Shown as read at once, without waiting for the server. The model isn't touched here; the
        // next brief given to show() decides the picture again.
        imgMail->setSource(ResPath::IMG_MAIL_READ);
        land(imgMail);
        Send::sendMessage(MsgType::OPEN_MAIL_CONTENT_VIEW, m_uuid);
    }));
}

void EmailRender::show(const MAIL_BRIEF_INFO& brief) {
    // Every part that depends on the mail is set here, so a row that is given another mail keeps
    // nothing of the one before.
    m_uuid = brief.m_strUuid;
    imgMail->setSource(isUnread(brief) ? ResPath::IMG_MAIL_UNREAD : ResPath::IMG_MAIL_READ);
    lblTitle->setText(brief.m_strTitle);
    // A mail without a sender gets a standard text in place of an empty line.
    lblSender->setText(brief.m_strSender.empty() ? GameText::TIP_424 : brief.m_strSender);
    lblTime->setText(CTime::utc2Date(brief.m_nCreateTime, "YYYY-MM-DD"));
}

EmailFrame::EmailFrame() : Layout(700, 800) {
    build({
        part<DialogBackground>(dialog3).filling(),
        part<List>()
            .as(NAMED(lstMail))
            .at(55, 74)
            .sized(590, 688)
            .set(&List::setNote, std::make_shared<EmptyNote>(GameText::MAIL_NONE)),
        part<DialogTitle>(GameText::UI_TITLE_12),
        part<C2DButton>(BtnClose).as(NAMED(btnClose)).anchored(CLOSE_CORNER),
    });
    lstMail->setRow<EmailRender>();
    // Taps are handled by the rows themselves, so the list needs no selection of its own.
    lstMail->setSelectable(false);
}

EmailContentFrame::EmailContentFrame() : Layout(600, 700) {
    // Makes one sideways scrolling strip for attachments. NAMED supplies two arguments, the member
    // to fill and its name, which is why the call sites seem to pass one too few.
    const auto row = [](f64 top, std::shared_ptr<Row>& entries, const char* name) {
        constexpr f64 HEIGHT = 54;
        return part<C2DScroller>(Scroller::Direction::HORIZONTAL)
            .at(24, top)
            .sized(432, HEIGHT)
            .set(&Scroller::setFadingEdges, 40)
            .set(&Scroller::setContent,
                 part<Row>(16.0).as(entries, name).high(HEIGHT).touch(Touch::NONE).node());
    };
    // The letter area and the award panel end at the same height: 92 + 462 and 414 + 140 both give
    // 554. The panel lies over the lower part of the letter area, so the paper has to be shortened
    // while it is visible. The letter itself starts hidden.
    build({
        part<DialogBackground>(dialog3).filling(),
        part<TextLabel>()
            .as(NAMED(lblTitle))
            .at(60, 24)
            .sized(480, 60)
            .set(&Label::setFontSize, 42)
            .set(&Label::setAlign, TextAlign::CENTRE)
            .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE)
            .set(&Label::setOutline, Tone::DARK, 3)
            .set(&Label::setShrinking, true),
        part<Node>()
            .at(60, 92)
            .sized(480, 462)
            .touch(Touch::CHILDREN)
            .set(&Node::setClip, Rect{0, 0, 480, 462})
            .with({part<Node>()
                       .as(NAMED(grpLetter))
                       .set(&Node::setVisible, false)
                       .touch(Touch::CHILDREN)
                       .with({
                           part<C2DImage>(ui("mail/paper.png")).as(NAMED(m_paper)),
                           part<C2DScroller>()
                               .as(NAMED(m_scroller))
                               .at(30, 24)
                               .set(&Scroller::setFadingEdges, 40),
                       })}),
        part<Node>()
            .as(NAMED(grpAward))
            .at(60, 414)
            .sized(480, 140)
            .with({
                part<C2DImage>(ui("public/inset.png")).filling(),
                row(9, NAMED(grpAwardCoin)),
                row(75, NAMED(grpAwardItem)),
            }),
        part<Node>()
            .as(NAMED(cvsCloseButton))
            .at(60, 578)
            .touch(Touch::CHILDREN)
            .with({part<C2DButton>(Btn_2_1, GameText::MAIL_CLOSE).as(NAMED(btnClose)).sized(228, 87)}),
        part<Node>()
            .as(NAMED(cvsAwardButton))
            .at(314, 580)
            .touch(Touch::CHILDREN)
            .with({part<C2DButton>(Btn_4_5, GameText::CONTROL_TEXT276).as(NAMED(btnGetAward))}),
    });
    // Made by hand because it becomes the content of the scroller, which exists only once build()
    // has run. Its width equals the scroller's 420, so the text wraps and scrolls downwards only.
    txtContent = std::make_shared<TextLabel>();
    txtContent->setName("txtContent");
    txtContent->setWidth(420);
    txtContent->setFontSize(32);
    txtContent->setBold(false);
    txtContent->setColour(0x4a2a0c);
    txtContent->setLineGap(6);
    txtContent->setWrapping(true);
    m_scroller->setContent(txtContent);
    // Needs the paper, the scroller and the close button, so it has to stay after build().
    showAward(false);
}

void EmailContentFrame::showAward(bool hasAward) {
    constexpr f64 WIDTH = 480, MARGIN = 24;
    grpAward->setVisible(hasAward);
    cvsAwardButton->setVisible(hasAward);
    // With attachments the paper ends at 92 + 304 = 396, above the panel at 414. Without them it
    // fills all 462 of the clipped area.
    m_paper->setSize(WIDTH, hasAward ? 304 : 462);
    // Follows the paper, so it must come after the line above: 304 - 48 gives 256, and 462 - 48
    // gives 414.
    m_scroller->setSize(420, m_paper->height() - 2 * MARGIN);
    // A lone close button is centred, at (600 - 228) / 2 = 186. The button's width is used because
    // its holder is given no size.
    cvsCloseButton->setX(hasAward ? 60 : (width() - btnClose->width()) / 2);
}

}  // namespace kv
