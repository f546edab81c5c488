/*
 * Changes the resource quality in a running game. A switch either completes at once, takes effect
 * from packs already loaded, or first opens a window that downloads them. During the download the
 * target quality is in force; however it ends, the old one is put back, and only a finished
 * download then moves on to the target. Loading of the common battle resources reports through the
 * shared loadMessage signals, which drive the waiting notice and finally complete.
 */
#include "resources/update/SwitchResQualityProxy.h"

#include <algorithm>

#include "core/CStringUtility.h"
#include "core/CWindowManager.h"
#include "core/GameText.h"
#include "core/GlobalData.h"
#include "core/Send.h"
#include "resources/ResourceNeeds.h"
#include "resources/start/ResourceTool.h"
#include "resources/update/ResLocalConfigTool.h"
#include "resources/update/ResourceCheckDefine.h"

namespace kv {
namespace {

void apply(const std::string& quality) {
    ResourceTool::setResourceMode(quality);
    ResourceTool::resetResourceUrlPath();
}

}  // namespace

SwitchResQualityProxy::SwitchResQualityProxy() : m_quality(ResourceTool::getResourceMode()) {
    m_subscriptions +=
        PreloadBase::loadMessage.UPDATE_PROGRESS.listen([this](i32 count) { showProgress(count); });
    m_subscriptions += PreloadBase::loadMessage.COMPLETE.listen([this] {
        Send::sendMessage(MsgType::COMMON_END_WAITTING);
        complete.send();
    });
}

void SwitchResQualityProxy::release() {
    // A release in the middle of a download must also bring back the old quality.
    endDownload();
    m_subscriptions.endAll();
    if (m_common) m_common->release();
}

void SwitchResQualityProxy::switchTo(const std::string& quality) {
    m_target = quality;
    // While developing there is one quality only: that of the application package.
    if (m_target == m_quality || !GlobalData::resourceMode()) return complete.send();
    // The extension counts as needed in the new quality only if its pack is already on record.
    const bool withExtend = ResLocalConfigTool::hasPackRecord(ResourceCheckDefine::EXTEND_PACK);
    if (ResLocalConfigTool::isLoadedByQuality(m_target, withExtend)) return takeEffect();
    if (!CWindowManager::getInstance().isWindowOpened(WindowId::UI_INGAME_DOWNLOAD)) download(withExtend);
}

void SwitchResQualityProxy::download(bool withExtend) {
    m_isDownloading = true;
    apply(m_target);
    ResLocalConfigTool::switchConfigByResMode(m_target);
    const auto window = CWindowManager::getInstance().openWindow(WindowId::UI_INGAME_DOWNLOAD, withExtend);
    const auto loading = std::dynamic_pointer_cast<QualityDownload>(window);
    // A window of another type can't report that it has finished, so the switch is undone.
    if (!loading) return endDownload();
    m_window += window->windowClose.listen([this] { endDownload(); });
    m_window += loading->complete.listen([this] {
        endDownload();
        takeEffect();
    });
}

/// Everything is as it was before.
void SwitchResQualityProxy::endDownload() {
    if (!m_isDownloading) return;
    m_isDownloading = false;
    // Ended before closeWindow, so that the closing isn't taken for the player's own and doesn't
    // lead back here.
    m_window.endAll();
    CWindowManager::getInstance().closeWindow(WindowId::UI_INGAME_DOWNLOAD);
    ResLocalConfigTool::switchConfigByResMode();
    apply(m_quality);
}

void SwitchResQualityProxy::takeEffect() {
    ResourcesPools::instance().reset();
    m_quality = m_target;
    apply(m_quality);
    m_loadedCount = 0;
    if (!m_common && resourceNeeds().makeBattleLoadCommon) m_common = resourceNeeds().makeBattleLoadCommon();
    // Without a loader no COMPLETE would follow, so the answer is given here.
    if (!m_common) return complete.send();
    m_common->reset();
    m_common->load();
}

void SwitchResQualityProxy::showProgress(i32 count) {
    m_loadedCount += count;
    // The signal brings increments, so they are summed: 30 of 120 files give 25 percent. The lower
    // limit of 1 prevents a division by zero.
    const f64 percent = 100.0 * m_loadedCount / std::max(m_common ? m_common->getLoadFileCount() : 1, 1);
    Send::sendMessage(MsgType::COMMON_BEGIN_WAITTING,
                      fill(GameText::RES_DOWNLOAD_TEXT_9,
                           {{GameText::WILDCARD_NUM_1, CStringUtility::getTwoDecimals(percent)}}));
}

}  // namespace kv
