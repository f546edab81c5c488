/*
 * Turns the bytes of a PNG or JPEG into RGBA pixels, four bytes each, in two steps. First the head
 * alone is read for the size, and in a PNG also for density and stretch texts, and checked against
 * the limits. Only then is memory reserved and the library asked to unpack, and its size must
 * agree with the one from the head. A failure in either step gives empty `Pixels`. Pictures can
 * also be saved as PNG, and a chequered placeholder is made without any file.
 */
#include "platform/display/Pixels.h"

#include <SDL.h>
#include <SDL_image.h>
#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <map>
#include <memory>
#include <optional>
#include <png.h>
#include <sstream>

namespace kv {

namespace {

constexpr u32 LARGEST_SIDE = 8192;
constexpr u64 LARGEST_AREA = u64{4096} * 2048;  // 32 MB
constexpr std::string_view PNG = "\x89PNG\r\n\x1a\n", JPEG = "\xff\xd8";
using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

// The bytes 01 02 give 258. Bytes beyond the end count as 0, so a short chunk can be read without
// a check.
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
        // The marks c0 to cf start a frame, which holds the size, except these three, which lie in
        // the same range but don't.
        const bool isFrame = mark >= 0xc0 && mark <= 0xcf && mark != 0xc4 && mark != 0xc8 && mark != 0xcc;
        if (isFrame) {
            const bool isWhole = bytes.find("\xff\xd9", at) != std::string_view::npos;
            // Behind the mark come two bytes of length and one of precision, then the height at 5
            // and the width at 7.
            return isWhole ? PictureSize{bigEndian(bytes, at + 7, 2), bigEndian(bytes, at + 5, 2)}
                           : PictureSize{};
        }
        // The length counts its own two bytes but not the mark: a segment of length 16 moves on by
        // 18. Even a length of 0 moves on by 2, so the loop ends.
        at += 2 + bigEndian(bytes, at + 2, 2);
    }
    return {};
}

/// A head may promise more than its file can hold.
bool isDrawable(PictureSize size, std::string_view file) {
    // A file of 100 bytes can thus claim 825,600 pixels at most.
    constexpr u64 MOST_IN_A_BYTE = 8 * 1032;  // pixels of one bit, packed as densely as a PNG can
    const u64 pixels = u64{size.width} * size.height;
    return pixels > 0 && size.width <= LARGEST_SIDE && size.height <= LARGEST_SIDE &&
           pixels <= LARGEST_AREA && pixels <= MOST_IN_A_BYTE * file.size();
}

NineSlice readSlices(const std::string& text, double width, double height) {
    std::istringstream words(text);
    double left = -1, top = -1, right = -1, bottom = -1;
    std::string repeat;
    words >> left >> top >> right >> bottom >> repeat;
    // In a picture of 100 by 50, "4 5 6 7" leaves a middle of 90 by 38 at (4, 5). A text that ends
    // before its fourth number leaves a -1 behind and gives no slices.
    const Rect middle{left, top, width - left - right, height - top - bottom};
    const bool isSensible = std::min({left, top, right, bottom}) >= 0 && !middle.isEmpty();
    return isSensible ? NineSlice{middle, repeat == "repeat"} : NineSlice{};
}

/// What stands around the pixels of a PNG: a chain of chunks, each with its length, kind, content and
/// checksum.
struct PngHead {
    PictureSize size;
    // The keys point into the file's bytes, which must outlive the head.
    std::map<std::string_view, std::string> texts;
};

/// Nothing when the chain is broken.
std::optional<PngHead> readPngHead(std::string_view bytes) {
    constexpr std::size_t AROUND = 12;
    PngHead head;
    for (std::size_t at = PNG.size(); at + AROUND <= bytes.size();) {
        const std::size_t length = bigEndian(bytes, at, 4);
        // The loop condition keeps this subtraction from going below zero; adding `at` and
        // `length` instead could overflow where `size_t` has 32 bits.
        if (length > bytes.size() - at - AROUND) return {};
        const std::string_view kind = bytes.substr(at + 4, 4), content = bytes.substr(at + 8, length);
        if (kind == "IEND") return head;
        if (kind == "IHDR") head.size = {bigEndian(content, 0, 4), bigEndian(content, 4, 4)};
        const std::size_t name = content.find('\0');
        if (kind == "tEXt" && name < length) head.texts[content.substr(0, name)] = content.substr(name + 1);
        at += length + AROUND;
    }
    return {};
}

