/*
 * Answers what an object is called, which camp it has and how it looks, starting from its id or
 * template. The type in the id's top byte selects the model that is asked: tanks carry their own
 * name, while buildings and computer opponents get theirs from a template. Colours follow the
 * camp, and the look also depends on which side the player is on.
 */
#include "battle/model/BattleObjectTool.h"

#include <fmt/format.h>

#include "battle/model/AINpcModel.h"
#include "battle/model/BattleModel.h"
#include "battle/model/NpcModel.h"
#include "battle/model/TankModel.h"
#include "battle/tables/SkillTables.h"
#include "core/CLog.h"
#include "player/tables/MapTables.h"
#include "protocol/BattleCodes.h"

namespace kv {

using namespace BattleObjectType;
using namespace CAMP_TYPE;

std::string BattleObjectTool::getObjectName(const UINT64& id) {
    // Generic because the two kinds of opponents and buildings have different template types; a
    // missing template gives an empty name.
    const auto nameOf = [](const auto* templet) { return templet ? templet->szName : std::string(); };
    // An id whose high part is 0x04000000 has type 4 and goes to the computer opponents. Bullets
    // and items have no case, so they are logged and get an empty name.
    switch (const i32 type = getObjectType(id)) {
        case TYPE_PLAYER: {
            const TankInfo* tank = TankModel::getInstance().getTankInfo(id);
            return tank ? tank->m_name : "";
        }
        case TYPE_NPC: {
            const ObjInfo* npc = NpcModel::getInstance().getNpc(id);
            return npc ? nameOf(NpcTempletData::getTemplet(npc->m_tplId)) : "";
        }
        case TYPE_AI_NPC: {
            const ObjInfo* npc = AINpcModel::getInstance().getAINpcInfo(id);
            return npc ? nameOf(AINpcData::getTemplet(npc->m_tplId)) : "";
        }
        default: CLog::log(fmt::format("未处理的战斗对象类型：{}", type), "BattleObjectTool"); return "";
    }
}

i32 BattleObjectTool::getObjectCamp(const UINT64& id) {
    // An object that has already left its model has no camp, which is a normal answer and isn't
    // logged.
    const auto campOf = [](const ObjInfo* npc) { return npc ? npc->m_bCamp : CAMP_NONE; };
    switch (const i32 type = getObjectType(id)) {
        case TYPE_PLAYER: {
            const TankInfo* tank = TankModel::getInstance().getTankInfo(id);
            return tank ? tank->m_iCamp : CAMP_NONE;
        }
        case TYPE_NPC: return campOf(NpcModel::getInstance().getNpc(id));
        case TYPE_AI_NPC: return campOf(AINpcModel::getInstance().getAINpcInfo(id));
        default:
            CLog::log(fmt::format("未处理的战斗对象类型：{}，无法获取阵营信息", type), "BattleObjectTool");
            return CAMP_NONE;
    }
}

u32 CampColor::getCampColor(i32 camp) {
    switch (camp) {
        case CAMP_A: return COLOR_BLUE;
        case CAMP_B: return COLOR_RED;
        case CAMP_NONE: return COLOR_NONE;
        // An unknown camp gets 0, which is black, unlike CAMP_NONE with its yellow.
        default: CLog::log(fmt::format("未处理的阵营类型：{}", camp), "CampColor"); return 0;
    }
}

const NpcTemplet* BattleObjectTool::getLook(u32 templetId, i32 camp) {
    const NpcTemplet* own = NpcTempletData::getTemplet(templetId);
    // The template's own pictures fit unless the player's side swaps the colours. For a player in
    // CAMP_B, an object of CAMP_A has to appear in the other colours, so the search below begins.
    if (!own || BattleModel::getInstance().colourCamp(camp) == camp) return own;
    // What the other camp has instead is called the same.
    for (const NpcTemplet* other : NpcTempletData::getAllTemplet())
        if (other != own && other->iType == own->iType && other->szName == own->szName) return other;
    // Without a counterpart of the same type and name the object keeps its own pictures rather
    // than having none.
    return own;
}

}  // namespace kv
