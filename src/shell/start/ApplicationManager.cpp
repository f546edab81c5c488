/*
 * Keeps the device awake, silences the game and rests its ambience on the deactivated signal,
 * undoes both on activated, and checks the connection when detectNet() is called.
 */
#include "shell/start/ApplicationManager.h"

#include <algorithm>

#include "core/GameDefine.h"
#include "core/GameText.h"
#include "core/GlobalData.h"
#include "core/Send.h"
#include "platform/io/Device.h"
#include "platform/motion/Ambience.h"
#include "shell/SoundTool.h"

namespace kv {

ApplicationManager::ApplicationManager() {
    device().keepAwake(true);
    m_device += device().deactivated.listen(deactivate);
    m_device += device().activated.listen(activate);
}

void ApplicationManager::deactivate() {
    restAmbience();
    // Must match the branch in activate(): what is muted here is unmuted there, and what is paused
    // is continued.
    CCapabilities::isIos() ? SoundTool::setBGMMute(true) : SoundTool::pauseMusic();
    SoundTool::stopEffectMusic();
}

void ApplicationManager::activate() {
    wakeAmbience();
    CCapabilities::isIos() ? SoundTool::setBGMMute(false) : SoundTool::continuePlayMusic();
    SoundTool::startEffectMusic();
}

void ApplicationManager::detectNet() {
    const auto interfaces = device().networkInterfaces();
    // Without a list of interfaces nothing can be said about Wi-Fi, so no warning comes.
    if (!interfaces || !GlobalData::resourceMode()) return;
    // Name and activity must fit the same interface: an inactive en0 doesn't count.
    const bool isOnWifi = std::ranges::any_of(*interfaces, [](const NetworkInterface& one) {
        return one.isActive && (one.name == "en0" || one.name == "en1" || one.displayName == "WIFI");
    });
    if (!isOnWifi) Send::sendMessage(MsgType::MESSAGE_BOX, GameText::TIP_405);
}

}  // namespace kv
