#include "platform/display/Canvas.h"

#include <SDL.h>
#include <chrono>
#include <deque>
#include <optional>

#include "platform/display/Batch.h"
#include "platform/display/Fading.h"
#include "platform/display/FilterPixels.h"
#include "platform/display/GroupSheets.h"
#include "platform/display/KeptPicture.h"
#include "platform/display/TextureOnCard.h"

namespace kv {

namespace {

constexpr double LARGEST_KEPT_SIDE = 2048;
constexpr Colour MISSING{0xff00c8};  // for a damaged picture, or one that the graphics card has no room for

bool isUpright(const Matrix& matrix) {
    return matrix.b == 0 && matrix.c == 0;
}

bool isAbout(double value, double wanted) {
    return std::abs(value - wanted) < 1e-3 * wanted;
}

SDL_Rect pixelRect(double left, double top, double right, double bottom) {
    const int FAR = 1 << 20;  // more than any screen has, and small enough to calculate with
    const auto toInt = [=](double value) { return value > -FAR ? value < FAR ? int(value) : FAR : -FAR; };
    return {toInt(left), toInt(top), std::max(0, toInt(right) - toInt(left)),
            std::max(0, toInt(bottom) - toInt(top))};
}

SDL_Rect nearestPixels(const Rect& r) {
    return pixelRect(std::round(r.x), std::round(r.y), std::round(r.right()), std::round(r.bottom()));
}

SDL_Rect pixelsAround(const Rect& r) {
    return pixelRect(std::floor(r.x), std::floor(r.y), std::ceil(r.right()), std::ceil(r.bottom()));
}

SDL_Rect cut(const SDL_Rect& a, const SDL_Rect& b) {
    SDL_Rect both{};
    SDL_IntersectRect(&a, &b, &both);
    return both;
}

/// What a filter that only makes everything brighter adds to each colour. 0 for others.
u8 lightOf(const Filters* filters) {
    const auto* matrix =
        filters && filters->size() == 1 ? std::get_if<ColourMatrix>(&filters->front()) : nullptr;
    if (!matrix) return 0;
    const float by = (*matrix)[4];
    const ColourMatrix brighter{1, 0, 0, 0, by, 0, 1, 0, 0, by, 0, 0, 1, 0, by, 0, 0, 0, 1, 0};
    return *matrix == brighter ? u8(std::clamp(by, 0.0f, 255.0f)) : u8(0);
}

void divideByAlpha(Pixels& pixels) {
    for (std::size_t i = 0; i < pixels.data.size(); i += 4) {
        u8* pixel = pixels.data.data() + i;
        if (pixel[3] == 0 || pixel[3] == 255) continue;
        for (int c = 0; c < 3; ++c)
            pixel[c] = u8(std::min(255, (pixel[c] * 255 + pixel[3] / 2) / pixel[3]));
    }
}

/// A column or row of a nine-slice: from where to where in the picture, and on the target.
struct Strip {
    double from, fromEnd, to, toEnd;
};

std::vector<Strip> strips(double size, double middle, double middleEnd, double to, double length,
                          bool repeats) {
    // Corners shrink together where the target is smaller than both of them.
    const double after = size - middleEnd, fit = std::min(1.0, length / std::max(1.0, middle + after));
    const double first = to + middle * fit, last = to + length - after * fit;
    std::vector<Strip> all{{0, middle, to, first}};
    const double step = repeats ? middleEnd - middle : last - first;
    for (double at = first; at < last && step > 0; at += step) {
        const double part = std::min(step, last - at);
        all.push_back({middle, repeats ? middle + part : middleEnd, at, at + part});
    }
    all.push_back({middleEnd, size, last, to + length});
    return all;
}

double nearestEdge(double at, double scale, double offset) {
    return (std::round(scale * at + offset) - offset) / scale;
}

SDL_Color faded(SDL_Color colour, double alpha) {
    const auto part = [alpha](u8 value) { return u8(value * alpha + 0.5); };
    return {part(colour.r), part(colour.g), part(colour.b), part(colour.a)};
}

/// What is drawn of a texture that somebody else keeps alive.
struct Piece {
    Texture* texture;
    Rect region;

