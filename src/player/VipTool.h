#pragma once

#include <string>

#include "platform/base/Types.h"

namespace kv {

/// A text that offers the privileges of a VIP level.
struct VipTipStruct {
    std::string content;
    u32 vipLevel = 0;
};

/// The pages of the VIP window.
struct VipChargeState {
    static constexpr const char* TOPUP = "topup";
    static constexpr const char* PRIVILEGE = "privilege";
};

/// The VIP level and what it opens. The server never sends the level: it follows from the VIP points.
struct VipTool {
    static u32 getSelfVipLevel();
    /// The highest level whose points are reached, whatever the order of the table.
    static u32 getVipLevelByPoint(u32 points);
    /// -1 for a level that the table doesn't have.
    static i32 getVipLevelPoint(u32 level);
    static std::string getVipDesc(u32 level);
    static bool isMaxVipLevel(u32 level);
    static std::string getVipImage(u32 level);
    /// Days that are left of the month card; a day that has begun counts.
    static u32 getMonthCardLeftDay();

    static bool isSoleChestOpen();

    // The diamond store opens for an hour each week, and for good once it was paid for. It is always shown.
    static bool isDiamondShopShow();
    static bool isDiamondShopOpen();
    /// The player may pay to open it for good.
    static bool isDiamondForeverOpen();
    static bool checkTimeOfDiamondshopOpenState(i32 weekday, i32 hour, u32 vipLevel, bool isBought);

    // The VIP diamond store does the same, for high VIP levels only.
    static bool isVIPDiamondShopShow();
    static bool isVIPDiamondShopOpen();
    static bool isVIPDiamondForeverOpen();
    static bool checkTimeOfVIPDiamondshopOpenState(i32 weekday, i32 hour, u32 vipLevel, bool isBought);

    /// Asks the player whether to look at the privileges of a level.
    static void showLookVipConfirm(const std::string& text, u32 vipLevel);
    static void gotoSpecVipPrivilege(u32 vipLevel = 0);
    static void gotoVipCharge();
};

}  // namespace kv
