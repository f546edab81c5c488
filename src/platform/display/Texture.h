#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/Types.h"
#include "platform/display/Colour.h"
#include "platform/display/Geometry.h"

namespace kv {

/// How a picture takes another size than its own: corners keep theirs, edges and middle stretch.
struct NineSlice {
    Rect middle{};         // in pixels of the picture; empty where all of it stretches
    bool repeats = false;  // from left to right the middle is a pattern, which goes on and isn't stretched

    bool isEmpty() const { return middle.isEmpty(); }
    friend bool operator==(const NineSlice&, const NineSlice&) = default;
};

/// Pixels in memory: red, green, blue, alpha, a byte each, not premultiplied, rows without gaps.
struct Pixels {
    int width = 0, height = 0;
    std::vector<u8> data;
    NineSlice slices{};

    bool isEmpty() const { return width <= 0 || height <= 0; }
};

/// Reads a PNG or JPEG. Empty when it is damaged or larger than any graphics card takes. A PNG may hold a
/// text named "stretch": the widths of the left, top, right and bottom edge that keep their size, and perhaps
/// "repeat".
Pixels decodePicture(std::string_view bytes);
/// Writes a PNG; false when the file can't be written.
bool savePicture(const Pixels& pixels, const std::string& path);
/// What stands in for a picture that is missing or damaged: small, and impossible to overlook.
Pixels placeholderPixels();

/// A picture that can be drawn. It reaches the graphics card when it is drawn first, and keeps its pixels so
/// that a new window can draw it again, and filters can read them.
class Texture {
public:
    explicit Texture(Pixels pixels);
    ~Texture();
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;

    int width() const { return m_pixels.width; }
    int height() const { return m_pixels.height; }
    const Pixels& pixels() const { return m_pixels; }
    /// Puts other pixels in place of these: a text that changed.
    void setPixels(Pixels pixels);

private:
    friend class Canvas;
    struct OnCard;

    Pixels m_pixels;
    std::unique_ptr<OnCard> m_onCard;
};

/// A texture, or one region of a sheet.
struct Image {
    std::shared_ptr<Texture> texture;
    Rect region;  // in the texture's pixels

    Image() = default;
    Image(std::shared_ptr<Texture> whole)
        : texture(std::move(whole)),
          region(texture ? Rect{0, 0, double(texture->width()), double(texture->height())} : Rect{}) {}
    Image(std::shared_ptr<Texture> sheet, const Rect& part) : texture(std::move(sheet)), region(part) {}
    explicit operator bool() const { return texture != nullptr; }
    bool isWhole() const {
        return texture && region == Rect{0, 0, double(texture->width()), double(texture->height())};
    }
    friend bool operator==(const Image&, const Image&) = default;
};

/// Where picture names lead: tried in order, so a downloaded file goes before a packaged one.
void setPictureFolders(std::vector<std::string> folders);
/// The bytes of the file that a picture name leads to.
std::optional<std::string> readPictureFile(const std::string& path);
/// The picture file of that path, read once as long as anybody holds it. What is missing or damaged gives a
/// line in the log and the placeholder. A path that begins with "/" is taken as it is.
std::shared_ptr<Texture> loadTexture(const std::string& path);

}  // namespace kv
