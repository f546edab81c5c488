/*
 * Routes each buff notice to the model that keeps the target, chosen by the object type found in
 * the target's id. Adding and removing share this choice through withModelOf and differ only in
 * the call they pass in. The death of a tank clears its buffs without a notice from the server.
 */
#include "battle/notices/BuffManager.h"

#include <fmt/format.h>

#include "battle/model/AINpcModel.h"
#include "battle/model/BattleObjectTool.h"
#include "battle/model/TankBuffModel.h"
#include "battle/model/TankModel.h"
#include "core/CLog.h"
#include "net/NetMsg.h"
#include "protocol/SceneMessages.h"

namespace kv {
namespace {

/// Calls `change` with the model that keeps the buffs of this object.
void withModelOf(const UINT64& id, const char* complaint, auto change) {
    // The three models are different types, so `change` has to compile with each of them: what it
    // calls must exist in all three with fitting parameters. For another type it isn't called, and
    // the complaint is logged.
    switch (const i32 type = BattleObjectTool::getObjectType(id)) {
        case BattleObjectType::TYPE_PLAYER: return change(TankBuffModel::getInstance());
        case BattleObjectType::TYPE_NPC: return change(NpcModel::getInstance());
        case BattleObjectType::TYPE_AI_NPC: return change(AINpcModel::getInstance());
        default: CLog::log(fmt::format("{}：{}", complaint, type), "BuffManager");
    }
}

}  // namespace

BuffManager::BuffManager() {
    m_handlers += NetMsg::on<NotifyAddBuff>([](const NotifyAddBuff& notice) {
        withModelOf(notice.m_nObjId, "未处理的buff添加对象类型",
                    [&](auto& model) { model.addBuff(notice.m_nObjId, notice.m_nBuffInfo); });
    });
    m_handlers += NetMsg::on<NotifyRemoveBuff>([](const NotifyRemoveBuff& notice) {
        withModelOf(notice.m_nObjId, "未处理的buff移除对象类型",
                    [&](auto& model) { model.removeBuff(notice.m_nObjId, notice.m_nBuffInfo); });
    });
    m_handlers += TankModel::getInstance().getMessage(TankEvent::TANK_DEAD, [](const TankInfo& tank) {
        // A dead tank keeps its record until it is removed, so its buffs would otherwise stay on
        // it.
        TankBuffModel::getInstance().clearAllBuff(tank.m_tankObjId);
    });
}

}  // namespace kv
