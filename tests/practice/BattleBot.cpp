/*
 * Plays one side of a battle as a client would, knowing just what the server's packets tell.
 * receive decodes each packet and keeps m_field, the objects seen so far, and m_terrain, the
 * obstacles, up to date. Each tick then picks an enemy from them, takes a step if the last one is
 * over, and fires. The bot reckons its own place in m_place ahead of the server, and a
 * NotifyStopMove sets it right.
 */
#include "practice/BattleBot.h"

#include <gtest/gtest.h>

#include "practice/battle/World.h"

namespace kv {

namespace {

bool isBase(const UINT64& id, const BattleBot::Seen& one) {
    // The kind of object is checked first, because a tank's template id belongs to another table
    // and could match an NPC row by chance.
    if (BattleObjectTool::getObjectType(id) != BattleObjectType::TYPE_NPC) return false;
    const NpcTemplet* row = NpcTempletData::getTemplet(one.templateId);
    return row && row->iType == NpcType::BASE;
}

}  // namespace

template <IsNetMessage M>
bool BattleBot::on(const Packet& packet, auto&& take) {
    if (packetType(packet) != M::THIS_MSG_TYPE) return false;
    M message;
    WireReader body(packetBody(packet));
    // A body that can't be read fails the test but doesn't stop it; take still gets the message as
    // far as it was filled.
    EXPECT_TRUE(readFromStream(body, message));
    take(message);
    return true;
}

// Offers the packet to each handler in turn; the one whose type matches decodes it, and a packet
// of another type has no effect.
void BattleBot::receive(const Packet& packet) {
    on<NotifySelfData>(packet, [&](const NotifySelfData& data) {
        see(data.m_selfData);
        // Other tanks may arrive by the same message. They are entered in the field, but the bot
        // drives only the lead tank.
        if (data.m_selfData.m_tankObjId != data.m_selfData.m_leadTankId) return;
        m_self = data.m_selfData.m_tankObjId;
        m_place = {data.m_selfData.m_x, data.m_selfData.m_y};
        m_speed = data.m_selfData.m_iSpeed;
    });
    on<NotifyOtherList>(packet, [&](const NotifyOtherList& list) {
        for (const TankInfo& tank : list.m_otherList)
            see(tank);
    });
    on<NotifyAddTank>(packet, [&](const NotifyAddTank& news) { see(news.m_selfData); });
    on<NotifySceneObject>(packet, [&](const NotifySceneObject& list) {
        for (const ObjInfo& object : list.m_objVec)
            see(object);
    });
    on<NotifyAddObject>(packet, [&](const NotifyAddObject& news) { see(news.m_objVec); });
    on<SyncSceneData>(packet, [&](const SyncSceneData& scene) { apply(scene); });
    on<NotifyStopMove>(packet, [&](const NotifyStopMove& stop) {
        if (stop.m_oid == m_self) m_place = {stop.m_x, stop.m_y};
        m_field[stop.m_oid].place = {stop.m_x, stop.m_y};
    });
    on<UpdateTankAttr>(packet, [&](const UpdateTankAttr& change) {
        if (change.m_tankId == m_self && change.m_updateType == TANK_ATTR_TYPE::ATTR_SPEED)
            m_speed = change.m_iUpdateVal;
    });
    on<NotifyBattleEnd>(packet, [&](const NotifyBattleEnd& end) { result = end; });
}

void BattleBot::see(const ObjInfo& object) {
    // Props never enter the field, so they can't be chosen as a target.
    if (object.m_objType == GAME_OBJECT_TYPE::QROBJ_PROPS) return;
    m_field[object.m_objId] = {
        object.m_tplId, object.m_bCamp, object.m_hp, object.m_maxHp, {object.m_x, object.m_y}};
    if (object.m_objType == GAME_OBJECT_TYPE::QROBJ_NPC)
        if (const auto box = obstacleOf(*NpcTempletData::getTemplet(object.m_tplId), object.m_x, object.m_y))
            m_terrain.add(object.m_objId, *box);
}

void BattleBot::see(const TankInfo& tank) {
    m_field[tank.m_tankObjId] = {tank.m_tpltId, tank.m_iCamp, tank.m_hp, tank.m_maxHp, {tank.m_x, tank.m_y}};
}

// Objects not in the field are skipped. Deletions come last, so a move or hit in the same message
// can't outlive its object.
void BattleBot::apply(const SyncSceneData& scene) {
    for (const MoveInfo& move : scene.m_moveVec)
        if (const auto mover = m_field.find(move.m_objId); mover != m_field.end())
            mover->second.place = stepFrom({move.m_x, move.m_y}, move.m_direction).end;
    for (const ObjectHp& hit : scene.m_hpVec)
        if (const auto one = m_field.find(hit.m_objId); one != m_field.end()) one->second.hp = hit.m_objHp;
    for (const DelObject& gone : scene.m_delVec) {
        m_field.erase(gone.m_objId);
        m_terrain.remove(gone.m_objId);
    }
}

// Needs the bot's own tank in m_field, which tick checks first. The pointer leads into m_field and
// holds only until that entry is erased.
const BattleBot::Seen* BattleBot::nearestEnemy() const {
    const auto self = m_field.find(m_self);
    const Seen* nearest = nullptr;
    for (const auto& [id, one] : m_field) {
        const bool isEnemy = one.camp != self->second.camp && one.camp != CAMP_TYPE::CAMP_NONE;
        if (isAfterTheBase && !isBase(id, one)) continue;
        // Wrecks and objects without hit points are no targets. At equal distance the one found
        // first stays.
        if (isEnemy && one.hp > 0 && one.maxHp > 0 &&
            (!nearest ||
             field::distanceBetween(one.place, m_place) < field::distanceBetween(nearest->place, m_place)))
            nearest = &one;
    }
    return nearest;
}

void BattleBot::tick() {
    // Whole milliseconds, 41 a tick. The time also runs on while the bot is idle.
    m_now += 1000 / 24;
    const auto self = m_field.find(m_self);
    if (isIdle || result || self == m_field.end() || self->second.hp <= 0) return;
    const Seen* enemy = nearestEnemy();
    // Driving comes first, so the shot is aimed from the place that the new step leads to.
    drive(enemy);
    if (enemy) fire(*enemy);
}

void BattleBot::drive(const Seen* enemy) {
    constexpr f64 CLOSE_ENOUGH = 380;
    constexpr i32 SLOWEST = 12, WEAK = 50;
    // One step at a time. The lower limit also keeps a speed of 0 out of the division below.
    if (m_now < m_steppedUntil || m_speed < SLOWEST) return;
    CPoint goal = enemy ? enemy->place : CPoint{m_map.mapWidth / 2, m_map.mapHeight / 2};
    const Seen& self = m_field[m_self];
    // Multiplied out to avoid fractions: 49 of 100 hit points is weak, 50 is not. A weak bot heads
    // for a repair point instead of the enemy; with several on the map, the last in the list wins.
    const bool isWeak = self.hp * 100 < self.maxHp * WEAK;
    for (const NpcInstance& object : m_map.npcInfo)
        if (isWeak && NpcTempletData::getTemplet(object.templetId)->iType == NpcType::REPAIRE)
            goal = {object.iCenterX, object.iCenterY};
    // Close by and in plain sight, a healthy bot stands still and just fires.
    const bool isThere = enemy && !isWeak && field::distanceBetween(enemy->place, m_place) < CLOSE_ENOUGH &&
                         m_terrain.isInSight(m_place, enemy->place);
    const i32 way = isThere ? DirectionType::NONE : m_terrain.wayTo(m_place, goal, TANK_EDGE);
    if (way == DirectionType::NONE) return;
    m_send(buildPacket(RequestMoveForward{.m_tankId = m_self,
                                          .m_start_x = static_cast<u16>(m_place.x),
                                          .m_start_y = static_cast<u16>(m_place.y),
                                          .m_direction = static_cast<u8>(way)}));
    m_place = stepFrom(m_place, way).end;
    // Counts from the end of the last step, so that ticks don't add delay. If a step of 500 ms
    // ends at 500 and the next tick comes at 533, the new one ends at 1000, not 1033. After a
    // longer pause it counts from one tick ago.
    m_steppedUntil = std::max(m_steppedUntil, m_now - 1000 / 24) + i64{lengthOfStep(way)} * 1000 / m_speed;
}

// Sends a shot on every tick that has an enemy, with no check of range, sight or reload time here.
void BattleBot::fire(const Seen& enemy) {
    const i32 direction = nearestDirection(enemy.place.x - m_place.x, enemy.place.y - m_place.y);
    m_send(buildPacket(RequestUseSkill{.m_casterId = m_self,
                                       .m_iDir = direction,
                                       .m_destX = static_cast<i16>(enemy.place.x),
                                       .m_destY = static_cast<i16>(enemy.place.y)}));
}

}  // namespace kv
