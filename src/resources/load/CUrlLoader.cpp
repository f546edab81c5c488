#include "resources/load/CUrlLoader.h"

#include <algorithm>

#include "core/CLog.h"
#include "platform/io/Device.h"

namespace kv {

void CUrlLoader::load(FetchRequest request) {
    m_request = std::move(request);
    start();
}

void CUrlLoader::release() {
    m_fetch.end();
    m_failures = 0;
}

void CUrlLoader::start() {
    m_fetch = fetch(
        m_request, [this](FetchResult result) { end(std::move(result)); },
        [this](const FetchProgress& news) { progress.send(news); });
}

void CUrlLoader::end(FetchResult result) {
    m_status = result.status;
    if (result) {
        m_data = std::move(result.body);
        complete.send();
        return;
    }
    if (result.isRefused) {
        CLog::log("[错误]下载安全沙箱错误:" + result.error);
        LOAD_ERROR.send();
        return;
    }

    const bool isLast = ++m_failures > ERROR_RETRY_TIMES;
    if (isLast) {
        const bool isDevelopment = device().facts.isDevelopment;
        CLog::log(isDevelopment ? result.error : result.error + " path：" + path(), "CUrlLoader");
    } else {
        // Who was impatient waits longer now: the line may be a bad one.
        const i64 usual = FetchRequest().patience;
        if (m_request.patience < usual) m_request.patience = std::min(2 * m_request.patience, usual);
        start();
    }
    const auto givenUp = LOAD_ERROR;  // shares the listeners: who hears of the error may destroy this loader
    ioError.send(result.error);
    if (isLast) givenUp.send();
}

}  // namespace kv
