#pragma once

#include <SDL.h>

#include "platform/display/Texture.h"

namespace kv {

/// The copy of a texture's pixels that the graphics card draws from. It goes with its renderer: `generation`
/// tells whether the renderer that made it is still the one that draws.
struct Texture::OnCard {
    SDL_Texture* texture = nullptr;
    int generation = 0;

    OnCard() = default;
    OnCard(const OnCard&) = delete;
    OnCard& operator=(const OnCard&) = delete;
    ~OnCard();
};

}  // namespace kv
