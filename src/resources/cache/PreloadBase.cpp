/*
 * Works through a list of files that the pools or the list itself load, and tells listeners about
 * progress and the end. load runs loadResources, whose files go into m_pending and are then
 * requested; reports come back through onLoadSingleComplete or onLoadSingleFailed. An arrived file
 * leaves m_pending, a failed one stays there with a mark. Listing and reports both run inside
 * listMore, which decides whether the list is through.
 */
#include "resources/cache/PreloadBase.h"

#include <algorithm>

#include "core/CLog.h"
#include "core/CStringUtility.h"
#include "platform/motion/Clock.h"

namespace kv {
namespace {

/// A sheet is known by the common path of its two files.
std::string_view stemOf(std::string_view path) {
    for (const std::string_view suffix : {ResourcesPools::IMAGE_TYPE, ".xml"})
        if (path.ends_with(suffix)) path.remove_suffix(suffix.size());
    return path;
}

}  // namespace

void PreloadBase::load() {
    m_loadTime = clock().now();
    listMore([this] { loadResources(); });
}

void PreloadBase::retry() {
    CUrlLoaderManager::instance().forgetFailures();
    m_loadTime = clock().now();
    m_isCompleted = false;
    listMore([this] {
        // add clears the failure mark and bypasses m_loadList, where these files may still stand
        // and would be turned away as duplicates.
        for (Pending& file : std::exchange(m_pending, {}))
            add(std::move(file));
    });
}

void PreloadBase::reset() {
    m_requests.endAll();
    m_loadList.clear();
    m_pending.clear();
    m_toldUnits = 0;
    m_loadTime = 0;
    m_isCompleted = false;
}

void PreloadBase::release() {
    m_requests.endAll();
    m_loadList.clear();
    m_pending.clear();
    m_isReleased = true;
}

std::vector<std::string> PreloadBase::missing() const {
    std::vector<std::string> paths;
    for (const Pending& file : m_pending)
        if (file.hasFailed) paths.push_back(file.path);
    return paths;
}

void PreloadBase::listMore(const std::function<void()>& list) {
    ++m_listings;
    list();
    // Calls can nest: a pool that already holds a file reports it while loadResources is still
    // listing. The counter then falls from 2 to 1, and the list stays open; without it, a first
    // file at hand would end the list before the second was named.
    if (--m_listings == 0 && loadCountCompleted()) onLoadAllResourcesCompleted();
}

bool PreloadBase::addLoadFile(const std::string& path, FileType type, bool checksDuplicates, bool isForever) {
    if (checksDuplicates) {
        // Stems are compared, so "a/b" and "a/b.xml" count as one file.
        if (std::ranges::count(m_loadList, stemOf(path), stemOf) > 0) return false;
        m_loadList.push_back(path);
    }
    add({path, type, isForever});
    return true;
}

void PreloadBase::addLoadFile(const std::string& path, std::function<void()> start) {
    add({.path = path, .start = std::move(start)});
}

void PreloadBase::add(Pending file) {
    file.hasFailed = false;
    // Entered before the request, because the report may come at once and has to find it. The
    // request gets the local copy, since that report may erase the entry from m_pending.
    m_pending.push_back(file);
    request(file);
}

void PreloadBase::request(const Pending& file) {
    if (file.start) return file.start();
    auto& pools = ResourcesPools::instance();
    const auto callback = [this](const std::string& path) { onLoadSingleComplete(path); };
    switch (file.type) {
        case IMAGE: m_requests += pools.loadTexture(file.path, callback, file.isForever); break;
        case SPRITE_SHEET: m_requests += pools.loadSpriteSheet(file.path, callback, file.isForever); break;
        case SKELETON: m_requests += pools.loadSkeletonFactory(file.path, callback, file.isForever); break;
        case EFFECT_SOUND: m_requests += pools.loadEffectSound(file.path, callback); break;
    }
}

/// The pools report what has failed, too.
bool PreloadBase::isLoaded(const Pending& file) {
    const auto& pools = ResourcesPools::instance();
    switch (file.type) {
        case IMAGE: return pools.getTexture(file.path) != nullptr;
        case SPRITE_SHEET: return pools.hasTextureAtlas(file.path);
        case SKELETON: return pools.getSkeletonFactory(file.path) != nullptr;
        case EFFECT_SOUND: return pools.hasSkillSound(CStringUtility::basename(file.path));
    }
    // A file that the list loads itself has type 0, which no case names. Its own report of success
    // is enough.
    return true;
}

PreloadBase::Pending* PreloadBase::find(const std::string& path) {
    const auto found = std::ranges::find_if(m_pending, [stem = stemOf(path)](const Pending& one) {
        // A file marked as failed isn't found again until retry clears the mark.
        return !one.hasFailed && stemOf(one.path) == stem;
    });
    return found == m_pending.end() ? nullptr : &*found;
}

void PreloadBase::loadFileSuccess(const std::string& path) {
    if (m_isReleased) return;
    Pending* file = find(path);
    if (!file) {
        CLog::log("删除加载文件列表出错（重复加载）" + path, className());
        return logPending();
    }
    if (!isLoaded(*file)) {
        // It stays in m_pending for missing and retry; its progress is made up for when the list
        // ends.
        file->hasFailed = true;
        return;
    }
    m_pending.erase(m_pending.begin() + (file - m_pending.data()));
    tellProgress(1);
}

bool PreloadBase::loadCountCompleted() const {
    // True for an empty list too, so a list without files is through as soon as load has run.
    return std::ranges::all_of(m_pending, &Pending::hasFailed);
}

void PreloadBase::onLoadSingleComplete(const std::string& path) {
    listMore([&] { loadFileSuccess(path); });
}

void PreloadBase::onLoadSingleFailed(const std::string& path) {
    listMore([&] {
        if (Pending* file = find(path)) file->hasFailed = true;
    });
}

void PreloadBase::onLoadAllResourcesCompleted() {
    // COMPLETE goes out once for each load or retry, even if another listMore ends later.
    if (m_isReleased || std::exchange(m_isCompleted, true)) return;
    // Until here m_loadTime holds the start; from now on it holds the duration. A start at 5000
    // and an end at 7300 leave 2300.
    m_loadTime = clock().now() - m_loadTime;
    logPending();
    tellProgress(getLoadFileCount());
    loadMessage.COMPLETE.send();
}

void PreloadBase::tellProgress(i32 units) {
    // Never tells more than the announced count. With a count of 5 and 3 units told, the closing
    // call asks for 5 and sends 2. The default count of -1 leaves a negative rest, so nothing is
    // sent.
    units = std::min(units, getLoadFileCount() - m_toldUnits);
    if (units <= 0) return;
    m_toldUnits += units;
    loadMessage.UPDATE_PROGRESS.send(units);
}

void PreloadBase::logPending() const {
    for (const auto& pending : m_pending)
        CLog::log("【未加载成功】" + pending.path);
}

}  // namespace kv
