#pragma once

#include <SDL.h>
#include <array>
#include <vector>

#include "platform/display/Geometry.h"

namespace kv {

/// Quads on their way to the graphics card. Neighbours that show the same texture go out in one call.
///
/// All colours are premultiplied: a colour that has lost its alpha, but not its brightness, is added to what
/// lies beneath. So halos and ordinary pictures mix within one call.
class Batch {
public:
    explicit Batch(SDL_Renderer* renderer);

    /// Top left, top right, bottom right, bottom left, in pixels of the target.
    using Corners = std::array<Point, 4>;
    using Colours = std::array<SDL_Color, 4>;

    /// `source` is the part of the texture, from 0 to 1; without a texture the quad has one colour. Only what
    /// lies in `clip` is painted.
    void add(SDL_Texture* texture, const Rect& source, const Corners& corners, const Colours& colours,
             const SDL_Rect& clip);
    void flush();
    /// What comes next goes into this texture, or without one to the screen.
    void setTarget(SDL_Texture* target);

private:
    void setClip(const SDL_Rect& clip);

    SDL_Renderer* m_renderer;
    SDL_BlendMode m_blend;
    SDL_Texture* m_texture = nullptr;
    SDL_Rect m_clip{};
    std::vector<SDL_Vertex> m_vertices;
    std::vector<int> m_indices;  // always the same, as long as was ever needed
};

}  // namespace kv
