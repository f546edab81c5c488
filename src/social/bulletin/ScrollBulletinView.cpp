/*
 * Shows texts one at a time in a strip 200 below the top of its stage. addBulletin either calls
 * show at once or queues the text, show starts a timer, and showNext at its end takes the next
 * text or sends displayComplete. A non-empty m_text is the mark that the strip is busy.
 */
#include "social/bulletin/ScrollBulletinView.h"

#include <utility>

#include "core/GUITools.h"
#include "platform/display/Layout.h"
#include "platform/motion/Clock.h"
#include "theme/Pictures.h"

namespace kv {

namespace {

/// The strip: beside its loudspeaker, one line, or two small ones.
struct BulletinFrame : Layout {
    explicit BulletinFrame(std::shared_ptr<TextLabel>& txtContent) : Layout(1372, 68) {
        build({
            part<C2DImage>(ui("public/bulletin_bg.png")).filling(),
            part<TextLabel>()
                .as(NAMED(txtContent))
                .anchored({.left = 210, .right = 120, .top = 4, .bottom = 4})
                .set(&Label::setFontSize, 32)
                .set(&Label::setAlign, TextAlign::CENTRE)
                .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE)
                .set(&Label::setShrinking, true),
        });
    }
};

}  // namespace

ScrollBulletinView::ScrollBulletinView() {
    const auto window = std::make_shared<Node>();
    window->add(part<BulletinFrame>(txtContent).anchored({.top = 200, .centreX = 0}).node());
    add(window);
    setName("bulletin");
    setTouch(Touch::NONE);
    GUITools::windowScale(*this);
    GUITools::stageSize(*window);
}

void ScrollBulletinView::addBulletin(const std::string& text) {
    if (m_text.empty())
        show(text);
    else
        m_waiting.push_back(text);
}

void ScrollBulletinView::show(const std::string& text) {
    m_text = text;
    txtContent->setText(text);
    m_timeout = clock().after(SHOWN_FOR, [this] { showNext(); });
}

void ScrollBulletinView::showNext() {
    // Cleared before the signal, so that a listener that answers displayComplete with a new
    // bulletin has it shown at once. Otherwise it would be queued with no timer running to fetch
    // it.
    m_text.clear();
    if (m_waiting.empty()) return displayComplete.send();
    // Moved out first, because pop_front destroys the element and show takes a reference.
    const std::string next = std::move(m_waiting.front());
    m_waiting.pop_front();
    show(next);
}

void ScrollBulletinView::release() {
    // The timer's callback holds a bare this, so it ends before the rest is released.
    m_timeout.end();
    IBulletins::release();
}

}  // namespace kv
