/*
 * Keeps decoded textures, sheets and skeletons by path, and the files of sounds by base name. A
 * request to a pool joins a load under way or starts one; the loaded bytes go to decode, which
 * makes the object beside the game, and settle stores it and tells those who wait. A sheet takes
 * one step more, as its description comes before its picture. Entries marked as forever survive
 * release, but not reset.
 */
#include "resources/cache/ResourcesPools.h"

#include <pugixml.hpp>

#include "core/CLog.h"
#include "core/CStringUtility.h"
#include "platform/io/Background.h"
#include "platform/io/Device.h"
#include "platform/motion/Clock.h"

namespace kv {
namespace {

using Content = CUrlLoaderManager::Content;
constexpr const char* RESOURCES_POOLS = "ResourcesPools";

// These overloads let the pool templates reach the texture of an object of any of the three kinds.
Texture& textureOf(Texture& texture) {
    return texture;
}
Texture& textureOf(const SpriteSheet& sheet) {
    return *sheet.texture();
}
Texture& textureOf(const Animation& animation) {
    return *animation.sheet;
}

// Each side is cut to a whole number before multiplying: 10.9 by 4.5 gives 40.
u32 area(f64 width, f64 height) {
    return static_cast<u32>(width) * static_cast<u32>(height);
}

}  // namespace

// An object at hand is reported before this returns, with an empty subscription as the result.
// Otherwise the callback waits for settle, which reports success and failure alike; the caller has
// to look into the pool to tell them apart, as PreloadBase::isLoaded does.
template <class T>
template <class Start>
Subscription ResourcesPools::Pool<T>::request(const std::string& path, Callback callback, bool isForever,
                                              Start start) {
    Entry& entry = m_entries[path];
    // The mark sticks: a later request without it doesn't take it back.
    entry.isForever |= isForever;
    entry.isUsed = true;
    if (entry.object) {
        callback(path);
        return {};
    }
    auto waiting = entry.settled.listen(std::move(callback));
    // A second request for the same path finds the load active and only listens.
    if (!entry.loading.isActive()) entry.loading = start();
    return waiting;
}

template <class T>
void ResourcesPools::Pool<T>::settle(const std::string& path, Object object) {
    const auto entry = m_entries.find(path);
    // The entry may have been cleared in the meantime; then there is nobody left to tell.
    if (entry == m_entries.end()) return;
    // Taken out of the entry first, because a failure erases the entry below and the listeners
    // still have to be told. They are told last, when the pool already shows the outcome.
    const auto settled = std::exchange(entry->second.settled, {});
    if (object && entry->second.isForever) textureOf(*object).rest();  // it comes long before a battle
    // A failure leaves no entry behind, so the next request starts a new load.
    if (object)
        entry->second.object = std::move(object);
    else
        m_entries.erase(entry);
    settled.send(std::string(path));
}

// The next step of a load takes the place of the one before in the entry, where request looks
// whether the path is still loading.
template <class T>
void ResourcesPools::Pool<T>::goOn(const std::string& path, Subscription loading) {
    if (const auto entry = m_entries.find(path); entry != m_entries.end())
        entry->second.loading = std::move(loading);
}

template <class T>
void ResourcesPools::Pool<T>::clear(bool alsoForever) {
    // Entries that are still loading go as well, not only those with an object.
    std::erase_if(m_entries, [&](const auto& entry) { return alsoForever || !entry.second.isForever; });
    restForever();
}

// An entry survives the first call after its last request, which takes its mark away, and goes at
// the second unless it was requested in between.
template <class T>
void ResourcesPools::Pool<T>::clearUnused() {
    std::erase_if(m_entries,
                  [](const auto& entry) { return !entry.second.isForever && !entry.second.isUsed; });
    for (auto& [path, entry] : m_entries)
        entry.isUsed = false;
}

/// Those that stay need no room on the graphics card until the next battle.
template <class T>
void ResourcesPools::Pool<T>::restForever() {
    for (const auto& [path, entry] : m_entries)
        if (entry.object && entry.isForever) textureOf(*entry.object).rest();
}

// Entries that are still loading are left out, so callers needn't check for null.
template <class T>
std::vector<typename ResourcesPools::Pool<T>::Object> ResourcesPools::Pool<T>::objects() const {
    std::vector<Object> all;
    for (const auto& [path, entry] : m_entries)
        if (entry.object) all.push_back(entry.object);
    return all;
}

/// `make` runs beside the game, and gives what the pool's object is made of.
template <class T, class Make>
void ResourcesPools::decode(Pool<T>& pool, const std::string& path, const Content& file, Make make) {
    // A file that didn't come is settled as a failure right away, with nothing to decode.
    if (!file) return pool.settle(path, nullptr);
    // file and make are copied into the task, which still needs them after decode has returned.
    pool.goOn(path, inParallel([file, make] { return make(file); },
                               [&pool, path](std::shared_ptr<T> object) {
                                   // The file was there but gave no object. The null goes on to
                                   // settle, which treats it like a file that didn't come.
                                   if (!object) CLog::log("资源文件损坏：" + path, RESOURCES_POOLS);
                                   pool.settle(path, std::move(object));
                               }));
}

ResourcesPools& ResourcesPools::instance() {
    static ResourcesPools pools;
    return pools;
}

Subscription ResourcesPools::loadTexture(const std::string& path, Callback callback, bool isForever) {
    return m_textures.request(path, std::move(callback), isForever, [this, path] {
        return CUrlLoaderManager::instance().load(path, [this, path](const Content& file) {
            decode(m_textures, path, file,
                   [path](const Content& picture) { return Texture::decode(path, picture); });
        });
    });
}

Subscription ResourcesPools::loadSpriteSheet(const std::string& path, Callback callback, bool isForever) {
    // The path of a sheet has no ending: "a/tank" loads "a/tank.xml" first, and loadSheetTexture
    // then adds IMAGE_TYPE for the picture.
    return m_atlases.request(path, std::move(callback), isForever, [this, path] {
        return CUrlLoaderManager::instance().load(
            path + ".xml", [this, path](const Content& description) { loadSheetTexture(path, description); });
    });
}

Image ResourcesPools::picture(const std::string& sheetPath, std::string_view name) const {
    const auto sheet = getTextureAtlas(sheetPath);
    return sheet ? sheet->picture(name) : Image();
}

std::vector<Image> ResourcesPools::pictures(const std::string& sheetPath, std::string_view prefix) const {
    const auto sheet = getTextureAtlas(sheetPath);
    return sheet ? sheet->pictures(prefix) : std::vector<Image>();
}

void ResourcesPools::loadSheetTexture(const std::string& path, const Content& description) {
    // This parse is only a check, and its document is thrown away; SpriteSheet::read gets the text
    // itself later. A broken description thus fails before its picture is asked for.
    const bool isDescription = description && pugi::xml_document().load_string(description->c_str());
    if (!isDescription) {
        if (description) CLog::log("解析XML失败：" + path, RESOURCES_POOLS);
        return m_atlases.settle(path, nullptr);
    }
    const auto load = [this, path, description](const Content& file) {
        decode(m_atlases, path, file, [path, description](const Content& picture) {
            return SpriteSheet::read(*description, Texture::decode(path, picture));
        });
    };
    m_atlases.goOn(path, CUrlLoaderManager::instance().load(path + IMAGE_TYPE, load));
}

Subscription ResourcesPools::loadSkeletonFactory(const std::string& path, Callback callback, bool isForever) {
    return m_skeletons.request(path, std::move(callback), isForever, [this, path] {
        return CUrlLoaderManager::instance().load(path, [this, path](const Content& file) {
            decode(m_skeletons, path, file, [](const Content& bytes) { return Animation::read(*bytes); });
        });
    });
}

// Sounds go round the pools: the file is kept as it came, with no forever mark and no joining of
// loads. The key is the base name, so a sound of the same name from another folder replaces the
// earlier one.
Subscription ResourcesPools::loadEffectSound(const std::string& path, Callback callback) {
    return CUrlLoaderManager::instance().load(path, [this, path, callback](const Content& file) {
        if (file) m_sounds[CStringUtility::basename(path)] = file;
        // Called without a file too; hasSkillSound then tells whether a sound of that name is
        // held.
        callback(path);
    });
}

ResourcesPools::Sound ResourcesPools::getSkillSound(const std::string& name) const {
    const auto sound = m_sounds.find(name);
    return sound == m_sounds.end() ? nullptr : sound->second;
}

// Sounds carry no mark of use and stay until release.
void ResourcesPools::releaseUnused() {
    m_textures.clearUnused();
    m_atlases.clearUnused();
    m_skeletons.clearUnused();
}

// Textures that stay leave the graphics card at once, while the rest is kept for 2 * 60 * 1000 =
// 120000 milliseconds, so a battle that starts soon can find it still loaded.
void ResourcesPools::releaseLater() {
    constexpr i64 PAUSE_BETWEEN_BATTLES = 2 * 60 * 1000;
    m_textures.restForever();
    m_atlases.restForever();
    m_skeletons.restForever();
    m_releasing = clock().after(PAUSE_BETWEEN_BATTLES, [this] {
        release();
        device().giveBackMemory();
    });
}

void ResourcesPools::release() {
    m_textures.clear(false);
    m_atlases.clear(false);
    m_skeletons.clear(false);
    m_sounds.clear();
}

// release empties the sounds and spares what is marked as forever; the second round takes that,
// too.
void ResourcesPools::reset() {
    release();
    m_textures.clear(true);
    m_atlases.clear(true);
    m_skeletons.clear(true);
}

// Counts pixels, not bytes: one texture of 1024 by 512 adds 524288.
u32 ResourcesPools::textureSize() const {
    u32 size = 0;
    for (const auto& texture : m_textures.objects())
        size += area(texture->width(), texture->height());
    return size;
}

// Adds up the regions of the single pictures, so unused room on a sheet doesn't count.
u32 ResourcesPools::textureAtlasSize() const {
    u32 size = 0;
    for (const auto& atlas : m_atlases.objects())
        for (const auto& picture : atlas->pictures())
            size += area(picture.region.width, picture.region.height);
    return size;
}

}  // namespace kv
