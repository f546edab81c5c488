/*
 * Brings the packs of one group from their tables to unpacked files. The tables are read one after
 * the other and give the packs and their total size; then each pack is downloaded through the
 * shared CUrlStreamManager, unpacked by `m_store`, and followed by the next. `m_currentLoadIndex`
 * joins the steps: it is the last pack that was begun or found installed, so `loadNext` raises it
 * before use. The tables have to be read before the start, since an empty list of packs counts as
 * complete at once.
 */
#include "resources/groups/ResourceItemDownloadManager.h"

#include "core/CLog.h"
#include "core/GlobalData.h"
#include "core/Send.h"
#include "platform/base/Whole.h"
#include "resources/files/FileList.h"
#include "resources/load/CUrlStreamManager.h"
#include "resources/update/PackRecords.h"

namespace kv {

void ResourcePackerDownload::readTable(std::size_t index) {
    const auto fail = [] { Send::sendMessage(MsgType::LOAD_PACK_FAIL); };
    if (index >= m_tables.size()) {
        if (m_packs.empty()) return fail();
        skipInstalled();
        return SIZE_COMPLETE.send();
    }
    const auto take = [this, index, fail](const CUrlLoaderManager::Content& content) {
        if (!content) return fail();
        for (const auto& [path, file] : FileListSplitManager::splitFileListXml(*content)) {
            const bool isOutside = PackRecords(GlobalData::localResourceFolderName).pathOf(path).empty();
            if (isOutside) CLog::log("refused " + path, "ResourcePackerDownload");
            // A pack named by two tables is taken once, so its size isn't added twice.
            if (isOutside || std::ranges::count(m_packs, path) > 0) continue;
            m_packs.push_back(path);
            m_packerSize += file.size;
        }
        readTable(index + 1);
    };
    m_reading =
        CUrlLoaderManager::instance().load(GlobalData::serverInstallPackerTablePath + m_tables[index], take);
}

/// Each table names one pack, and they are installed in order.
void ResourcePackerDownload::skipInstalled() {
    for (const auto& table : m_tables) {
        if (!ResourceDownloadModel::haveFile(table)) return;
        // With three packs and the first two tables marked, the index goes from -1 to 1, and
        // `loadNext` begins with pack 2.
        if (m_currentLoadIndex + 1 < static_cast<i32>(m_packs.size())) ++m_currentLoadIndex;
    }
    m_packPercent = 100;
}

void ResourcePackerDownload::startLoad() {
    auto& stream = CUrlStreamManager::instance();
    stream.setContinueLoad(GlobalData::serverResourcePath, GlobalData::localResourceFolderName);
    // Listeners left from an earlier start would store each pack twice.
    m_subscriptions.endAll();
    m_subscriptions += stream.continueProgress.listen([this](i32 percent) {
        m_packPercent = percent;
        progress.send();
    });
    m_subscriptions += stream.continueComplete.listen([this] {
        m_store.storePack(GlobalData::localResourceFolderName +
                          m_packs[static_cast<std::size_t>(m_currentLoadIndex)]);
    });
    m_subscriptions += m_store.storeComplete.listen([this] {
        // This comes before `loadNext`, which raises the index that `markTable` reads.
        LOAD_SINGLE_COMPLETE.send();
        loadNext();
    });
    m_subscriptions += m_store.storeFail.listen([this] {
        stopLoad();
        Send::sendMessage(MsgType::LOAD_PACK_FAIL);
    });
    loadNext();
}

void ResourcePackerDownload::loadNext() {
    if (m_currentLoadIndex + 1 >= static_cast<i32>(m_packs.size())) {
        m_subscriptions.endAll();
        return complete.send();
    }
    const std::string& pack = m_packs[static_cast<std::size_t>(++m_currentLoadIndex)];
    CUrlStreamManager::instance().continueLoad(GlobalData::serverResourcePath + pack);
}

void ResourcePackerDownload::stopLoad() {
    m_subscriptions.endAll();
    CUrlStreamManager::instance().stop();
    // `loadNext` adds one again: stopped at pack 2, the index becomes 1 and the next start takes
    // 2.
    m_currentLoadIndex = std::max(m_currentLoadIndex - 1, -1);
}

i32 ResourcePackerDownload::percent() const {
    if (m_packs.empty()) return 100;
    // Each pack weighs the same, whatever its size: with 4 packs, index 2 and 40 percent, (40 +
    // 200) / 4 gives 60. An index of -1 counts as 0.
    return whole<i32>((m_packPercent + 100.0 * std::max(m_currentLoadIndex, 0)) / f64(m_packs.size()));
}

ResourceItemDownloadManager::ResourceItemDownloadManager(const ResourceDownloadTemplateStruct& group)
    : m_group(group), m_packs(group.fileList) {
    m_subscriptions +=
        m_packs.SIZE_COMPLETE.listen([this] { Send::sendMessage(MsgType::RESOURCE_DOWNLOAD_SIZE, *this); });
    m_subscriptions += m_packs.progress.listen([this] { progress.send(); });
    m_subscriptions += m_packs.LOAD_SINGLE_COMPLETE.listen([this] { markTable(); });
    m_subscriptions += m_packs.complete.listen([this] {
        // Covers the case that `markTable` leaves out: one table with three packs is marked only
        // here.
        if (!m_group.fileList.empty()) ResourceDownloadModel::setFileVersion(m_group.fileList.back());
        complete.send();
    });
    m_packs.calculateSize();
}

/// A table that lists several packs is there with the last of them, at the end.
void ResourceItemDownloadManager::markTable() {
    if (m_packs.packCount() != m_group.fileList.size()) return;
    const auto index = static_cast<std::size_t>(m_packs.currentLoadIndex());
    if (index < m_group.fileList.size()) ResourceDownloadModel::setFileVersion(m_group.fileList[index]);
}

}  // namespace kv
