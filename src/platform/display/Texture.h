#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "platform/base/Subscription.h"
#include "platform/display/Colour.h"
#include "platform/display/Pixels.h"

namespace kv {

/// A picture that can be drawn. It reaches the graphics card when it is drawn first, and keeps its pixels so
/// that a new window can draw it again, and filters can read them.
///
/// A file stays packed until it is drawn: what is never shown costs neither time nor memory.
class Texture {
public:
    explicit Texture(Pixels pixels);
    /// Of a file with this name, and what `describePicture` says of it.
    Texture(std::string name, std::string file, Pixels description);
    ~Texture();
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;

    int width() const { return m_pixels.width; }
    int height() const { return m_pixels.height; }
    double density() const { return m_pixels.density; }
    const NineSlice& slices() const { return m_pixels.slices; }
    /// Unpacks them if need be.
    const Pixels& pixels() const;

    /// Could `pixels` take long?
    bool isPacked() const;
    /// Unpacks them beside the game.
    void unpackSoon();

private:
    friend class Canvas;
    struct OnCard;
    struct Packed;

    mutable Pixels m_pixels;
    mutable std::shared_ptr<Packed> m_packed;  // until the pixels have been fetched
    Subscription m_unpacking;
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
          density(texture ? texture->density() : 1) {}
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
/// The picture file of that path, held once as long as anybody holds it. What is missing or damaged gives a
/// line in the log and the placeholder. A path that begins with "/" is taken as it is.
std::shared_ptr<Texture> loadTexture(const std::string& path);
// The same in two steps, for those who decode large files beside the game.
/// The texture of that path if anybody holds it.
std::shared_ptr<Texture> findTexture(const std::string& path);
/// What has been decoded is that path's texture from now on. No pixels: it is missing or damaged.
std::shared_ptr<Texture> enterTexture(const std::string& path, Pixels pixels);

}  // namespace kv
