#include "player/tables/LevelTables.h"

#include "core/CLog.h"

namespace kv {

i32 CharLevelTool::getUpgradeNeedExp(u32 level) {
    if (const auto* row = CharLevelData::getTemplet(level)) return row->iNeedExp;
    CLog::log("无效的角色升级等级：" + std::to_string(level), "CharTool");
    return -1;
}

void VipTemplet::loaded() {
    constexpr std::string_view ENTER = "#ENTER#";
    for (auto at = szDesc.find(ENTER); at != std::string::npos; at = szDesc.find(ENTER, at))
        szDesc.replace(at, ENTER.size(), "\n");
}

}  // namespace kv
