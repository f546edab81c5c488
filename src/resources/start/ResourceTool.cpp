/*
 * Keeps the player's choice of resource mode in a small file, and answers from memory when that
 * file couldn't be written. `setResourceMode` decides which of the two holds the choice, and
 * `getResourceMode` asks memory first.
 */
#include "resources/start/ResourceTool.h"

#include "core/CLog.h"
#include "core/GameDefine.h"
#include "core/GameText.h"
#include "core/GlobalData.h"
#include "core/Send.h"
#include "platform/io/Files.h"
#include "platform/motion/Clock.h"

namespace kv {
namespace {

std::string modeFile() {
    return GlobalData::localResourceRootFolder + "/" + GlobalData::resourceModeFile;
}

/// A choice that the device would not store.
std::string& unstoredMode() {
    static std::string mode;
    return mode;
}

}  // namespace

std::string ResourceTool::getResourceMode() {
    if (!unstoredMode().empty()) return unstoredMode();
    const auto mode = readFile(modeFile());
    if (!mode) CLog::log("读取：" + modeFile() + "失败", "GameTool");
    // Folders are named after it: what it isn't, it can't become.
    const bool isOne = mode == GameDefine::RES_MODE_HD || mode == GameDefine::RES_MODE_NOR;
    return isOne ? *mode : "";
}

void ResourceTool::setResourceMode(const std::string& mode) {
    const auto written = writeFile(modeFile(), mode);
    if (!written) CLog::log("写入" + modeFile() + "失败: IOError" + written.error);
    // Once writing succeeds, the memory is emptied and the file counts again.
    unstoredMode() = written ? "" : mode;
    Send::sendMessage(MsgType::RESOURCE_MODE_COMPLETE);
}

std::string ResourceTool::getResourceModeName() {
    return getResourceMode() == GameDefine::RES_MODE_HD ? GameText::RESDOWNLOAD_TIP2
                                                        : GameText::RESDOWNLOAD_TIP3;
}

void ResourceTool::resetResourceUrlPath() {
    const std::string mode = getResourceMode();
    // Without a valid mode the paths stay as they are.
    if (!mode.empty()) GlobalData::useResourceMode(mode);
}

std::string ResourceTool::getRandomVersion() {
    // Not random: it moves on by one with every 60,000 of the clock. 1,200,000,000 and
    // 1,200,059,999 both give 20000, so requests close together share an address.
    return std::to_string(clock().date() / 60'000);
}

}  // namespace kv
