/*
 * Keeps one large download going until it completes. Both failure signals of the loader lead back
 * into `continueLoad` after a pause, and progress and completion are passed on. `setContinueLoad`
 * has to come before `continueLoad`, because it makes the loader.
 */
#include "resources/load/CUrlStreamManager.h"

#include "platform/base/Whole.h"
#include "platform/motion/Clock.h"

namespace kv {

CUrlStreamManager& CUrlStreamManager::instance() {
    static CUrlStreamManager manager;
    return manager;
}

void CUrlStreamManager::setContinueLoad(const std::string& serverPath, const std::string& localPath) {
    stop();
    m_subscriptions.endAll();
    m_serverPath = serverPath;
    m_loader = std::make_unique<SingleFileLoader>(serverPath, localPath);
    m_subscriptions += m_loader->PROGRESS.listen([this](i64 loaded) {
        continueProgress.send(whole<i32>(f64(loaded) / f64(m_loader->totalByte()) * 100));
    });
    m_subscriptions += m_loader->COMPLETE.listen([this](i64) { continueComplete.send(); });
}

void CUrlStreamManager::continueLoad(const std::string& url) {
    constexpr i64 PAUSE = 3000;
    const auto again = [this, url] { m_pause = clock().after(PAUSE, [this, url] { continueLoad(url); }); };
    // The listeners of the last try go first, or one failure would start two timers.
    m_retries.endAll();
    m_retries += m_loader->FAIL.listen(again);
    m_retries += m_loader->IO_ERROR.listen(again);
    // The address has to begin with the server path, which is cut off here.
    m_loader->load(url.substr(m_serverPath.size()));
}

void CUrlStreamManager::stop() {
    m_pause.end();
    if (m_loader) m_loader->release();
}

}  // namespace kv
