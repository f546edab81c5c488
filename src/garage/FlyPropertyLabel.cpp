/*
 * Lets short texts rise from one place, one after another. show replaces the queue and calls
 * showNext, which puts up one label and sets the clock for the next while texts remain. Each label
 * takes itself off its parent when its move is over, so several can be seen at once.
 */
#include "garage/FlyPropertyLabel.h"

#include "core/FontDefine.h"
#include "core/GUITools.h"
#include "platform/motion/Clock.h"
#include "platform/motion/Motion.h"

namespace kv {

void FlyPropertyLabel::initLabel(const std::string& text, u32 fontSize, u32 colour) {
    setName("gain");
    setTouch(Touch::NONE);
    setSize(554, 60);
    setStyle({.font = FontDefine::FONT_COMMON,
              .size = f64(fontSize),
              .bold = true,
              .colour = colour,
              .outline = 0x000000,
              .outlineWidth = 4});
    setText(text);
}

void FlyPropertyLabel::doFly() {
    constexpr f64 HEIGHT = 80, SECONDS = 0.8;
    const auto self = shared_from_this();
    m_move = play(moveToY(self, y() - HEIGHT, {SECONDS, Ease::LINEAR}),
                  [this] { GUITools::releaseChild(shared_from_this()); });
}

void FlyPropertyLabel::release() {
    // Ends the move first, since its callback uses this label.
    m_move.end();
    Label::release();
}

void FlyingTexts::show(std::deque<std::string> texts) {
    m_waiting = std::move(texts);
    showNext();
}

void FlyingTexts::showNext() {
    constexpr i64 INTERVAL = 500;
    const auto over = m_over.lock();
    // Ends the wait left by an earlier show, so that two timers don't empty one queue.
    m_next.end();
    if (!over || m_waiting.empty()) return;
    const auto label = std::make_shared<FlyPropertyLabel>();
    label->initLabel(m_waiting.front());
    label->setPosition(m_from.x, m_from.y);
    over->add(label);
    label->doFly();
    m_waiting.pop_front();
    if (!m_waiting.empty()) m_next = clock().after(INTERVAL, [this] { showNext(); });
}

}  // namespace kv
