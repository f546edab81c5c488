#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "platform/display/Colour.h"
#include "platform/display/Pixels.h"

namespace kv {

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

private:
    friend class Canvas;
    struct OnCard;

    Pixels m_pixels;
    std::unique_ptr<OnCard> m_onCard;
};

/// A texture, or one region of a sheet.
struct Image {
    std::shared_ptr<Texture> texture;
    Rect region;         // in the texture's pixels
    double density = 1;  // pixels for each unit

    Image() = default;
    Image(std::shared_ptr<Texture> whole)
        : texture(std::move(whole)),
          region(texture ? Rect{0, 0, double(texture->width()), double(texture->height())} : Rect{}),
          density(texture ? texture->pixels().density : 1) {}
    Image(std::shared_ptr<Texture> sheet, const Rect& part, double pixelsPerUnit = 1)
        : texture(std::move(sheet)), region(part), density(pixelsPerUnit) {}
    explicit operator bool() const { return texture != nullptr; }
    Size size() const { return {region.width / density, region.height / density}; }
    bool isWhole() const {
        return texture && region == Rect{0, 0, double(texture->width()), double(texture->height())};
    }
    friend bool operator==(const Image&, const Image&) = default;
};

/// Where picture names lead: tried in order, so a downloaded file goes before a packaged one. No name leads
/// out of these folders.
void setPictureFolders(std::vector<std::string> folders);
/// The file that a picture name leads to.
std::optional<std::string> findPictureFile(const std::string& path);
/// Its bytes.
std::optional<std::string> readPictureFile(const std::string& path);
/// The picture file of that path, read once as long as anybody holds it. What is missing or damaged gives a
/// line in the log and the placeholder. A path that begins with "/" is taken as it is.
std::shared_ptr<Texture> loadTexture(const std::string& path);
// The same in two steps, for those who decode large files beside the game.
/// The texture of that path if anybody holds it.
std::shared_ptr<Texture> findTexture(const std::string& path);
/// What has been decoded is that path's texture from now on. No pixels: it is missing or damaged.
std::shared_ptr<Texture> enterTexture(const std::string& path, Pixels pixels);

}  // namespace kv