Pixels describePng(std::string_view bytes) {
    auto head = readPngHead(bytes);
    if (!head || !isDrawable(head->size, bytes)) return {};
    Pixels pixels{int(head->size.width), int(head->size.height), {}};
    // A missing text reads as 0, which becomes a density of 1.
    pixels.density = sensibleDensity(std::atof(head->texts["density"].c_str()));
    // Slices count in units, not pixels: 200 pixels at density 2 are 100 wide.
    pixels.slices =
        readSlices(head->texts["stretch"], pixels.width / pixels.density, pixels.height / pixels.density);
    return pixels;
}

bool unpackPng(std::string_view bytes, Pixels& into) {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_memory(&image, bytes.data(), bytes.size())) return false;
    // Must be set before `PNG_IMAGE_SIZE`, which reckons with the format.
    image.format = PNG_FORMAT_RGBA;
    const bool isAsDescribed = int(image.width) == into.width && int(image.height) == into.height;
    if (isAsDescribed) into.data.resize(PNG_IMAGE_SIZE(image));
    const bool isRead =
        isAsDescribed && png_image_finish_read(&image, nullptr, into.data.data(), 0, nullptr) != 0;
    // Needed when the sizes differ and nothing was read to the end; after a finished read it does
    // nothing.
    png_image_free(&image);
    return isRead;
}

Pixels describeJpeg(std::string_view bytes) {
    const PictureSize size = sizeOfJpeg(bytes);
    return isDrawable(size, bytes) ? Pixels{int(size.width), int(size.height), {}} : Pixels{};
}

bool unpackJpeg(std::string_view bytes, Pixels& into) {
    SDL_RWops* source = SDL_RWFromConstMem(bytes.data(), int(bytes.size()));
    const Surface raw(source ? IMG_LoadJPG_RW(source) : nullptr, &SDL_FreeSurface);
    // The loader leaves the source open, and the surface has its own pixels by now.
    if (source) SDL_RWclose(source);
    if (!raw || raw->w != into.width || raw->h != into.height) return false;
    into.data.resize(std::size_t(raw->w) * std::size_t(raw->h) * 4);
    return SDL_ConvertPixels(raw->w, raw->h, raw->format->format, raw->pixels, raw->pitch,
                             SDL_PIXELFORMAT_RGBA32, into.data.data(), raw->w * 4) == 0;
}

}  // namespace

double sensibleDensity(double density) {
    // NaN fails both comparisons and so gives 1 as well.
    return density >= 0.25 && density <= 8 ? density : 1;
}

Pixels describePicture(std::string_view bytes) {
    if (bytes.starts_with(PNG)) return describePng(bytes);
    if (bytes.starts_with(JPEG)) return describeJpeg(bytes);
    return {};
}

Pixels decodePicture(std::string_view bytes) {
    Pixels pixels = describePicture(bytes);
    if (pixels.isEmpty()) return {};
    const bool isRead = bytes.starts_with(PNG) ? unpackPng(bytes, pixels) : unpackJpeg(bytes, pixels);
    return isRead ? pixels : Pixels{};
}

bool savePicture(const Pixels& pixels, const std::string& path) {
    if (pixels.isEmpty()) return false;
    std::error_code ignored;
    // An error here needs no handling: without the folder, saving fails and returns false.
    std::filesystem::create_directories(std::filesystem::path(path).parent_path(), ignored);
    // The surface borrows the pixels without copying them, so they must stay in place until it is
    // freed.
    const Surface surface(
        SDL_CreateRGBSurfaceWithFormatFrom(const_cast<u8*>(pixels.data.data()), pixels.width, pixels.height,
                                           32, pixels.width * 4, SDL_PIXELFORMAT_RGBA32),
        &SDL_FreeSurface);
    return surface && IMG_SavePNG(surface.get(), path.c_str()) == 0;
}

Pixels placeholderPixels() {
    constexpr int SIDE = 32, FIELD = 8;
    constexpr u8 LOUD[] = {255, 0, 200, 255}, DARK[] = {40, 40, 40, 255};
    Pixels pixels{SIDE, SIDE, {}};
    for (int y = 0; y < SIDE; ++y)
        for (int x = 0; x < SIDE; ++x) {
            // The corner field is 0 + 0, even and so loud; its neighbour at x = 8 is 1 + 0, odd
            // and dark.
            const auto& colour = (x / FIELD + y / FIELD) % 2 != 0 ? DARK : LOUD;
            pixels.data.insert(pixels.data.end(), std::begin(colour), std::end(colour));
        }
    return pixels;
}

}  // namespace kv
