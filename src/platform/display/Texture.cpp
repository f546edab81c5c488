/*
 * Finds picture files, keeps their bytes and holds decoded pixels only for the textures used last.
 * Loading returns a living texture of the same path or reads the file and takes just its
 * description; pixels() decodes on demand, or picks up what a thread beside has decoded. Each such
 * use moves the texture to the front of a shared list, and those too far back drop their pixels
 * but keep the file. Relative paths are found only after setPictureFolders().
 */
#include "platform/display/Texture.h"

#include <algorithm>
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

// Weak, so that the map keeps no texture alive. An expired entry stays until its path is entered
// again or the folders change.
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

/// The files whose pixels were used last, the very last one first. Some textures end after all statics.
std::vector<const Texture*>& latest() {
    static auto& textures = *new std::vector<const Texture*>;
    return textures;
}

}  // namespace

std::optional<std::string> findPictureFile(const std::string& path) {
    const auto isThere = [](const std::string& file) {
        std::error_code ignored;
        return std::filesystem::is_regular_file(file, ignored);
    };
    if (path.starts_with('/')) return isThere(path) ? std::optional(path) : std::nullopt;
    // Normalised first, so "a/../../b" is refused as "../b", while "a/../b" passes as "b". After
    // that the first folder that has the file wins.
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
    std::string name;
    File file;
    Pixels pixels{};
    std::once_flag unpacking{};
    std::atomic<bool> isUnpacked = false;

    void unpack() {
        // Whoever comes second waits here until the first is done. The flag is set after the
        // pixels are stored, so isPacked() can read it without waiting.
        std::call_once(unpacking, [this] {
            pixels = decodePicture(*file);
            isUnpacked = true;
        });
    }
};

Texture::Texture(Pixels pixels) : m_pixels(std::move(pixels)), m_onCard(std::make_unique<OnCard>()) {}
Texture::Texture(std::string name, File file, Pixels pixels) : Texture(std::move(pixels)) {
    m_packed = std::make_shared<Packed>(std::move(name), std::move(file));
}
Texture::~Texture() {
    // m_isUsed tells whether latest() holds this texture; its plain pointer must not outlive it.
    if (m_isUsed) std::erase(latest(), this);
}

std::shared_ptr<Texture> Texture::decode(std::string name, File file) {
    Pixels pixels = decodePicture(*file);
    if (pixels.isEmpty()) return nullptr;
    return std::make_shared<Texture>(std::move(name), std::move(file), std::move(pixels));
}

const Pixels& Texture::pixels() const {
    if (!m_packed) return m_pixels;
    if (m_pixels.data.empty()) {
        m_packed->unpack();
        // Only the bytes move over: width and height stay those given to the constructor.
        m_pixels.data = std::move(m_packed->pixels.data);
    }
    if (m_pixels.data.empty()) {
        logLine("The picture {} is damaged", m_packed->name);
        // Without m_packed later calls return the empty pixels at once, with no second attempt or
        // log line.
        m_packed.reset();
    } else {
        packOthers();
    }
    return m_pixels;
}

/// But for the latest.
void Texture::packOthers() const {
    constexpr std::size_t MOST_BYTES = 8'000'000;
    std::vector<const Texture*>& all = latest();
    if (m_isUsed) std::erase(all, this);
    m_isUsed = true;
    all.insert(all.begin(), this);
    std::size_t bytes = m_pixels.data.size();
    // The search starts behind the newest, which stays however large it is. With 5, 2 and 2
    // million bytes the sums are 5, 7 and 9, so the third and all behind it are packed.
    const auto tooMany = std::find_if(all.begin() + 1, all.end(), [&](const Texture* each) {
        return (bytes += each->m_pixels.data.size()) > MOST_BYTES;
    });
    // A copy, because pack() erases each texture from the list being walked.
    for (const Texture* each : std::vector(tooMany, all.end()))
        each->pack();
}

void Texture::pack() const {
    if (std::exchange(m_isUsed, false)) std::erase(latest(), this);
    if (!m_packed || isPacked()) return;
    m_unpacking.end();
    m_pixels.data = std::vector<u8>();
    // A once_flag can't be reset, so decoding again takes a new Packed, which shares the same
    // file.
    m_packed = std::make_shared<Packed>(m_packed->name, m_packed->file);
}

void Texture::rest() {
    pack();
    m_onCard = std::make_unique<OnCard>();
}

bool Texture::isPacked() const {
    return m_packed && m_pixels.data.empty() && !m_packed->isUnpacked;
}

void Texture::unpackSoon() {
    // The work holds Packed rather than the texture, which may end or be packed meanwhile.
    if (isPacked() && !m_unpacking.isActive())
        m_unpacking = displayNeeds().workBeside([packed = m_packed] { packed->unpack(); });
}

void setPictureFolders(std::vector<std::string> next) {
    folders() = std::move(next);
    // Textures in use live on with their holders; only the lookup by path forgets them.
    loaded().clear();  // the same names may lead elsewhere now
}

std::shared_ptr<Texture> loadTexture(const std::string& path) {
    if (auto known = findTexture(path)) return known;
    auto bytes = readPictureFile(path);
    Pixels description = bytes ? describePicture(*bytes) : Pixels{};
    std::shared_ptr<Texture> texture;
    if (description.isEmpty()) {
        logLine("The picture {} is missing, damaged or too large", path);
        // Entered like a real one: while somebody holds it, the path isn't read again.
        texture = std::make_shared<Texture>(placeholderPixels());
    } else {
        auto file = std::make_shared<const std::string>(std::move(*bytes));
        texture = std::make_shared<Texture>(path, std::move(file), std::move(description));
    }
    enterTexture(path, texture);
    return texture;
}

std::shared_ptr<Texture> findTexture(const std::string& path) {
    const auto place = loaded().find(path);
    return place == loaded().end() ? nullptr : place->second.lock();
}

void enterTexture(const std::string& path, const std::shared_ptr<Texture>& texture) {
    loaded()[path] = texture;
}

}  // namespace kv
