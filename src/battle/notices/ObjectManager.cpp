/*
 * Brings objects that appear on the field, and changes to tank attributes, into the models. Tanks
 * have notices of their own and go to TankModel, while npcs and items arrive as ObjInfo and are
 * sorted by object type. A type that no branch expects is logged and changes nothing. The handlers
 * keep no state, so what they know comes from the notice and the models.
 */
#include "battle/notices/ObjectManager.h"

#include <fmt/format.h>

#include "battle/model/AINpcModel.h"
#include "battle/model/SceneItemModel.h"
#include "battle/model/TankModel.h"
#include "core/CLog.h"
#include "core/Send.h"
#include "net/NetMsg.h"
#include "protocol/BattleCodes.h"
#include "protocol/SceneMessages.h"
#include "protocol/TankCodes.h"

namespace kv {
namespace {

using namespace GAME_OBJECT_TYPE;

TankModel& tanks() {
    return TankModel::getInstance();
}

void logUnknown(const char* what, i32 type) {
    CLog::log(fmt::format("{}：{}", what, type), "ObjectManager");
}

void onTankAttribute(const UpdateTankAttr& notice) {
    using namespace TANK_ATTR_TYPE;
    // This is false once the own tank has left the field, so late updates of its speed, fire rate
    // or lives are then ignored.
    const bool isSelf = tanks().isSelfTank(notice.m_tankId);
    const i32 value = notice.m_iUpdateVal;
    switch (notice.m_updateType) {
        // Star and maximum hp are passed on for whichever tank the notice names; TankModel ignores
        // an id it doesn't know.
        case ATTR_STAR: return tanks().updateTankStar(notice.m_tankId, value);
        case ATTR_MAXHP: return tanks().updateTankMaxHp(notice.m_tankId, value);
        // The rest only matters to who drives the tank.
        case ATTR_SPEED:
            if (isSelf) tanks().setSelfSpeed(value);
            return;
        case ATTR_FIRE:
            if (isSelf) tanks().setSelfFireRate(value);
            return;
        case ATTR_LIFE:
            if (isSelf) tanks().updateTankLifeCount(notice.m_tankId, value);
            return;
        default: logUnknown("未处理的坦克属性更新类型", notice.m_updateType);
    }
}

void onSceneObjects(const NotifySceneObject& notice) {
    // Npcs and items are gathered first because their models take whole lists; AI npcs are added
    // one by one as they are met.
    std::vector<ObjInfo> npcs, items;
    for (const ObjInfo& object : notice.m_objVec) {
        switch (object.m_objType) {
            case QROBJ_NPC: npcs.push_back(object); break;
            case QROBJ_AINPC: AINpcModel::getInstance().addNpc(object); break;
            case QROBJ_PROPS: items.push_back(object); break;
            default: logUnknown("未处理的要初始化的对象类型", object.m_objType);
        }
    }
    // Both lists are handed over even when empty. With two npcs, one AI npc and no items, the AI
    // npc is added first, then a list of two and an empty one follow.
    NpcModel::getInstance().initNpcList(npcs);
    SceneItemModel::getInstance().addItemFromList(items);
}

void onObjectAdded(const NotifyAddObject& notice) {
    const ObjInfo& object = notice.m_objVec;
    // Plain npcs come only with the list of the whole scene; a single one added later counts as an
    // unknown type here.
    switch (object.m_objType) {
        case QROBJ_AINPC: return AINpcModel::getInstance().addNpc(object);
        // The model takes lists, so the single item is wrapped in one.
        case QROBJ_PROPS: return SceneItemModel::getInstance().addItemFromList({object});
        default: logUnknown("未处理的要添加的对象类型", object.m_objType);
    }
}

}  // namespace

ObjectManager::ObjectManager() {
    m_handlers += NetMsg::on<NotifyOtherList>(
        [](const NotifyOtherList& notice) { tanks().initOtherTank(notice.m_otherList); });
    m_handlers += NetMsg::on<NotifyAddTank>(
        [](const NotifyAddTank& notice) { tanks().addOtherTank(notice.m_selfData); });
    // A relive notice changes no tank record here; it is passed on whole as a message for whoever
    // listens.
    m_handlers += NetMsg::on<NotifyTankRelive>(
        [](const NotifyTankRelive& notice) { Send::sendMessage(MsgType::NOTIFY_TANK_RELIVE, notice); });
    m_handlers += NetMsg::on<UpdateTankAttr>(onTankAttribute);
    m_handlers += NetMsg::on<NotifySceneObject>(onSceneObjects);
    m_handlers += NetMsg::on<NotifyAddObject>(onObjectAdded);
}

}  // namespace kv
