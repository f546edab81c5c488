#pragma once

#include <memory>

#include "core/LifeCycle.h"
#include "resources/cache/ResourcesPools.h"

namespace kv {

/// A list of files that have to be in `ResourcesPools` before a screen may use them. It loads them, and tells
/// all who listen to `loadMessage` how far it is.
///
///     class BattleLoadDialog : public PreloadBase {
///         i32 getLoadFileCount() const override { return 1; }
///         void loadResources() override { addLoadFile(path, IMAGE); ... }
///     };
///
/// A file that can't be had holds nobody up: it is logged when the list is through.
class PreloadBase : public GetClassInformation, public IRelease {
public:
    enum FileType { OTHER, IMAGE, SPRITE_SHEET, SKELETON, EFFECT_SOUND };

    /// What all lists tell.
    struct LoadMessage {
        /// So many units more. Each list tells `getLoadFileCount` of them, however many files it has.
        Signal<i32> UPDATE_PROGRESS;
        /// A list is through.
        Signal<> COMPLETE;
    };
    static inline LoadMessage loadMessage;

    void load();
    /// For another `load` of the same list.
    virtual void reset();
    /// Nothing more is told. The list isn't used again.
    void release() override;

    virtual i32 getLoadFileCount() const { return -1; }
    /// Milliseconds that the list took.
    i64 loadTime() const { return m_loadTime; }
    const std::vector<std::string>& loadList() const { return m_loadList; }

protected:
    /// Lists the files.
    virtual void loadResources() {}
    /// Asks for a file; one of the kind OTHER is loaded by the list itself, which then reports it. False for
    /// one that is listed already.
    bool addLoadFile(const std::string& path, FileType type, bool checksDuplicates = true,
                     bool isForever = false);
    /// A file is through: counts it, and nothing else.
    void loadFileSuccess(const std::string& path);
    /// The same, and ends the list after its last file.
    virtual void onLoadSingleComplete(const std::string& path);
    void onLoadAllResourcesCompleted();
    /// Nothing is on its way any more.
    bool loadCountCompleted() const;

private:
    struct Pending {
        std::string path;
        FileType type;
        bool hasFailed = false;
    };
    Subscription request(const std::string& path, FileType type, bool isForever);
    static bool isLoaded(const std::string& path, FileType type);
    void logPending() const;

    std::vector<std::string> m_loadList;
    std::vector<Pending> m_pending;  ///< what has not arrived
    i32 m_loadCount = 0;
    i64 m_loadTime = 0;
    bool m_isListing = false, m_isCompleted = false, m_isReleased = false;
    Subscriptions m_requests;
};

}  // namespace kv
