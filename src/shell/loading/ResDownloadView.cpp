/*
 * Leads the player from the choice of a quality through the check and the download to the logo.
 * The frame's state decides which buttons can matter, while m_check does the work and reports
 * through signals. A stored quality starts the check at once; otherwise the check waits for
 * RESOURCE_MODE_COMPLETE. After a failure the retry button begins again with a new check.
 */
#include "shell/loading/ResDownloadView.h"

#include "core/CStringUtility.h"
#include "core/GameDefine.h"
#include "core/GameText.h"
#include "core/Language.h"
#include "core/Send.h"
#include "core/Tip.h"
#include "platform/io/Device.h"
#include "resources/start/ResourceTool.h"
#include "shell/GameTool.h"

namespace kv {

using namespace DownloadFrameState;

namespace {
std::string withMegabytes(const std::string& text, i64 bytes) {
    // Binary megabytes: 5,242,880 bytes give 5.
    const f64 megabytes = f64(bytes) / 1024 / 1024;
    return fill(text, {{GameText::WILDCARD_NUM_1, CStringUtility::getTwoDecimals(megabytes)}});
}
}  // namespace

ResDownloadView::ResDownloadView() : m_frame(std::make_shared<FirstDownloadFrame>()) {
    GameTool::windowScale(*this);
    add(m_frame);
    // This must come before the quality is set below. In the Vietnamese locale the constructor
    // doesn't start the check itself but leaves that to the RESOURCE_MODE_COMPLETE listener.
    listen();
    if (!ResourceTool::getResourceMode().empty())
        startCheck();
    else if (GameDefine::LOCALE == LOCALE_DEF::VI_VN)
        ResourceTool::setResourceMode(GameDefine::RES_MODE_NOR);
    else
        m_frame->setState(RESMODE);
}

void ResDownloadView::release() {
    m_checking.endAll();
    if (m_check) m_check->release();
    Node::release();
}

void ResDownloadView::listen() {
    // The two radio buttons only note the choice. It takes effect in chooseQuality().
    keep(m_frame->rbtnStandard->on(EventType::TAP, [this] { m_quality = GameDefine::RES_MODE_NOR; }));
    keep(m_frame->rbtnFHD->on(EventType::TAP, [this] { m_quality = GameDefine::RES_MODE_HD; }));
    keep(m_frame->btnResMode->on(EventType::TAP, [this] { chooseQuality(); }));
    keep(m_frame->btnStart->on(EventType::TAP, [this] { beginLoad(); }));
    // Only the frame changes while the player is asked whether to quit. The check and its
    // listeners go on, so its completion can still replace the question.
    keep(m_frame->btnCancel->on(EventType::TAP, [this] { m_frame->setState(ASK); }));
    keep(m_frame->btnNoCancel->on(EventType::TAP, [this] { m_frame->setState(DOWNLOAD); }));
    keep(m_frame->btnSureCancel->on(EventType::TAP, [] { device().quit(); }));
    keep(m_frame->btnEnterGame->on(EventType::TAP, [this] { enterGame(); }));
    keep(m_frame->btnRetry->on(EventType::TAP, [this] { startCheck(); }));

    keep(Send::getMessage(MsgType::RESOURCE_MODE_COMPLETE, [this] {
        Send::sendMessage(MsgType::COMMON_END_WAITTING);
        // The paths are reset for the new quality before a check is made.
        ResourceTool::resetResourceUrlPath();
        startCheck();
    }));
}

void ResDownloadView::chooseQuality() {
    // Without a choice no waiting begins, since no completion message would follow to end it.
    if (m_quality.empty()) return tellPlayer(GameText::TIP_422);
    Send::sendMessage(MsgType::COMMON_BEGIN_WAITTING);
    ResourceTool::setResourceMode(m_quality);
}

// ---- the check, and what it finds

void ResDownloadView::startCheck() {
    m_frame->setState(READY);
    // On a retry the listeners of the former check end before emplace() destroys it.
    m_checking.endAll();
    m_check.emplace();
    m_checking += m_check->INIT_COMPLETE.listen([this] { onChecked(); });
    m_checking += m_check->LOAD_BEGIN.listen([this] { m_frame->setState(DOWNLOAD); });
    m_checking += m_check->PROGRESS.listen([this](f64 percent) { m_frame->cpPercent->showLoaded(percent); });
    m_checking += m_check->COMPLETE.listen([this](bool hadNothingToDo) { onComplete(hadNothingToDo); });
    m_check->initLoad();
    Send::sendMessage(MsgType::COMMON_BEGIN_WAITTING);
}

void ResDownloadView::onChecked() {
    Send::sendMessage(MsgType::COMMON_END_WAITTING);
    m_frame->cbInit->caption()->setText(
        withMegabytes(GameText::RES_DOWNLOAD_TEXT_4, m_check->initPackSize()));
    m_frame->cbChoose->caption()->setText(
        withMegabytes(GameText::RES_DOWNLOAD_TEXT_5, m_check->extendPackSize()));
    // CHOOSE offers the extended pack next to the initial one; every other type of download goes
    // to UPDATE.
    m_frame->setState(m_check->downloadType() == DownloadType::INIT ? CHOOSE : UPDATE);
}

void ResDownloadView::beginLoad() {
    m_frame->lblResModeTip->setText(
        fill(GameText::RESDOWNLOAD_TIP1, {{GameText::WILDCARD_NAME, ResourceTool::getResourceModeName()}}));
    // This reads the frame's state, so it must run before beginLoad(), whose LOAD_BEGIN signal
    // switches the frame to DOWNLOAD. Outside CHOOSE the tick in the box is ignored.
    m_check->isLoadExtend = m_frame->state() == CHOOSE && m_frame->cbChoose->isSelected();
    m_check->beginLoad();
}

void ResDownloadView::onComplete(bool hadNothingToDo) {
    // Ends the waiting here as well, for a check that completes without having passed through
    // onChecked().
    Send::sendMessage(MsgType::COMMON_END_WAITTING);
    if (m_check->hasFailed()) return m_frame->setState(FAIL);
    // With nothing downloaded there is nothing to confirm, so the player goes straight on.
    if (hadNothingToDo) return enterGame();
    m_frame->setState(COMPLETE);
}

void ResDownloadView::enterGame() {
    ResourceTool::resetResourceUrlPath();
    Send::sendMessage(MsgType::CHANGE_GAME_STATE, GameState::COM_LOGO);
}

}  // namespace kv
