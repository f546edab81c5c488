/*
 * Leads the player through the download of the packs a map needs, with the state of the frame as
 * the only record of how far it has come. The path goes from the question to download, which
 * fetches the list of groups if it is missing, then to begin, which starts the job, and ends in
 * complete or fail.
 */
#include "campaign/instances/InstanceDownloadView.h"

#include "core/CStringUtility.h"
#include "core/GameText.h"
#include "core/GlobalData.h"
#include "core/Send.h"
#include "core/tables/ReadTable.h"

namespace kv {

namespace {

std::string megabytes(f64 bytes) {
    return CStringUtility::getTwoDecimals(bytes / 1024 / 1024) + "MB";
}

}  // namespace

InstanceDownloadView::InstanceDownloadView(u32 mapId)
    : CModalWindow(false), m_mapId(mapId), m_frame(std::make_shared<InGameDownloadFrame>(GameText::TIP_342)) {
    showInMiddle(m_frame);
    keep(m_frame->btnCancel->on(EventType::TAP, [this] { closeSelf(); }));
    keep(m_frame->btnSureDown->on(EventType::TAP, [this] { download(); }));
    keep(m_frame->btnConfirm->on(EventType::TAP, [this] { confirm(); }));
}

void InstanceDownloadView::release() {
    // Comes first, so that stopping the job can no longer call back into this view.
    m_loading.endAll();
    m_groups.release();
    if (m_job) m_job->stopLoad();
    CModalWindow::release();
}

/// The server lists which packs belong together.
void InstanceDownloadView::download() {
    m_frame->setState(InGameDownloadFrame::STATE_INGAME);
    m_frame->cpPercent->setPercent(0);
    m_frame->cpPercent->setLabelText("");
    m_frame->lblDownTip->setText(GameText::DOWNLOAD_THEN_FIGHT);
    CUrlLoaderManager::instance().forgetFailures();
    // The list is kept outside this view, so it is fetched only while it is empty.
    if (!ResourceDownloadTemplateData::getAllTemplet().empty()) return begin();
    m_groups.load(GlobalData::serverInstallPackerTablePath + "groups.xml", [this] {
        // Without content begin is called all the same; it then finds no group and shows the
        // failure.
        if (m_groups.content()) ResourceDownloadTemplateData::init(m_groups.content());
        begin();
    });
}

void InstanceDownloadView::begin() {
    const auto* group = ResourceDownloadTemplateData::getTempletByMapId(i32(m_mapId));
    if (!group) return fail();
    // After a failure begin can run again, and the old listeners would otherwise answer a second
    // time.
    m_loading.endAll();
    m_loading += Send::getMessage(MsgType::RESOURCE_DOWNLOAD_SIZE, [this](const auto& job) {
        // The message is not bound to one job, so the ids are compared. Loading starts only when
        // the size is known.
        if (job.templateId() == m_job->templateId()) m_job->startLoad();
    });
    m_loading += Send::getMessage(MsgType::LOAD_PACK_FAIL, [this] { fail(); });
    m_job.emplace(*group);
    m_loading += m_job->progress.listen([this] { showProgress(); });
    m_loading += m_job->complete.listen([this] { m_frame->setState(InGameDownloadFrame::STATE_COMPLETE); });
}

void InstanceDownloadView::showProgress() {
    const i32 percent = m_job->percent();
    const f64 size = m_job->size();
    m_frame->cpPercent->setPercent(percent);
    // The loaded amount is derived from the whole percent: 25 of 40 MB shows 10, and it moves in
    // steps of a hundredth.
    m_frame->cpPercent->setLabelText(megabytes(percent / 100.0 * size) + " / " + megabytes(size));
}

void InstanceDownloadView::fail() {
    m_frame->setState(InGameDownloadFrame::STATE_FAIL);
}

void InstanceDownloadView::confirm() {
    // One button serves two ends: after a failure it leads back to the question for another try,
    // otherwise it closes the window.
    if (m_frame->state() != InGameDownloadFrame::STATE_FAIL) return closeSelf();
    m_frame->setState(InGameDownloadFrame::STATE_ASK);
}

}  // namespace kv
