#pragma once

#include <SDL.h>
#include <ctime>

#include "platform/base/Types.h"

namespace kv {

/// That this thread has worked. CLOCK_PROCESS_CPUTIME_ID: all threads.
inline f64 workedMilliseconds(clockid_t who = CLOCK_THREAD_CPUTIME_ID) {
    timespec time{};
    clock_gettime(who, &time);
    return f64(time.tv_sec) * 1e3 + f64(time.tv_nsec) / 1e6;
}

/// A screen without a display, on which both sides draw.
struct Screen {
    SDL_Window* window;
    SDL_Renderer* renderer;

    explicit Screen(int width = 1920, int height = 1080) {
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
        SDL_InitSubSystem(SDL_INIT_VIDEO);
        window = SDL_CreateWindow("", 0, 0, width, height, SDL_WINDOW_HIDDEN);
        renderer = SDL_CreateRenderer(window, -1, 0);
    }
    ~Screen() {
        SDL_DestroyRenderer(renderer);
        SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }
    /// Reading a pixel waits until all is drawn.
    void finish() const {
        u32 pixel = 0;
        const SDL_Rect corner{0, 0, 1, 1};
        SDL_RenderReadPixels(renderer, &corner, SDL_PIXELFORMAT_RGBA32, &pixel, 4);
        SDL_RenderPresent(renderer);
    }
};

}  // namespace kv
