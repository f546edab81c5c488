/*
 * Leads the player through fetching the extension packs: question, size check, download and
 * installation, result. Each step starts the next through an event: the size check's completion
 * starts the installation, whose completion decides between success and failure. The list of
 * missing packs is shared by all steps and shrinks as they learn more. Only a run without failed
 * packs writes the record that marks the extension as complete.
 */
#include "shell/loading/ExtendDownloadView.h"

#include <algorithm>

#include "core/GameText.h"
#include "core/Send.h"
#include "resources/update/ResLocalConfigTool.h"
#include "resources/update/ResourceCheckDefine.h"

namespace kv {

ExtendDownloadView::ExtendDownloadView(bool isEnforced)
    : CModalWindow(false),
      m_isEnforced(isEnforced),
      m_frame(std::make_shared<InGameDownloadFrame>(GameText::DOWNLOAD_ASK_EXTEND)),
      m_packs(ResourceCheckDefine::EXTEND_PACKAGES()) {
    showInMiddle(m_frame);
    if (isEnforced) {
        m_frame->btnCancel->caption()->setText(GameText::DOWNLOAD_LEAVE);
        m_frame->setState(InGameDownloadFrame::STATE_INFORCER);
    }

    keep(m_frame->btnCancel->on(EventType::TAP, [this] { cancel(); }));
    keep(m_frame->btnSureDown->on(EventType::TAP, [this] { download(); }));
    keep(m_frame->btnConfirm->on(EventType::TAP, [this] { confirm(); }));
    keep(m_size.complete.listen([this] { install(); }));
    keep(m_size.fail.listen([this] { m_frame->setState(InGameDownloadFrame::STATE_FAIL); }));
    // Both progress handlers replace the stored value rather than add to it, so they take each
    // report as a running total.
    keep(m_install.PROGRESS.listen([this](i64 bytes) {
        m_loadedSize = bytes;
        showProgress();
    }));
    keep(m_install.EXPEND_PROGRESS.listen([this](f64 packs) {
        m_expanded = packs;
        showProgress();
    }));
    keep(m_install.COMPLETE.listen([this] { onComplete(); }));
    // Packs recorded by earlier runs aren't fetched again. This has to happen before onOpen(),
    // which takes an empty list to mean that nothing is missing.
    std::erase_if(m_packs, [](const std::string& pack) { return ResLocalConfigTool::hasPackRecord(pack); });
}

void ExtendDownloadView::onOpen() {
    // All that the server has is there; the last run may have ended before it could write that.
    if (!m_packs.empty() && !ResLocalConfigTool::hasPackRecord(ResourceCheckDefine::EXTEND_PACK)) return;
    // Reached if no pack is missing, or if the extension is already recorded although single packs
    // are not, as happens when the server lacked them.
    record();
    closeSelf();
}

/// Maps and tanks of the extension may be used from now on.
void ExtendDownloadView::record() {
    ResLocalConfigTool::putPackNameToRecord(ResourceCheckDefine::EXTEND_PACK);
}

void ExtendDownloadView::release() {
    m_size.release();
    m_install.release();
    CModalWindow::release();
}

// An enforced window stays open and only asks for confirmation to leave the game.
void ExtendDownloadView::cancel() {
    if (!m_isEnforced) return closeSelf();
    Send::sendMessage(MsgType::GAME_EXIT_COMFIRM, GameText::SYS_8);
}

// The same button closes both results. After a failure an enforced window returns to its question
// instead, from where the download can be started again.
void ExtendDownloadView::confirm() {
    const bool hasFailed = m_frame->state() == InGameDownloadFrame::STATE_FAIL;
    if (m_isEnforced && hasFailed) return m_frame->setState(InGameDownloadFrame::STATE_INFORCER);
    closeSelf();
}

void ExtendDownloadView::download() {
    // The two loading states differ in the cancel button, which the frame shows only in
    // STATE_INGAME.
    m_frame->setState(m_isEnforced ? InGameDownloadFrame::STATE_DOWNLOAD : InGameDownloadFrame::STATE_INGAME);
    m_frame->cpPercent->showLoaded(0);
    m_size.checkSize(m_packs);
}

/// What the server doesn't have can't keep the player out.
void ExtendDownloadView::install() {
    // The counters are cleared before the download starts, as a second attempt would otherwise
    // begin with the progress of the first.
    m_packs = m_size.packs();
    m_loadedSize = 0;
    m_expanded = 0;
    m_install.downloadPacks(m_packs);
}

/// Download and installation each count half.
void ExtendDownloadView::showProgress() {
    // With 30 of 60 bytes loaded and 1 of 4 packs expanded this gives 25 + 12.5 = 37.5. A total of
    // zero or an empty list counts as finished, which also avoids a division by zero.
    const f64 loaded = m_size.totalSize() > 0 ? f64(m_loadedSize) / f64(m_size.totalSize()) : 1;
    const f64 expanded = m_packs.empty() ? 1 : m_expanded / f64(m_packs.size());
    m_frame->cpPercent->showLoaded(std::min(50 * loaded + 50 * expanded, 100.0));
}

void ExtendDownloadView::onComplete() {
    // Keeps only what failed, so another attempt fetches just the rest.
    m_packs = m_install.failedPacks();
    if (!m_packs.empty()) return m_frame->setState(InGameDownloadFrame::STATE_FAIL);
    record();
    m_frame->setState(InGameDownloadFrame::STATE_COMPLETE);
}

}  // namespace kv
