#pragma once

#include <SDL.h>
#include <vector>

#include "platform/display/Texture.h"

namespace kv {

/// Which renderers can still be drawn with. What a renderer made goes with it.
class LivingRenderer {
public:
    explicit LivingRenderer(SDL_Renderer* renderer);
    ~LivingRenderer();
    LivingRenderer(const LivingRenderer&) = delete;
    LivingRenderer& operator=(const LivingRenderer&) = delete;

    SDL_Renderer* get() const { return m_renderer; }
    /// Never the same twice, other than a renderer's address.
    int number() const { return m_number; }
    /// The longest side that a texture may have.
    int largestSide() const { return m_largestSide; }
    static bool isAlive(int number);

private:
    SDL_Renderer* m_renderer;
    int m_number;
    int m_largestSide = 0;
};

/// The pixels of a texture on the graphics card, and the way they were put there.
struct CardCopy {
    struct Way {
        int halvings = 0;
        bool smooth = true;
        int edge = 0;  // empty pixels on each side
        friend bool operator==(const Way&, const Way&) = default;
    };
    Way way;
    SDL_Texture* texture = nullptr;
    int width = 0, height = 0;
    int missingRows = 0;  ///< of the picture: they follow before anybody draws it

    bool isComplete() const { return missingRows <= 0; }
    /// Does a part of the work: first it takes the memory, then some rows follow at a time.
    void goOn(const LivingRenderer& renderer, const Pixels& pixels);
    /// What a part of the whole picture, in its pixels, is in this copy, from 0 to 1.
    Rect source(const Rect& region) const;

private:
    bool takeMemory(const LivingRenderer& renderer);
    void sendRows(const Pixels& pixels);
};

/// The copies of a texture's pixels that the graphics card draws from, each made when it is first needed, and
/// made again for another renderer.
///
/// Halved copies keep pictures crisp that are drawn small. Sampling belongs to a copy, because the renderer
/// draws later than it is told to: one copy can't change its sampling between two draws.
struct Texture::OnCard {
    OnCard() = default;
    OnCard(const OnCard&) = delete;
    OnCard& operator=(const OnCard&) = delete;
    ~OnCard() { clear(); }

    /// To draw this part of the picture, which may reach a little beyond it. `scale` is the size of its
    /// pixels on the screen. A complete copy has no texture when its file is damaged, or the card has
    /// no room for it.
    CardCopy& copyFor(const LivingRenderer& renderer, const Texture& picture, const Rect& part, double scale,
                      bool smooth);

    /// One of another size that can be drawn at once.
    const CardCopy* completeLike(const CardCopy::Way& way) const;

    /// A part of the picture after a colour matrix, if it is there. `drawing` counts up: what was not asked
    /// for during the last hundred is forgotten.
    Texture* findColoured(const Rect& part, const ColourMatrix& matrix, u64 drawing);
    Texture* colour(const Pixels& pixels, const Rect& part, const ColourMatrix& matrix, u64 drawing);

private:
    struct Coloured {
        Rect part;
        ColourMatrix matrix;
        std::unique_ptr<Texture> texture;
        u64 lastUsed;
    };
    void clear();

    int m_renderer = 0;
    std::vector<CardCopy> m_copies;
    std::vector<Coloured> m_coloured;
};

}  // namespace kv
