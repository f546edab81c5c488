/*
 * Collects quads and hands them to SDL together for as long as texture and clip stay the same. A
 * change of either, or of the target, first sends out what is queued, so quads are painted in the
 * order in which they were added. Whoever uses the renderer directly has to call flush() before,
 * or the queued quads come too late.
 */
#include "platform/display/Batch.h"

namespace kv {

namespace {

// Stands for no clip at all: setClip recognises it by its width alone.
constexpr SDL_Rect EVERYTHING{0, 0, 1 << 20, 1 << 20};

struct Bounds {
    float left, top, right, bottom;

    static Bounds of(const Batch::Quad& quad) {
        const auto [left, right] =
            std::minmax({quad[0].place.x, quad[1].place.x, quad[2].place.x, quad[3].place.x});
        const auto [top, bottom] =
            std::minmax({quad[0].place.y, quad[1].place.y, quad[2].place.y, quad[3].place.y});
        return {float(left), float(top), float(right), float(bottom)};
    }
    // Without an overlap the edges come out crossed, left beyond right, which isEmpty also counts
    // as empty.
    Bounds cutTo(const SDL_Rect& clip) const {
        return {std::max(left, float(clip.x)), std::max(top, float(clip.y)),
                std::min(right, float(clip.x + clip.w)), std::min(bottom, float(clip.y + clip.h))};
    }
    bool isEmpty() const { return left >= right || top >= bottom; }
    friend bool operator==(const Bounds&, const Bounds&) = default;
};

}  // namespace

// m_blend gives source + target * (1 - source alpha): a colour of 100 with alpha 0 over 50 makes
// 150. m_lighten gives source * target alpha + target, and leaves the target's alpha alone.
Batch::Batch(SDL_Renderer* renderer)
    : m_renderer(renderer),
      m_blend(SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA,
                                         SDL_BLENDOPERATION_ADD, SDL_BLENDFACTOR_ONE,
                                         SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD)),
      m_lighten(SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_DST_ALPHA, SDL_BLENDFACTOR_ONE,
                                           SDL_BLENDOPERATION_ADD, SDL_BLENDFACTOR_ZERO, SDL_BLENDFACTOR_ONE,
                                           SDL_BLENDOPERATION_ADD)) {
    // SDL's own software renderer, for machines that have nothing better, can't blend like that: it shows
    // soft edges a little dark, and no light that is added.
    if (SDL_SetRenderDrawBlendMode(renderer, m_lighten) != 0) m_lighten = SDL_BLENDMODE_INVALID;
    if (SDL_SetRenderDrawBlendMode(renderer, m_blend) != 0) m_blend = SDL_BLENDMODE_BLEND;
    setClip(EVERYTHING);
}

void Batch::add(SDL_Texture* texture, const Quad& quad, const SDL_Rect& clip) {
    // Two clips are as good as each other if they leave the same part of the quad. For one from x
    // = 10 to 50, a present clip of 0 to 60 also serves for a wanted one of 0 to 100.
    const Bounds whole = Bounds::of(quad), seen = whole.cutTo(clip);
    if (seen.isEmpty()) return;
    if (texture != m_texture) {
        flush();
        m_texture = texture;
    }
    // The present clip may stay where it makes no difference: then rows of a list go out with their
    // neighbours.
    if (whole.cutTo(m_clip) != seen) setClip(seen == whole ? EVERYTHING : clip);
    for (const Corner& corner : quad)
        m_vertices.push_back({{float(corner.place.x), float(corner.place.y)},
                              corner.colour,
                              {float(corner.source.x), float(corner.source.y)}});
}

void Batch::flush() {
    if (m_vertices.empty()) return;
    // Four corners make two triangles, thus six indices: 12 vertices need 18. The list only grows,
    // and SDL reads no more than `count` of it.
    const int count = int(m_vertices.size()) / 4 * 6;
    while (int(m_indices.size()) < count) {
        const int first = int(m_indices.size()) / 6 * 4;
        m_indices.insert(m_indices.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
    }
    if (m_texture)
        SDL_SetTextureBlendMode(m_texture, m_blend);
    else
        SDL_SetRenderDrawBlendMode(m_renderer, m_blend);
    SDL_RenderGeometry(m_renderer, m_texture, m_vertices.data(), int(m_vertices.size()), m_indices.data(),
                       count);
    m_vertices.clear();
}

void Batch::lighten(u8 by) {
    // This also sends out the queued quads, so that they are lit too, and lets the fill reach the
    // whole target.
    setClip(EVERYTHING);
    SDL_SetRenderDrawBlendMode(m_renderer, m_lighten);
    SDL_SetRenderDrawColor(m_renderer, by, by, by, 0);
    SDL_RenderFillRect(m_renderer, nullptr);
}

void Batch::setTarget(SDL_Texture* target) {
    // What is queued still belongs to the old target. The clip is set after the switch, so that
    // m_clip holds for the new one.
    flush();
    SDL_SetRenderTarget(m_renderer, target);
    setClip(EVERYTHING);
}

void Batch::setClip(const SDL_Rect& clip) {
    flush();
    m_clip = clip;
    SDL_RenderSetClipRect(m_renderer, clip.w == EVERYTHING.w ? nullptr : &clip);
}

}  // namespace kv
