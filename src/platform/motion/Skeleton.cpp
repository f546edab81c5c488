/*
 * Turns elapsed time into poses. Playing picks a movement and listens to the clock; each tick
 * moves the frame on and shows the pose found there, mixed with the pose before it while the
 * movement fades in. A movement that doesn't loop stops on its last frame and then sends its
 * signal.
 */
#include "platform/motion/Skeleton.h"

#include <cmath>

#include "platform/motion/Clock.h"

namespace kv {

namespace {
/// What appears or disappears on the way fades; the rest moves.
Animation::Look between(const Animation::Look& from, const Animation::Look& to, double part) {
    const bool appears = from.picture < 0, disappears = to.picture < 0;
    if (!appears && !disappears) return from.towards(to, part);
    Animation::Look look = appears ? to : from;
    look.alpha *= appears ? part : 1 - part;
    return look;
}
}  // namespace

Skeleton::Skeleton(std::shared_ptr<const Animation> animation) : AnimatedParts(std::move(animation)) {
    show(poseAt(0, 0));
}

void Skeleton::play(std::string_view movement, bool isLoop) {
    if (isPlaying() || m_frame > 0) m_before = pose();
    m_movement = animation().find(movement).value_or(0);
    m_frame = 0;
    m_isLoop = isLoop;
    // Shows the first pose now, not at the clock's next frame. Zero seconds never send ended.
    advance(0);
    m_frames = clock().frame.listen([this](f64 seconds) { advance(seconds); });
}

void Skeleton::advance(double seconds) {
    const auto& movement = animation().movements[m_movement];
    m_frame += seconds * Clock::TICKS_PER_SECOND;

    const bool isOver = !m_isLoop && m_frame >= movement.frames;
    Pose next = poseAt(m_movement, isOver ? movement.frames : std::fmod(m_frame, movement.frames));
    if (m_frame < movement.fadeIn && !m_before.empty())
        for (std::size_t part = 0; part < next.size(); ++part)
            next[part] = between(m_before[part], next[part], m_frame / movement.fadeIn);
    show(std::move(next));

    if (!isOver || seconds <= 0) return;
    // Stopping comes first, so a listener that calls play from the signal keeps its new
    // subscription.
    stop();
    ended.send();
}

void Skeleton::release() {
    stop();
    AnimatedParts::release();
}

}  // namespace kv
