#include "platform/display/Pixels.h"

#include <SDL.h>
#include <SDL_image.h>
#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <memory>
#include <sstream>

namespace kv {

namespace {

constexpr u32 LARGEST_SIDE = 8192;

u32 bigEndian(std::string_view bytes, std::size_t at, std::size_t count) {
    u32 value = 0;
    for (std::size_t i = at; i < at + count; ++i)
        value = value << 8 | (i < bytes.size() ? u8(bytes[i]) : 0);
    return value;
}

struct PictureSize {
    u32 width = 0, height = 0;
};

/// What the head of a JPEG says. It is a chain of segments: a mark, the length, and in a few the size. No
/// size if the file is cut off, which would otherwise give a picture that ends in grey.
PictureSize sizeOfJpeg(std::string_view bytes) {
    for (std::size_t at = 2; at + 9 < bytes.size() && u8(bytes[at]) == 0xff;) {
        const u32 mark = u8(bytes[at + 1]);
        const bool isFrame = mark >= 0xc0 && mark <= 0xcf && mark != 0xc4 && mark != 0xc8 && mark != 0xcc;
        const bool isWhole = bytes.find("\xff\xd9", at) != std::string_view::npos;
        if (isFrame && isWhole) return {bigEndian(bytes, at + 7, 2), bigEndian(bytes, at + 5, 2)};
        at += 2 + bigEndian(bytes, at + 2, 2);
    }
    return {};
}

/// Read before the picture is unpacked: a small file may claim to be larger than the memory.
bool hasSensibleSize(std::string_view bytes) {
    PictureSize size;
    if (bytes.starts_with("\x89PNG"))
        size = {bigEndian(bytes, 16, 4), bigEndian(bytes, 20, 4)};
    else if (bytes.starts_with("\xff\xd8"))
        size = sizeOfJpeg(bytes);
    return size.width > 0 && size.height > 0 && size.width <= LARGEST_SIDE && size.height <= LARGEST_SIDE;
}

NineSlice readSlices(const std::string& text, double width, double height) {
    std::istringstream words(text);
    double left = -1, top = -1, right = -1, bottom = -1;
    std::string repeat;
    words >> left >> top >> right >> bottom >> repeat;
    const Rect middle{left, top, width - left - right, height - top - bottom};
    const bool isSensible = std::min({left, top, right, bottom}) >= 0 && !middle.isEmpty();
    return isSensible ? NineSlice{middle, repeat == "repeat"} : NineSlice{};
}

/// One of the texts before the pixels of a PNG.
std::string textOfPng(std::string_view bytes, std::string_view name) {
    const std::string head = "tEXt" + std::string(name) + '\0';
    for (std::size_t at = 8; at + 12 < bytes.size();) {
        const std::size_t length = bigEndian(bytes, at, 4);
        const std::string_view chunk = bytes.substr(at + 4, length + 4);
        if (chunk.starts_with("IDAT")) break;
        if (chunk.starts_with(head)) return std::string(chunk.substr(head.size()));
        at += length + 12;
    }
    return {};
}

}  // namespace

double sensibleDensity(double density) {
    return density >= 0.25 && density <= 8 ? density : 1;
}

Pixels decodePicture(std::string_view bytes) {
    if (!hasSensibleSize(bytes)) return {};
    SDL_RWops* source = SDL_RWFromConstMem(bytes.data(), int(bytes.size()));
    if (!source) return {};
    const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> raw(IMG_Load_RW(source, 1),
                                                                       &SDL_FreeSurface);
    if (!raw) return {};
    const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> rgba(
        SDL_ConvertSurfaceFormat(raw.get(), SDL_PIXELFORMAT_RGBA32, 0), &SDL_FreeSurface);
    if (!rgba) return {};
    Pixels pixels{rgba->w, rgba->h, std::vector<u8>(std::size_t(rgba->w) * std::size_t(rgba->h) * 4)};
    if (bytes.starts_with("\x89PNG")) {
        pixels.density = sensibleDensity(std::atof(textOfPng(bytes, "density").c_str()));
        pixels.slices = readSlices(textOfPng(bytes, "stretch"), pixels.width / pixels.density,
                                   pixels.height / pixels.density);
    }
    const std::size_t row = std::size_t(rgba->w) * 4;
    for (int y = 0; y < rgba->h; ++y) {
        const auto* from = static_cast<const u8*>(rgba->pixels) + std::size_t(y) * std::size_t(rgba->pitch);
        std::copy_n(from, row, pixels.data.begin() + std::ptrdiff_t(std::size_t(y) * row));
    }
    return pixels;
}

bool savePicture(const Pixels& pixels, const std::string& path) {
    if (pixels.isEmpty()) return false;
    std::error_code ignored;
    std::filesystem::create_directories(std::filesystem::path(path).parent_path(), ignored);
    const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> surface(
        SDL_CreateRGBSurfaceWithFormatFrom(const_cast<u8*>(pixels.data.data()), pixels.width, pixels.height,
                                           32, pixels.width * 4, SDL_PIXELFORMAT_RGBA32),
        &SDL_FreeSurface);
    return surface && IMG_SavePNG(surface.get(), path.c_str()) == 0;
}

Pixels placeholderPixels() {
    constexpr int SIDE = 32;
    Pixels pixels{SIDE, SIDE, {}};
    for (int y = 0; y < SIDE; ++y)
        for (int x = 0; x < SIDE; ++x) {
            const bool isDark = ((x / 8) + (y / 8)) % 2 != 0;
            const u8 red = isDark ? 40 : 255, green = isDark ? 40 : 0, blue = isDark ? 40 : 200;
            pixels.data.insert(pixels.data.end(), {red, green, blue, 255});
        }
    return pixels;
}

}  // namespace kv
