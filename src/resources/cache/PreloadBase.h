#pragma once

#include <functional>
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
/// What a list learns only from its files, it lists in `listMore`. A file that can't be had holds nobody up:
/// when the list is through, `missing` names it, and `retry` asks for it again.
class PreloadBase : public GetClassInformation, public IRelease {
public:
    enum FileType { IMAGE = 1, SPRITE_SHEET, SKELETON, EFFECT_SOUND };

    /// What all lists tell.
    struct LoadMessage {
        /// So many units more. Each list tells `getLoadFileCount` of them, however many files it has.
        Signal<i32> UPDATE_PROGRESS;
        /// A list is through.
        Signal<> COMPLETE;
    };
    static inline LoadMessage loadMessage;

    void load();
    /// Asks once more for what is missing, and is through once more.
    void retry();
    /// For another `load` of the same list.
    virtual void reset();
    /// Nothing more is told. The list isn't used again.
    void release() override;

    virtual i32 getLoadFileCount() const { return -1; }
    /// The files that can't be had.
    std::vector<std::string> missing() const;
    /// Milliseconds that the list took.
    i64 loadTime() const { return m_loadTime; }
    const std::vector<std::string>& loadList() const { return m_loadList; }

protected:
    /// Lists the files.
    virtual void loadResources() {}
    /// Lists files later on. The list isn't through before `list` returns.
    void listMore(const std::function<void()>& list);
    /// Asks for a file. False for one that is listed already.
    bool addLoadFile(const std::string& path, FileType type, bool checksDuplicates = true,
                     bool isForever = false);
    /// A file that the list loads itself: `start` begins, now and at each `retry`. How it ended is told with
    /// `onLoadSingleComplete` or `onLoadSingleFailed`.
    void addLoadFile(const std::string& path, std::function<void()> start);
    /// A file is there: counts it, and nothing else.
    void loadFileSuccess(const std::string& path);
    /// The same, and ends the list after its last file.
    virtual void onLoadSingleComplete(const std::string& path);
    void onLoadSingleFailed(const std::string& path);
    void onLoadAllResourcesCompleted();
    /// Nothing is on its way any more.
    bool loadCountCompleted() const;

private:
    struct Pending {
        std::string path;
        FileType type{};
        bool isForever = false;
        std::function<void()> start{};  ///< of one that the list loads itself
        bool hasFailed = false;
    };
    void add(Pending file);
    void request(const Pending& file);
    Pending* find(const std::string& path);
    static bool isLoaded(const Pending& file);
    void tellProgress(i32 units);
    void logPending() const;

    std::vector<std::string> m_loadList;
    std::vector<Pending> m_pending;  ///< what has not arrived
    i32 m_toldUnits = 0;
    i64 m_loadTime = 0;
    i32 m_listings = 0;  ///< that are under way
    bool m_isCompleted = false, m_isReleased = false;
    Subscriptions m_requests;
};

}  // namespace kv
