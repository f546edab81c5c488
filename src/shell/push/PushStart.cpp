/*
 * Subscribes to the phone extension's status before starting the push service, so that reports
 * about the start itself are logged too.
 */
#include "shell/push/PushStart.h"

#include "core/CLog.h"
#include "core/GameDefine.h"
#include "shell/push/PushInterfaces.h"

namespace kv {

PushStart::PushStart() {
    m_status = device().extensionStatus.listen([](const std::string& code, const std::string& level) {
        if (!CCapabilities::isIos()) return CLog::log(code + ":" + level);
        CLog::log("code:" + code);
        CLog::log("level:" + level);
    });
    if (CCapabilities::isIos()) {
        const bool isFromStore = device().facts.applicationId == GameDefine::APP_ID_IOS_APPSTORE;
        // Read once, here: a build must have filled in id and key before it constructs PushStart.
        const PushAccess& access = isFromStore ? appStoreAccess : otherAccess;
        IosPushInterface::startApp(access.id, access.key);
    } else {
        XingeInterface::registerPush();
        XingeInterface::enableDebug(false);
    }
}

}  // namespace kv
