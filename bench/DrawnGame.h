#pragma once

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <fmt/format.h>
#include <thread>

#include "Screen.h"
#include "app/GameRun.h"
#include "platform/display/Canvas.h"

namespace kv {

/// The game against the practice server, frame by frame, drawn without a graphics card.
class DrawnGame {
public:
    explicit DrawnGame(int width = 1920, int height = 1080)
        : m_run({.width = width, .height = height}), m_screen(width, height) {
        background::hasThreads = true;
    }
    /// One turn of the main loop, beginning with what the player does.
    void frame(const std::function<void()>& first = [] {}) {
        using namespace std::chrono;
        const auto next = steady_clock::now() + 16ms;
        const f64 start = workedMilliseconds();
        first();
        m_run.turn(16);
        m_canvas.begin(0x000000, nullptr, Canvas::WORK_IN_A_FRAME);
        m_run.stage()->draw(m_canvas);
        m_canvas.end();
        m_run.stage()->setPictureLate(!m_canvas.isWhole());
        const f64 took = workedMilliseconds() - start;
        m_longest = std::max(m_longest, took);
        m_shown += std::max(took, 16.0);
        m_still = m_canvas.isWhole() ? 0 : m_still + std::max(took, 16.0);
        m_longestStill = std::max(m_longestStill, m_still);
        m_screen.finish();
        std::this_thread::sleep_until(next);  // no more frames than on a display
    }
    void playFor(int frames) {
        for (; frames > 0; --frames)
            frame();
    }
    /// What doesn't come ends the program: a game that was thrown out would wait for ever.
    void playUntil(const std::function<bool()>& condition) {
        const auto deadline = std::chrono::steady_clock::now() + std::chrono::minutes(4);
        while (!condition()) {
            frame();
            if (std::chrono::steady_clock::now() > deadline) endInVain();
        }
    }
    /// The same with nothing else to do, not even to draw.
    void waitUntil(const std::function<bool()>& condition) {
        if (!m_run.until(condition)) endInVain();
    }
    void playUntil(GameState state) {
        playUntil([&] { return GameViewData::getGameState() == state && !m_run.shows("WaittingFrame"); });
    }
    /// In milliseconds of the game's own thread, since the last call: a graphics card does the rest.
    f64 takeLongestFrame() { return std::exchange(m_longest, 0); }
    /// How long the player has seen an old picture because the new one wasn't ready, since the last call.
    f64 takeLongestStandstill() { return std::exchange(m_longestStill, 0); }
    /// How long a display with 60 frames a second would have shown all frames so far.
    f64 secondsShown() const { return m_shown / 1000; }
    GameRun& run() { return m_run; }

private:
    [[noreturn]] void endInVain() {
        fmt::print(stderr, "waited in vain in the game's state {}\n", int(GameViewData::getGameState()));
        m_run.picture("waited-in-vain");
        std::exit(1);
    }

    GameRun m_run;
    Screen m_screen;
    Canvas m_canvas{m_screen.renderer};
    f64 m_longest = 0, m_shown = 0, m_still = 0, m_longestStill = 0;
};

}  // namespace kv