    explicit Piece(const Image& image) : texture(image.texture.get()), region(image.region) {}
    Rect whole() const { return {0, 0, double(texture->width()), double(texture->height())}; }
};

/// The edges of a turned picture are smooth if half a pixel around it, where it fades into nothing, is drawn
/// too. Sheets have room for that between their pictures, and beyond a whole texture all is empty.
void takeSoftEdge(Piece& piece, Rect& target) {
    const Rect r = piece.region, whole = piece.whole();
    const Rect wider{r.x - 0.5, r.y - 0.5, r.width + 1, r.height + 1};
    if (r.isEmpty() || (r != whole && wider.cutTo(whole) != wider)) return;
    const double x = target.width / r.width / 2, y = target.height / r.height / 2;
    target = {target.x - x, target.y - y, target.width + 2 * x, target.height + 2 * y};
    piece.region = wider;
}

}  // namespace

struct Canvas::Impl {
    /// What holds within one node.
    struct Level {
        Matrix matrix;
        double alpha = 1;
        bool adds = false;
        SDL_Rect clip{};
        const ColourMatrix* colours = nullptr;
        const Fading* fading = nullptr;
        bool smooth = true;
        bool isKept = false;    // its pixels are used for more than this drawing
        bool wasPlain = false;  // it has been on the screen without these colours
    };
    /// A texture, or none, and where each of its corners is drawn.
    struct Placed {
        SDL_Texture* texture = nullptr;
        Batch::Quad quad{};

        /// A point within it, from 0 to 1 in both directions.
        Batch::Corner cornerAt(Point at) const {
            const auto between = [&](Point Batch::Corner::*point) {
                const Point begin = quad[0].*point, across = quad[1].*point - begin,
                            down = quad[3].*point - begin;
                return Point{begin.x + across.x * at.x + down.x * at.y,
                             begin.y + across.y * at.x + down.y * at.y};
            };
            return {between(&Batch::Corner::place), between(&Batch::Corner::source), quad[0].colour};
        }
    };
    /// A node that is being drawn into a sheet of its own, before it gets to its place.
    struct Group {
        const Node* node;
        GroupSheets::Sheet* sheet;
        SDL_Rect place;  // around the sheet's pixels, in the coordinates that they were drawn in
    };

    LivingRenderer renderer;
    Batch batch;
    SDL_Texture* picture = nullptr;  // what all is drawn into, if it isn't the screen
    GroupSheets sheets;
    std::vector<Level> levels;
    std::vector<Group> groups;
    // Of this drawing; the levels point to them.
    std::deque<ColourMatrix> combinedColours;
    std::deque<Fading> fadings;
    u64 drawing = 0;  // the number of this drawing, or of the last one
    // What this drawing does for the first time, in milliseconds.
    double worked = 0, mostWork = 0;
    bool isWhole = true;
    bool isFinal = true;  // nothing in it waits for a better look
    u64 lastWhole = 0;    // the number of the last drawing that was

    explicit Impl(SDL_Renderer* with) : renderer(with), batch(with), sheets(with) { levels.emplace_back(); }

    const Level& level() const { return levels.back(); }

    // What is drawn for the first time.
    bool work(const std::function<void()>& part);
    bool takesLong(const Texture& texture) const;
    bool isUnpacked(Texture& texture);
    bool bring(Texture& texture, CardCopy& copy);
    const CardCopy* copyOf(Texture& texture, const Rect& region, double scale);

    // Painting.
    bool canBeSeen(const Rect& target) const;
    Batch::Quad quadOf(const Rect& target, const Rect& source, SDL_Color colour) const;
    SDL_Color premultiplied(Colour colour) const;
    std::optional<Piece> pieceOf(const Image& image, const Rect& target, Colour& tint);
    bool colour(Piece& piece, const Rect& target, Colour& tint);
    Point scaleOf(const Rect& region, const Rect& target) const;
    Placed placed(Texture& texture, const Rect& region, const Rect& target, Colour tint);
    void put(const Placed& placed);
    void putFading(const Placed& placed);

    // Groups that are drawn as one picture.
    bool openGroup(const Node& node, const SDL_Rect& place, Level inside);
    Group closeGroup();
    void showGroup(const Group& group);

