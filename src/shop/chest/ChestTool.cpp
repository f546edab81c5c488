/*
 * Works out from ChestModel and the current time whether a chest opens for free; nothing is stored
 * here, so the answers change as time passes.
 */
#include "shop/chest/ChestTool.h"

#include <algorithm>

#include "core/CLog.h"
#include "core/CTime.h"
#include "player/PlayerNeeds.h"
#include "protocol/EconomyCodes.h"
#include "shop/chest/ChestModel.h"

namespace kv {

namespace {

/// Other chests are like one of which nothing is known.
const ChestState& stateOf(u32 chestType) {
    // Static, because the caller gets a reference that has to outlive this call.
    static const ChestState NONE;
    const ChestModel& model = ChestModel::getInstance();
    if (chestType == CHEST_TYPE::CHEST_GOLD) return model.gold();
    if (chestType == CHEST_TYPE::CHEST_CASH) return model.cash();
    CLog::log("未知宝箱类型：" + std::to_string(chestType), "ChestTool");
    return NONE;
}

i64 secondsLeft(const ChestState& chest) {
    // Signed, so an overdue opening is negative: 1000 + 600 - 1700 = -100, which
    // getChestFreeLeftSec() turns into 0.
    return i64{chest.lastFree} + chest.config.nInterval - CTime::getTimestamp();
}

}  // namespace

bool ChestTool::isChestCanFreeOpenNow() {
    return checkChestCanFreeOpen(CHEST_TYPE::CHEST_GOLD) || checkChestCanFreeOpen(CHEST_TYPE::CHEST_CASH);
}

bool ChestTool::checkChestCanFreeOpen(u32 chestType) {
    const ChestState& chest = stateOf(chestType);
    return chest.freeUsed < chest.config.nFreeTimes && secondsLeft(chest) <= 0;
}

u32 ChestTool::getChestFreeLeftSec(u32 chestType) {
    return u32(std::max<i64>(secondsLeft(stateOf(chestType)), 0));
}

u32 ChestTool::getChestFreeTimes(u32 chestType) {
    const ChestState& chest = stateOf(chestType);
    // Compared first, as the unsigned difference would wrap if more were used than allowed.
    return chest.config.nFreeTimes > chest.freeUsed ? chest.config.nFreeTimes - chest.freeUsed : 0;
}

bool ChestTool::isCashChestOpen() {
    return playerNeeds().isFirstStagePassed();
}

}  // namespace kv
