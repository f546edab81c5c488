/*
 * Fetches two settings files in turn through one XmlFile and copies them into static fields that
 * the rest of the game reads. The callback of the first file starts the request for the second,
 * whose address it has just learned. After that, GlobalData::resourceMode() decides whether
 * `complete` goes out at once or waits for InitLocalDataProxy.
 */
#include "resources/start/StartUpFiles.h"

#include "core/CLog.h"
#include "core/CStringUtility.h"
#include "core/GameDefine.h"
#include "core/GlobalData.h"
#include "core/PurchaseSettings.h"
#include "core/Send.h"
#include "core/tables/Columns.h"
#include "resources/start/ResourceTool.h"

namespace kv {
namespace {

/// Without its fraction; 0 for what is no number.
i32 numberOf(pugi::xml_node settings, const char* name) {
    i32 number = 0;
    readColumn(settings.child(name).text().get(), number);
    return number;
}

/// Switched on by 1, and by nothing else.
bool isOn(pugi::xml_node settings, const char* name) {
    return numberOf(settings, name) == 1;
}

/// Some settings are lists for later; the first entry is the one that counts.
std::string firstOf(pugi::xml_node settings, const char* name) {
    // front() needs an entry, so this relies on parseSeparatorText giving one even for an empty
    // setting.
    return CStringUtility::parseSeparatorText(settingOf(settings, name)).front();
}

// Overwrites what was there before: a switch that is absent from the file ends up off, and an
// absent port becomes 0.
void apply(pugi::xml_node settings) {
    GlobalData::loginServerIP = firstOf(settings, "serverIp");
    GlobalData::loginServerPort = numberOf(settings, "port");
    // Unlike the other settings, an empty locale leaves the present one in force.
    if (const auto locale = settingOf(settings, "localeDefine"); !locale.empty()) GameDefine::LOCALE = locale;

    GameDefine::isShowLogBtn = isOn(settings, "isShowLogBtn");
    GameDefine::isShowGuestBtn = isOn(settings, "isShowGuestBtn");
    GameDefine::regionUrl = settingOf(settings, "regionUrl");
    GameDefine::chargeUrl = settingOf(settings, "chargeUrl");
    GameDefine::appUpdateUrl = settingOf(settings, "appUpdateUrl");
    GlobalData::iosAppInPurchase = isOn(settings, "iosAppInPurchase");
    GlobalData::androidIAB = isOn(settings, "androidIAB");
    GlobalData::androidFuncBlock = isOn(settings, "androidFuncBlock");
    GlobalData::closeRegister = isOn(settings, "closeRegister");
    GlobalData::isUseDAT = isOn(settings, "isUseDAT");

    GlobalData::useResourceServer(firstOf(settings, "resourceUrl"), ResourceTool::getResourceMode());
}

}  // namespace

void StartUpFiles::loadLocalConfig() {
    m_file.load("res/local.cub?" + ResourceTool::getRandomVersion(), [this] { readLocalConfig(); });
}

void StartUpFiles::readLocalConfig() {
    const auto settings = m_file.content();
    if (!settings) {
        // Only a file that came but could not be read is logged here; the failure message goes out
        // in both cases.
        if (m_file.hasArrived()) CLog::log("读取local config文件出错。\n" + m_file.error(), "错误");
        return Send::sendMessage(MsgType::LOAD_SERVERCUB_FAIL);
    }
    GlobalData::serverCubUrl = settingOf(settings, "serverCubUrl");
    PurchaseSettings::purchaseCode = settingOf(settings, "purchaseCode");
    PurchaseSettings::storeKey = settingOf(settings, "storeKey");
    // Nothing is read from `settings` after this, as the same m_file now loads the next file. The
    // two parts are joined as they are, so serverCubUrl has to bring its own final slash.
    m_file.load(GlobalData::serverCubUrl + "server.cub?" + ResourceTool::getRandomVersion(),
                [this] { readServerConfig(); });
}

void StartUpFiles::readServerConfig() {
    const auto settings = m_file.content();
    if (!settings) {
        const bool hasArrived = m_file.hasArrived();
        CLog::log(hasArrived ? "读取server config文件出错。\n" + m_file.error() : "server.cub load error",
                  hasArrived ? "错误" : "");
        return Send::sendMessage(MsgType::LOAD_SERVERCUB_FAIL);
    }
    apply(settings);
    if (!GlobalData::resourceMode()) return complete.send();
    m_localData = std::make_unique<InitLocalDataProxy>();
    // Listens before init(), so that an end reported inside that call is not missed.
    m_subscription = m_localData->complete.listen([this] { complete.send(); });
    m_localData->init();
}

}  // namespace kv
