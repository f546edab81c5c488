/*
 * Receives the notices of the running battle and passes each to the model, the field or the
 * message that shows it. The constructor subscribes everything through three helpers, and the
 * subscriptions gather in m_handlers. Most of the work hangs on SyncSceneData, which onScene takes
 * apart in a fixed order: moves, shots, hp, explosions, removals. Later steps look up bullets and
 * records that earlier ones may have brought or changed, so the order matters. Object types that a
 * step doesn't handle are logged and skipped.
 */
#include "battle/notices/BattleManager.h"

#include <fmt/format.h>

#include "battle/map/Flight.h"
#include "battle/map/ScriptTool.h"
#include "battle/map/ScrollTool.h"
#include "battle/model/AINpcModel.h"
#include "battle/model/BattleModel.h"
#include "battle/model/BattleObjectTool.h"
#include "battle/model/BattleSkillModel.h"
#include "battle/model/MapModel.h"
#include "battle/model/PlayerScoreModel.h"
#include "battle/model/SceneItemModel.h"
#include "battle/model/SkillCoolManager.h"
#include "battle/model/TankModel.h"
#include "battle/tables/SkillTables.h"
#include "core/CLog.h"
#include "core/GameText.h"
#include "core/Send.h"
#include "core/Tip.h"
#include "net/NetMsg.h"
#include "platform/base/Whole.h"
#include "player/CharModel.h"
#include "player/TankInstanceModel.h"
#include "player/tables/LookTables.h"
#include "player/tables/MapTables.h"
#include "player/tables/SkillData.h"

