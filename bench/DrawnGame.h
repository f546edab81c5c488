#pragma once

#include <algorithm>

#include "Screen.h"
#include "app/GameRun.h"
#include "platform/display/Canvas.h"

namespace kv {

/// The game against the practice server, frame by frame, drawn without a graphics card.
class DrawnGame {
public:
    DrawnGame() { background::hasThreads = true; }
    /// One turn of the main loop, beginning with what the player does.
    void frame(const std::function<void()>& first = [] {}) {
        const f64 start = workedMilliseconds();
        first();
        m_run.turn(16);
        m_canvas.begin(0x000000, nullptr, Canvas::WORK_IN_A_FRAME);
        m_run.stage()->draw(m_canvas);
        m_canvas.end();
        m_run.stage()->setPictureLate(!m_canvas.isWhole());
        m_longest = std::max(m_longest, workedMilliseconds() - start);
        m_screen.finish();
    }
    void playFor(int frames) {
        for (; frames > 0; --frames)
            frame();
    }
    void playUntil(const std::function<bool()>& condition) {
        while (!condition())
            frame();
    }
    void playUntil(GameState state) {
        playUntil([&] { return GameViewData::getGameState() == state && !m_run.shows("WaittingFrame"); });
    }
    /// In milliseconds of the game's own thread, since the last call: a graphics card does the rest.
    f64 takeLongestFrame() { return std::exchange(m_longest, 0); }
    GameRun& run() { return m_run; }

private:
    GameRun m_run;
    Screen m_screen;
    Canvas m_canvas{m_screen.renderer};
    f64 m_longest = 0;
};

}  // namespace kv
