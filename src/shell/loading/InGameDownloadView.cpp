/*
 * Runs a resource check inside one modal window, from the question to a finished or failed state.
 * A tap on the sure button creates the check and its listeners; from then on the signals of the
 * check move the frame along. The confirm button serves both endings, so its handler reads the
 * frame's state to tell them apart.
 */
#include "shell/loading/InGameDownloadView.h"

#include "core/GameText.h"
#include "resources/start/ResourceTool.h"

namespace kv {

InGameDownloadView::InGameDownloadView(bool withExtend)
    : CModalWindow(false),
      m_withExtend(withExtend),
      m_frame(std::make_shared<InGameDownloadFrame>(
          fill(GameText::DOWNLOAD_ASK_QUALITY,
               {{GameText::WILDCARD_NAME, ResourceTool::getResourceModeName()}}))) {
    showInMiddle(m_frame);
    keep(m_frame->btnCancel->on(EventType::TAP, [this] { closeSelf(); }));
    keep(m_frame->btnSureDown->on(EventType::TAP, [this] { startCheck(); }));
    keep(m_frame->btnConfirm->on(EventType::TAP, [this] { confirm(); }));
}

void InGameDownloadView::release() {
    // The listeners use m_check and the frame, so they end before the check is released.
    m_checking.endAll();
    if (m_check) m_check->release();
    CModalWindow::release();
}

void InGameDownloadView::startCheck() {
    m_frame->setState(InGameDownloadFrame::STATE_INGAME);
    m_frame->lblDownTip->setText("");
    m_check.emplace();
    m_check->isLoadExtend = m_withExtend;
    m_checking += m_check->INIT_COMPLETE.listen([this] {
        // The extended pack counts only for a download of type INIT. With m_withExtend true and
        // another type, the flag set in startCheck() turns false here, before beginLoad().
        m_check->isLoadExtend = m_withExtend && m_check->downloadType() == DownloadType::INIT;
        m_check->beginLoad();
    });
    m_checking += m_check->PROGRESS.listen([this](f64 percent) { m_frame->cpPercent->showLoaded(percent); });
    m_checking += m_check->COMPLETE.listen([this](bool hadNothingToDo) { onComplete(hadNothingToDo); });
    m_check->initLoad();
}

void InGameDownloadView::onComplete(bool hadNothingToDo) {
    // COMPLETE also arrives after a failure, so this question comes first.
    if (m_check->hasFailed()) return m_frame->setState(InGameDownloadFrame::STATE_FAIL);
    if (hadNothingToDo) return complete.send();
    m_frame->setState(InGameDownloadFrame::STATE_COMPLETE);
}

void InGameDownloadView::confirm() {
    m_frame->state() == InGameDownloadFrame::STATE_FAIL ? closeSelf() : complete.send();
}

}  // namespace kv
