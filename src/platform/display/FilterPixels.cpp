/*
 * Runs a list of filters over RGBA pixels in memory. applyFilters() first widens the picture by
 * the reach of the filters added together, then lets them change the same pixels one after
 * another, so that a later filter also works on what an earlier one has painted. Glow and shadow
 * turn the alpha into a density, blur it and lay their colour beneath the picture; a colour matrix
 * goes pixel by pixel and needs no margin.
 */
#include "platform/display/FilterPixels.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace kv {

namespace {

/// Averages along the rows. The result lies on its side, so that the next call does the columns.
std::vector<float> averageRows(const std::vector<float>& from, int width, int height, double radius) {
    std::vector<float> turned(from.size());
    const int whole = int(radius);
    // A radius with a fraction takes the two pixels next to the whole ones in part. A radius of
    // 1.5 has whole 1 and part 0.5: three full pixels and two halves weigh 4, and share is 1/4, so
    // that an even area keeps its density.
    const float part = float(radius - whole), share = float(1 / (2 * radius + 1));
    for (int y = 0; y < height; ++y) {
        const float* row = from.data() + std::ptrdiff_t(y) * width;
        // Beyond the row there is no paint, so density thins out towards the border instead of
        // reading outside the row.
        const auto at = [&](int x) { return x < 0 || x >= width ? 0.0f : row[x]; };
        float sum = 0;
        for (int x = 0; x <= whole; ++x)
            sum += at(x);
        for (int x = 0; x < width; ++x) {
            const float ends = at(x - whole - 1) + at(x + whole + 1);
            // Written with x and y exchanged: the result has rows of `height` values, and the next
            // call must be given the two sizes the other way round.
            turned[std::size_t(x) * std::size_t(height) + std::size_t(y)] = (sum + part * ends) * share;
            // The window moves on by one pixel, taking in one value and letting go of another, so
            // the cost does not grow with the radius.
            sum += at(x + whole + 1) - at(x - whole);
        }
    }
    return turned;
}

/// Lays a colour beneath the picture, as dense as told, moved by so many pixels.
void underlay(Pixels& pixels, const Density& density, Colour colour, double strength, Point moved) {
    const int dx = int(std::lround(moved.x)), dy = int(std::lround(moved.y));
    const float opacity = float(colour.alpha) / 255;
    // The bounds keep both the pixel and the place it is read from, (x - dx, y - dy), inside the
    // picture. The density must be as large as the picture.
    for (int y = std::max(0, dy); y < std::min(pixels.height, pixels.height + dy); ++y)
        for (int x = std::max(0, dx); x < std::min(pixels.width, pixels.width + dx); ++x) {
            const float paint =
                density.values[std::size_t(y - dy) * std::size_t(density.width) + std::size_t(x - dx)] *
                float(strength);
            u8* pixel = pixels.data.data() + (std::ptrdiff_t(y) * pixels.width + x) * 4;
            const float above = float(pixel[3]) / 255;
            // The colour only gets the room that the picture leaves. With half of it covered and
            // full paint, beneath is 0.5 and all is 1, so an upper 200 and a lower 100 mix to 150.
            // A strength above 1 makes thin paint denser, up to 1.
            const float beneath = std::min(1.0f, paint) * opacity * (1 - above), all = above + beneath;
            // Also keeps mix() from dividing by zero where neither the picture nor the colour has
            // any paint.
            if (beneath <= 0) continue;
            const auto mix = [&](u8 upper, u8 lower) {
                return u8((float(upper) * above + float(lower) * beneath) / all + 0.5f);
            };
            pixel[0] = mix(pixel[0], colour.red);
            pixel[1] = mix(pixel[1], colour.green);
            pixel[2] = mix(pixel[2], colour.blue);
            pixel[3] = u8(all * 255 + 0.5f);
        }
}

// The angle is in degrees: 0 moves the shadow along the row, 90 towards higher rows. Not yet
// scaled to pixels.
Point shadowOffset(const Shadow& shadow) {
    const double radians = shadow.angle * std::numbers::pi / 180;
    return {shadow.distance * std::cos(radians), shadow.distance * std::sin(radians)};
}

Size reachOf(const ColourMatrix&) {
    return {};
}
Size reachOf(const Glow& glow) {
    return {glow.blurX, glow.blurY};
}
Size reachOf(const Shadow& shadow) {
    const Point offset = shadowOffset(shadow);
    // The margin is the same on both sides, so the offset counts by its size, whichever way it
    // points.
    return {shadow.blurX + std::abs(offset.x), shadow.blurY + std::abs(offset.y)};
}

void apply(Pixels& pixels, const ColourMatrix& matrix, double) {
    applyMatrix(pixels, matrix);
}
void apply(Pixels& pixels, const Glow& glow, double scale) {
    Density density = Density::ofAlpha(pixels);
    density.blur(glow.blurX * scale, glow.blurY * scale);
    underlay(pixels, density, glow.colour, glow.strength, {});
}
void apply(Pixels& pixels, const Shadow& shadow, double scale) {
    const Point offset = shadowOffset(shadow);
    Density density = Density::ofAlpha(pixels);
    density.blur(shadow.blurX * scale, shadow.blurY * scale);
    underlay(pixels, density, shadow.colour, shadow.strength, {offset.x * scale, offset.y * scale});
}

/// The same picture with transparent pixels around it.
Pixels withMargin(const Pixels& pixels, int marginX, int marginY) {
    Pixels wider{pixels.width + 2 * marginX, pixels.height + 2 * marginY, {}};
    wider.data.resize(std::size_t(wider.width) * std::size_t(wider.height) * 4);
    const std::size_t row = std::size_t(pixels.width) * 4;
    for (int y = 0; y < pixels.height; ++y)
        std::copy_n(pixels.data.begin() + std::ptrdiff_t(std::size_t(y) * row), row,
                    wider.data.begin() + (std::ptrdiff_t(y + marginY) * wider.width + marginX) * 4);
    return wider;
}

}  // namespace

