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
    m_isListing = true;
    loadResources();
    m_isListing = false;
    if (loadCountCompleted()) onLoadAllResourcesCompleted();
}

void PreloadBase::reset() {
    m_requests.endAll();
    m_loadList.clear();
    m_pending.clear();
    m_loadCount = 0;
    m_loadTime = 0;
    m_isCompleted = false;
}

void PreloadBase::release() {
    m_requests.endAll();
    m_loadList.clear();
    m_pending.clear();
    m_isReleased = true;
}

bool PreloadBase::addLoadFile(const std::string& path, FileType type, bool checksDuplicates, bool isForever) {
    if (checksDuplicates) {
        if (std::ranges::count(m_loadList, stemOf(path), stemOf) > 0) return false;
        m_loadList.push_back(path);
    }
    m_pending.push_back({path, type});
    m_requests += request(path, type, isForever);
    return true;
}

Subscription PreloadBase::request(const std::string& path, FileType type, bool isForever) {
    auto& pools = ResourcesPools::instance();
    const auto callback = [this](const std::string& arrived) { onLoadSingleComplete(arrived); };
    switch (type) {
        case IMAGE: return pools.loadTexture(path, callback, isForever);
        case SPRITE_SHEET: return pools.loadSpriteSheet(path, callback, isForever);
        case SKELETON: return pools.loadSkeletonFactory(path, callback, isForever);
        case EFFECT_SOUND: return pools.loadEffectSound(path, callback);
        case OTHER: break;
    }
    return {};
}

bool PreloadBase::isLoaded(const std::string& path, FileType type) {
    const auto& pools = ResourcesPools::instance();
    switch (type) {
        case IMAGE: return pools.getTexture(path) != nullptr;
        case SPRITE_SHEET: return pools.hasTextureAtlas(path);
        case SKELETON: return pools.getSkeletonFactory(path) != nullptr;
        case EFFECT_SOUND: return pools.hasSkillSound(CStringUtility::basename(path));
        case OTHER: break;
    }
    return true;
}

void PreloadBase::loadFileSuccess(const std::string& path) {
    if (m_isReleased) return;
    const auto pending = std::ranges::find_if(
        m_pending, [&](const Pending& one) { return !one.hasFailed && stemOf(one.path) == stemOf(path); });
    if (pending == m_pending.end()) {
        CLog::log("删除加载文件列表出错（重复加载）" + path, className());
        return logPending();
    }
    if (!isLoaded(pending->path, pending->type)) {
        pending->hasFailed = true;
        return;
    }
    m_pending.erase(pending);
    if (++m_loadCount <= getLoadFileCount()) loadMessage.UPDATE_PROGRESS.send(1);
}

bool PreloadBase::loadCountCompleted() const {
    return std::ranges::all_of(m_pending, &Pending::hasFailed);
}

void PreloadBase::onLoadSingleComplete(const std::string& path) {
    loadFileSuccess(path);
    if (!m_isListing && loadCountCompleted()) onLoadAllResourcesCompleted();
}

void PreloadBase::onLoadAllResourcesCompleted() {
    if (m_isReleased || std::exchange(m_isCompleted, true)) return;
    const i32 missing = getLoadFileCount() - m_loadCount;
    m_loadTime = clock().now() - m_loadTime;
    logPending();
    if (missing > 0) loadMessage.UPDATE_PROGRESS.send(missing);
    loadMessage.COMPLETE.send();
}

void PreloadBase::logPending() const {
    for (const auto& pending : m_pending)
        CLog::log("【未加载成功】" + pending.path);
}

}  // namespace kv
