#pragma once

#include <map>
#include <string>

#include "platform/display/SpriteSheet.h"
#include "platform/motion/Animation.h"
#include "resources/load/CUrlLoaderManager.h"

namespace kv {

/// The pictures, animations and sounds of battles, by their paths, ready to be shown: they are downloaded one
/// after the other, and decoded beside the game.
///
/// What was asked for with "for ever" stays until `reset`, the rest until `release`. A callback gets the path
/// that was asked for, and is called inside the call when the object is there already. It is called too when
/// the object can't be had: then the getters give nothing. Who lets go of the subscription isn't called.
class ResourcesPools {
public:
    /// What the files of textures end in.
    static constexpr const char* IMAGE_TYPE = ".atf";
    using Callback = std::function<void(const std::string& path)>;
    using Sound = std::shared_ptr<const std::string>;

    static ResourcesPools& instance();

    Subscription loadTexture(const std::string& path, Callback callback, bool isForever = false);
    std::shared_ptr<Texture> getTexture(const std::string& path) const { return m_textures.find(path); }

    /// The path is the common one of the description and the texture, without ".xml" and ".atf".
    Subscription loadSpriteSheet(const std::string& path, Callback callback, bool isForever = false);
    bool hasTextureAtlas(const std::string& path) const { return getTextureAtlas(path) != nullptr; }
    std::shared_ptr<SpriteSheet> getTextureAtlas(const std::string& path) const {
        return m_atlases.find(path);
    }

    /// A picture of a sheet. Empty when the sheet or the picture isn't there.
    Image picture(const std::string& sheetPath, std::string_view name) const;
    /// All pictures of a sheet whose names begin like this.
    std::vector<Image> pictures(const std::string& sheetPath, std::string_view prefix = "") const;

    Subscription loadSkeletonFactory(const std::string& path, Callback callback, bool isForever = false);
    /// What a `Skeleton` is made of.
    std::shared_ptr<const Animation> getSkeletonFactory(const std::string& path) const {
        return m_skeletons.find(path);
    }

    /// Sounds are found by the names of their files alone: of two with one name, the later stays.
    Subscription loadEffectSound(const std::string& path, Callback callback);
    Sound getSkillSound(const std::string& name) const;
    bool hasSkillSound(const std::string& name) const { return getSkillSound(name) != nullptr; }

    /// Lets go of the pictures and animations that nobody has asked for since the last call: a battle that is
    /// like the last one finds all it needs.
    void releaseUnused();
    /// After a battle: releases in some minutes, unless the next one begins before and keeps all. Who fights
    /// again soon finds everything there, and who does other things has the memory. What stays for ever
    /// leaves the graphics card at once.
    void releaseLater();
    void keep() { m_releasing.end(); }
    /// Whoever waits for something isn't called any more.
    void release();
    void reset();

    /// Pixels in all textures.
    u32 textureSize() const;
    /// Pixels in all pictures of all sheets.
    u32 textureAtlasSize() const;

private:
    /// Objects of one kind, and those that are on their way.
    template <class T>
    class Pool {
    public:
        using Object = std::shared_ptr<T>;

        Object find(const std::string& path) const {
            const auto entry = m_entries.find(path);
            return entry == m_entries.end() ? nullptr : entry->second.object;
        }
        /// `start` begins to load what is neither there nor on its way, and returns the claim on that.
        template <class Start>
        Subscription request(const std::string& path, Callback callback, bool isForever, Start start);
        /// The object has come; null when it never will.
        void settle(const std::string& path, Object object);
        /// The next step of a load.
        void goOn(const std::string& path, Subscription loading);
        void clear(bool alsoForever);
        void clearUnused();
        void restForever();
        std::vector<Object> objects() const;

    private:
        struct Entry {
            Object object;
            bool isForever = false, isUsed = true;
            Signal<const std::string&> settled;
            Subscription loading;
        };
        std::map<std::string, Entry> m_entries;
    };

    ResourcesPools() = default;
    void loadSheetTexture(const std::string& path, const CUrlLoaderManager::Content& description);
    template <class T, class Make>
    static void decode(Pool<T>& pool, const std::string& path, const CUrlLoaderManager::Content& file,
                       Make make);

    Pool<Texture> m_textures;
    Pool<SpriteSheet> m_atlases;
    Pool<const Animation> m_skeletons;
    std::map<std::string, Sound> m_sounds;
    Subscription m_releasing;
};

}  // namespace kv
