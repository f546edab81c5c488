/*
 * Loads what is needed before the world and then asks the server to let the character in. The
 * steps form a chain: tables if the resource mode is off, then the common battle resources, then
 * the request to enter. Each step starts the next from its completion signal, and a failed load
 * stops the chain at a message box that offers to repeat that step. Progress arrives as increments
 * and is summed in m_loadedCount.
 */
#include "shell/loading/PreloaderView.h"

#include <algorithm>

#include "core/GameText.h"
#include "core/GlobalData.h"
#include "core/MessageBoxes.h"
#include "core/Send.h"
#include "net/Waiting.h"
#include "player/CharModel.h"
#include "protocol/LoginMessages.h"
#include "resources/ResourceNeeds.h"
#include "shell/GameTool.h"
#include "theme/DialogBackground.h"
#include "theme/StageBackground.h"

namespace kv {

PreloaderFrame::PreloaderFrame() : Layout(1920, 1080) {
    build({
        part<StageBackground>(ui("loading/background.png")),
        part<DialogBackground>(dialog2).anchored({.left = -400, .right = -400, .top = 852, .bottom = -400}),
        part<wTitle>(GameText::LOADING_TITLE).anchored({.top = 84, .centreX = 0}),
        part<LoadingBarFrame>().as(NAMED(frmLoading)).at((1920 - 1133) / 2.0, 880),
        part<NumLabel>()
            .as(NAMED(lblProgress))
            .anchored({.top = 903, .centreX = 0})
            .set(&Label::setFontSize, 44)
            .set(&Label::setOutline, Colour(0x0a2234), 4.0),
        part<LoadingTipsFrame>().at((1920 - 800) / 2.0, 988),
    });
}

PreloaderView::PreloaderView() : m_frame(std::make_shared<PreloaderFrame>()) {
    GameTool::windowScale(*this);
    add(m_frame);
    Send::sendMessage(
        MsgType::COMMON_END_WAITTING);  // the commander is chosen; loading takes as long as it takes
    // This stays null when no maker is registered. It must be settled before the loading starts
    // below, because loadCommon(), endCommon() and showProgress() all branch on it.
    if (resourceNeeds().makeBattleLoadCommon) m_common = resourceNeeds().makeBattleLoadCommon();
    keep(PreloadBase::loadMessage.UPDATE_PROGRESS.listen([this](i32 count) { showProgress(count); }));
    keep(PreloadBase::loadMessage.COMPLETE.listen([this] { endCommon(); }));
    GlobalData::resourceMode() ? loadCommon() : loadTables();
}

void PreloaderView::release() {
    if (m_common) m_common->release();
    Node::release();
    Send::sendMessage(MsgType::COMMON_END_WAITTING);  // the world has answered
}

void PreloaderView::loadTables() {
    // A retry comes through here too and replaces the former loader with a new one.
    m_tables.emplace();
    keep(m_tables->loadComplete.listen([this] { loadCommon(); }));
    keep(m_tables->loadFail.listen([this] { offerRetry([this] { loadTables(); }); }));
    m_tables->loadAll();
}

void PreloaderView::offerRetry(std::function<void()> again) {
    Send::sendMessage(MsgType::CALL_BACK_MESSAGE_BOX,
                      {GameText::DOWNLOAD_FAILED, [self = weak_from_this(), again = std::move(again)] {
                           if (self.lock()) again();
                       }});
}

void PreloaderView::loadCommon() {
    if (m_common) return m_common->load();
    // With nothing to load the total is 1, so a count of 1 shows 100% at once.
    showProgress(1);
    enterWorld();
}

void PreloaderView::endCommon() {
    // Completion doesn't mean that everything arrived: files still missing lead to the retry, and
    // the world stays closed until none are left.
    if (!m_common || m_common->missing().empty()) return enterWorld();
    offerRetry([this] { m_common->retry(); });
}

// Takes the number of newly loaded files, not the sum. With 40 files, a sum of 10 gives 10 * 100 /
// 40 = 25%. The total is at least 1, which avoids a division by zero, and the result stops at 100
// even if the sum grows beyond the total.
void PreloaderView::showProgress(i32 count) {
    m_loadedCount += count;
    const i32 total = m_common ? std::max(m_common->getLoadFileCount(), 1) : 1;
    const i32 percent = std::min(m_loadedCount * 100 / total, 100);
    m_frame->lblProgress->setText(std::to_string(percent) + "%");
    m_frame->frmLoading->setPercent(percent);
}

void PreloaderView::enterWorld() {
    sendUntilEnded(WorldEnterMessage{.m_char_uuid = CharModel::getInstance().charUuid()},
                   {.text = GameText::LOGIN_TEXT14, .giveUp = GameTool::clearModelAndDisconnect, .wayOn = [] {
                        Send::sendMessage(MsgType::CHANGE_GAME_STATE, GameState::LOGIN);
                    }});
}

}  // namespace kv
