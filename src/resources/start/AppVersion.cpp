/*
 * Finds out in two steps whether an update is out: a local file names the server's folder, and a
 * file in that folder names the latest version. Both go through the same `m_file`, one after the
 * other. If the local file can't be used, LOAD_SERVERCUB_FAIL is sent and the check ends there.
 */
#include "resources/start/AppVersion.h"

#include <array>

#include "core/CLog.h"
#include "core/CStringUtility.h"
#include "core/GameDefine.h"
#include "core/Send.h"
#include "platform/io/Device.h"
#include "resources/start/ResourceTool.h"

namespace kv {
namespace {

std::array<i32, 3> numbersOf(const std::string& version) {
    auto numbers = CStringUtility::parseSeparatorNumbers(version, ".");
    // Missing parts become 0 and those after the third are dropped: "1.2" is compared as 1, 2, 0.
    numbers.resize(3);
    return {numbers[0], numbers[1], numbers[2]};
}

}  // namespace

bool AppVersion::isNewer(const std::string& version, const std::string& than) {
    // Compares numbers, not text: 1.10.0 is newer than 1.9.5, since 10 > 9.
    return numbersOf(version) > numbersOf(than);
}

void AppVersion::loadLocalConfig() {
    m_file.load("res/local.cub?" + ResourceTool::getRandomVersion(), [this] {
        if (const auto settings = m_file.content())
            return loadServerAPPVersion(settingOf(settings, "serverCubUrl"));
        if (m_file.hasArrived()) CLog::log("读取local config文件出错。\n" + m_file.error(), "错误");
        Send::sendMessage(MsgType::LOAD_SERVERCUB_FAIL);
    });
}

void AppVersion::loadServerAPPVersion(const std::string& folder) {
    const std::string address =
        folder + "version." + device().facts.applicationId + ".cub?" + ResourceTool::getRandomVersion();
    CLog::log(address);
    m_file.load(address, [this, address] { readVersion(address); });
}

void AppVersion::readVersion(const std::string& address) {
    AppVersionCheckStruct check;
    if (const auto settings = m_file.content()) {
        const char* name = CCapabilities::isIos()       ? "version_ios"
                           : CCapabilities::isAndroid() ? "version_apk"
                                                        : "";
        check = {isNewer(settingOf(settings, name), device().facts.version), settingOf(settings, "apkUrl")};
    } else if (m_file.hasArrived()) {
        CLog::log("读取version config文件出错。\n" + m_file.error(), "错误");
    } else {
        CLog::log(address + " load error");
    }
    // Sent on each path. Without readable settings `check` keeps its defaults, which say that no
    // update is needed.
    Send::sendMessage(MsgType::APP_VERSION_CHECK_COMPLETE, check);
}

}  // namespace kv
