/*
 * Looks up a tip by its number, fills in the translated arguments and shows it to the player. An
 * unknown number or type is logged and nothing is shown.
 */
#include "core/SystemTipTool.h"

#include <fmt/format.h>

#include "core/CLog.h"
#include "core/GameText.h"
#include "core/Language.h"
#include "core/Tip.h"
#include "core/tables/SystemTipData.h"

namespace kv {

void SystemTipTool::showSystemTip(i32 tipId, const std::vector<std::string>& arguments) {
    const auto* tip = SystemTipData::getTemplet(tipId);
    if (!tip) return CLog::log(fmt::format("无效的系统提示ID:{}", tipId), "SystemTipTool");

    std::vector<Filling> fillings;
    for (const std::string& argument : arguments)
        fillings.emplace_back("%s", _(argument));
    switch (tip->iType) {
        // Listed so that this type ends quietly instead of being logged as unhandled.
        case SystemTipType::SHOW_ON_CHAT: return;
        case SystemTipType::SHOW_ON_UI: return tellPlayer(fill(tip->szContent, fillings));
        default: CLog::log(fmt::format("未处理的系统提示类型：{}", tip->iType), "SystemTipTool");
    }
}

}  // namespace kv