Density Density::ofAlpha(const Pixels& pixels) {
    Density density{pixels.width, pixels.height, {}};
    density.values.reserve(pixels.data.size() / 4);
    for (std::size_t i = 3; i < pixels.data.size(); i += 4)
        density.values.push_back(float(pixels.data[i]) / 255);
    return density;
}

void Density::blur(double blurX, double blurY) {
    // Two averages in a row fade out softly, and reach as far as both of their radii together.
    for (int pass = 0; pass < 2; ++pass) {
        // The first call lays the picture on its side and the second, with width and height
        // exchanged, sets it upright again. Each pass has half of the blur as its radius, so both
        // together reach the full blur.
        values = averageRows(values, width, height, blurX / 2);
        values = averageRows(values, height, width, blurY / 2);
    }
}

Size reachOf(const Filters& filters) {
    Size all;
    for (const Filter& filter : filters) {
        const Size one = std::visit([](const auto& each) { return reachOf(each); }, filter);
        // Reaches add up because a later filter spreads what an earlier one painted: a glow with a
        // blur of 4, then a shadow with a blur of 4 and a distance of 10 at angle 0, reach 4 + 14
        // = 18 sideways.
        all = {all.width + one.width, all.height + one.height};
    }
    return all;
}

Filtered applyFilters(const Pixels& pixels, const Filters& filters, double scale) {
    const Size reach = reachOf(filters);
    // Rounded up, so that the last partly painted pixel still has room: a reach of 4 at a scale of
    // 1.3 is 5.2 and gets 6 pixels.
    const int marginX = int(std::ceil(reach.width * scale)), marginY = int(std::ceil(reach.height * scale));
    Filtered result{withMargin(pixels, marginX, marginY), marginX, marginY};
    for (const Filter& filter : filters)
        std::visit([&](const auto& each) { apply(result.pixels, each, scale); }, filter);
    return result;
}

void applyMatrix(Pixels& pixels, const ColourMatrix& matrix) {
    for (std::size_t i = 0; i < pixels.data.size(); i += 4) {
        u8* pixel = pixels.data.data() + i;
        // Copied before anything is written, since each of the four results depends on all four
        // old values.
        const float from[] = {float(pixel[0]), float(pixel[1]), float(pixel[2]), float(pixel[3])};
        for (std::size_t to = 0; to < 4; ++to) {
            const float* row = matrix.data() + to * 5;
            const float value =
                row[0] * from[0] + row[1] * from[1] + row[2] * from[2] + row[3] * from[3] + row[4];
            // Clamped before the half is added: 255 becomes 255.5 and is cut back to 255, where a
            // larger value would not fit the byte. The fifth number of a row is thus an offset on
            // the scale of 0 to 255.
            pixel[to] = u8(std::clamp(value, 0.0f, 255.0f) + 0.5f);
        }
    }
}

Colour applyMatrix(Colour colour, const ColourMatrix& matrix) {
    // Goes through a picture of one pixel, so that a plain colour is rounded exactly as a painted
    // one.
    Pixels one{1, 1, {colour.red, colour.green, colour.blue, colour.alpha}};
    applyMatrix(one, matrix);
    return {u32(one.data[0]) << 16 | u32(one.data[1]) << 8 | one.data[2], one.data[3] / 255.0};
}

ColourMatrix combined(const ColourMatrix& outer, const ColourMatrix& inner) {
    ColourMatrix both{};
    for (std::size_t row = 0; row < 20; row += 5)
        for (std::size_t column = 0; column < 5; ++column) {
            // Offsets pass through the outer matrix and then get its own: if the inner one adds 10
            // to red and the outer one doubles red and adds 5, the result adds 25. Nothing is
            // clamped in between, so the outcome can differ from two separate runs where the inner
            // one leaves 0 to 255.
            both[row + column] = column == 4 ? outer[row + 4] : 0;
            for (std::size_t i = 0; i < 4; ++i)
                both[row + column] += outer[row + i] * inner[i * 5 + column];
        }
    return both;
}

bool worksOnParts(const Filter& filter) {
    const auto* matrix = std::get_if<ColourMatrix>(&filter);
    if (!matrix) return false;
    const ColourMatrix& m = *matrix;
    // These three are what alpha adds to red, green and blue. The last row must also be exactly 0
    // 0 0 1 0, so that alpha comes out as it went in; offsets on the colours are allowed.
    const bool alphaChangesNothing = m[3] == 0 && m[8] == 0 && m[13] == 0;
    return alphaChangesNothing && std::equal(m.begin() + 15, m.end(), std::begin({0.f, 0.f, 0.f, 1.f, 0.f}));
}

}  // namespace kv
