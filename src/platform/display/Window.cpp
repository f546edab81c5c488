#include "platform/display/Window.h"

#include <SDL.h>

#include "platform/base/Log.h"
#include "platform/display/Canvas.h"

namespace kv {

struct Window::Impl {
    SDL_Window* window = nullptr;
    SDL_Renderer* renderer = nullptr;
    std::unique_ptr<Canvas> canvas;

    ~Impl() {
        canvas.reset();
        if (renderer) SDL_DestroyRenderer(renderer);
        if (window) SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }
};

Window::Window(const Options& options, std::shared_ptr<Stage> stage)
    : m_impl(std::make_unique<Impl>()), m_stage(std::move(stage)) {
    if (options.headless) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) {
        logLine("No display: {}", SDL_GetError());
        return;
    }
    const u32 flags = options.headless ? SDL_WINDOW_HIDDEN : SDL_WINDOW_RESIZABLE;
    m_impl->window = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                      options.width, options.height, flags);
    if (!m_impl->window) {
        logLine("No window: {}", SDL_GetError());
        return;
    }
    m_impl->renderer =
        SDL_CreateRenderer(m_impl->window, -1, options.headless ? 0 : SDL_RENDERER_PRESENTVSYNC);
    if (!m_impl->renderer) {
        logLine("Nothing to draw with: {}", SDL_GetError());
        return;
    }
    m_impl->canvas = std::make_unique<Canvas>(m_impl->renderer);
}

Window::~Window() = default;

bool Window::isOpen() const {
    return m_impl->canvas != nullptr;
}

bool Window::pollInput() {
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        const Point at{double(event.button.x), double(event.button.y)};
        switch (event.type) {
            case SDL_QUIT: return false;
            case SDL_MOUSEBUTTONDOWN: m_stage->pointerDown(at, event.button.timestamp); break;
            case SDL_MOUSEBUTTONUP: m_stage->pointerUp(at, event.button.timestamp); break;
            case SDL_MOUSEMOTION:
                m_stage->pointerMove({double(event.motion.x), double(event.motion.y)});
                break;
            default: break;
        }
    }
    return true;
}

void Window::draw() {
    m_stage->settle();
    m_impl->canvas->begin(0x000000);
    m_stage->draw(*m_impl->canvas);
    m_impl->canvas->end();
    SDL_RenderPresent(m_impl->renderer);
}

Pixels Window::takePicture() {
    m_stage->settle();
    m_impl->canvas->begin(0x000000);
    m_stage->draw(*m_impl->canvas);
    return m_impl->canvas->read();
}

}  // namespace kv
