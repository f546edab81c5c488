/*
 * Steps through an animation's first movement: each clock tick calls `step`, which shows the next
 * frame, begins another round or finishes.
 */
#include "platform/motion/Clip.h"

#include <algorithm>

#include "platform/motion/Clock.h"

namespace kv {

Clip::Clip(std::shared_ptr<const Animation> animation) : AnimatedParts(std::move(animation)) {
    showFrame(1);
}

void Clip::showFrame(int frame) {
    frame = std::clamp(frame, 1, totalFrames());
    if (frame == m_frame) return;
    m_frame = frame;
    show(poseAt(0, frame - 1));
}

void Clip::play(int times) {
    showFrame(1);
    m_timesLeft = times;
    m_ticks = clock().tick.listen([this] { step(); });
}

void Clip::step() {
    if (m_frame < totalFrames()) return showFrame(m_frame + 1);
    if (m_timesLeft == 0 || --m_timesLeft > 0) return showFrame(1);
    // The subscription ends before `ended` is sent, so a listener that calls `play` keeps its new
    // one.
    m_ticks.end();
    ended.send();
}

void Clip::release() {
    stop();
    AnimatedParts::release();
}

}  // namespace kv
