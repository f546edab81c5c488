#include "social/bulletin/ScrollBulletinView.h"

#include <utility>

#include "core/GUITools.h"
#include "platform/display/Layout.h"
#include "platform/motion/Clock.h"
#include "theme/Pictures.h"

namespace kv {

namespace {

/// The strip, 200 units below the upper edge of the design area.
struct BulletinFrame : Layout {
    explicit BulletinFrame(std::shared_ptr<TextLabel>& txtContent) : Layout(1372, 68) {
        build({
            part<C2DImage>(ui("public/bulletin_bg.png")).filling(),
            part<TextLabel>()
                .as(NAMED(txtContent))
                .anchored({.left = 80, .right = 80, .top = 12, .bottom = 12})
                .set(&Label::setFontSize, 32)
                .set(&Label::setAlign, TextAlign::CENTRE)
                .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE)
                .set(&Label::setShrinking, true),
        });
    }
};

}  // namespace

ScrollBulletinView::ScrollBulletinView() {
    const auto frame = std::make_shared<BulletinFrame>(txtContent);
    frame->setPosition((1920 - frame->width()) / 2, 200);
    add(frame);
    setTouch(Touch::NONE);
    GUITools::windowScale(*this);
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
    m_text.clear();
    if (m_waiting.empty()) return displayComplete.send();
    const std::string next = std::move(m_waiting.front());
    m_waiting.pop_front();
    show(next);
}

void ScrollBulletinView::release() {
    m_timeout.end();
    IBulletins::release();
}

}  // namespace kv
