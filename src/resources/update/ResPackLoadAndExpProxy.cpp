/*
 * Takes a list of packs through deletion, download, unpacking and recording, one pack at a time.
 * Control runs through signals: the constructor ties the end of each step to the method that
 * starts the next, and m_index says which pack they all mean. Success and failure both meet in
 * endPack(), which moves on through the clock. Since listeners may end this object, a method that
 * has a further step to start does so before it sends its signal.
 */
#include "resources/update/ResPackLoadAndExpProxy.h"

#include "core/CStringUtility.h"
#include "core/GameText.h"
#include "core/GlobalData.h"
#include "core/Send.h"
#include "platform/io/Background.h"
#include "platform/motion/Clock.h"
#include "resources/update/ResLocalConfigTool.h"
#include "resources/update/ResourceCheckDefine.h"

namespace kv {
namespace {

void showExpansionTip(const std::string& text, std::vector<Filling> fillings) {
    Send::sendMessage(MsgType::UPDATE_EXPEND_PROGRESS_TIP, fill(text, fillings));
}

}  // namespace

ResPackLoadAndExpProxy::ResPackLoadAndExpProxy()
    : m_records(ResLocalConfigTool::records()),
      m_installLoader(GlobalData::serverInstallPackerPath, m_records.folder()),
      m_updateLoader(GlobalData::serverUpdatePackerPath, m_records.folder()) {
    m_subscriptions += m_delete.PROGRESS.listen([](f64 percent) {
        showExpansionTip(GameText::RES_DOWNLOAD_TEXT_7,
                         {{GameText::WILDCARD_NUM_1, CStringUtility::getTwoDecimals(percent)}});
    });
    m_subscriptions += m_delete.COMPLETE.listen([this] { download(); });
    // Both loaders share these handlers: loader() finds the one in use from the name of the
    // present pack.
    for (auto* loader : {&m_installLoader, &m_updateLoader}) {
        m_subscriptions += loader->PROGRESS.listen([this](i64 loaded) { showDownload(loaded); });
        m_subscriptions += loader->COMPLETE.listen([this](i64 length) { expend(length); });
        m_subscriptions += loader->FAIL.listen([this] { fail(); });
        m_subscriptions += loader->IO_ERROR.listen([this] { fail(); });
    }
    m_subscriptions += m_expend.PROGRESS.listen([this](f64 part) { showExpansion(part); });
    m_subscriptions += m_expend.COMPLETE.listen([this] { record(); });
    m_subscriptions += m_expend.DAMAGED.listen([this] { onDamaged(); });
    m_subscriptions += m_expend.FAIL.listen([this] { fail(); });
}

void ResPackLoadAndExpProxy::downloadPacks(std::vector<std::string> packs, DamagedFiles toRepair) {
    m_packs = std::move(packs);
    m_toRepair = std::move(toRepair);
    m_failed.clear();
    m_index = 0;
    m_curLoadedByte = 0;
    m_silentPacks = 0;
    m_next = clock().after(0, [this] {
        // The signal is copied and the first pack scheduled before anything is sent: a listener
        // may call release(), which then ends m_next too.
        const auto progress = PROGRESS;
        m_next = clock().after(0, [this] { next(); });
        // What an earlier attempt said last isn't true any more.
        Send::sendMessage(MsgType::UPDATE_DOWN_LOAD_PROGRESS_TIP, "");
        progress.send(0);
    });
}

void ResPackLoadAndExpProxy::release() {
    m_next.end();
    m_delete.release();
    m_installLoader.release();
    m_updateLoader.release();
    m_expend.release();
}

void ResPackLoadAndExpProxy::next() {
    if (m_index >= m_packs.size()) return COMPLETE.send();
    m_isSecondTry = false;
    // A pack that is only here for repairs replaces single files, so nothing is deleted for it.
    const bool replacesFiles = ResourceCheckDefine::isUpdatePack(pack()) && !m_toRepair.contains(pack());
    if (!replacesFiles) return download();
    const std::string update = pack().substr(0, pack().find('/'));
    const std::string config = ResourceCheckDefine::getDeleteConfigPath(update);
    m_delete.deleteByConfig(GlobalData::serverUpdatePackerPath + config, m_records.folder());
}

SingleFileLoader& ResPackLoadAndExpProxy::loader() {
    return ResourceCheckDefine::isUpdatePack(pack()) ? m_updateLoader : m_installLoader;
}

void ResPackLoadAndExpProxy::download() {
    loader().load(pack());
}

std::string ResPackLoadAndExpProxy::sizeText(i64 bytes) {
    const f64 kilobytes = f64(bytes) / 1024;
    // 2621440 bytes are 2560 kilobytes and give "2.50M"; exactly 1024 kilobytes still give
    // "1024K", and less than one gives "0K".
    if (kilobytes > 1024) return CStringUtility::getTwoDecimals(kilobytes / 1024) + "M";
    return std::to_string(bytes / 1024) + "K";
}

// Whoever listens may end this object: what is sent last belongs to the listeners too.

void ResPackLoadAndExpProxy::showDownload(i64 loaded) {
    const auto progress = PROGRESS;
    const i64 allLoaded = m_curLoadedByte + loaded;
    Send::sendMessage(
        MsgType::UPDATE_DOWN_LOAD_PROGRESS_TIP,
        fill(GameText::RES_DOWNLOAD_TEXT_1, {{GameText::WILDCARD_NUM_1, m_index + 1},
                                             {GameText::WILDCARD_NUM_2, sizeText(loaded)},
                                             {GameText::WILDCARD_NUM_3, sizeText(loader().totalByte())}}));
    progress.send(allLoaded);
}

void ResPackLoadAndExpProxy::showExpansion(f64 part) {
    const auto progress = EXPEND_PROGRESS;
    // With the third pack half unpacked m_index is 2 and part 0.5: listeners get 2.5, the text
    // gets pack 3 and 50 percent.
    const f64 packs = f64(m_index) + part;
    showExpansionTip(GameText::RES_DOWNLOAD_TEXT_2,
                     {{GameText::WILDCARD_NUM_1, m_index + 1},
                      {GameText::WILDCARD_NUM_2, CStringUtility::getTwoDecimals(part * 100)}});
    progress.send(packs);
}

void ResPackLoadAndExpProxy::expend(i64 length) {
    PackToExpend order{.name = pack(),
                       .file = loader().localFile(),
                       .folder = m_records.folder(),
                       .sum = ResourceCheckDefine::getPackSum(pack())};
    if (const auto repair = m_toRepair.find(pack()); repair != m_toRepair.end())
        order.wanted = repair->second;
    m_expend.expend(std::move(order));
    showDownload(length);
}

/// A part that was on the disk before may be at fault: once more, from the start.
void ResPackLoadAndExpProxy::onDamaged() {
    // Deleted before the test, so that a file damaged twice isn't left for a later run to build
    // on.
    ResLocalConfigTool::deleteFile(loader().localFile());
    // The exchange gives the old value: false lets the pack come once more, true fails it.
    if (std::exchange(m_isSecondTry, true)) return fail();
    download();
}

void ResPackLoadAndExpProxy::record() {
    // Runs in the background with copies of its own, and removes the download only after the
    // record is written: if that fails, or the run ends in between, the file is still there.
    const auto write = [records = m_records, pack = pack()] {
        auto added = records.add(pack);
        if (added) records.removeDownload(pack);
        return added;
    };
    m_next = inBackground(write, [this](const FileResult& added) { added ? endPack() : fail(); });
}

/// It takes minutes to find out that a line is dead: nobody waits for that with each pack.
void ResPackLoadAndExpProxy::fail() {
    constexpr i32 DEAD = 2;
    m_failed.push_back(pack());
    m_silentPacks = loader().hasAnswered() ? 0 : m_silentPacks + 1;
    // With five packs of which the first two stay silent, the last three are put down as failed
    // unasked, m_index stops at 4, and endPack() leads to COMPLETE.
    if (m_silentPacks == DEAD)
        while (m_index + 1 < m_packs.size())
            m_failed.push_back(m_packs[++m_index]);
    endPack();
}

void ResPackLoadAndExpProxy::endPack() {
    m_curLoadedByte += loader().totalByte();
    // m_index rises only in a later turn, so showExpansion(1) below still counts from the present
    // pack: the first one gives 1.
    m_next = clock().after(0, [this] {
        ++m_index;
        next();
    });
    showExpansion(1);
}

}  // namespace kv
