#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "platform/base/Subscription.h"
#include "platform/display/Colour.h"
#include "platform/display/Pixels.h"

namespace kv {

/// A picture that can be drawn. Its pixels reach the graphics card when it is drawn first.
///
/// Those of a file need no second place in the memory: it stays packed until it is drawn, and is packed again
/// once its pixels have been used. Only the latest stay, for those who need them soon again: at another size,
/// or to read them. What was made from pixels keeps them.
class Texture {
public:
    using File = std::shared_ptr<const std::string>;

    explicit Texture(Pixels pixels);
    /// Of a file with this name, and what `describePicture` or `decodePicture` says of it.
    Texture(std::string name, File file, Pixels pixels);
    /// Unpacked at once, which may happen beside the game. Null when the file is damaged.
    static std::shared_ptr<Texture> decode(std::string name, File file);
    ~Texture();
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;

    int width() const { return m_pixels.width; }
    int height() const { return m_pixels.height; }
    double density() const { return m_pixels.density; }
    const NineSlice& slices() const { return m_pixels.slices; }
    /// Unpacks them if need be. They are there until somebody asks for those of another picture. Those of a
    /// damaged file have no data, and one loud colour stands for them.
    const Pixels& pixels() const;

    /// Could `pixels` take long?
    bool isPacked() const;
    /// Unpacks them beside the game.
    void unpackSoon();
    /// Nobody draws it for now: only the file stays.
    void rest();

private:
    friend class Canvas;
    struct OnCard;
    struct Packed;
    void pack() const;
    void packOthers() const;

    mutable Pixels m_pixels;  // without data while they are packed
    mutable std::shared_ptr<Packed> m_packed;
    mutable Subscription m_unpacking;
    mutable bool m_isUsed = false;  // its pixels are among the latest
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
/// What has been decoded is that path's texture from now on.
void enterTexture(const std::string& path, const std::shared_ptr<Texture>& texture);

}  // namespace kv
