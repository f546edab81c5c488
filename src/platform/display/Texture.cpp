#include "platform/display/Texture.h"

#include <filesystem>
#include <fstream>
#include <sstream>
#include <unordered_map>

#include "platform/base/Log.h"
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
    std::ifstream file(path, std::ios::binary);
    if (!file) return std::nullopt;
    std::ostringstream bytes;
    bytes << file.rdbuf();
    return std::move(bytes).str();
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

Texture::Texture(Pixels pixels) : m_pixels(std::move(pixels)), m_onCard(std::make_unique<OnCard>()) {}
Texture::~Texture() = default;

void setPictureFolders(std::vector<std::string> next) {
    folders() = std::move(next);
    loaded().clear();  // the same names may lead elsewhere now
}

std::shared_ptr<Texture> loadTexture(const std::string& path) {
    if (auto known = findTexture(path)) return known;
    const auto bytes = readPictureFile(path);
    return enterTexture(path, bytes ? decodePicture(*bytes) : Pixels{});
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
