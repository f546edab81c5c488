/*
 * A player's tank on the field is filled in from its record: side, look, life bar, name and buffs
 * are set together whenever the record is applied. Colours depend on the room, since in ROOM_HAPPY
 * other accounts count as rivals even within one camp. Later questions about life go back to
 * TankModel by the tank's id, so the model has to be up to date before updateHp is called.
 */
#include "battle/scene/CTank.h"

#include "battle/BattleTool.h"
#include "battle/model/BattleModel.h"
#include "battle/model/TankModel.h"
#include "battle/scene/BulletTool.h"
#include "core/FontDefine.h"
#include "player/CharModel.h"
#include "player/tables/LookTables.h"
#include "player/tables/TankTables.h"
#include "protocol/TankCodes.h"

namespace kv {

namespace {

// For an onlooker each tank is on the own side. In ROOM_HAPPY only the player's own tank is;
// elsewhere the camp decides.
bool isOnOwnSide(const TankInfo& tank) {
    const BattleModel& battle = BattleModel::getInstance();
    if (battle.isLook) return true;
    const u32 self = CharModel::getInstance().charOid;
    if (battle.roomType == ROOM_TYPE::ROOM_HAPPY) return tank.m_acctOid == self;
    return tank.m_iCamp == battle.getSelfCampType();
}

/// Where everybody fights everybody: somebody else, though of the same camp.
bool isRival(const TankInfo& tank) {
    return BattleModel::getInstance().roomType == ROOM_TYPE::ROOM_HAPPY &&
           tank.m_acctOid != CharModel::getInstance().charOid;
}

/// A row of TankExhibitData. Tanks that nobody here knows look like any other of their kind and star.
u32 lookOf(const TankInfo& tank) {
    // Zero means that no look is known, and the row for the kind and star steps in. The star is
    // raised to at least 1 before the cast, as a negative one would become a huge number.
    if (const u32 look = BattleTool::getTankExternalId(tank)) return look;
    const auto* star = TankStarData::getTemplet(tank.m_tpltId, static_cast<u32>(std::max(tank.m_iStar, 1)));
    return star ? star->nExternal : 0;
}

}  // namespace

CTank::CTank(const TankInfo& tank) {
    initTank(tank);
}

// Runs again when a dead tank returns, so whatever depends on the record must be set here and not
// in the constructor.
void CTank::initTank(const TankInfo& tank) {
    m_tankId = tank.m_tankObjId;
    m_templetId = tank.m_tpltId;
    setSide(tank.m_iCamp, isOnOwnSide(tank));
    setLook(lookOf(tank), isRival(tank) ? CAMP_TYPE::CAMP_B : tank.m_iCamp);
    setLifeBar(isRival(tank) ? CAMP_TYPE::CAMP_NONE : tank.m_iCamp);
    showHp(tank.m_hp, tank.m_maxHp);
    setName(tank.m_name, FontDefine::FONTNAME_VERDANA, 77);
    setBuffs(tank.m_buffVec);
}

bool CTank::isTankDead() const {
    const auto* tank = TankModel::getInstance().getTankInfo(m_tankId);
    // A tank without a record counts as dead too.
    return !tank || tank->m_hp == 0;
}

bool CTank::isChaos() const {
    return hasBuff(BUFF_TYPE::BUT_REVERSAL);
}

void CTank::updateHp(const TankHpUpdateStruct& change) {
    const auto* tank = TankModel::getInstance().getTankInfo(m_tankId);
    if (!tank) return;
    // The life shown comes from the record; the change itself only decides whether the tank
    // flashes, which a gain or a zero doesn't cause.
    showHp(tank->m_hp, tank->m_maxHp);
    if (change.changeValue < 0) flash();
}

u32 CTank::getBulletExhibitId(u32 skillId) const {
    // Normal bullets look as the turret's row says, or have the common look if there is no turret
    // or no row for it. Other skills are left to TankActor.
    if (!BulletTool::isNormalBullet(skillId)) return TankActor::getBulletExhibitId(skillId);
    const auto* turret =
        cannon() ? TankComponentExhibitData::getTemplet(cannon()->getCannonComponentId()) : nullptr;
    return turret ? static_cast<u32>(turret->iReuseA) : BulletTool::NORMAL_BULLET_EXHIBIT_ID;
}

void CTank::showStunChargeMovie() {
    if (cannon()) cannon()->showStunChargeMovie();
}

}  // namespace kv
