/*
 * Compares what is installed with what the server offers, and installs the difference. initLoad()
 * begins a chain: both lists, a search for damage in the background, decide(), and measure(),
 * which announces that the sizes are known and stops. beginLoad() is a separate call that starts
 * the installer, whose end leads to end(); there what is complete is written down before COMPLETE
 * goes out. When nothing is to be done the chain goes to end() directly. The packs, repairs and
 * failures gathered on the way are what end() judges by.
 */
#include "resources/update/ResourceCheckProxy.h"

#include <algorithm>

#include "core/CLog.h"
#include "core/GlobalData.h"
#include "platform/io/Background.h"
#include "resources/update/InstalledFiles.h"
#include "resources/update/ResLocalConfigTool.h"
#include "resources/update/ResourceCheckDefine.h"

namespace kv {
namespace {

using Catalogue = ResourceCheckDefine;
using Packs = std::vector<std::string>;

bool contains(const Packs& packs, const std::string& pack) {
    return std::ranges::count(packs, pack) > 0;
}

Packs notRecorded(Packs packs) {
    std::erase_if(packs, [](const auto& pack) { return ResLocalConfigTool::hasPackRecord(pack); });
    return packs;
}

FileResult writeDown(const PackRecords& records, const std::string& version, bool isExtended) {
    FileResult written;
    // Each write happens only if the one before worked, so the extension's mark isn't set when
    // writing the version has failed.
    if (!version.empty() && version != records.version()) written = records.setVersion(version);
    if (written && !version.empty() && version != records.begunVersion())
        written = records.setBegunVersion(version);
    if (written && isExtended) written = records.add(Catalogue::EXTEND_PACK);
    return written;
}

/// A version that the server doesn't know may be a damaged record: then the copy tells.
std::string installedVersion() {
    const auto isKnown = [](const std::string& version) {
        return !Catalogue::getUpdateFolder(version).empty();
    };
    const std::string version = ResLocalConfigTool::resourceVersionNum();
    // Version 0.0.0 is returned as it is: the copy may then name only the goal of an unfinished
    // first installation, not what is complete.
    if (version == ResLocalConfigTool::INIT_VERSION_NUM || isKnown(version)) return version;
    const std::string copy = ResLocalConfigTool::records().begunVersion();
    return isKnown(copy) ? copy : version;
}

}  // namespace

void ResourceCheckProxy::initLoad() {
    loadList(GlobalData::serverResourcePath + Catalogue::UPDATE_CONFIG, &Catalogue::initUpdateConfig,
             &ResourceCheckProxy::loadSizes);
}

void ResourceCheckProxy::loadSizes() {
    loadList(GlobalData::serverInstallPackerPath + Catalogue::PACK_SIZE_INFO, &Catalogue::initPackSize,
             &ResourceCheckProxy::findDamage);
}

void ResourceCheckProxy::loadList(const std::string& address, void (*take)(pugi::xml_node),
                                  void (ResourceCheckProxy::*next)()) {
    m_config.load(address, [this, take, next] {
        // A list that fails doesn't break the chain. It clears m_hasLists, and then end() records
        // neither a version nor the extension.
        if (const auto list = m_config.content())
            take(list);
        else
            m_hasLists = false;
        (this->*next)();
    });
}

void ResourceCheckProxy::findDamage() {
    const auto search = [records = ResLocalConfigTool::records()] {
        auto installed = InstalledFiles::read(records.folder());
        auto damaged = installed.findDamaged(records.folder());
        // The last run may have ended before it recorded what it had unpacked, or removed its download.
        for (const auto& pack : installed.packs())
            static_cast<void>(records.add(pack));
        for (const auto& pack : records.packs())
            if (!damaged.contains(pack)) records.removeDownload(pack);
        return damaged;
    };
    m_besides = inBackground(search, [this](const DamagedFiles& damaged) { decide(damaged); });
}

void ResourceCheckProxy::decide(const DamagedFiles& damaged) {
    const std::string local = installedVersion();
    const bool isLatest = local == Catalogue::lastVersionNum();
    const bool lacksExtend = isLoadExtend && !ResLocalConfigTool::hasPackRecord(Catalogue::EXTEND_PACK);
    // With 1.0.1 installed and 1.0.2 on the server this is an update, whether or not the extension
    // is there. With the last version installed, a wanted extension without its mark makes it a
    // first installation, which then takes just the packs that aren't recorded.
    const bool isFirst = isLatest ? lacksExtend : local == ResLocalConfigTool::INIT_VERSION_NUM;
    m_downloadType = isFirst ? DownloadType::INIT : DownloadType::UPDATE;
    if (isFirst) {
        m_packs = notRecorded(Catalogue::FIRST_PACKAGES());
        m_extendPacks = notRecorded(Catalogue::EXTEND_PACKAGES());
    } else {
        m_newVersions = Catalogue::getUpdateVersionNumList(local);
        for (const auto& version : m_newVersions)
            m_packs.push_back(Catalogue::getUpdatePackPath(Catalogue::getUpdateFolder(version)));
    }
    addRepairs(damaged);
    if (m_packs.empty() && m_extendPacks.empty()) return end(true);
    measure();
}

/// Before anything new. What comes whole anyway needs no repair.
void ResourceCheckProxy::addRepairs(const DamagedFiles& damaged) {
    for (const auto& [pack, files] : damaged) {
        // m_toRepair limits what is written from a pack, so one that is to come whole must stay
        // out of it.
        if (contains(m_packs, pack) || contains(m_extendPacks, pack)) continue;
        CLog::log("资源文件损坏：" + *files.begin(), "ResourceCheckProxy");
        m_toRepair[pack] = files;
    }
    Packs repairs;
    for (const auto& [pack, files] : m_toRepair)
        repairs.push_back(pack);
    m_packs.insert(m_packs.begin(), repairs.begin(), repairs.end());
}

void ResourceCheckProxy::measure() {
    m_initSize = Catalogue::keepExisting(m_packs);
    m_extendSize = Catalogue::keepExisting(m_extendPacks);
    // Asked again, because packs that the server doesn't have were dropped just now.
    if (m_packs.empty() && m_extendPacks.empty()) return end(true);
    INIT_COMPLETE.send();
}

void ResourceCheckProxy::beginLoad() {
    Packs packs = m_packs;
    // isLoadExtend is read here, in showProgress() and in end(): changing it during the load would
    // upset the percentage and the record.
    if (isLoadExtend) packs.insert(packs.end(), m_extendPacks.begin(), m_extendPacks.end());
    m_totalCount = packs.size();
    const auto records = ResLocalConfigTool::records();
    const bool isEmpty = ResLocalConfigTool::resourceVersionNum() == ResLocalConfigTool::INIT_VERSION_NUM;
    // Written once, so that a first installation that is taken up again keeps the version it began
    // with.
    if (isEmpty && records.begunVersion().empty())
        static_cast<void>(records.setBegunVersion(Catalogue::lastVersionNum()));

    m_install = std::make_unique<ResPackLoadAndExpProxy>();
    m_subscriptions += m_install->PROGRESS.listen([this](i64 bytes) {
        m_loadedSize = bytes;
        showProgress();
    });
    m_subscriptions += m_install->EXPEND_PROGRESS.listen([this](f64 count) {
        m_expanded = count / f64(m_totalCount);
        showProgress();
    });
    m_subscriptions += m_install->COMPLETE.listen([this] {
        m_failed = m_install->failedPacks();
        end(false);
    });
    m_install->downloadPacks(std::move(packs), m_toRepair);
    LOAD_BEGIN.send();
}

void ResourceCheckProxy::release() {
    m_config.release();
    m_besides.end();
    m_subscriptions.endAll();
    if (m_install) m_install->release();
}

void ResourceCheckProxy::showProgress() {
    const i64 total = m_initSize + (isLoadExtend ? m_extendSize : 0);
    const f64 loaded = total > 0 ? 100.0 * f64(m_loadedSize) / f64(total) : 0;
    // Download and unpacking count half each: 50 percent loaded and a quarter of the packs
    // unpacked give 25 + 12.5 = 37.5.
    PROGRESS.send(loaded * 0.5 + m_expanded * 100 * 0.5);
}

void ResourceCheckProxy::end(bool hadNothingToDo) {
    const bool isExtended =
        isLoadExtend && m_hasLists &&
        std::ranges::none_of(m_extendPacks, [&](auto& pack) { return contains(m_failed, pack); });
    // completedVersion() runs here, before the work goes to the background, which gets just values
    // and touches no member.
    const auto write = [records = ResLocalConfigTool::records(), version = completedVersion(), isExtended] {
        return writeDown(records, version, isExtended);
    };
    m_besides = inBackground(write, [this, hadNothingToDo](const FileResult& written) {
        // A failed write is logged, and COMPLETE goes out all the same.
        if (!written) CLog::log("写入失败: " + written.error, "ResourceCheckProxy");
        COMPLETE.send(hadNothingToDo);
    });
}

/// The last version of which everything is installed; "" when that has not changed.
std::string ResourceCheckProxy::completedVersion() const {
    if (!m_hasLists) return "";  // nobody knows what should be there
    if (m_downloadType == DownloadType::INIT) {
        // Only packs that should have come whole count against the version; failed repairs don't.
        const bool isWhole =
            std::ranges::all_of(m_failed, [&](const auto& pack) { return m_toRepair.contains(pack); });
        // A first installation may take days. Updates since it began are missing in its first packs.
        const std::string begun = ResLocalConfigTool::records().begunVersion();
        // Begun at 1.0.1 and finished with 1.0.3 on the server, 1.0.1 is the answer, so that the
        // next run finds the updates after it.
        return !isWhole ? "" : begun.empty() ? Catalogue::lastVersionNum() : begun;
    }
    std::string last;
    // Stops at the first gap: if 1.0.2 and 1.0.4 worked but 1.0.3 failed, 1.0.2 is the answer, and
    // the next run begins with 1.0.3. If the first one failed, "" leaves the record alone.
    for (const auto& version : m_newVersions) {
        if (contains(m_failed, Catalogue::getUpdatePackPath(Catalogue::getUpdateFolder(version))))
            return last;
        last = version;
    }
    return Catalogue::lastVersionNum();
}

}  // namespace kv
