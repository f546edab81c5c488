#pragma once

#include "platform/motion/Animation.h"

namespace kv {

/// Shows the first movement of an animation frame by frame. Frames count from 1; a number outside shows the
/// first or the last one.
class Clip : public AnimatedParts {
public:
    explicit Clip(std::shared_ptr<const Animation> animation);

    int totalFrames() const { return animation().movements.front().frames; }
    int currentFrame() const { return m_frame; }
    void showFrame(int frame);

    /// From the first frame to the last, so many times; 0 is for ever. Each tick of the clock shows the next
    /// frame. It rests on the last one.
    void play(int times = 1);
    void stop() { m_ticks.end(); }
    bool isPlaying() const { return m_ticks.isActive(); }
    /// The last frame was shown for its time. Not sent after `stop`.
    Signal<> ended;

    void release() override;

private:
    void step();

    int m_frame = 0;
    int m_timesLeft = 0;
    Subscription m_ticks;
};

}  // namespace kv
