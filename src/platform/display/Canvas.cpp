#include "platform/display/Canvas.h"

#include <SDL.h>

#include "platform/display/TextureOnCard.h"

namespace kv {

namespace {
// Which canvas is alive now: textures of an earlier renderer went with it.
int currentGeneration = 0;
}  // namespace

Texture::OnCard::~OnCard() {
    if (texture && generation == currentGeneration) SDL_DestroyTexture(texture);
}

struct Canvas::Impl {
    struct Level {
        Matrix matrix;
        double alpha = 1;
        Blend blend = Blend::NORMAL;
    };

    SDL_Renderer* renderer = nullptr;
    std::vector<Level> levels;
    bool smooth = true;

    // The pictures that go out together.
    SDL_Texture* texture = nullptr;
    SDL_BlendMode blend = SDL_BLENDMODE_BLEND;
    std::vector<SDL_Vertex> vertices;
    std::vector<int> indices;

    void flush() {
        if (!indices.empty()) {
            if (texture) SDL_SetTextureBlendMode(texture, blend);
            SDL_SetRenderDrawBlendMode(renderer, blend);
            SDL_RenderGeometry(renderer, texture, vertices.data(), int(vertices.size()), indices.data(),
                               int(indices.size()));
        }
        vertices.clear();
        indices.clear();
    }

    void quad(SDL_Texture* of, const Rect& source, const Rect& target, Colour colour) {
        const Level& level = levels.back();
        const SDL_BlendMode wanted = level.blend == Blend::ADD ? SDL_BLENDMODE_ADD : SDL_BLENDMODE_BLEND;
        if (of != texture || wanted != blend) {
            flush();
            texture = of;
            blend = wanted;
        }
        const SDL_Color tint{colour.red, colour.green, colour.blue, u8(colour.alpha * level.alpha + 0.5)};
        const int first = int(vertices.size());
        const auto corner = [&](double x, double y, double u, double v) {
            const Point p = level.matrix.apply({x, y});
            vertices.push_back({{float(p.x), float(p.y)}, tint, {float(u), float(v)}});
        };
        corner(target.x, target.y, source.x, source.y);
        corner(target.right(), target.y, source.right(), source.y);
        corner(target.right(), target.bottom(), source.right(), source.bottom());
        corner(target.x, target.bottom(), source.x, source.bottom());
        for (const int i : {0, 1, 2, 0, 2, 3})
            indices.push_back(first + i);
    }
};

Canvas::Canvas(SDL_Renderer* renderer) : m_impl(std::make_unique<Impl>()) {
    m_impl->renderer = renderer;
    m_impl->levels.emplace_back();
    ++currentGeneration;
}

Canvas::~Canvas() {
    ++currentGeneration;
}

void Canvas::begin(Colour background) {
    SDL_SetRenderDrawColor(m_impl->renderer, background.red, background.green, background.blue,
                           background.alpha);
    SDL_RenderClear(m_impl->renderer);
}

void Canvas::end() {
    m_impl->flush();
}

void Canvas::draw(const Image& image, const Rect& target, Colour tint) {
    if (!image || target.isEmpty()) return;
    auto& card = *image.texture->m_onCard;
    if (!card.texture || card.generation != currentGeneration) {
        const Pixels& pixels = image.texture->pixels();
        if (pixels.isEmpty()) return;
        card.texture = SDL_CreateTexture(m_impl->renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC,
                                         pixels.width, pixels.height);
        card.generation = currentGeneration;
        if (!card.texture) return;
        SDL_SetTextureScaleMode(card.texture, m_impl->smooth ? SDL_ScaleModeLinear : SDL_ScaleModeNearest);
        SDL_UpdateTexture(card.texture, nullptr, pixels.data.data(), pixels.width * 4);
    }
    const double w = image.texture->width(), h = image.texture->height();
    const Rect& r = image.region;
    m_impl->quad(card.texture, {r.x / w, r.y / h, r.width / w, r.height / h}, target, tint);
}

void Canvas::drawNineSlice(const Image& image, const Rect& middle, const Rect& target) {
    const Rect& r = image.region;
    // Corners shrink together where the target is smaller than both of them.
    const double right = r.width - middle.right(), bottom = r.height - middle.bottom();
    const double fitX = std::min(1.0, target.width / std::max(1.0, middle.x + right));
    const double fitY = std::min(1.0, target.height / std::max(1.0, middle.y + bottom));
    const double fromX[] = {0, middle.x, middle.right(), r.width};
    const double fromY[] = {0, middle.y, middle.bottom(), r.height};
    const double toX[] = {0, middle.x * fitX, target.width - right * fitX, target.width};
    const double toY[] = {0, middle.y * fitY, target.height - bottom * fitY, target.height};
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column) {
            const Rect from{r.x + fromX[column], r.y + fromY[row], fromX[column + 1] - fromX[column],
                            fromY[row + 1] - fromY[row]};
            draw({image.texture, from}, {target.x + toX[column], target.y + toY[row],
                                         toX[column + 1] - toX[column], toY[row + 1] - toY[row]});
        }
}

void Canvas::fill(const Rect& target, Colour colour) {
    m_impl->quad(nullptr, {}, target, colour);
}

void Canvas::setSmooth(bool smooth) {
    m_impl->smooth = smooth;
}

const Matrix& Canvas::matrix() const {
    return m_impl->levels.back().matrix;
}

void Canvas::enter(const Node& node) {
    const auto& outer = m_impl->levels.back();
    m_impl->levels.push_back({outer.matrix * node.matrix(), outer.alpha * node.alpha(), node.blend()});
}

void Canvas::leave(const Node&) {
    m_impl->levels.pop_back();
}

Pixels Canvas::read() {
    m_impl->flush();
    Pixels pixels;
    SDL_GetRendererOutputSize(m_impl->renderer, &pixels.width, &pixels.height);
    pixels.data.resize(std::size_t(pixels.width) * std::size_t(pixels.height) * 4);
    SDL_RenderReadPixels(m_impl->renderer, nullptr, SDL_PIXELFORMAT_RGBA32, pixels.data.data(),
                         pixels.width * 4);
    return pixels;
}

}  // namespace kv
