/*
 * Keeps the present picture in one texture and the one it replaces in another, laid over it with
 * falling alpha. A frame is drawn into canvas() and goes out with show(). A fade has to start with
 * begin() before the canvas() of the new picture: canvas() marks the present one as not shown, and
 * begin() then does nothing.
 */
#include "platform/display/Dissolve.h"

#include <algorithm>
#include <utility>

namespace kv {

namespace {

constexpr double LONGEST_FRAME = 40;  // milliseconds

void destroy(SDL_Texture*& texture) {
    if (texture) SDL_DestroyTexture(std::exchange(texture, nullptr));
}

}  // namespace

Dissolve::~Dissolve() {
    destroy(m_present);
    destroy(m_last);
}

SDL_Texture* Dissolve::makeTarget() const {
    return SDL_CreateTexture(m_renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_TARGET, m_width, m_height);
}

SDL_Texture* Dissolve::canvas() {
    int width = 0, height = 0;
    SDL_GetRendererOutputSize(m_renderer, &width, &height);
    // Textures of the old size are dropped, so a resize also ends a running fade.
    if (width != m_width || height != m_height) {
        destroy(m_present);
        destroy(m_last);
        m_width = width;
        m_height = height;
    }
    if (!m_present) m_present = makeTarget();
    m_isShown = false;
    return m_present;
}

void Dissolve::begin(double milliseconds) {
    if (!m_present || !m_isShown) return;  // what nobody has seen doesn't fade
    if (m_last) {
        // Two changes at once: the mixture of both pictures is what is on the screen.
        SDL_SetRenderTarget(m_renderer, m_present);
        // m_last still has the alpha that show() set last.
        SDL_RenderCopy(m_renderer, m_last, nullptr, nullptr);
        SDL_SetRenderTarget(m_renderer, nullptr);
        destroy(m_last);
    }
    m_last = std::exchange(m_present, nullptr);
    SDL_SetTextureBlendMode(m_last, SDL_BLENDMODE_BLEND);
    m_alpha = 1;
    m_length = milliseconds;
}

void Dissolve::show(u64 now) {
    // A stall counts for 40 ms at most: with a length of 400, one call lowers the alpha by no more
    // than 0.1.
    const double passed = std::min(double(now - std::exchange(m_shownAt, now)), LONGEST_FRAME);
    if (!m_present) return;
    m_isShown = true;
    SDL_SetTextureBlendMode(m_present, SDL_BLENDMODE_NONE);
    SDL_RenderCopy(m_renderer, m_present, nullptr, nullptr);
    if (!m_last) return;
    if (m_alpha <= 0) return destroy(m_last);
    SDL_SetTextureAlphaMod(m_last, u8(m_alpha * 255 + 0.5));
    SDL_RenderCopy(m_renderer, m_last, nullptr, nullptr);
    m_alpha -= passed / m_length;
}

}  // namespace kv
