/*
 * Keeps the cooling of skills in step with the server and puts the selection back on the gun when
 * a tank is lost or returns. Cooling notices go to SkillCoolManager, either as points or as
 * remaining time; the selection follows the events of TankModel.
 */
#include "battle/notices/BattleSkillManager.h"

#include "battle/model/BattleModel.h"
#include "battle/model/BattleSkillModel.h"
#include "battle/model/SkillCoolManager.h"
#include "battle/model/TankModel.h"
#include "core/ServerTimeManager.h"
#include "net/NetMsg.h"
#include "platform/base/Whole.h"
#include "player/CharModel.h"
#include "player/tables/SkillData.h"

namespace kv {
namespace {

void onCoolTime(const SyncSkillCooltime& notice) {
    const SkillTemplet* skill = SkillData::getTemplet(notice.m_nSkillId);
    if (!skill) return;
    SkillCoolManager& cooling = SkillCoolManager::getInstance();
    // A skill without a cooling time is governed by its points, so the end time in the notice
    // isn't used.
    if (skill->iCoolTime <= 0) return cooling.updateSkillSp(notice.m_tankId, notice.m_nSkillId, notice.m_iSp);
    // The server names the moment of the end in seconds, and the model gets what remains, times
    // 1000: an end at 1000 with the clock at 997 gives 3000.
    const i64 seconds = i64{notice.m_endTime} - ServerTimeManager::getInstance().serverUtcSecond();
    cooling.updateSkillCoolTime(notice.m_tankId, notice.m_nSkillId,
                                whole<i32>(static_cast<f64>(seconds) * 1000));
}

void selectGun() {
    BattleSkillModel& skills = BattleSkillModel::getInstance();
    if (!BattleModel::getInstance().isLook) skills.selectBulletSlot = skills.firstGridSlotNo();
}

}  // namespace

BattleSkillManager::BattleSkillManager() {
    // What is left from an earlier battle is cleared before the first notice can arrive.
    SkillCoolManager::getInstance().resetData();
    m_handlers += NetMsg::on<SyncSkillCooltime>(onCoolTime);
    TankModel& tanks = TankModel::getInstance();
    m_handlers += tanks.getMessage(TankEvent::SELF_TANK_RELIVE, selectGun);
    m_handlers += tanks.getMessage(TankEvent::TANK_DEAD, [](const TankInfo& tank) {
        // TANK_DEAD is sent for every tank, so the owner is compared; the deaths of other players'
        // tanks don't touch the selection.
        if (tank.m_acctOid == CharModel::getInstance().charOid) selectGun();
    });
}

}  // namespace kv
