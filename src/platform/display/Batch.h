#pragma once

#include <SDL.h>
#include <array>
#include <vector>

#include "platform/base/Types.h"
#include "platform/display/Geometry.h"

namespace kv {

/// Quads on their way to the graphics card. Neighbours that show the same texture go out in one call.
///
/// All colours are premultiplied: a colour that has lost its alpha, but not its brightness, is added to what
/// lies beneath. So halos and ordinary pictures mix within one call.
class Batch {
public:
    explicit Batch(SDL_Renderer* renderer);

    struct Corner {
        Point place;   // in pixels of the target
        Point source;  // in the texture, from 0 to 1
        SDL_Color colour;
    };
    /// In order around it. Only what lies in `clip` is painted; without a texture there are only the colours.
    using Quad = std::array<Corner, 4>;
    void add(SDL_Texture* texture, const Quad& quad, const SDL_Rect& clip);
    void flush();
    /// Adds light to all that has been painted on the target: where it is half translucent, half as much.
    /// Some graphics cards can't.
    bool canLighten() const { return m_lighten != SDL_BLENDMODE_INVALID; }
    void lighten(u8 by);
    /// What comes next goes into this texture, or without one to the screen.
    void setTarget(SDL_Texture* target);

private:
    void setClip(const SDL_Rect& clip);

    SDL_Renderer* m_renderer;
    SDL_BlendMode m_blend, m_lighten;
    SDL_Texture* m_texture = nullptr;
    SDL_Rect m_clip{};
    std::vector<SDL_Vertex> m_vertices;
    std::vector<int> m_indices;  // always the same, as long as was ever needed
};

}  // namespace kv
