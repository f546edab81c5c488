/*
 * Shows the settings and carries the player's changes on: a switch writes to SystemSetModel at
 * once, while a picked quality goes to m_switcher, which reports back through its complete signal.
 * m_quality and m_isSwitched hold what was picked and whether it has arrived. back() reads both to
 * decide whether the window can close or has to ask first.
 */
#include "shell/settings/SystemSetView.h"

#include "core/CWindowManager.h"
#include "core/GameDefine.h"
#include "core/GameText.h"
#include "core/GlobalData.h"
#include "core/MessageBoxes.h"
#include "core/Send.h"
#include "resources/start/ResourceTool.h"
#include "shell/SystemSetModel.h"

namespace kv {

namespace {

/// Until the player chooses one, it is what the game came with.
std::string qualityInUse() {
    const std::string chosen = ResourceTool::getResourceMode();
    if (!chosen.empty()) return chosen;
    return GlobalData::isLowRAMMode ? GameDefine::RES_MODE_NOR : GameDefine::RES_MODE_HD;
}

}  // namespace

SystemSetView::SystemSetView() : CModalWindow(false), m_quality(qualityInUse()) {
    showInMiddle(m_frame);

    for (std::size_t i = 0; i < m_frame->switches.size(); ++i)
        bind(*m_frame->switches[i], SettingSwitch::all()[i]);

    bind(*m_frame->rbtnFHD, GameDefine::RES_MODE_HD);
    bind(*m_frame->rbtnStandard, GameDefine::RES_MODE_NOR);
    keep(m_switcher.complete.listen([this] { m_isSwitched = true; }));
    keep(m_frame->btnClose->on(EventType::TAP, [this](Event& event) {
        event.stop();
        back();
    }));
}

void SystemSetView::bind(C2DCheckBox& box, const SettingSwitch& setting) {
    SystemSetModel& settings = SystemSetModel::getInstance();
    // Turned round on the way in and on the way out: a setting that is on leaves the box
    // unselected, and selecting the box calls set() with false.
    box.setSelected(!setting.isOn(settings));
    keep(box.on(EventType::CHANGE, [&](Event& event) {
        event.stop();
        setting.set(settings, !box.isSelected());
    }));
}

void SystemSetView::bind(C2DRadioButton& button, const std::string& quality) {
    button.setSelected(quality == m_quality);
    keep(button.on(EventType::TAP, [this, quality] {
        m_quality = quality;
        // Reset before switchTo(), so that a complete signal sent from within that call still
        // counts.
        m_isSwitched = false;
        m_switcher.switchTo(quality);
    }));
}

void SystemSetView::back() {
    if (m_isSwitched || m_quality == qualityInUse()) return closeSelf();
    // Neither callback captures this, so both stay usable whatever becomes of the window while the
    // box is open.
    const auto close = [] { CWindowManager::getInstance().closeWindow(WindowId::UI_SYSTEM_SET); };
    const auto change = [close, quality = m_quality] {
        ResourceTool::setResourceMode(quality);
        close();
    };
    Send::sendMessage(MsgType::SHOW_ASK_BOX, {GameText::TIP_423, change, close});
}

void SystemSetView::release() {
    m_switcher.release();
    CModalWindow::release();
}

}  // namespace kv
