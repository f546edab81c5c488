#include "platform/display/Texture.h"

#include <atomic>
#include <filesystem>
#include <fstream>
#include <mutex>
#include <unordered_map>

#include "platform/base/Log.h"
#include "platform/display/DisplayNeeds.h"
#include "platform/display/TextureOnCard.h"

namespace kv {

namespace {

std::vector<std::string>& folders() {
    static std::vector<std::string> all;
    return all;
}

std::unordered_map<std::string, std::weak_ptr<Texture>>& loaded() {
    static std::unordered_map<std::string, std::weak_ptr<Texture>> textures;
    return textures;
}

std::optional<std::string> readFile(const std::string& path) {
    std::ifstream file(path, std::ios::binary | std::ios::ate);
    if (!file) return std::nullopt;
    std::string bytes(std::size_t(file.tellg()), '\0');
    file.seekg(0).read(bytes.data(), std::streamsize(bytes.size()));
    return bytes;
}

}  // namespace

std::optional<std::string> findPictureFile(const std::string& path) {
    const auto isThere = [](const std::string& file) {
        std::error_code ignored;
        return std::filesystem::is_regular_file(file, ignored);
    };
    if (path.starts_with('/')) return isThere(path) ? std::optional(path) : std::nullopt;
    if (std::filesystem::path(path).lexically_normal().native().starts_with("..")) return std::nullopt;
    for (const auto& folder : folders())
        if (std::string file = folder + "/" + path; isThere(file)) return file;
    return std::nullopt;
}

std::optional<std::string> readPictureFile(const std::string& path) {
    const auto file = findPictureFile(path);
    return file ? readFile(*file) : std::nullopt;
}

/// A file that the game and a thread beside it may want to unpack at the same time.
struct Texture::Packed {
    std::string name, file;
    Pixels pixels{};
    std::once_flag unpacking{};
    std::atomic<bool> isUnpacked = false;

    void unpack() {
        std::call_once(unpacking, [this] {
            pixels = decodePicture(std::exchange(file, {}));
            isUnpacked = true;
        });
    }
};

Texture::Texture(Pixels pixels) : m_pixels(std::move(pixels)), m_onCard(std::make_unique<OnCard>()) {}
Texture::Texture(std::string name, std::string file, Pixels description) : Texture(std::move(description)) {
    m_packed = std::make_shared<Packed>(std::move(name), std::move(file));
}
Texture::~Texture() = default;

const Pixels& Texture::pixels() const {
    if (const auto packed = std::exchange(m_packed, nullptr)) {
        packed->unpack();
        if (packed->pixels.isEmpty()) {
            logLine("The picture {} is damaged", packed->name);
            packed->pixels = placeholderPixels(width(), height());
        }
        m_pixels.data = std::move(packed->pixels.data);
    }
    return m_pixels;
}

bool Texture::isPacked() const {
    return m_packed && !m_packed->isUnpacked;
}

void Texture::unpackSoon() {
    if (isPacked() && !m_unpacking.isActive())
        m_unpacking = displayNeeds().workBeside([packed = m_packed] { packed->unpack(); });
}

void setPictureFolders(std::vector<std::string> next) {
    folders() = std::move(next);
    loaded().clear();  // the same names may lead elsewhere now
}

std::shared_ptr<Texture> loadTexture(const std::string& path) {
    if (auto known = findTexture(path)) return known;
    auto bytes = readPictureFile(path);
    Pixels description = bytes ? describePicture(*bytes) : Pixels{};
    if (description.isEmpty()) return enterTexture(path, {});
    auto texture = std::make_shared<Texture>(path, std::move(*bytes), std::move(description));
    loaded()[path] = texture;
    return texture;
}

std::shared_ptr<Texture> findTexture(const std::string& path) {
    const auto place = loaded().find(path);
    return place == loaded().end() ? nullptr : place->second.lock();
}

std::shared_ptr<Texture> enterTexture(const std::string& path, Pixels pixels) {
    if (pixels.isEmpty()) {
        logLine("The picture {} is missing or damaged", path);
        pixels = placeholderPixels();
    }
    auto texture = std::make_shared<Texture>(std::move(pixels));
    loaded()[path] = texture;
    return texture;
}

}  // namespace kv
