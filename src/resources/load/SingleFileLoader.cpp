/*
 * Downloads a file by first probing for its length, then comparing that with what is on the disk,
 * and then fetching what is missing range by range. The length of the local file is the only
 * record of progress, so a later `load` resumes from it without further notes. Each range that
 * arrives is appended and starts the next one, until the lengths agree. A server that tells no
 * length gets one plain request instead.
 */
#include "resources/load/SingleFileLoader.h"

#include <algorithm>

#include "core/CLog.h"
#include "platform/io/Files.h"

namespace kv {
namespace {

constexpr i64 PROBE_BYTES = 16'000;  // enough to tell a failure, and little to throw away

}  // namespace

SingleFileLoader::SingleFileLoader(std::string serverPath, std::string localPath)
    : m_serverPath(std::move(serverPath)), m_localPath(std::move(localPath)) {
    m_subscriptions += m_probe.progress.listen([this](const FetchProgress& news) { begin(news); });
    m_subscriptions += m_probe.LOAD_ERROR.listen([this] {
        // Status 0 means that no answer came at all, as opposed to an answer that was an error.
        m_hasAnswered = m_probe.status() != 0;
        IO_ERROR.send();
    });
}

void SingleFileLoader::load(const std::string& filePath) {
    release();
    m_filePath = filePath;
    m_totalByte = m_loadedByte = 0;
    m_hasAnswered = false;
    m_serverKnowsRanges = true;
    m_probe.load({.address = m_serverPath + filePath, .longest = PROBE_BYTES});
}

void SingleFileLoader::release() {
    m_probe.release();
    m_range.end();
}

void SingleFileLoader::begin(const FetchProgress& probe) {
    const i64 total = probe.total, loaded = probe.loaded;
    // The first news is enough. The numbers were copied above, so `probe` isn't needed after this.
    m_probe.release();
    m_hasAnswered = true;
    if (total == ERROR_BYTES && loaded == ERROR_BYTES) return FAIL.send();
    // Bytes without a total: the length is unknown. With 0 and 0 the file is really empty, and
    // goes on below.
    if (total == 0 && loaded > 0) return loadWhole();

    m_totalByte = total;
    m_loadedByte = fileLength(localFile()).value_or(0);
    // Longer than the server's file, so it can't be the beginning of it. It starts again from 0.
    if (m_loadedByte > m_totalByte) {
        if (const auto removed = removePath(localFile()); !removed) return fail(removed.error);
        m_loadedByte = 0;
    }
    if (m_loadedByte < m_totalByte) return loadRange();
    if (const auto made = appendToFile(localFile(), ""); !made) return fail(made.error);  // an empty file
    COMPLETE.send(m_totalByte);
}

/// From a server that doesn't tell the length. What is on the disk already is no use here.
void SingleFileLoader::loadWhole() {
    const auto save = [this](const FetchResult& result) {
        if (!result) return fail(result.error);
        m_totalByte = static_cast<i64>(result.body.size());
        if (m_totalByte == ERROR_BYTES) return FAIL.send();
        if (const auto saved = writeFile(localFile(), result.body); !saved) return fail(saved.error);
        COMPLETE.send(m_totalByte);
    };
    m_range = fetch({.address = m_serverPath + m_filePath}, save, [this](const FetchProgress& news) {
        // Set before the signal, since listeners divide by `totalByte`.
        m_totalByte = news.loaded;
        PROGRESS.send(news.loaded);
    });
}

void SingleFileLoader::loadRange() {
    const i64 step = m_serverKnowsRanges ? PRELOAD_BYTES : m_totalByte;
    // With 2,500,000 bytes in all and 2,048,000 there, the range ends at 2,500,000 and not at
    // 3,072,000.
    const ByteRange range{m_loadedByte, std::min(m_loadedByte + step, m_totalByte)};
    m_range = fetch(
        {.address = m_serverPath + m_filePath, .range = range},
        [this](const FetchResult& result) { endRange(result); },
        [this](const FetchProgress& news) {
            PROGRESS.send(std::min(m_loadedByte + news.loaded, m_totalByte));
        });
}

void SingleFileLoader::endRange(const FetchResult& result) {
    // Some servers send more than there is. What came before the line was cut is as good as the rest.
    const auto wanted = static_cast<std::size_t>(m_totalByte - m_loadedByte);
    const auto body = std::string_view(result.body).substr(0, wanted);
    // Saved even when the request failed, so that the next `load` starts behind these bytes.
    const auto saved = body.empty() ? FileResult{} : appendToFile(localFile(), body);
    if (!saved || !result) return fail(saved.error + result.error);
    if (body.empty()) return fail("the server sends nothing");

    // Measured on the disk instead of added up, which shows whether something else has written to
    // the file.
    m_loadedByte = fileLength(localFile()).value_or(0);
    // A range is answered with 206. After a 200, `loadRange` asks for all the rest at once.
    m_serverKnowsRanges = result.status != 200;
    if (m_loadedByte < m_totalByte) {
        // Before the signal: a listener that calls `release` then stops this request too.
        loadRange();
        PROGRESS.send(m_loadedByte);
    } else if (m_loadedByte == m_totalByte) {
        COMPLETE.send(m_totalByte);
    } else {
        static_cast<void>(removePath(localFile()));  // somebody else writes to it
        fail("longer than it should be");
    }
}

void SingleFileLoader::fail(const std::string& reason) {
    CLog::log(reason + " path：" + m_serverPath + m_filePath, "SingleFileLoader");
    IO_ERROR.send();
}

}  // namespace kv
