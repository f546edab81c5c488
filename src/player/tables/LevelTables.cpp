/*
 * Looks up the experience for the next level, and adapts power ranks and VIP texts through their
 * loaded hooks.
 */
#include "player/tables/LevelTables.h"

#include "core/CLog.h"
#include "core/CStringUtility.h"
#include "core/GameDefine.h"
#include "core/GameText.h"

namespace kv {

i32 CharLevelTool::getUpgradeNeedExp(u32 level) {
    if (const auto* row = CharLevelData::getTemplet(level)) return row->iNeedExp;
    CLog::log("无效的角色升级等级：" + std::to_string(level), "CharTool");
    return -1;
}

void CharPowerLevelTemplet::loaded() {
    // Scales in place, so it must run just once for a row.
    nUpNeedPower *= GameDefine::CHAR_POWER_SCALE;
}

void VipTemplet::loaded() {
    szDesc = CStringUtility::replaceAll(szDesc, GameText::SYMBOL_ENTER, GameText::SYMBOL_ENTER_REPLACE);
}

}  // namespace kv
