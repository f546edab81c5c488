#pragma once

#include "platform/base/Types.h"

namespace kv {

/// The windows that anybody can open through CWindowManager, with what they are opened with.
enum class WindowId : i32 {
    UI_SHOP = 1,  // a STORE_TYPE
    UI_SHOP_ENTRANCE = 2,
    UI_TANK = 3,
    UI_TANK_UP = 4,     // not in use
    UI_SELECT_MAP = 5,  // may have an i32
    UI_SYSTEM_SET = 6,
    UI_SKILL_INFO = 7,        // SkillInfoStruct
    UI_DOWN_LOAD = 8,         // not in use
    UI_ROOM_SELECT_TANK = 9,  // may have a ROOM_TYPE
    UI_INSTANCE_DOWN = 10,    // a map id
    UI_DOWN_MAPS = 11,        // may have a bool: the player can't go on without
    UI_BUY_THEW = 12,
    UI_BUY_ITEM = 13,  // GoodsStruct
    UI_BUY_TANK = 14,  // not in use
    UI_CHALLENGE = 15,
    UI_GUIDE_TIP = 16,  // QuestGuideTemplet
    UI_CHARGE_CARD = 17,
    COMMON_ASK_WINDOW = 18,  // may have a bool: scaled to the stage
    UI_TANK_INFO = 19,       // the uuid of a tank
    CHAR_LEVEL_UP = 20,
    TANK_USE_EXP = 21,  // the uuid of a tank
    UI_CHEST = 22,
    UI_BAG = 23,
    ITEM_CHANNEL = 24,           // ItemChannelInitStruct
    TANK_ADD_STAR_SUCCESS = 25,  // the uuid of a tank
    EQUIP_INFO_VIEW = 26,        // TankEquipInfoStruct
    UI_GOLDHAND = 27,
    TANK_UPGRADE_SUCCESS = 28,   // the uuid of a tank
    SELL_ITEM = 29,              // ITEM_INSTANCE
    UI_CHEST_RESULT = 30,        // a list of SettleItemInfo
    CHALLENGE_SELECT_TANK = 31,  // ChallengeSelectInitStruct
    CHALLENGE_RANK = 32,
    CHALLENGE_SET_DEFENCE = 33,  // a list of uuids of tanks
    EXPEDITION_VIEW = 34,
    CHALLENGE_RULE = 35,
    UI_VIP_VIEW = 36,  // VipOpenData
    UI_CHARGE_VIEW = 37,
    STATION_DETAIL_WINDOW = 38,  // a map id
    CHALLENGE_RECORD = 39,
    QUEST_VIEW = 40,    // a QUEST_TYPE
    GET_NEW_TANK = 41,  // GetNewTankStruct
    PVE_SWEEP_RESULT = 42,
    EXPEDITION_RULE = 43,
    CHALLENGE_BEST_RANK = 44,  // NotifyGetChallengeBestRank
    UI_MAIL = 45,
    EXPEDITION_ENEMY = 46,  // NotifyExpeditionEnemyInfo
    EXPEDITION_SELECT_TANK = 47,
    UI_MAIL_CONTENT = 48,            // the uuid of a mail
    VIP_TIP = 49,                    // VipTipStruct
    ACT_INSTANCE_DIFFICULT = 50,     // ActInstanceStruct
    ACT_INSTANCE_SELECT_TANK = 51,   // a map id
    ACT_INSTANCE_USE_MULTIPLE = 52,  // ActInstanceStruct
    INSTANCE = 53,
    SELL_GOLD_ITEM = 54,     // a list of ITEM_INSTANCE
    SELL_DIAMOND_ITEM = 55,  // a list of ITEM_INSTANCE
    UI_SIGNIN_VIEW = 56,
    SIGNIN_AWARD_INFO_VIEW = 57,  // SigninTemplate
    SIGNIN_AWARD_TIP_VIEW = 58,   // SigninTemplate
    ITEM_TIP_WINDOW = 59,         // ItemTipStruct
    SELECT_ASSIST_TANK = 60,
    UI_ACT_AWARD = 61,
    UI_FIRST_CHARGE_GIFT = 62,
    UI_IN_APP_PURCHASE = 63,
    UI_APP_UPDATE = 64,  // AppUpdateStruct
    UI_PVP_RANK = 65,
    SIGNIN_RULE = 66,
    UI_RANK_ENTRANCE = 67,
    UI_CHAR_RANK = 68,
    UI_TANKTOP_RANK = 69,
    UI_CHAR_POPULAR = 70,
    USE_ITEM = 71,  // ITEM_INSTANCE
    UI_DIAMOND_MALL = 72,
    USE_BUY_ITEM_ASK = 73,    // ITEM_INSTANCE
    UI_INGAME_DOWNLOAD = 74,  // may have a bool: with the extension packs
    UPDATE_CHAR_EQUIP = 75,   // a list of ITEM_INSTANCE
    QUICK_BUY_ITEM = 76,      // BuyMeterialStruct
    METERIAL_CONVERT = 77,    // an item id
    UI_OPENSERVER_ACTIVITY = 78,
    CHAR_EQUIP_RULE = 79,
    UI_INVEST_ACTIVITY = 80,
    UI_MONTHCARD = 81,
    CHAR_POWER_INFO = 82,
    GET_AWARD = 83,  // GetAwardStruct
    TECH_CENTER = 84,
    BATTLE_RESEARCH = 85,
    SET_PRODUCT_NUM = 86,
    TECH_RULE = 87,
    UI_PVP_SELECT_TANK = 88,  // may have a bool
    UI_PVP_PAIR = 89,
    UI_PVP_CREATE_ROOM = 90,
    UI_SET_ROOM_PASSWORD = 91,
    UI_ENTER_ROOM_PASSWORD = 92,  // HallRoomStruct
    UI_PVP_SELECT_MAP = 93,
    UI_FIND_ROOM = 94,
};

}  // namespace kv
