/*
 * Puts pixels into SDL textures, halved as often as the drawing scale calls for, and keeps these
 * until their picture goes or another renderer draws it. copyFor finds or enters a copy without
 * sending anything; goOn is then called until isComplete, first taking the memory, then sending a
 * batch of rows per call. Colours are premultiplied on that way and stay as they were in the
 * picture. Recoloured parts are textures with copies of their own.
 */
#include "platform/display/TextureOnCard.h"

#include <algorithm>
#include <set>
#include <span>

#include "platform/base/Log.h"
#include "platform/display/FilterPixels.h"

namespace kv {

namespace {

std::set<int>& living() {
    static std::set<int> numbers;
    return numbers;
}

/// A little more than a half: what is drawn slightly larger than the halved copy looks better from that.
constexpr double HALVE_BELOW = 0.55;

// The first loop halves because of the card's limit, the second while the copy would still be
// drawn below 0.55. A scale of 0.25 becomes 0.5 and then 1, which makes two halvings; 0.6 needs
// none.
int halvingsFor(double scale, const Texture& picture, int largestSide) {
    int halvings = 0;
    for (; std::max(picture.width(), picture.height()) >> halvings > largestSide; ++halvings)
        scale *= 2;
    // A scale of 0 stays 0 however often it doubles: the shorter side ends the loop.
    while (scale < HALVE_BELOW && std::min(picture.width(), picture.height()) >> halvings > 1) {
        scale *= 2;
        ++halvings;
    }
    return halvings;
}

bool isOpaque(std::span<const u8> pixels) {
    for (std::size_t i = 3; i < pixels.size(); i += 4)
        if (pixels[i] != 255) return false;
    return true;
}

/// Edges stay clean when colours are weighted by how opaque they are, once and for all.
void premultiply(Pixels& pixels) {
    // Two colours at once, each with room for its product. The sum of the quotients is the rounded x / 255.
    const auto weigh = [](u32 colours, u32 alpha) {
        // A product is at most 255 * 255, so even with its 0x80 it keeps to 16 bits and can't
        // spill into the colour above. 200 at alpha 128 gives 25728; with its own upper byte, 100,
        // that is 25828, whose upper byte is 100.
        const u32 product = colours * alpha + 0x800080;
        return ((product + ((product >> 8) & 0xff00ff)) >> 8) & 0xff00ff;
    };
    for (std::size_t i = 0; i < pixels.data.size(); i += 4) {
        u8* pixel = pixels.data.data() + i;
        const u32 alpha = pixel[3];
        const u32 redAndBlue = weigh(pixel[0] | u32{pixel[2]} << 16, alpha), green = weigh(pixel[1], alpha);
        pixel[0] = u8(redAndBlue);
        pixel[1] = u8(green);
        pixel[2] = u8(redAndBlue >> 16);
    }
}

// Averages blocks of two by two. An odd side rounds up and its last pixel counts twice: five
// columns give three, the third from column 4 alone. Colours must be premultiplied before, or
// those of invisible pixels would bleed into the edges.
Pixels halved(const Pixels& from) {
    Pixels half{(from.width + 1) / 2, (from.height + 1) / 2, {}};
    half.data.reserve(std::size_t(half.width) * std::size_t(half.height) * 4);
    const auto row = [&](int y) {
        return from.data.data() + std::ptrdiff_t(std::min(y, from.height - 1)) * from.width * 4;
    };
    for (int y = 0; y < half.height; ++y) {
        const u8 *upper = row(2 * y), *lower = row(2 * y + 1);
        for (int x = 0; x < half.width; ++x) {
            const int left = 8 * x, right = 4 * std::min(2 * x + 1, from.width - 1);
            for (int c = 0; c < 4; ++c)
                half.data.push_back(
                    u8((upper[left + c] + upper[right + c] + lower[left + c] + lower[right + c] + 2) / 4));
        }
    }
    return half;
}

// Takes whole pixels, also those that the region only touches: x 1.5 with width 2 goes from 1 to
// 4. A region quite outside the picture gives an empty part, never a negative size.
Pixels cutOut(const Pixels& from, const Rect& region) {
    const int left = std::clamp(int(region.x), 0, from.width),
              top = std::clamp(int(region.y), 0, from.height);
    const int right = std::clamp(int(std::ceil(region.right())), left, from.width);
    const int bottom = std::clamp(int(std::ceil(region.bottom())), top, from.height);
    Pixels part{right - left, bottom - top, {}};
    part.data.reserve(std::size_t(part.width) * std::size_t(part.height) * 4);
    for (int y = top; y < bottom; ++y) {
        const u8* row = from.data.data() + (std::ptrdiff_t(y) * from.width + left) * 4;
        part.data.insert(part.data.end(), row, row + std::ptrdiff_t(part.width) * 4);
    }
    return part;
}

/// The transparent pixels around a picture.
void sendEdge(const CardCopy& copy) {
    const int edge = copy.way.edge, width = copy.width, height = copy.height;
    // SDL leaves the contents of a new texture undefined, so the edge has to be sent as zeros.
    const std::vector<u8> nothing(std::size_t(std::max(width, height)) * std::size_t(edge) * 4);
    const SDL_Rect sides[] = {{0, 0, width, edge},
                              {0, height - edge, width, edge},
                              {0, 0, edge, height},
                              {width - edge, 0, edge, height}};
    for (const SDL_Rect& side : sides)
        SDL_UpdateTexture(copy.texture, &side, nothing.data(), side.w * 4);
}

/// How many rows of a picture go to the card together.
int rowsAtOnce(const Pixels& pixels, const CardCopy::Way& way) {
    constexpr int PIXELS = 1 << 18;
    // Batches are multiples of the rows that become one, so none but the last can end inside a
    // halved row. For a width of 1000 and two halvings, 262144 / 1000 / 4 is 65, which makes 260
    // rows.
    const int pixel = 1 << way.halvings;
    return std::max(PIXELS / pixels.width / pixel, 1) * pixel;
}

}  // namespace

LivingRenderer::LivingRenderer(SDL_Renderer* renderer) : m_renderer(renderer) {
    static int last = 0;
    // Numbers begin at 1, so the 0 of a new OnCard matches no renderer.
    m_number = ++last;
    living().insert(m_number);
    SDL_RendererInfo info{};
    SDL_GetRendererInfo(renderer, &info);
    m_largestSide = std::min(info.max_texture_width, info.max_texture_height);
    if (m_largestSide <= 0) m_largestSide = 8192;  // a renderer without a limit of its own
}

LivingRenderer::~LivingRenderer() {
    living().erase(m_number);
}

bool LivingRenderer::isAlive(int number) {
    return living().contains(number);
}

Rect CardCopy::source(const Rect& region) const {
    const int pixel = 1 << way.halvings;
    // The edge shifts the region and adds to the size. 100 pixels halved once, with an edge of 1,
    // make 52 that stand for 104: x 0 lies at 2 / 104.
    const double w = double(width) * pixel, h = double(height) * pixel, edge = double(way.edge) * pixel;
    return {(region.x + edge) / w, (region.y + edge) / h, region.width / w, region.height / h};
}

void CardCopy::goOn(const LivingRenderer& renderer, const Pixels& pixels) {
    // After a failure the copy counts as complete, without a texture, so that nobody keeps trying.
    if (texture)
        sendRows(pixels);
    else if (pixels.data.empty() || !takeMemory(renderer))
        missingRows = 0;  // nothing can be sent
}

bool CardCopy::takeMemory(const LivingRenderer& renderer) {
    texture =
        SDL_CreateTexture(renderer.get(), SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, width, height);
    if (!texture) {
        logLine("A picture of {} x {} can't be drawn: {}", width, height, SDL_GetError());
        return false;
    }
    SDL_SetTextureScaleMode(texture, way.smooth ? SDL_ScaleModeLinear : SDL_ScaleModeNearest);
    if (way.edge > 0) sendEdge(*this);
    return true;
}

/// Memory for a whole picture more would cost most of the time.
void CardCopy::sendRows(const Pixels& pixels) {
    const int rows = std::min(rowsAtOnce(pixels, way), missingRows), sentRows = pixels.height - missingRows;
    const std::size_t rowSize = std::size_t(pixels.width) * 4;
    const auto present =
        std::span(pixels.data).subspan(std::size_t(sentRows) * rowSize, std::size_t(rows) * rowSize);
    const auto send = [this, top = sentRows >> way.halvings](const u8* data, int columns, int lines) {
        const SDL_Rect place{way.edge, way.edge + top, columns, lines};
        SDL_UpdateTexture(texture, &place, data, columns * 4);
    };
    missingRows -= rows;
    // Premultiplying changes nothing in opaque colours, so at full size these rows go out without
    // being copied first.
    if (way.halvings == 0 && isOpaque(present)) return send(present.data(), pixels.width, rows);
    Pixels changed{pixels.width, rows, {present.begin(), present.end()}};
    premultiply(changed);
    for (int i = 0; i < way.halvings; ++i)
        changed = halved(changed);
    send(changed.data.data(), changed.width, changed.height);
}

void Texture::OnCard::clear() {
    // SDL frees a renderer's textures along with it; destroying them afterwards would touch freed
    // memory.
    if (LivingRenderer::isAlive(m_renderer))
        for (const CardCopy& copy : m_copies)
            if (copy.texture) SDL_DestroyTexture(copy.texture);
    m_copies.clear();
}

// The reference points into m_copies, so it holds only until another call adds a copy.
CardCopy& Texture::OnCard::copyFor(const LivingRenderer& renderer, const Texture& picture, const Rect& part,
                                   double scale, bool smooth) {
    if (m_renderer != renderer.number()) {
        clear();
        m_renderer = renderer.number();
    }
    const CardCopy::Way way{halvingsFor(scale, picture, renderer.largestSide()), smooth, part.x < 0 ? 1 : 0};
    for (CardCopy& copy : m_copies)
        if (copy.way == way) return copy;
    const auto side = [&](int pixelsThere) {
        // Rounding up once gives what halved reaches step by step: 101 goes to 51 and 26, and (101
        // + 3) / 4 is 26.
        const int pixel = 1 << way.halvings;
        return (pixelsThere + pixel - 1) / pixel + 2 * way.edge;
    };
    return m_copies.emplace_back(CardCopy{.way = way,
                                          .width = side(picture.width()),
                                          .height = side(picture.height()),
                                          .missingRows = picture.height()});
}

// A finer copy may be any distance away, a coarser one two halvings at most: where 1 is wanted, 3
// will do and 4 won't. Of two equally near, the earlier one wins.
const CardCopy* Texture::OnCard::completeLike(const CardCopy::Way& way) const {
    constexpr int COARSEST = 2;  // what has just sprung out of a point would be a few blocks
    const CardCopy* best = nullptr;
    const auto distance = [&](const CardCopy& copy) { return std::abs(copy.way.halvings - way.halvings); };
    for (const CardCopy& copy : m_copies)
        if (copy.isComplete() && copy.texture && copy.way.smooth == way.smooth && copy.way.edge == way.edge &&
            copy.way.halvings <= way.halvings + COARSEST && (!best || distance(copy) < distance(*best)))
            best = &copy;
    return best;
}

Texture* Texture::OnCard::findColoured(const Rect& part, const ColourMatrix& matrix, u64 drawing) {
    for (Coloured& each : m_coloured)
        if (each.part == part && each.matrix == matrix) {
            each.lastUsed = drawing;
            return each.texture.get();
        }
    return nullptr;
}

// Call it when findColoured has found nothing: it doesn't look for itself and would enter the part
// twice. The pointer holds until a later call forgets the part.
Texture* Texture::OnCard::colour(const Pixels& pixels, const Rect& part, const ColourMatrix& matrix,
                                 u64 drawing) {
    // Last used at 50, a part stays at 150 and goes at 151. Subtracting instead would wrap while
    // the count is below 100.
    std::erase_if(m_coloured, [&](const Coloured& each) { return each.lastUsed + 100 < drawing; });
    Pixels changed = cutOut(pixels, part);
    applyMatrix(changed, matrix);
    m_coloured.push_back({part, matrix, std::make_unique<Texture>(std::move(changed)), drawing});
    return m_coloured.back().texture.get();
}

}  // namespace kv