namespace kv {
namespace {

using namespace BattleObjectType;
using namespace GAME_OBJECT_TYPE;

void logUnknownInBattle(const char* what, i32 type) {
    CLog::log(fmt::format("{}：{}", what, type), "BattleManager");
}

// ---- shakes of the field, when something goes that has one in its table

void shake(const auto* row) {
    // The row may be null, when the table has no entry, and a shake type of 0 means no shake.
    if (row && row->nShakeType) Send::sendMessage(MsgType::SHAKE_BATTLE_FIELD, row->nShakeType);
}

void shakeInSight(const ObjInfo* object, const auto* row) {
    // The object must not be null, as its position is read at once; the row may be.
    if (ScrollTool::isInScroll(object->m_x, object->m_y)) shake(row);
}

void shakeForOpponent(const UINT64& id) {
    // The way to the shake leads from the npc's record to its template, then to its arms, then to
    // the exhibit row of those. Each link may be missing, and then nothing shakes. The first link
    // needs the record, so this has to run before the npc is removed.
    const ObjInfo* npc = AINpcModel::getInstance().getAINpcInfo(id);
    const AINpcTemplet* templet = npc ? AINpcData::getTemplet(npc->m_tplId) : nullptr;
    const AINpcArmsTemplet* arms = templet ? AINpcArmsData::getTemplet(templet->nArmsId) : nullptr;
    if (arms) shake(TankExhibitData::getTemplet(arms->exhibitId));
}

// ---- kills

/// Keeps the list of those who have killed the player and still have to pay for it.
void onKill(const KillInfo& kill) {
    const i32 killer = BattleObjectTool::getObjectType(kill.m_killerObjId);
    const i32 victim = BattleObjectTool::getObjectType(kill.m_deadObjId);
    const auto isOpponent = [](i32 type) { return type == TYPE_NPC || type == TYPE_AI_NPC; };
    // The killer is judged before the victim: a kill by an npc ends here, so an unknown victim
    // type is only logged when a player did the killing.
    if (isOpponent(killer)) return;
    if (killer != TYPE_PLAYER) return logUnknownInBattle("未处理的击杀信息", killer);
    if (isOpponent(victim)) return;
    if (victim != TYPE_PLAYER) return logUnknownInBattle("未处理的玩家击杀目标对象类型", victim);
    // Killing oneself creates no debt, and who only watches keeps no list.
    if (kill.m_killerObjId == kill.m_deadObjId || battle().isLook) return;

    const u32 self = CharModel::getInstance().charOid;
    // Players are told apart by the low part of the id. If the player is 12 and 40 kills them, 40
    // enters the list; when 12 later kills 40 and the notice marks it as the kill of an enemy, 40
    // is taken out again.
    if (kill.m_deadObjId.lowpart == self)
        battle().addSelfKillerId(static_cast<i32>(kill.m_killerObjId.lowpart));
    if (kill.m_isKillEnemy == 1 && kill.m_killerObjId.lowpart == self)
        battle().removeSelfKillerId(static_cast<i32>(kill.m_deadObjId.lowpart));
}

void onOverTime(const NotifyOverTimeStart& notice) {
    battle().extraTimeSecond = notice.m_overTime;
    TankModel& tanks = TankModel::getInstance();
    std::vector<UINT64> ids;  // what is told of one may remove others
    for (const TankInfo* tank : tanks.getAllTankInfo())
        ids.push_back(tank->m_tankObjId);
    // Overtime brings every tank to 0 hp. Going through updateTankHp sends HP_UPDATE and TANK_DEAD
    // for each, and an id whose record has gone in the meantime is skipped there.
    for (const UINT64& id : ids)
        tanks.updateTankHp(id, 0, false);
}

void onWave(const NotifyAINpcWave& notice) {
    battle().setAiNpcWave(notice.m_iWave, notice.m_iWaveMax);
    // A wave without a start script gives null and only changes the counter.
    if (const auto* wave = MapModel::getInstance().getWaveStartScript(notice.m_iWave))
        ScriptTool::runScript(wave->arrScript);
}

/// A skill that cools down can't stay the selected shot.
void onCoolingBegins(const SkillCoolStruct& cooling) {
    BattleSkillModel& skills = BattleSkillModel::getInstance();
    const TankInfo* self = TankModel::getInstance().getSelfTankInfo();
    // The message comes for any tank that cools down, so those of others are left out here.
    if (battle().isLook || !self || cooling.tankId != self->m_tankObjId) return;
    const PropsInfo* selected = skills.getSkill(skills.selectBulletSlot);
    // The choice changes only if the cooling skill is the selected one; it then falls back to the
    // first slot of the list. An empty slot gives null and is left alone.
    if (selected && selected->nPropsId == cooling.templetId)
        skills.selectBulletSlot = BattleSkillModel::BULLET_SLOT_LIST.front();
}

void tellNewTankComesLater() {
    const TankInfo* self = TankModel::getInstance().getSelfTankInfo();
    // Nothing is said to a player who has no own tank or whose tank is at 0 hp.
    if (self && self->m_hp != 0) tellPlayer(GameText::TIP_74);
}

}  // namespace

BattleManager::BattleManager(IBattleField& field) : m_field(field) {
    handleScene();
    handleProgress();
    watchSelf();
}

void BattleManager::handleScene() {
    // The handler keeps a pointer to this object, so it must not outlast it; that is why the
    // subscription is held in m_handlers.
    m_handlers += NetMsg::on<SyncSceneData>([this](const SyncSceneData& scene) { onScene(scene); });
    m_handlers += NetMsg::on<NotifyKillInfo>([](const NotifyKillInfo& notice) { onKill(notice.m_killInfo); });
    m_handlers += NetMsg::on<NotifySceneTalk>(
        [](const NotifySceneTalk& notice) { Send::sendMessage(MsgType::SHOW_DIALOG, notice.m_nTalkId); });
    m_handlers += NetMsg::on<SyncOccupyData>([](const SyncOccupyData&) {});  // changes nothing
    m_handlers += NetMsg::on<NotifySpray>([](const NotifySpray&) {});        // neither does this
}

void BattleManager::handleProgress() {
    m_handlers += NetMsg::on<NotifyCampKillNum>([](const NotifyCampKillNum& notice) {
        battle().setAliveKillCount(static_cast<i32>(notice.m_nRedKill), static_cast<i32>(notice.m_nBlueKill));
    });
    m_handlers += NetMsg::on<NotifyOverTimeStart>(onOverTime);
    m_handlers += NetMsg::on<NotifyAINpcWave>(onWave);
    m_handlers += NetMsg::on<NotifyForceData>([](const NotifyForceData& notice) {
        battle().force = notice.m_iForce;
        battle().isForceRage = notice.m_isRage == 1;
    });

    // The handlers below run long after this function has returned. Their capture by reference
    // holds because it leads to the model itself and not to a local copy.
    PlayerScoreModel& scores = PlayerScoreModel::getInstance();
    m_handlers += NetMsg::on<NotifySceneStat>(
        [&](const NotifySceneStat& notice) { scores.addScoreData(notice.m_statVec); });
    m_handlers += NetMsg::on<UpdateSceneScoreInfo>(
        [&](const UpdateSceneScoreInfo& notice) { scores.updateSceneScoreInfo(notice); });
    m_handlers += NetMsg::on<UpdateObjScoreInfo>(
        [&](const UpdateObjScoreInfo& notice) { scores.updateObjScoreInfo(notice); });
}

void BattleManager::watchSelf() {
    m_handlers += SkillCoolManager::getInstance().getMessage(SkillCoolEvent::BEGIN_COOL, onCoolingBegins);
    m_handlers += TankInstanceModel::getInstance().getMessage(TankInstanceEvent::BATTLE_STATE_CHANGE,
                                                              tellNewTankComesLater);
}

// ---- the scene

void BattleManager::onScene(const SyncSceneData& scene) {
    // Shots come before hp so that a bullet fired and landing within the same notice can already
    // be found by updateHp. Explosions and removals come last, since the steps before them still
    // need the bullets and records that may go.
    for (const MoveInfo& step : scene.m_moveVec)
        move(step);
    m_field.updateAimInfo(scene.m_fireVec);
    for (const NotifyFire& shot : scene.m_fireVec)
        fire(shot);
    updateHp(scene.m_hpVec);
    for (const UINT64& bulletId : scene.m_blowUpVec)
        blowUp(bulletId);
    for (const DelObject& object : scene.m_delVec)
        remove(object);
}

void BattleManager::move(const MoveInfo& step) {
    const i32 type = BattleObjectTool::getObjectType(step.m_objId);
    if (type != TYPE_PLAYER && type != TYPE_AI_NPC)
        return logUnknownInBattle("未处理的通知前进的对象类型", type);
    const TankInfo* self = TankModel::getInstance().getSelfTankInfo();
    // While the player drives, the server's steps for the own tank are left out, and only other
    // objects enter the move list. For a watcher no step is held back.
    const bool isPredicted = !battle().isLook && self && self->m_tankObjId == step.m_objId;
    if (!isPredicted) m_field.addToMoveList(step);
}

void BattleManager::fire(const NotifyFire& notice) {
    const i32 type = BattleObjectTool::getObjectType(notice.m_objId);
    if (type != TYPE_PLAYER && type != TYPE_NPC && type != TYPE_AI_NPC)
        return logUnknownInBattle("未处理的开炮者类型", type);
    IFire* shooter = m_field.getShooter(notice.m_objId);
    const SkillTemplet* skill = SkillData::getTemplet(notice.m_nTemplate);
    // A shooter that isn't on the field, or a skill without a table row, drops the shot without a
    // log entry.
    if (!shooter || !skill) return;

    const CPoint start{notice.m_startX, notice.m_startY}, aim{notice.m_destX, notice.m_destY};
    const MapModel& map = MapModel::getInstance();
    // The end is worked out from the real start, even for a shot that will be shown at its aim.
    const CPoint end = flightEnd(skill, start, aim, map.mapWidth(), map.mapHeight());
    // Some are shown where they hit, and stay there until the server takes them away.
    const bool isLasting = skill->nTrigger == SKILL_TRIGGER_TYPE::STT_END &&
                           (whole<i32>(skill->fCondition) & BULLET_FLAG_BIT::BHT_TRACE);
    const CPoint begin = isLasting ? aim : start;
    // A lasting shot fired from (100, 50) at (300, 80) begins at (300, 80) and isn't removed when
    // its flight ends; any other begins at (100, 50) and is.
    shooter->fire({.bulletId = notice.m_bullteId,
                   .fireX = begin.x,
                   .fireY = begin.y,
                   .destX = end.x,
                   .destY = end.y,
                   .bulletSpeed = flightSpeed(skill),
                   .bulletExhibitId = shooter->getBulletExhibitId(notice.m_nTemplate),
                   .isRemoveWhenFlyEnd = !isLasting});

    const auto* look = BulletExhibitTableData::getTemplet(static_cast<u32>(skill->iBulletEffectId));
    // The effect of use starts at the real start, also for a lasting shot, whose bullet appears
    // elsewhere.
    if (look && !look->szUseEffectAnim.empty())
        Send::sendMessage(MsgType::SHOW_FIRE_USE_EFFECT, {look, start.x, start.y, end.x, end.y});
}

void BattleManager::updateHp(const std::vector<ObjectHp>& hits) {
    // It lives outside the loop, so a hit whose caster is no bullet, or one the field doesn't
    // know, takes over the point of the hit before. If a known bullet from (10, 20) comes first
    // and an unknown one second, both pass on (10, 20).
    CPoint attackBegin;  // of the last bullet that was known
    for (const ObjectHp& hit : hits) {
        const bool isCritical = hit.m_nFury == 1;
        if (BattleObjectTool::getObjectType(hit.m_casterId) == TYPE_BULLET)
            if (const IBullet* bullet = m_field.getBullet(hit.m_casterId))
                attackBegin = bullet->attackBegin();
        // The caster's type was read from its id, but the target's comes with the notice, in a
        // different set of codes. Only the AI npcs are also told where the attack began.
        switch (hit.m_objType) {
            case QROBJ_NPC: NpcModel::getInstance().updateNpcHp(hit.m_objId, hit.m_objHp, isCritical); break;
            case QROBJ_TANK:
                TankModel::getInstance().updateTankHp(hit.m_objId, hit.m_objHp, isCritical);
                break;
            case QROBJ_AINPC:
                AINpcModel::getInstance().updateNpcHp(hit.m_objId, hit.m_objHp, isCritical, attackBegin.x,
                                                      attackBegin.y);
                break;
            default: logUnknownInBattle("未处理的更新血量的对象类型", hit.m_objType);
        }
    }
}

void BattleManager::blowUp(const UINT64& bulletId) {
    // The shake needs the bullet's look, so it is left out when the field doesn't know the bullet;
    // the message below goes out either way.
    if (const IBullet* bullet = m_field.getBullet(bulletId))
        shake(BulletExhibitTableData::getTemplet(bullet->bulletExhitbitId()));
    Send::sendMessage(MsgType::NOTIFY_BULLET_BLOW, bulletId);
}

void BattleManager::remove(const DelObject& object) {
    const UINT64& id = object.m_objId;
    switch (object.m_objType) {
        case QROBJ_NPC:
            // Position and template id are read from the record, so the shake has to come before
            // the removal. An unknown id skips the shake, but the removal is still asked for.
            if (const ObjInfo* npc = NpcModel::getInstance().getNpc(id))
                shakeInSight(npc, NpcTempletData::getTemplet(npc->m_tplId));
            return NpcModel::getInstance().removeNpc(id);
        case QROBJ_TANK: return TankModel::getInstance().removeTank(id);
        case QROBJ_PROPS:
            if (const ObjInfo* item = SceneItemModel::getInstance().getItem(id))
                shakeInSight(item, SceneItemTempletData::getTemplet(item->m_tplId));
            // The flag tells the model whether the item's time ran out or it went for another
            // reason.
            return SceneItemModel::getInstance().removeItem(id, object.m_isOverTime == 1);
        // Bullets have no record to remove here, so only the message goes out.
        case QROBJ_BULLET: return Send::sendMessage(MsgType::NOTIFY_BULLET_REMOVE, id);
        case QROBJ_AINPC: shakeForOpponent(id); return AINpcModel::getInstance().removeAINpc(id);
        default: logUnknownInBattle("未处理的要删除的对象类型", object.m_objType);
    }
}

}  // namespace kv
