/*
 * Keeps the records of the tanks on the field and turns what notices say of them into TankEvent
 * messages. The update methods share one path: find the record by id, return quietly if there is
 * none, write the new value, then dispatch, so that listeners already read the new state. The own
 * tank is a second handle to a record that also stands in the common collection, so a change made
 * through either is seen through both.
 */
#include "battle/model/TankModel.h"

#include <algorithm>

#include "battle/map/RoomKinds.h"
#include "battle/model/BattleModel.h"
#include "battle/model/BattleSkillModel.h"

namespace kv {

using namespace ROOM_TYPE;

TankModel& TankModel::getInstance() {
    static TankModel model;
    return model;
}

void TankModel::reset() {
    m_self.reset();
    m_tanks.clear();
    m_stateImages.clear();
}

// ---- what notices bring

void TankModel::initSelfTankInfo(const NotifySelfData& notice) {
    const TankInfo& tank = notice.m_selfData;
    BattleSkillModel& skills = BattleSkillModel::getInstance();
    const i32 room = BattleModel::getInstance().roomType;
    // In ROOM_PVE a tank whose id differs from its lead tank's is an assistant: id 7 with lead 5
    // joins the other tanks, id 5 with lead 5 becomes the own one.
    const bool isAssistant = room == ROOM_PVE && tank.m_tankObjId != tank.m_leadTankId;
    if (isAutomatic(room) || isAssistant) {
        if (room != ROOM_CHALLENGE_MATCH) skills.initOtherTankSkill(tank.m_tankObjId, notice.m_skillVec);
        // An assistant that arrives with 0 hp isn't added, though its skills have been passed on.
        // For tanks that aren't assistants the hp isn't looked at.
        if (!isAssistant || tank.m_hp != 0) addOtherTank(tank);
        return;
    }

    // An own tank from before means that this one replaces it. The message goes out before the
    // exchange, so its listeners still get the old record from getSelfTankInfo.
    if (m_self) dispatchMsg(TankEvent::SELF_TANK_RELIVE);
    const auto self = m_self = m_tanks.put(tank.m_tankObjId, tank);
    // The skills are set before SELF_TANK_INIT goes out, so its listeners find those of the new
    // tank.
    skills.initSkill(notice.m_skillVec);
    dispatchMsg(TankEvent::SELF_TANK_INIT, *self);
}

void TankModel::initOtherTank(const std::vector<TankInfo>& tanks) {
    for (const TankInfo& tank : tanks)
        addOtherTank(tank);
}

void TankModel::addOtherTank(const TankInfo& tank) {
    const auto added = m_tanks.put(tank.m_tankObjId, tank);
    dispatchMsg(TankEvent::OTHER_TANK_ADD, *added);
}

void TankModel::removeTank(const UINT64& tankId) {
    // The record leaves the collection first: a listener that looks up the id finds nothing, but
    // can still read the record it is handed. The state images of the id stay.
    if (const auto tank = m_tanks.take(tankId)) dispatchMsg(TankEvent::TANK_REMOVE, *tank);
}

void TankModel::updateTankHp(const UINT64& tankId, i32 hp, bool isCritical) {
    const auto tank = m_tanks.find(tankId);
    if (!tank) return;
    // The record never holds less than 0, and the change is measured against what it holds. Going
    // from 30 to a reported -5 stores 0 and sends a change of -30.
    const i32 before = std::exchange(tank->m_hp, std::max(hp, 0));
    dispatchMsg(TankEvent::HP_UPDATE, TankHpUpdateStruct{tankId, tank->m_hp - before, isCritical});
    if (hp <= 0) dispatchMsg(TankEvent::TANK_DEAD, *tank);
}

void TankModel::updateTankMaxHp(const UINT64& tankId, i32 maxHp) {
    const auto tank = m_tanks.find(tankId);
    if (!tank) return;
    tank->m_maxHp = maxHp;
    dispatchMsg(TankEvent::MAX_HP_UPDATE, *tank);
}

void TankModel::updateTankLifeCount(const UINT64& tankId, i32 lives) {
    const auto tank = m_tanks.find(tankId);
    if (!tank) return;
    tank->m_lifeCount = lives;
    dispatchMsg(TankEvent::LIFE_COUNT_UPDATE, *tank);
}

void TankModel::updateTankStar(const UINT64& tankId, i32 star) {
    const auto tank = m_tanks.find(tankId);
    if (!tank) return;
    tank->m_iStar = star;
    dispatchMsg(TankEvent::STAR_CHANGE, *tank);
}

// ---- who is there

std::vector<const TankInfo*> TankModel::getTankInfoList(i32 camp) const {
    return m_tanks.allThat([=](const TankInfo& tank) { return tank.m_iCamp == camp; });
}

bool TankModel::isSelfTank(const UINT64& tankId) const {
    // The handle outlives the removal of the tank, so the collection has to be asked as well.
    return m_self && m_self->m_tankObjId == tankId && m_tanks.find(tankId);
}

void TankModel::setSelfSpeed(i32 speed) {
    if (m_self) m_self->m_iSpeed = speed;
}

void TankModel::setSelfFireRate(i32 milliseconds) {
    if (m_self) m_self->m_iFire = milliseconds;
}

// ---- state images

void TankModel::addTankStateImage(const UINT64& tankId, const std::string& image) {
    auto& images = m_stateImages[tankId];
    // A picture stands in the list once at most, so a single removal takes it away, and adding it
    // again sends no refresh.
    if (std::ranges::find(images, image) != images.end()) return;
    images.push_back(image);
    dispatchMsg(TankEvent::TANK_STATE_REFRESH, tankId);
}

void TankModel::removeTankStateImage(const UINT64& tankId, const std::string& image) {
    const auto images = m_stateImages.find(tankId);
    // The number of erased entries decides whether a refresh is sent. A list that becomes empty
    // stays in the map, so the getter then returns an empty list and not null.
    if (images != m_stateImages.end() && std::erase(images->second, image))
        dispatchMsg(TankEvent::TANK_STATE_REFRESH, tankId);
}

const std::vector<std::string>* TankModel::getTankStateImageList(const UINT64& tankId) const {
    const auto images = m_stateImages.find(tankId);
    return images == m_stateImages.end() ? nullptr : &images->second;
}

}  // namespace kv
