#pragma once

#include <algorithm>
#include <functional>

#include "Screen.h"
#include "platform/base/Turn.h"
#include "platform/display/Canvas.h"
#include "platform/display/Stage.h"
#include "platform/motion/Clock.h"

namespace kv {

/// The main loop of the game, drawn without a graphics card.
class Frames {
public:
    const std::shared_ptr<Stage>& stage() const { return m_stage; }

    /// One turn of the main loop.
    void frame() {
        clock().advance(16);
        m_stage->advance(16);
        m_stage->settle();
        m_canvas.begin(0x000000);
        m_stage->draw(m_canvas);
        m_canvas.end();
        m_screen.finish();
        endTurn();
    }
    /// Of the frames in the next second, beginning with one that also does `first`. In milliseconds of the
    /// game's own thread: a graphics card does the rest.
    f64 longestFrame(const std::function<void()>& first) {
        f64 longest = 0;
        for (int i = 0; i < 60; ++i) {
            const f64 start = workedMilliseconds();
            if (i == 0) first();
            frame();
            longest = std::max(longest, workedMilliseconds() - start);
        }
        return longest;
    }

private:
    Screen m_screen;
    Canvas m_canvas{m_screen.renderer};
    std::shared_ptr<Stage> m_stage = Stage::make(1920, 1080);
};

}  // namespace kv
