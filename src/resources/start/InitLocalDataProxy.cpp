/*
 * Runs the start of the game's data as a chain of callbacks: the configuration names the table
 * pack and the catalogue version, then come the pack, the catalogues and the reading of the
 * tables. Each step starts the next when its loader reports. Trouble with the pack stops the
 * chain, while trouble with a catalogue only skips ahead to installing what is there. If the
 * tables can't be read, the chain goes back to the pack, and from there straight to the tables.
 */
#include "resources/start/InitLocalDataProxy.h"

#include <algorithm>
#include <fmt/format.h>
#include <random>

#include "core/CLog.h"
#include "core/CStringUtility.h"
#include "core/GameDefine.h"
#include "core/GameText.h"
#include "core/GlobalData.h"
#include "core/Language.h"
#include "core/Send.h"
#include "resources/files/FileTool.h"
#include "resources/update/InstalledFiles.h"
#include "resources/update/ResLocalConfigTool.h"

namespace kv {
namespace {

constexpr u32 TOTAL_COUNT = 8;  // the table file, the catalogues, and reading these

std::string serverRoot() {
    return GlobalData::serverResourceUrl + "res/";
}
std::string tableFolder() {
    return GlobalData::localResourceRootFolder + "/res/xml/";
}
std::string catalogueFolder() {
    return GlobalData::localResourceRootFolder + "/res/mo/";
}

void showText(const std::string& text) {
    Send::sendMessage(MsgType::COMMON_BEGIN_WAITTING, text);
}

// Takes steps with fractions: 3.5 of 8 shows as 43.75 percent.
void showProgress(f64 steps) {
    showText(CStringUtility::getTwoDecimals(steps / TOTAL_COUNT * 100) + "%");
}

/// Catalogues that were there once, and are gone or damaged.
std::vector<std::string> lostCatalogues() {
    std::vector<std::string> lost;
    for (const auto& [pack, files] : InstalledFiles::read(catalogueFolder()).findDamaged(catalogueFolder()))
        lost.insert(lost.end(), files.begin(), files.end());
    return lost;
}

void rememberCatalogues() {
    InstalledFiles installed;
    for (const std::string name : Language::MO_FILE_LIST) {
        const std::string path = catalogueFolder() + name;
        // A catalogue that can't be read is left out of the record.
        if (const auto file = readFile(path))
            installed.files[name] = {.length = static_cast<i64>(file->size()),
                                     .sum = sumOf(*file),
                                     .time = fileTime(path).value_or(0)};
    }
    if (const auto written = installed.write(catalogueFolder()); !written) CLog::log(written.error);
}

}  // namespace

InitLocalDataProxy::InitLocalDataProxy()
    : m_tableLoader(serverRoot() + "xml/", tableFolder()),
      m_catalogueLoader(serverRoot() + "mo/", catalogueFolder()) {
    for (auto* loader : {&m_tableLoader, &m_catalogueLoader})
        m_subscriptions += loader->PROGRESS.listen([this, loader](i64 loaded) {
            // The part of the current file counts as a fraction of one step. The lower bound of 1
            // keeps an empty file from dividing by zero.
            showProgress(m_stepCount + f64(loaded) / f64(std::max<i64>(loader->totalByte(), 1)));
        });
    m_subscriptions += m_tableLoader.COMPLETE.listen([this](i64) { onTablesLoaded(); });
    m_subscriptions += m_tableLoader.FAIL.listen([this] { stop(); });
    m_subscriptions += m_tableLoader.IO_ERROR.listen([this] { stop(); });

    m_subscriptions += m_catalogueLoader.COMPLETE.listen([this](i64) { loadNextCatalogue(); });
    // The others are better than none. Nothing is recorded, so the next start tries again.
    m_subscriptions += m_catalogueLoader.FAIL.listen([this] { installCatalogues(); });
    m_subscriptions += m_catalogueLoader.IO_ERROR.listen([this] { installCatalogues(); });
}

void InitLocalDataProxy::init() {
    // Eight digits behind a 0, so 42 becomes "000000042". The changing query keeps an old cached
    // copy from being served.
    const std::string noCache = fmt::format("0{:08}", std::random_device()() % 100'000'000u);
    m_config.load(serverRoot() + "resConfig.cub?" + noCache, [this] { readConfig(); });
}

void InitLocalDataProxy::release() {
    m_config.release();
    // These listeners are made in the constructor and not in `init`, so a released object can't be
    // started again.
    m_subscriptions.endAll();
    m_tableLoader.release();
    m_catalogueLoader.release();
    m_tables.reset();
}

/// The game can't begin without its tables.
void InitLocalDataProxy::stop() {
    showText("load dat fail");
    Send::sendMessage(MsgType::LOAD_SERVERCUB_FAIL);
}

void InitLocalDataProxy::readConfig() {
    m_moVersion = settingOf(m_config.content(), "moVersion");
    m_xmlPack = settingOf(m_config.content(), "xmlPack");
    // The name becomes part of a path on the device, so it is checked before it is joined to the
    // folder.
    if (!isPlainName(m_xmlPack)) return stop();

    // Being there is enough, even if a download broke off half way. `expandTables` finds that out,
    // and `repairTables` fetches the rest.
    if (fileLength(tableFolder() + m_xmlPack)) return onTablesLoaded();
    // The wanted pack isn't there, so the packs found here are others, and make room for it.
    for (const auto& file : FileTool::getFilesInFolder(tableFolder()))
        if (FileTool::extensionOf(file) == "dat") ResLocalConfigTool::deleteFile(file);
    m_tableLoader.load(m_xmlPack);
}

void InitLocalDataProxy::onTablesLoaded() {
    ResPath::dataName = m_xmlPack;
    // After a repair the catalogues have been dealt with already.
    if (m_tableRepairs > 0) return expandTables();
    showProgress(m_stepCount = 1);
    checkCatalogues();
}

void InitLocalDataProxy::checkCatalogues() {
    if (GameDefine::LOCALE == LOCALE_DEF::ZH_CN) return expandTables();
    const bool isLatest = ResLocalConfigTool::moVersionNum() == m_moVersion;
    // With the same version only the lost ones come again. With another one, all of them do.
    m_wanted = isLatest
                   ? lostCatalogues()
                   : std::vector<std::string>(Language::MO_FILE_LIST.begin(), Language::MO_FILE_LIST.end());
    if (m_wanted.empty()) return installCatalogues();
    loadCatalogue();
}

void InitLocalDataProxy::loadCatalogue() {
    // Counts back from the end: with two still to come, 8 - 1 - 2 = 5 steps are done.
    m_stepCount = TOTAL_COUNT - 1 - static_cast<u32>(m_wanted.size());
    // The loader would take an old file for the beginning of the new one, or for all of it if the
    // lengths agree.
    ResLocalConfigTool::deleteFile(catalogueFolder() + m_wanted.front());
    m_catalogueLoader.load(m_wanted.front());
}

void InitLocalDataProxy::loadNextCatalogue() {
    // The first one is the one that has just arrived.
    m_wanted.erase(m_wanted.begin());
    if (!m_wanted.empty()) return loadCatalogue();
    // The version is stored last. If the game ends before that, the next start loads all of them
    // again, instead of trusting a version without its record.
    rememberCatalogues();
    ResLocalConfigTool::setMoVersionNum(m_moVersion);
    installCatalogues();
}

void InitLocalDataProxy::installCatalogues() {
    // One bad catalogue is logged and the others are still read.
    for (const std::string name : Language::MO_FILE_LIST) {
        const auto file = readFile(catalogueFolder() + name);
        if (!file)
            CLog::log("读取" + name + "文件失败 地址：" + catalogueFolder());
        else if (!Language::readCatalogue(*file))
            CLog::log("解析" + name + "文件失败 ERROR:no catalogue");
    }
    showProgress(TOTAL_COUNT);
    expandTables();
}

void InitLocalDataProxy::expandTables() {
    // Each try gets a new reader, and the listeners of the last one are ended.
    m_tables = std::make_unique<PreloadTempletFromDat>();
    m_tableSubscriptions.endAll();
    m_tableSubscriptions += m_tables->loadProgress.listen([this] {
        showText(fill(GameText::RES_DOWNLOAD_TEXT_8, {{GameText::WILDCARD_NUM_1, m_tables->curCount()},
                                                      {GameText::WILDCARD_NUM_2, m_tables->tableCount()}}));
    });
    m_tableSubscriptions += m_tables->loadComplete.listen([this] { complete.send(); });
    m_tableSubscriptions += m_tables->loadFail.listen([this] { repairTables(); });
    m_tables->loadAll();
}

/// An interrupted download goes on where it was. A file that is damaged nevertheless comes anew, once.
void InitLocalDataProxy::repairTables() {
    // The first failure fetches what is missing at the end, the second deletes the file and
    // fetches all of it, the third gives up. By the second, the first repair's `load` has told the
    // loader which file `localFile` means.
    if (++m_tableRepairs > 2) return stop();
    if (m_tableRepairs == 2) ResLocalConfigTool::deleteFile(m_tableLoader.localFile());
    m_tableLoader.load(m_xmlPack);
}

}  // namespace kv
