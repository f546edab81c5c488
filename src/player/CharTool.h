#pragma once

#include <string>

#include "protocol/RewardMessages.h"

namespace kv {

/// The character's power before and after a change, for the movie that shows it.
struct MilExpChangeStruct {
    i32 oldMilExp = 0, newMilExp = 0;
};

/// Rules on the player's character: what it can pay, what stamina costs, which rank its power gives, which
/// flags are set.
struct CharTool {
    static bool checkCurrencyEnough(i32 coinType, u32 amount);
    /// Leads the player to where more of the currency is to be had, or says that there is too little.
    static void dealCashNotEnough(u32 coinType);
    /// Something else may have been paid since the player has read the price. He is told when it has changed.
    static bool checkPriceIsSame(i64 read, i64 now);

    /// How often the player has done a limited action, a LIMIT_ID_TYPE: most are counted by day.
    static i32 getLimitCount(i32 limitId);

    /// Opens the window that sells stamina. Without VIP it is sold once a day.
    static void buyThewHandle();
    static u32 getBuyThewDiamond();
    /// `bought` today, so many of them at the better price of the VIP level.
    static u32 getThewPrice(i32 bought, u32 vipLevel, u32 discounted);
    static void reqBuyThew();

    // Step-by-step rewards.
    static void reqGetStageReward(u32 stage, u8 isShow = 1);
    /// Claims the reward of a kind, if there is one to claim.
    static void reqGetRewardByType(i32 stageType);
    static bool hasFirstPayAward(const NotifyStageReward& reward);

    // Military ranks, from 1. Power decides.
    /// The lowest ranks with a copper and with a golden backdrop.
    static constexpr u32 COPPER_MIN = 10, GOLDEN_MIN = 14;
    static u32 getSelfMilRank();
    static u32 getMilRankByPower(u32 power);
    /// The power at which this rank is left behind; -1 for a rank without a row.
    static i32 getMilRankPower(u32 rank);
    static std::string getMilRankName(u32 rank);
    static bool isMaxMilRankLevel(u32 rank);
    static std::string getMilRankImagePath(u32 rank);
    // The backdrop of a power value and its light: iron, copper or gold.
    static std::string getPowerBackgroundImg(u32 rank);
    static std::string getPowerBackgroundLight(u32 rank);

    static void showMilExpMovie(i32 oldPower, i32 newPower);
    /// Shows the change that was held back while the movie could not be seen. Screens call it when it can.
    static void checkIsNeedShowMilExpMovie();

    static std::string getLevelImagePath(u32 level, bool isSmall = false);
    // Portraits are items.
    static std::string getCharAvatarSource(u32 avatarItemId);
    static std::string getCharHead(u32 avatarItemId);
    static std::string getSexDesc(i32 sex);

    static bool isUiVisible(u32 bits);  // any of CHAR_ACTION_FLAG_BIT
    static bool isOpVisible(u32 bits);  // any of CHAR_OP_FLAG_BIT
    static bool checkHadBuyInvestment();
    static bool checkHadGetInvestBack(u32 index);
    static bool checkCanWorship();
    static bool checkCanHelp();
    static u32 getSelfTechPoint();

    /// Asks for another player's garage. The answer comes as OPEN_WATCH_PLAYER_VIEW, or not at all.
    static void requestWatchPlayer(const std::string& charUuid);
};

}  // namespace kv
