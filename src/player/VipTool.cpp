/*
 * Tells what the player's VIP level opens and when the two diamond shops can be entered. The level
 * is not stored: each question works it out anew from the points in CharModel and the VIP table.
 * For the shops, one method collects time, level and purchase flag and hands them to a check that
 * depends on its arguments and constants alone. The remaining methods lead the player to VIP
 * windows.
 */
#include "player/VipTool.h"

#include <algorithm>
#include <cstdio>
#include <fmt/format.h>

#include "core/CTime.h"
#include "core/CWindowManager.h"
#include "core/GameDefine.h"
#include "core/ResPath.h"
#include "core/Send.h"
#include "player/CharModel.h"
#include "player/CharTool.h"
#include "player/tables/LevelTables.h"
#include "protocol/EconomyCodes.h"

namespace kv {

using Open = BuildOpenDefine;

namespace {

/// The server's time on the device's clock: Sunday is 0, hours are 0 to 23.
struct LocalTime {
    i32 weekday = 0, hour = 0;
};
LocalTime localTime() {
    LocalTime now;
    // The date comes as text such as "3|14", weekday before hour. A field that cannot be read
    // keeps its 0.
    std::sscanf(CTime::utc2Date(CTime::getTimestamp(), "E|J").c_str(), "%d|%d", &now.weekday, &now.hour);
    return now;
}

}  // namespace

u32 VipTool::getSelfVipLevel() {
    return getVipLevelByPoint(CharModel::getInstance().vipPoint);
}

// Looks at every row and keeps the highest level reached, so the order of the table does not
// matter. Points equal to a row's threshold reach it; below all thresholds the level is 0.
u32 VipTool::getVipLevelByPoint(u32 points) {
    u32 level = 0;
    for (const VipTemplet* row : VipData::getAllTemplet())
        if (row->nPoint <= points) level = std::max(level, row->nId);
    return level;
}

// -1 marks a level without a row, since 0 could be a real threshold.
i32 VipTool::getVipLevelPoint(u32 level) {
    const auto* row = VipData::getTemplet(level);
    return row ? static_cast<i32>(row->nPoint) : -1;
}

std::string VipTool::getVipDesc(u32 level) {
    const auto* row = VipData::getTemplet(level);
    return row ? row->szDesc : "";
}

// Also true for a level above the whole table.
bool VipTool::isMaxVipLevel(u32 level) {
    return std::ranges::none_of(VipData::getAllTemplet(), [=](const auto* row) { return row->nId > level; });
}

std::string VipTool::getVipImage(u32 level) {
    return ResPath::VIP_ICON_PATH + fmt::format("VIP{}.png", level);
}

u32 VipTool::getMonthCardLeftDay() {
    return CTime::distanceDay(CTime::getTimestamp(), CharModel::getInstance().cashbackTime);
}

bool VipTool::isSoleChestOpen() {
    return getSelfVipLevel() >= Open::VIP_LEVEL_SOLE_CHEST;
}

bool VipTool::isDiamondShopShow() {
    return true;
}
bool VipTool::isDiamondForeverOpen() {
    return getSelfVipLevel() >= Open::VIP_LEVEL_DIAMONDSHOP_FOREVER_OPEN;
}

bool VipTool::isDiamondShopOpen() {
    const auto [weekday, hour] = localTime();
    return checkTimeOfDiamondshopOpenState(weekday, hour, getSelfVipLevel(),
                                           CharTool::isOpVisible(CHAR_OP_FLAG_BIT::COF_GOLDENVIP));
}

// During the weekly hour the shop is open to everybody, through the whole hour because only its
// number is compared. At other times both the level and the purchase are needed.
bool VipTool::checkTimeOfDiamondshopOpenState(i32 weekday, i32 hour, u32 vipLevel, bool isBought) {
    if (weekday == Open::DIAMOND_SHOP_OPEN_WEEKDAY && hour == Open::DIAMOND_SHOP_OPEN_DAYHOUR) return true;
    return vipLevel >= Open::VIP_LEVEL_DIAMONDSHOP_FOREVER_OPEN && isBought;
}

bool VipTool::isVIPDiamondShopShow() {
    return getSelfVipLevel() >= Open::VIP_LEVEL_VIPDIAMONDSHOP_ALLDAY_SEE;
}
bool VipTool::isVIPDiamondForeverOpen() {
    return getSelfVipLevel() >= Open::VIP_LEVEL_VIPDIAMONDSHOP_FOREVER_OPEN;
}

bool VipTool::isVIPDiamondShopOpen() {
    const auto [weekday, hour] = localTime();
    return checkTimeOfVIPDiamondshopOpenState(weekday, hour, getSelfVipLevel(),
                                              CharTool::isOpVisible(CHAR_OP_FLAG_BIT::COF_EXPEDITION));
}

// The lowest level is tested first, so below it even the weekly hour does not open this shop; that
// is the difference from the other shop's check.
bool VipTool::checkTimeOfVIPDiamondshopOpenState(i32 weekday, i32 hour, u32 vipLevel, bool isBought) {
    if (vipLevel < Open::VIP_LEVEL_VIPDIAMONDSHOP_SHOW) return false;
    if (weekday == Open::VIPDIAMOND_SHOP_OPEN_WEEKDAY && hour == Open::VIPDIAMOND_SHOP_OPEN_DAYHOUR)
        return true;
    return vipLevel >= Open::VIP_LEVEL_VIPDIAMONDSHOP_FOREVER_OPEN && isBought;
}

void VipTool::showLookVipConfirm(const std::string& text, u32 vipLevel) {
    CWindowManager::getInstance().openWindow(WindowId::VIP_TIP, VipTipStruct{text, vipLevel});
}

// Only sends a message and leaves the view to its receiver, while showLookVipConfirm opens its
// window directly.
void VipTool::gotoSpecVipPrivilege(u32 vipLevel) {
    Send::sendMessage(MsgType::OPEN_VIP_VIEW, {VipChargeState::PRIVILEGE, vipLevel});
}

void VipTool::gotoVipCharge() {
    Send::sendMessage(MsgType::OPEN_CHARGE_VIEW);
}

}  // namespace kv
