#include <algorithm>
#include <filesystem>
#include <fmt/format.h>
#include <fstream>
#include <iterator>
#include <limits>
#include <optional>
#include <pugixml.hpp>

#include "platform/display/Texture.h"

// Packs pictures into one sheet:
//
//     pack_sheet SHEET PICTURE.png...
//     pack_sheet SHEET --tiles PICTURE.png
//     pack_sheet SHEET --half OTHER_SHEET
//
// writes SHEET.atf (the picture) and SHEET.xml (the names and places). A picture is named after its file.
// With --tiles the ground of a map is cut up: the tile in row 3, column 12 is named SHEET_03_12. With --half
// all pictures of another sheet get half their size.

namespace kv {
namespace {

struct Part {
    std::string name;
    Pixels pixels;
    int bleed = 0;  ///< so many pixels on each side lie around the picture, and don't belong to it
    int x = 0, y = 0;

    int width() const { return pixels.width - 2 * bleed; }
    int height() const { return pixels.height - 2 * bleed; }
};

// Room around each picture. Sheets are also drawn at a half and a quarter of their size: what begins at
// multiples of this doesn't run into its neighbours there. And the edges of turned pictures are smooth.
constexpr int GAP = 4;

int withGap(int size) {
    return (size + 2 * GAP - 1) / GAP * GAP;
}

/// The highest pictures first, each as high up as it finds room beneath those that are there. Returns the
/// height that they take.
int place(std::vector<Part*> parts, int width) {
    std::stable_sort(parts.begin(), parts.end(),
                     [](const Part* a, const Part* b) { return a->height() > b->height(); });
    std::vector<int> skyline(std::size_t(width / GAP - 1), GAP);  // where free room begins, by columns of GAP
    for (Part* part : parts) {
        const auto columns = withGap(part->width()) / GAP;
        const auto bottomAt = [&](auto from) { return *std::max_element(from, from + columns); };
        auto best = skyline.begin();
        int y = bottomAt(best);
        for (auto from = best; skyline.end() - from >= columns; ++from)
            if (*from < y && bottomAt(from) < y) y = bottomAt(best = from);
        part->x = GAP + int(best - skyline.begin()) * GAP;
        part->y = y;
        std::fill_n(best, columns, y + withGap(part->height()));
    }
    return *std::ranges::max_element(skyline);
}

/// The width that wastes least. Sheets are no longer than twice their other side.
int bestWidth(const std::vector<Part*>& parts) {
    constexpr int WIDEST = 4096, STEP = 64;
    int width = 0;
    for (const Part* part : parts)
        width = std::max(width, GAP + withGap(part->width()));
    int best = width;
    i64 leastWaste = std::numeric_limits<i64>::max();
    for (; width <= WIDEST; width += STEP) {
        const int height = place(parts, width), longer = std::max(width, height);
        const i64 area = i64{width} * height, waste = std::max(area, i64{longer} * longer / 2);
        if (waste < leastWaste) {
            leastWaste = waste;
            best = width;
        }
    }
    return best;
}

Pixels drawn(const std::vector<Part>& parts, int width, int height) {
    Pixels sheet{width, height, std::vector<u8>(std::size_t(width) * std::size_t(height) * 4)};
    for (const Part& part : parts)
        for (int y = 0; y < part.pixels.height; ++y) {
            const auto row = part.pixels.data.begin() + std::ptrdiff_t(y) * part.pixels.width * 4;
            std::copy_n(row, part.pixels.width * 4,
                        sheet.data.begin() +
                            (std::ptrdiff_t(part.y - part.bleed + y) * width + part.x - part.bleed) * 4);
        }
    return sheet;
}

bool saveDescription(const std::vector<Part>& parts, double density, const std::string& path) {
    pugi::xml_document document;
    pugi::xml_node sheet = document.append_child("sheet");
    sheet.append_attribute("density") = density;
    for (const Part& part : parts) {
        pugi::xml_node picture = sheet.append_child("picture");
        picture.append_attribute("name") = part.name.c_str();
        picture.append_attribute("x") = part.x;
        picture.append_attribute("y") = part.y;
        picture.append_attribute("width") = part.width();
        picture.append_attribute("height") = part.height();
    }
    return document.save_file(path.c_str(), "    ");
}

std::optional<Part> read(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    const std::string bytes(std::istreambuf_iterator<char>(file), {});
    Part part{std::filesystem::path(path).stem(), decodePicture(bytes)};
    if (!part.pixels.isEmpty()) return part;
    std::fprintf(stderr, "%s is no picture\n", path.c_str());
    return std::nullopt;
}

/// Neighbours share a row or column of pixels, and the ground goes on around each tile: whatever the size at
/// which it is shown, nothing shines through where two meet, nor at the edges of the map.
std::vector<Part> tilesOf(const std::string& name, const Pixels& ground) {
    constexpr int EDGE = 512, STEP = EDGE - 1, BLEED = GAP / 2;
    std::vector<Part> tiles;
    for (int row = 0; row * STEP < ground.height - 1; ++row)
        for (int column = 0; column * STEP < ground.width - 1; ++column) {
            const int left = column * STEP - BLEED, top = row * STEP - BLEED;
            Pixels tile{std::min(EDGE, ground.width - column * STEP) + 2 * BLEED,
                        std::min(EDGE, ground.height - row * STEP) + 2 * BLEED,
                        {}};
            for (int y = top; y < top + tile.height; ++y)
                for (int x = left; x < left + tile.width; ++x) {
                    const auto pixel = ground.data.begin() +
                                       (std::ptrdiff_t(std::clamp(y, 0, ground.height - 1)) * ground.width +
                                        std::clamp(x, 0, ground.width - 1)) *
                                           4;
                    tile.data.insert(tile.data.end(), pixel, pixel + 4);
                }
            tiles.push_back({fmt::format("{}_{:02}_{:02}", name, row, column), std::move(tile), BLEED});
        }
    return tiles;
}

bool pack(const std::string& stem, std::vector<Part> parts, double density = 1) {
    std::vector<Part*> places;
    for (Part& part : parts)
        places.push_back(&part);
    const int width = bestWidth(places), height = place(places, width);
    const bool isSaved = savePicture(drawn(parts, width, height), stem + ".atf") &&
                         saveDescription(parts, density, stem + ".xml");
    if (!isSaved) std::fprintf(stderr, "%s can't be written\n", stem.c_str());
    return isSaved;
}

/// The mean of each four pixels, in which the clear ones have no colour.
Pixels halved(const Pixels& pixels) {
    Pixels half{(pixels.width + 1) / 2, (pixels.height + 1) / 2, {}};
    for (int y = 0; y < half.height; ++y)
        for (int x = 0; x < half.width; ++x) {
            int sums[3] = {}, alpha = 0, count = 0;
            for (int row = 2 * y; row < std::min(2 * y + 2, pixels.height); ++row)
                for (int column = 2 * x; column < std::min(2 * x + 2, pixels.width); ++column) {
                    const u8* pixel =
                        &pixels
                             .data[(std::size_t(row) * std::size_t(pixels.width) + std::size_t(column)) * 4];
                    for (int i = 0; i < 3; ++i)
                        sums[i] += pixel[i] * pixel[3];
                    alpha += pixel[3];
                    ++count;
                }
            for (const int sum : sums)
                half.data.push_back(u8(alpha ? sum / alpha : 0));
            half.data.push_back(u8(alpha / count));
        }
    return half;
}

/// Each picture is halved on its own, so that none bleeds into its neighbours.
bool packHalf(const std::string& stem, const std::string& sheet) {
    const auto whole = read(sheet + ".atf");
    pugi::xml_document description;
    if (!whole) return false;
    if (!description.load_file((sheet + ".xml").c_str())) {
        std::fprintf(stderr, "%s.xml can't be read\n", sheet.c_str());
        return false;
    }
    std::vector<Part> parts;
    for (const auto& picture : description.child("sheet").children("picture")) {
        const int left = picture.attribute("x").as_int(), top = picture.attribute("y").as_int();
        Pixels pixels{picture.attribute("width").as_int(), picture.attribute("height").as_int(), {}};
        for (int y = top; y < top + pixels.height; ++y) {
            const auto row =
                whole->pixels.data.begin() + (std::ptrdiff_t(y) * whole->pixels.width + left) * 4;
            pixels.data.insert(pixels.data.end(), row, row + pixels.width * 4);
        }
        parts.push_back({picture.attribute("name").value(), halved(pixels)});
    }
    // They stay as large as they were on the map.
    return pack(stem, std::move(parts), description.child("sheet").attribute("density").as_double(1) / 2);
}

int run(const std::vector<std::string>& words) {
    const std::string &sheet = words[0], &option = words[1];
    if (option == "--half") return packHalf(sheet, words.at(2)) ? 0 : 1;
    const bool isGround = option == "--tiles";
    std::vector<Part> parts;
    for (std::size_t i = isGround ? 2 : 1; i < words.size(); ++i) {
        auto part = read(words[i]);
        if (!part) return 1;
        parts.push_back(std::move(*part));
    }
    if (isGround) parts = tilesOf(std::filesystem::path(sheet).filename(), parts.at(0).pixels);
    return pack(sheet, std::move(parts)) ? 0 : 1;
}

}  // namespace
}  // namespace kv

int main(int count, char** words) {
    if (count < 3) {
        std::fprintf(stderr,
                     "pack_sheet SHEET [--tiles] PICTURE.png...\npack_sheet SHEET --half OTHER_SHEET\n");
        return 2;
    }
    return kv::run({words + 1, words + count});
}