    // Filters.
    u8 light(const Node& node) const;
    void takeColours(Level& inner, const Filters& filters);
    bool isFresh(Node& node);
    bool openKeptPicture(Node& node);
    void closeKeptPicture(Node& node);
    void filter(Node& node);
};

Canvas::Canvas(SDL_Renderer* renderer) : m_impl(std::make_unique<Impl>(renderer)) {}
Canvas::~Canvas() = default;

void Canvas::begin(Colour background, SDL_Texture* into, double mostWork) {
    m_impl->worked = 0;
    m_impl->mostWork = mostWork;
    m_impl->isWhole = m_impl->isFinal = true;
    SDL_Renderer* renderer = m_impl->renderer.get();
    SDL_Rect& screen = m_impl->levels.front().clip;
    m_impl->picture = into;
    m_impl->batch.setTarget(into);
    SDL_GetRendererOutputSize(renderer, &screen.w, &screen.h);
    SDL_SetRenderDrawColor(renderer, background.red, background.green, background.blue, background.alpha);
    SDL_RenderClear(renderer);
    m_impl->combinedColours.clear();
    m_impl->fadings.clear();
    m_impl->drawing = Node::nextDrawing++;
}

void Canvas::end() {
    m_impl->batch.setTarget(nullptr);
    if (isWhole()) m_impl->lastWhole = m_impl->drawing;
    m_impl->sheets.dropUnused(m_impl->drawing);
}

bool Canvas::isUpToDate(const Node& root) const {
    return isWhole() && m_impl->isFinal && root.m_changedFor <= m_impl->drawing;
}

bool Canvas::isWhole() const {
    return m_impl->isWhole;
}

bool Canvas::work(const std::function<void()>& part) {
    return m_impl->work(part);
}

bool Canvas::Impl::work(const std::function<void()>& part) {
    if (worked >= mostWork) return isWhole = false;
    using namespace std::chrono;
    const auto start = steady_clock::now();
    part();
    worked += duration<double, std::milli>(steady_clock::now() - start).count();
    return true;
}

/// A small picture is unpacked sooner than it can be handed to somebody else.
bool Canvas::Impl::takesLong(const Texture& texture) const {
    constexpr int SMALL = 1 << 16;
    return texture.isPacked() && texture.width() * texture.height() > SMALL && !std::isinf(mostWork);
}

bool Canvas::Impl::isUnpacked(Texture& texture) {
    if (!texture.isPacked()) return true;
    if (!takesLong(texture) && work([&] { texture.pixels(); })) return true;
    texture.unpackSoon();
    return isWhole = false;
}

/// Nothing while some of it has yet to reach the graphics card.
const CardCopy* Canvas::Impl::copyOf(Texture& texture, const Rect& region, double scale) {
    CardCopy& copy = texture.m_onCard->copyFor(renderer, texture, region, scale, level().smooth);
    if (copy.isComplete()) return &copy;
    const CardCopy* other = texture.m_onCard->completeLike(copy.way);
    if (other && !level().isKept && !std::isinf(mostWork)) {
        if (bring(texture, copy)) return &copy;
        isFinal = false;
        return other;
    }
    if (!isUnpacked(texture)) return nullptr;
    const Pixels& pixels = texture.pixels();
    while (!copy.isComplete())
        if (!work([&] { copy.goOn(renderer, pixels); })) return nullptr;
    return &copy;
}

Pixels Canvas::read() {
    m_impl->batch.flush();
    const SDL_Rect& screen = m_impl->levels.front().clip;
    Pixels pixels{screen.w, screen.h, {}};
    pixels.data.resize(std::size_t(screen.w) * std::size_t(screen.h) * 4);
    SDL_RenderReadPixels(m_impl->renderer.get(), nullptr, SDL_PIXELFORMAT_RGBA32, pixels.data.data(),
                         screen.w * 4);
    return pixels;
}

// ---- painting

void Canvas::draw(const Image& image, const Rect& target, Colour tint) {
    auto piece = m_impl->pieceOf(image, target, tint);
    if (!piece) return;
    Rect place = target;
    if (!isUpright(matrix()) && m_impl->level().smooth) takeSoftEdge(*piece, place);
    m_impl->put(m_impl->placed(*piece->texture, piece->region, place, tint));
}

void Canvas::drawNineSlice(const Image& image, const NineSlice& slices, const Rect& target, Colour tint) {
    const auto piece = m_impl->pieceOf(image, target, tint);
    if (!piece) return;
    const Rect &r = piece->region, &middle = slices.middle;
    const auto [width, height] = image.size();
    const double pixels = image.density;
    auto columns = strips(width, middle.x, middle.right(), target.x, target.width, slices.repeats);
    auto rows = strips(height, middle.y, middle.bottom(), target.y, target.height, false);
    if (const Matrix& m = matrix(); isUpright(m)) {
        // The seams lie between pixels.
        for (Strip& x : columns)
            x.to = nearestEdge(x.to, m.a, m.tx), x.toEnd = nearestEdge(x.toEnd, m.a, m.tx);
        for (Strip& y : rows)
            y.to = nearestEdge(y.to, m.d, m.ty), y.toEnd = nearestEdge(y.toEnd, m.d, m.ty);
    }
    for (const Strip& y : rows)
        for (const Strip& x : columns)
            m_impl->put(m_impl->placed(*piece->texture,
                                       {r.x + x.from * pixels, r.y + y.from * pixels,
                                        (x.fromEnd - x.from) * pixels, (y.fromEnd - y.from) * pixels},
                                       {x.to, y.to, x.toEnd - x.to, y.toEnd - y.to}, tint));
}

void Canvas::fill(const Rect& target, Colour colour) {
    const auto& level = m_impl->level();
    if (!m_impl->canBeSeen(target)) return;
    if (level.colours) colour = applyMatrix(colour, *level.colours);
    m_impl->put({nullptr, m_impl->quadOf(target, {}, m_impl->premultiplied(colour))});
}

void Canvas::setSmooth(bool smooth) {
    m_impl->levels.back().smooth = smooth;
}

const Matrix& Canvas::matrix() const {
    return m_impl->level().matrix;
}

bool Canvas::Impl::canBeSeen(const Rect& target) const {
    if (target.isEmpty()) return false;
    const Rect bounds = level().matrix.bounds(target);
    const SDL_Rect& clip = level().clip;
    return bounds.x < clip.x + clip.w && bounds.right() > clip.x && bounds.y < clip.y + clip.h &&
           bounds.bottom() > clip.y;
}

Batch::Quad Canvas::Impl::quadOf(const Rect& target, const Rect& source, SDL_Color colour) const {
    const Matrix& m = level().matrix;
    return {{{m.apply({target.x, target.y}), {source.x, source.y}, colour},
             {m.apply({target.right(), target.y}), {source.right(), source.y}, colour},
             {m.apply({target.right(), target.bottom()}), {source.right(), source.bottom()}, colour},
             {m.apply({target.x, target.bottom()}), {source.x, source.bottom()}, colour}}};
}

SDL_Color Canvas::Impl::premultiplied(Colour colour) const {
    const double alpha = colour.alpha / 255.0 * std::min(1.0, level().alpha);
    const auto weighted = [&](double value) { return u8(value * alpha + 0.5); };
    return {weighted(colour.red), weighted(colour.green), weighted(colour.blue),
            level().adds ? u8(0) : weighted(255)};
}

/// Nothing where it can't be seen, or isn't there yet.
std::optional<Piece> Canvas::Impl::pieceOf(const Image& image, const Rect& target, Colour& tint) {
    if (!image || !canBeSeen(target)) return {};
    Piece piece(image);
    return !level().colours || colour(piece, target, tint) ? std::optional(piece) : std::nullopt;
}

/// Puts a picture and its tint under the colour matrix that holds here. False while it is packed. What has
/// been on the screen without these colours stays so until the graphics card has them.
bool Canvas::Impl::colour(Piece& piece, const Rect& target, Colour& tint) {
    const float red = float(tint.red) / 255, green = float(tint.green) / 255, blue = float(tint.blue) / 255;
    const ColourMatrix tinted{red, 0, 0, 0, 0, 0, green, 0, 0, 0, 0, 0, blue, 0, 0, 0, 0, 0, 1, 0};
    const ColourMatrix matrix = combined(*level().colours, tinted);
    Texture* coloured = piece.texture->m_onCard->findColoured(piece.region, matrix, drawing);
    if (!coloured && level().wasPlain && takesLong(*piece.texture)) {
        piece.texture->unpackSoon();
        isFinal = false;
        return true;
    }
    if (!coloured && !isUnpacked(*piece.texture)) return false;
    if (!coloured) {
        const Pixels& pixels = piece.texture->pixels();
        if (pixels.data.empty()) return true;
        coloured = piece.texture->m_onCard->colour(pixels, piece.region, matrix, drawing);
    }
    if (level().wasPlain && !std::isinf(mostWork)) {
        const Point scale = scaleOf(piece.region, target);
        CardCopy& copy =
            coloured->m_onCard->copyFor(renderer, *coloured, {}, std::max(scale.x, scale.y), level().smooth);
        if (!bring(*coloured, copy)) {
            isFinal = false;
            return true;
        }
    }
    piece.texture = coloured;
    piece.region = piece.whole();
    tint = {0xffffff, tint.alpha / 255.0};
    return true;
}

void Canvas::Impl::put(const Placed& placed) {
    if (!isWhole) return;  // nobody will see it
    if (level().fading)
        putFading(placed);
    else
        batch.add(placed.texture, placed.quad, level().clip);
}

/// Cuts an upright quad where the fading begins and ends; any other only fades from corner to corner.
void Canvas::Impl::putFading(const Placed& placed) {
    const auto& [view, whole] = *level().fading;
    const auto putPiece = [&](Batch::Quad piece) {
        for (Batch::Corner& each : piece)
            each.colour = faded(each.colour, level().fading->alphaAt(each.place));
        batch.add(placed.texture, piece, level().clip);
    };
    const Point begin = placed.quad[0].place, end = placed.quad[2].place;
    if (placed.quad[1].place != Point{end.x, begin.y} || placed.quad[3].place != Point{begin.x, end.y})
        return putPiece(placed.quad);
    const auto columns = Fading::cuts(begin.x, end.x, {view.x, view.right()}, {whole.x, whole.right()});
    const auto rows = Fading::cuts(begin.y, end.y, {view.y, view.bottom()}, {whole.y, whole.bottom()});
    for (std::size_t y = 0; y + 1 < rows.size(); ++y)
        for (std::size_t x = 0; x + 1 < columns.size(); ++x)
            putPiece({placed.cornerAt({columns[x], rows[y]}), placed.cornerAt({columns[x + 1], rows[y]}),
                      placed.cornerAt({columns[x + 1], rows[y + 1]}),
                      placed.cornerAt({columns[x], rows[y + 1]})});
}

/// How large a pixel of the texture is on the screen when this part of it is drawn there.
Point Canvas::Impl::scaleOf(const Rect& region, const Rect& target) const {
    const Matrix& m = level().matrix;
    return {std::sqrt(m.a * m.a + m.b * m.b) * target.width / region.width,
            std::sqrt(m.c * m.c + m.d * m.d) * target.height / region.height};
}

/// What is drawn for a part of a texture. The quad is empty where there is nothing to draw.
Canvas::Impl::Placed Canvas::Impl::placed(Texture& texture, const Rect& region, const Rect& target,
                                          Colour tint) {
    if (region.isEmpty() || target.isEmpty() || texture.m_pixels.isEmpty()) return {};
    const Point scale = scaleOf(region, target);
    const CardCopy* const copy = copyOf(texture, region, std::max(scale.x, scale.y));
    if (!copy) return {};
    if (!copy->texture) return {nullptr, quadOf(target, {}, premultiplied(MISSING))};

    Placed placed{copy->texture, quadOf(target, copy->source(region), premultiplied(tint))};
    const double ownScale = 1.0 / (1 << copy->way.halvings);
    if (isUpright(level().matrix) && isAbout(scale.x, ownScale) && isAbout(scale.y, ownScale)) {
        // A part that begins within a pixel, as neighbours do that share one, keeps its place beside them.
        const auto within = [=](double at) { return (at - std::floor(at)) * ownScale; };
        const Point corner = placed.quad[0].place - Point{within(region.x), within(region.y)};
        const Point moved{std::round(corner.x) - corner.x, std::round(corner.y) - corner.y};
        for (Batch::Corner& each : placed.quad)
            each.place = each.place + moved;
    }
    return placed;
}

bool Canvas::prepare(Texture& texture, double scale) {
    return m_impl->bring(texture, texture.m_onCard->copyFor(m_impl->renderer, texture, {}, scale, true));
}

/// As far as this drawing has time for it, which is whole without it. True when all of the copy is there.
bool Canvas::Impl::bring(Texture& texture, CardCopy& copy) {
    if (copy.isComplete()) return true;
    if (texture.isPacked()) {
        texture.unpackSoon();
        return false;
    }
    // Some drivers clear the memory of a large picture while the game waits: it gets a frame of its own.
    constexpr int LARGE = 1 << 21;
    constexpr double HARDLY_ANYTHING = 1;
    const bool isLong = !copy.texture && texture.width() * texture.height() > LARGE;
    if (isLong && worked > HARDLY_ANYTHING) return false;
    const Pixels& pixels = texture.pixels();
    while (!copy.isComplete()) {
        if (worked >= mostWork) return false;
        work([&] { copy.goOn(renderer, pixels); });
    }
    return true;
}

// ---- the tree

bool Canvas::enter(Node& node) {
    Impl& impl = *m_impl;
    Impl::Level inner = impl.level();
    inner.matrix = inner.matrix * node.matrix();
    inner.alpha *= node.m_alpha;
    inner.adds = inner.adds || node.m_blend == Blend::ADD;
    inner.smooth = true;
    if (node.m_firstDrawing == 0) node.m_firstDrawing = impl.drawing;
    if (node.m_clip) inner.clip = cut(inner.clip, nearestPixels(inner.matrix.bounds(*node.m_clip)));
    if (node.m_clip && node.m_softEdges)
        inner.fading = &impl.fadings.emplace_back(inner.matrix, *node.m_clip, *node.m_softEdges);
    const Filters* filters = node.filtersItself() ? nullptr : node.m_filters.get();
    const bool isKept = filters && !std::all_of(filters->begin(), filters->end(), worksOnParts);
    const bool isLit = impl.light(node) > 0;
    if (filters && !isKept && !isLit) {
        impl.takeColours(inner, *filters);
        inner.wasPlain = !inner.isKept && node.m_firstDrawing <= impl.lastWhole;
    }
    impl.levels.push_back(inner);

    if (inner.clip.w <= 0 || inner.clip.h <= 0) return false;
    if (isKept) return !impl.isFresh(node) && impl.openKeptPicture(node);
    std::vector<Rect> painted;
    const bool isFaint = node.m_alpha < 1 && !node.m_children.empty() && !node.paintsApart({}, painted);
    if (!isFaint && !isLit) return true;
    const SDL_Rect place = cut(inner.clip, pixelsAround(inner.matrix.bounds(node.drawnExtent())));
    if (place.w <= 0 || place.h <= 0) return false;
    Impl::Level inside = inner;  // the rest holds for the whole group, when it is shown
    inside.alpha = 1;
    inside.adds = false;
    inside.fading = nullptr;
    impl.openGroup(node, place, inside);
    return true;
}

void Canvas::leave(Node& node) {
    Impl& impl = *m_impl;
    const bool isOpen = !impl.groups.empty() && impl.groups.back().node == &node;
    if (isOpen && node.m_keptPicture) {
        impl.closeKeptPicture(node);
    } else if (isOpen) {
        if (const u8 light = impl.light(node)) impl.batch.lighten(light);
        impl.showGroup(impl.closeGroup());
    }
    if (node.m_keptPicture) draw(node.m_keptPicture->texture, node.m_keptPicture->place);
    impl.levels.pop_back();
}

// ---- groups

bool Canvas::Impl::openGroup(const Node& node, const SDL_Rect& place, Level inside) {
    GroupSheets::Sheet* sheet = sheets.take(place.w, place.h, drawing);
    if (!sheet) return false;
    groups.push_back({&node, sheet, place});
    batch.setTarget(sheet->texture);
    SDL_SetRenderDrawColor(renderer.get(), 0, 0, 0, 0);
    SDL_RenderClear(renderer.get());
    inside.matrix = Matrix{1, 0, 0, 1, -double(place.x), -double(place.y)} * inside.matrix;
    inside.clip = {0, 0, place.w, place.h};
    levels.push_back(inside);
    return true;
}

Canvas::Impl::Group Canvas::Impl::closeGroup() {
    const Group group = groups.back();
    groups.pop_back();
    levels.pop_back();
    batch.setTarget(groups.empty() ? picture : groups.back().sheet->texture);
    sheets.giveBack(*group.sheet);
    return group;
}

void Canvas::Impl::showGroup(const Group& group) {
    const auto& [x, y, w, h] = group.place;
    const SDL_Color white = premultiplied(0xffffff);
    const double left = x, top = y, right = x + w, bottom = y + h;
    const double across = double(w) / group.sheet->width, down = double(h) / group.sheet->height;
    put({group.sheet->texture,
         {{{{left, top}, {0, 0}, white},
           {{right, top}, {across, 0}, white},
           {{right, bottom}, {across, down}, white},
           {{left, bottom}, {0, down}, white}}}});
}

// ---- filters

/// Light is added by the graphics card. Beneath other colours it would be another light.
u8 Canvas::Impl::light(const Node& node) const {
    const bool isPossible = batch.canLighten() && !node.filtersItself() && !level().colours;
    return isPossible ? lightOf(node.m_filters.get()) : u8(0);
}

void Canvas::Impl::takeColours(Level& inner, const Filters& filters) {
    for (auto filter = filters.rbegin(); filter != filters.rend(); ++filter) {
        const auto& matrix = std::get<ColourMatrix>(*filter);
        inner.colours =
            inner.colours ? &combinedColours.emplace_back(combined(*inner.colours, matrix)) : &matrix;
    }
}

/// Can the node's kept picture be drawn? While the node grows or shrinks it is stretched; it gets its proper
/// size as soon as the node rests.
bool Canvas::Impl::isFresh(Node& node) {
    KeptPicture* kept = node.m_keptPicture.get();
    if (!kept || node.m_changedFor > kept->drawing) return false;
    const double scale = level().matrix.scale();
    const bool rests = isAbout(scale, kept->lastScale);
    kept->lastScale = scale;
    if (isAbout(scale, kept->scale)) return true;
    if (!rests) node.lookChanged();  // the next drawing finds out whether it rests
    return !rests;
}

bool Canvas::Impl::openKeptPicture(Node& node) {
    node.m_keptPicture.reset();
    if (!isWhole) return true;  // only to go on with the work in there
    const Rect extent = node.drawnExtent();
    const double scale = level().matrix.scale();
    if (extent.isEmpty() || scale <= 0) return false;
    const double resolution = std::min(scale, LARGEST_KEPT_SIDE / std::max(extent.width, extent.height));
    const Matrix upright{resolution, 0, 0, resolution, 0, 0};
    if (!openGroup(node, pixelsAround(upright.bounds(extent)), {.matrix = upright, .isKept = true}))
        return true;  // then without filters
    node.m_keptPicture =
        std::make_unique<KeptPicture>(KeptPicture{nullptr, {}, drawing, scale, scale, resolution});
    return true;
}

void Canvas::Impl::closeKeptPicture(Node& node) {
    isWhole ? filter(node) : node.m_keptPicture.reset();
    closeGroup();
}

void Canvas::Impl::filter(Node& node) {
    batch.flush();
    const SDL_Rect place = groups.back().place, all{0, 0, place.w, place.h};
    Pixels pixels{place.w, place.h, std::vector<u8>(std::size_t(place.w) * std::size_t(place.h) * 4)};
    SDL_RenderReadPixels(renderer.get(), &all, SDL_PIXELFORMAT_RGBA32, pixels.data.data(), place.w * 4);

    KeptPicture& kept = *node.m_keptPicture;
    divideByAlpha(pixels);
    Filtered filtered = applyFilters(pixels, *node.m_filters, kept.resolution);
    kept.place = Matrix{1 / kept.resolution, 0, 0, 1 / kept.resolution, 0, 0}.bounds(
        {double(place.x - filtered.marginX), double(place.y - filtered.marginY),
         double(filtered.pixels.width), double(filtered.pixels.height)});
    kept.texture = std::make_shared<Texture>(std::move(filtered.pixels));
}

}  // namespace kv
