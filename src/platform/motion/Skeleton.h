#pragma once

#include "platform/motion/Animation.h"

namespace kv {

/// Plays the movements of an animation as smoothly as the display allows, in real time, around its own
/// origin.
class Skeleton : public AnimatedParts {
public:
    explicit Skeleton(std::shared_ptr<const Animation> animation);

    bool has(std::string_view movement) const { return animation().find(movement).has_value(); }
    /// From the start of a movement; of the first one, if there is none of that name. Once played, it keeps
    /// its last pose.
    void play(std::string_view movement, bool isLoop);
    void play(bool isLoop) { play("", isLoop); }
    void stop() { m_frames.end(); }
    bool isPlaying() const { return m_frames.isActive(); }

    /// A play that doesn't loop is over.
    Signal<> ended;

    void release() override;

private:
    void advance(double seconds);

    std::size_t m_movement = 0;
    double m_frame = 0;
    bool m_isLoop = false;
    Pose m_before;  ///< what is faded away from; empty when there was nothing
    Subscription m_frames;
};

}  // namespace kv
