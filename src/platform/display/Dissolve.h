#pragma once

#include <SDL.h>

#include "platform/base/Types.h"

namespace kv {

/// Brings pictures of a stage to the screen. Each stays until the next one is there: where everything changes
/// at once, the last one can fade over what comes, whoever has drawn it.
class Dissolve {
public:
    explicit Dissolve(SDL_Renderer* renderer) : m_renderer(renderer) {}
    ~Dissolve();
    Dissolve(const Dissolve&) = delete;
    Dissolve& operator=(const Dissolve&) = delete;

    /// What the next picture is drawn into. Nothing where the graphics card can't do that: then the picture
    /// is drawn on the screen, and nothing ever fades.
    SDL_Texture* canvas();
    /// What is on the screen now fades over all that comes next, in so many milliseconds.
    void begin(double milliseconds);
    bool isFading() const { return m_last != nullptr; }
    /// Shows what has been drawn into the canvas. `now` is in milliseconds.
    void show(u64 now);

private:
    SDL_Texture* makeTarget() const;

    SDL_Renderer* m_renderer;
    int m_width = 0, m_height = 0;
    SDL_Texture *m_present = nullptr, *m_last = nullptr;
    u64 m_shownAt = 0;
    bool m_isShown = false;  // the present one
    double m_alpha = 0;      // of the last one
    double m_length = 1;     // how long it fades
};

}  // namespace kv
