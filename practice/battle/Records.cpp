/*
 * Copies vehicles, map objects and items into the records that the protocol sends. Each record is
 * a snapshot of the moment of the call and keeps no tie to the thing it describes, so later
 * changes have to be told separately.
 */
#include "practice/battle/Records.h"

namespace kv::field {
namespace {

// Only the `info` part of a buff goes into the record, in the order in which the vehicle holds
// them.
std::vector<BuffInfo> buffsOf(const Vehicle& vehicle) {
    std::vector<BuffInfo> infos;
    for (const Buff& buff : vehicle.buffs)
        infos.push_back(buff.info);
    return infos;
}

}  // namespace

// Places are narrowed to 16 bits, so coordinates must stay within 32767 to arrive unchanged. The
// same holds for both kinds of ObjInfo.
TankInfo tankRecord(const Vehicle& tank) {
    return {.m_acctOid = tank.owner,
            .m_tankObjId = tank.id,
            .m_leadTankId = tank.leader,
            .m_tpltId = tank.templateId,
            .m_x = static_cast<i16>(tank.place.x),
            .m_y = static_cast<i16>(tank.place.y),
            .m_hp = tank.hp,
            .m_maxHp = tank.values.hp,
            .m_iStar = tank.star,
            .m_iCamp = static_cast<u8>(tank.camp),
            .m_iSpeed = tank.speed(),
            .m_iFire = tank.values.fireInterval,
            .m_name = tank.name,
            .m_buffVec = buffsOf(tank),
            .m_lifeCount = tank.lives};
}

ObjInfo recordOf(const Thing& thing) {
    // Buffs exist on vehicles only. Anything else gives a null pointer here and an empty list
    // below.
    const auto* vehicle = dynamic_cast<const Vehicle*>(&thing);
    return {.m_objId = thing.id,
            .m_objType = static_cast<u8>(thing.type),
            .m_tplId = thing.templateId,
            .m_x = static_cast<i16>(thing.place.x),
            .m_y = static_cast<i16>(thing.place.y),
            .m_hp = thing.hp,
            .m_bCamp = static_cast<u8>(thing.camp),
            .m_maxHp = thing.values.hp,
            .m_buffVec = vehicle ? buffsOf(*vehicle) : std::vector<BuffInfo>()};
}

// An item has no hit points and no buffs, so those fields keep their defaults.
ObjInfo recordOf(const Item& item) {
    return {.m_objId = item.id,
            .m_objType = GAME_OBJECT_TYPE::QROBJ_PROPS,
            .m_tplId = item.row->nTemplateId,
            .m_x = static_cast<i16>(item.place.x),
            .m_y = static_cast<i16>(item.place.y),
            .m_bCamp = static_cast<u8>(item.camp)};
}

}  // namespace kv::field
