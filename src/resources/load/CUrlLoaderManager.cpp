/*
 * Loads files from the disk or the server, and answers requests for one address that overlap with
 * a single load. `load` joins a running or waiting download, or makes a new one: local files are
 * read at once, the others wait in `m_waiting` until `startWaiting` finds a free place among the
 * running ones. Both ways meet in `end`, which calls the listeners, removes the download and fills
 * the place. Addresses that the server failed to give are kept in `m_failed` and answered with
 * null.
 */
#include "resources/load/CUrlLoaderManager.h"

#include <algorithm>

#include "platform/io/Background.h"
#include "platform/io/Files.h"
#include "platform/motion/Clock.h"

namespace kv {

CUrlLoaderManager& CUrlLoaderManager::instance() {
    static CUrlLoaderManager manager;
    return manager;
}

CUrlLoaderManager::Downloads::iterator CUrlLoaderManager::find(Downloads& downloads, const std::string& url) {
    return std::ranges::find(downloads, url, [](const auto& one) { return one->url; });
}

Subscription CUrlLoaderManager::load(const std::string& url, Callback callback) {
    // The answer comes by the clock, so the caller has the subscription before it is called.
    if (m_failed.contains(url)) return clock().after(0, [callback] { callback(nullptr); });
    for (auto* downloads : {&m_running, &m_waiting})
        if (const auto found = find(*downloads, url); found != downloads->end())
            return (*found)->callbacks.listen(std::move(callback));

    const auto download = std::make_shared<Download>();
    download->url = url;
    download->file = localFile(url);
    auto subscription = download->callbacks.listen(std::move(callback));
    if (download->file) {
        m_running.push_back(download);
        read(*download);
    } else {
        m_waiting.push_back(download);
        startWaiting();
    }
    return subscription;
}

void CUrlLoaderManager::stopLoad(const std::string& url) {
    for (auto* downloads : {&m_running, &m_waiting})
        if (const auto found = find(*downloads, url); found != downloads->end()) downloads->erase(found);
    startWaiting();
}

void CUrlLoaderManager::stop() {
    m_running.clear();
    m_waiting.clear();
}

void CUrlLoaderManager::startWaiting() {
    // Reads from the disk don't count towards `MAX_LIMIT`.
    const auto isFromServer = [](const auto& one) { return !one->file; };
    while (!m_waiting.empty() && std::ranges::count_if(m_running, isFromServer) < MAX_LIMIT) {
        const auto download = m_running.emplace_back(std::move(m_waiting.front()));
        m_waiting.pop_front();
        start(*download);
    }
}

void CUrlLoaderManager::read(Download& download) {
    // The subscription lies in the download itself and goes with it, so the captured reference
    // isn't used after its end.
    download.subscriptions +=
        inParallel([file = *download.file] { return readFile(file); },
                   [this, &download](std::optional<std::string> content) {
                       if (!content) return fail(download);
                       end(download, std::make_shared<const std::string>(std::move(*content)));
                   });
}

void CUrlLoaderManager::start(Download& download) {
    auto& [url, file, loader, callbacks, subscriptions] = download;
    subscriptions += loader.progress.listen([this](const FetchProgress& news) { progress.send(news); });
    subscriptions += loader.complete.listen([this, &download] {
        end(download, std::make_shared<const std::string>(download.loader.takeData()));
    });
    subscriptions += loader.LOAD_ERROR.listen([this, &download] {
        // Noted before `fail`, because `end` clears the address.
        m_failed.insert(download.url);
        fail(download);
    });
    loader.load({.address = url});
}

void CUrlLoaderManager::fail(Download& download) {
    end(download, nullptr);
    ioError.send();
}

/// Whoever is called may ask for more, which waits until all have been called.
void CUrlLoaderManager::end(Download& download, const Content& content) {
    const auto place = find(m_running, download.url);
    // A listener may call `stop`, which empties `m_running`; this share keeps the download and its
    // callbacks alive until all are called.
    const auto keptAlive = *place;
    download.url.clear();  // another request for this file is not answered by this call, but by a new load
    download.callbacks.send(content);
    // Removed by value, since the listeners may have changed the list and `place` may no longer
    // hold.
    std::erase(m_running, keptAlive);
    startWaiting();
}

}  // namespace kv
