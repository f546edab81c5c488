/*
 * Changes the buff lists inside the tank records of TankModel and tells listeners about it; the
 * model stores nothing itself. BuffTool does the work on a plain list, and its results decide
 * which messages go out. A buff for a tank that TankModel doesn't have is dropped without a
 * message.
 */
#include "battle/model/TankBuffModel.h"

#include <algorithm>

#include "battle/model/TankModel.h"

namespace kv {

i32 BuffTool::getBuffIndexInArray(const BuffInfo& buff, const Buffs& buffs) {
    const auto place = std::ranges::find(buffs, buff.m_nBuffInstId, &BuffInfo::m_nBuffInstId);
    return place == buffs.end() ? -1 : static_cast<i32>(place - buffs.begin());
}

bool BuffTool::putBuff(Buffs& buffs, const BuffInfo& buff) {
    const i32 index = getBuffIndexInArray(buff, buffs);
    // A replaced buff keeps its position in the list; a new one goes to the end.
    if (index < 0)
        buffs.push_back(buff);
    else
        buffs[index] = buff;
    return index < 0;
}

bool BuffTool::takeBuff(Buffs& buffs, const BuffInfo& buff) {
    // The number of erased buffs becomes the answer: 0 is false, anything else true.
    return std::erase_if(buffs, [&](const BuffInfo& one) { return one.m_nBuffInstId == buff.m_nBuffInstId; });
}

TankBuffModel& TankBuffModel::getInstance() {
    static TankBuffModel model;
    return model;
}

void TankBuffModel::addBuff(const UINT64& tankId, const BuffInfo& buff) {
    const auto tank = TankModel::getInstance().m_tanks.find(tankId);
    if (!tank) return;
    // The list already holds the new buff when the loss is told. The loss must come before the
    // gain, or a listener that follows both would end up without the buff.
    if (!BuffTool::putBuff(tank->m_buffVec, buff))
        dispatchMsg(TankBuffEvent::BUFF_REMOVE, TankBuffStruct{tankId, buff});
    dispatchMsg(TankBuffEvent::BUFF_ADD, TankBuffStruct{tankId, buff});
}

void TankBuffModel::removeBuff(const UINT64& tankId, const BuffInfo& buff) {
    const auto tank = TankModel::getInstance().m_tanks.find(tankId);
    if (tank && BuffTool::takeBuff(tank->m_buffVec, buff))
        dispatchMsg(TankBuffEvent::BUFF_REMOVE, TankBuffStruct{tankId, buff});
}

void TankBuffModel::clearAllBuff(const UINT64& tankId) {
    if (const auto tank = TankModel::getInstance().m_tanks.find(tankId)) tank->m_buffVec.clear();
}

}  // namespace kv
