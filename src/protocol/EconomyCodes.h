#pragma once

#include "platform/base/Types.h"

// Codes of money, items, shops and the character, as messages and game tables carry them.
//
// Every code is a plain i32, since codes arrive as integers of many widths. A name that ends in MAX is one
// past the last code of its run, not a code. Names that look misspelt are spelt so everywhere, in the tables
// too.

namespace kv {

/// The currencies. `COIN_SCENE` lies above `COIN_MAX`: a walk over a character's balances never meets it.
namespace COIN_TYPE {
inline constexpr i32 COIN_NONE = 0;
inline constexpr i32 COIN_CASH = 1;  // diamonds, bought with real money
inline constexpr i32 COIN_GOLDEN = 2;
inline constexpr i32 COIN_GIFT = 3;        // gift vouchers
inline constexpr i32 COIN_HONOR = 4;       // medals
inline constexpr i32 COIN_CRYSTAL = 5;     // emblems, spent in the store of the PvP hall
inline constexpr i32 COIN_CHALLENGE = 6;   // honour medals of the arena
inline constexpr i32 COIN_EXPEDITION = 7;  // meteorite fragments
inline constexpr i32 COIN_MAX = 8;
inline constexpr i32 COIN_SCENE = 10;
}  // namespace COIN_TYPE

/// Which way money went.
namespace COIN_FLOW {
inline constexpr i32 COIN_DEPOSIT = 1;
inline constexpr i32 COIN_WITHDRAW = 2;
}  // namespace COIN_FLOW

/// Why a balance changed. Only `ITEM_SALE_GET` is told to the player.
namespace COIN_OPERATE {
inline constexpr i32 CO_NONE = 0;
inline constexpr i32 SHOP_WITHDRAW = 1;
inline constexpr i32 CO_WORSHIP = 2;
inline constexpr i32 TEAM_BUY = 3;
inline constexpr i32 SCENE_BUY = 4;
inline constexpr i32 MAIL_PAY = 5;
inline constexpr i32 MAIL_PICKUP_CASH = 6;
inline constexpr i32 MAIL_DELETE = 7;
inline constexpr i32 RMB_EXCHANGE = 8;
inline constexpr i32 MAIL_CHARGE = 9;
inline constexpr i32 SHOP_LARGESS = 10;
inline constexpr i32 ITEM_RENEW = 11;
inline constexpr i32 BUY_LIFE = 12;
inline constexpr i32 TURNUP_LOST = 13;
inline constexpr i32 ITEM_PRESENT_GET = 14;
inline constexpr i32 ITEM_SALE_GET = 15;
inline constexpr i32 CHAR_UPGRADE = 16;
inline constexpr i32 TANK_HIRE = 17;
inline constexpr i32 DRAW_AWARD = 18;
inline constexpr i32 QUEST_AWARD = 19;
inline constexpr i32 GM_GIVE = 20;
inline constexpr i32 CO_INVESTMENT_COST = 21;
inline constexpr i32 OPEN_VIP = 22;
inline constexpr i32 OPEN_EXP2 = 23;
inline constexpr i32 TEAM_DONATE = 24;
inline constexpr i32 TANK_STTH = 25;
inline constexpr i32 TANK_SKILLUP = 26;
inline constexpr i32 SHOP_MULTI_BUY = 27;
inline constexpr i32 CONVERT_ITEM = 28;
inline constexpr i32 STAGE_REWARD = 29;
inline constexpr i32 SHOP_REBATE = 30;
inline constexpr i32 BATTLE_GET = 31;
inline constexpr i32 ESCAPE_AMERCE = 32;
inline constexpr i32 CO_STTH_EQUIP = 33;
inline constexpr i32 CO_PLANT_EQUIP = 34;
inline constexpr i32 CO_OPEN_SVR_ACTIVITY = 35;
inline constexpr i32 CO_BUY_THEW = 36;
inline constexpr i32 CO_CHARGE_GIFT = 37;
inline constexpr i32 COT_EXCHANGE_BEGIN = 38;
inline constexpr i32 COT_EXCHANGE_FAIL = 39;
inline constexpr i32 COT_EXCHANGE_OK = 40;
inline constexpr i32 LEAGUE_REWARD = 41;
inline constexpr i32 CO_BUY_HERO_ENTER = 42;
inline constexpr i32 GUILD_DONATE = 43;
inline constexpr i32 BACK_MERIT = 44;
inline constexpr i32 CACH_BACK = 45;
inline constexpr i32 BOOSTER_COMP_ENTER = 46;
inline constexpr i32 CLEAR_BST_COMP_COOL_TIME = 47;
inline constexpr i32 BOOSTER_COMP_DAILY_AWARD = 48;
inline constexpr i32 CHALLENGE_RANK_BEST_AWARD = 49;
inline constexpr i32 CO_TANK_SKILL_UPGRADE = 50;
inline constexpr i32 SOCIAL_QUEST_AWARD = 51;
inline constexpr i32 PRENTICE_CASH_BACK = 52;
inline constexpr i32 STORE_REFRESH_COST = 53;
inline constexpr i32 STORE_PURCHASE_COST = 54;
inline constexpr i32 CHEST_OPEN_COST = 55;
inline constexpr i32 LUCK_HAND_COST = 56;
inline constexpr i32 CO_RESET_MAP_ENTER = 57;
inline constexpr i32 CO_EXPEDITION_AWARD = 58;
inline constexpr i32 CO_SIGN_IN = 59;
inline constexpr i32 CO_MAX = 60;
}  // namespace COIN_OPERATE

/// What a reward was given for.
namespace SETTLE_TYPE {
inline constexpr i32 ST_NONE = 0;
inline constexpr i32 ST_BATTLE_AWARD = 1;
inline constexpr i32 ST_SOLO_ADD = 2;
inline constexpr i32 ST_USE_ITEM = 3;
inline constexpr i32 ST_QUEST_AWARD = 4;
inline constexpr i32 ST_DRAW_AWARD = 5;
inline constexpr i32 ST_STAGE_AWARD = 6;
inline constexpr i32 ST_PVP_AWARD = 7;
inline constexpr i32 ST_CONVERT = 8;
inline constexpr i32 ST_ROULETTE = 9;
inline constexpr i32 ST_LEAGUE = 10;
inline constexpr i32 ST_SPLIT_ITEM = 11;
inline constexpr i32 ST_PVE_EVAL = 12;
inline constexpr i32 ST_TEAM_PVP_AWARD = 13;
inline constexpr i32 ST_TEAM_PVE_AWARD = 14;
inline constexpr i32 ST_HAPPLY_AWARD = 15;
inline constexpr i32 ST_BOOSTER_COMPETE_AWARD = 16;
inline constexpr i32 ST_SOCIAL_QUEST_AWARD = 17;
inline constexpr i32 ST_OPEN_CHEST = 18;
inline constexpr i32 ST_EXPEDITION_AWARD = 19;
inline constexpr i32 ST_INVESTMENT_BACK = 20;
inline constexpr i32 ST_MAX = 21;
}  // namespace SETTLE_TYPE

/// What an item is. `ITEM_T_CASH` and `ITEM_T_GOLDEN` stand for money that is shown as an item.
namespace ITEM_TYPE {
inline constexpr i32 ITEM_T_EAR = 0;
inline constexpr i32 ITEM_T_HELMET = 1;
inline constexpr i32 ITEM_T_HAIR = 2;
inline constexpr i32 ITEM_T_EYE = 3;
inline constexpr i32 ITEM_T_FACE = 4;
inline constexpr i32 ITEM_T_TANKBODY = 5;
inline constexpr i32 ITEM_T_ARTILLERY = 6;
inline constexpr i32 ITEM_T_ATTACHED = 7;
inline constexpr i32 ITEM_T_ENGINE = 8;
inline constexpr i32 ITEM_T_BROADCAST = 9;
inline constexpr i32 ITEM_EXTERNAL_MAX = 10;
inline constexpr i32 ITEM_T_PRESENT = 20;
inline constexpr i32 ITEM_T_CHAT = 21;
inline constexpr i32 ITEM_T_VIP = 22;
inline constexpr i32 ITEM_T_EXP_TWO = 23;
inline constexpr i32 ITEM_T_LIMIT_CLEAR = 24;
inline constexpr i32 ITEM_T_EXP = 25;
inline constexpr i32 ITEM_T_GENERAL = 26;
inline constexpr i32 ITEM_T_DROP = 27;
inline constexpr i32 ITEM_T_AVATAR = 28;
inline constexpr i32 ITEM_T_TANK_SKIN = 29;
inline constexpr i32 ITEM_T_CHAR_EQUIP = 30;
inline constexpr i32 ITEM_T_TOKEN = 31;
inline constexpr i32 ITEM_T_AVATAR_CARD = 32;
inline constexpr i32 ITEM_T_FLAUNT = 33;
inline constexpr i32 ITEM_T_HAMMER = 34;
inline constexpr i32 ITEM_T_TICKET = 35;
inline constexpr i32 ITEM_T_BOOSTER = 36;
inline constexpr i32 ITEM_T_BT_EXP = 37;
inline constexpr i32 ITEM_T_BT_STTH = 38;
inline constexpr i32 ITEM_T_BT_CP_RATE = 39;
inline constexpr i32 ITEM_T_BT_TRANS = 40;
inline constexpr i32 ITEM_T_BT_COMPOSE = 41;
inline constexpr i32 ITEM_T_CASHBACK = 42;
inline constexpr i32 ITEM_T_MAP_KEY = 43;
inline constexpr i32 ITEM_T_EQUIP = 44;
inline constexpr i32 ITEM_T_TANK = 45;
inline constexpr i32 ITEM_T_GOLDEN = 46;
inline constexpr i32 ITEM_T_SOLO_MULT = 47;
inline constexpr i32 ITEM_T_CASH = 48;
inline constexpr i32 ITEM_T_GUILD_COIN = 80;
inline constexpr i32 ITEM_T_MAX = 100;
}  // namespace ITEM_TYPE

/// What created, moved or consumed an item.
namespace ITEM_ACTION_TYPE {
inline constexpr i32 IAT_UNKNOW = 0;
inline constexpr i32 IAT_WORSHIP = 1;
inline constexpr i32 IAT_GOODS_BUY = 2;
inline constexpr i32 IAT_MAIL_PICKUP = 3;
inline constexpr i32 IAT_CHAR_DROP = 4;
inline constexpr i32 IAT_MAIL_SEND = 5;
inline constexpr i32 IAT_MAIL_DELETE = 6;
inline constexpr i32 IAT_SWAP_ITEM = 7;
inline constexpr i32 IAT_MAIL_SYS_SEND = 8;
inline constexpr i32 IAT_SHOP_LAGESS = 9;
inline constexpr i32 IAT_PRESENT_GET = 10;
inline constexpr i32 IAT_USE_ITEM = 11;
inline constexpr i32 IAT_CLEANUP_CONT = 12;
inline constexpr i32 IAT_QUEST_AWARD = 13;
inline constexpr i32 IAT_GM_GIVE = 14;
inline constexpr i32 IAT_GUILD_GIFT = 15;
inline constexpr i32 IAT_TANK_UP = 16;
inline constexpr i32 IAT_TANK_STTH = 17;
inline constexpr i32 IAT_TANK_SKILLUP = 18;
inline constexpr i32 IAT_BATTLE_GET = 19;
inline constexpr i32 IAT_ITEM_DROP_GET = 20;
inline constexpr i32 IAT_SHOP_WITHDRAW = 21;
inline constexpr i32 IAT_SHOP_MULTI_BUY = 22;
inline constexpr i32 IAT_MULTI_WITHDRAW = 23;
inline constexpr i32 IAT_PVE_ADDED = 24;
inline constexpr i32 IAT_SOLO_ADDED = 25;
inline constexpr i32 IAT_DRAW_AWARD = 26;
inline constexpr i32 IAT_CONVERT_LOSE = 27;
inline constexpr i32 IAT_CONVERT_GET = 28;
inline constexpr i32 IAT_STAGE_REWARD = 29;
inline constexpr i32 IAT_GET_AVATAR = 30;
inline constexpr i32 IAT_PLANT_EQUIP = 31;
inline constexpr i32 IAT_STTH_EQUIP = 32;
inline constexpr i32 IAT_COMPOSE_BOOSTER = 33;
inline constexpr i32 IAT_OPEN_SVR_ACTIVITY = 34;
inline constexpr i32 IAT_TIME_LIMIT = 35;
inline constexpr i32 IAT_ROULETTE_GET = 36;
inline constexpr i32 IAT_ROULETTE_LOSE = 37;
inline constexpr i32 IAT_LEAGUE_AWARD = 38;
inline constexpr i32 IAT_SPLIT_LOSE = 39;
inline constexpr i32 IAT_SPLIT_GET = 40;
inline constexpr i32 IAT_BST_COMP_GET = 41;
inline constexpr i32 IAT_SOCIAL_QUEST_AWARD = 42;
inline constexpr i32 IAT_STORE_PURCHASE = 43;
inline constexpr i32 IAT_CHEST_OPEN = 44;
inline constexpr i32 IAT_EXPEDITION_AWARD = 45;
inline constexpr i32 IAT_TANK_ADD_STAR = 46;
inline constexpr i32 IAT_SIGN_IN = 47;
inline constexpr i32 IAT_MAX = 48;
}  // namespace ITEM_ACTION_TYPE

/// Flags of one item of the player.
namespace ITEM_EXT_FLAG_BIT {
inline constexpr i32 IEF_SYS_BIND = 1 << 0;    // bound to the character
inline constexpr i32 IEF_USER_LOCK = 1 << 1;   // locked by the player
inline constexpr i32 IEF_TIME_START = 1 << 2;  // its lifetime is running
inline constexpr i32 IEF_CUR_AVATAR = 1 << 3;
inline constexpr i32 IEF_NO_NEW = 1 << 4;
inline constexpr i32 IEF_CUR_USE = 1 << 5;
}  // namespace ITEM_EXT_FLAG_BIT

/// Ids of items that the code itself asks for.
namespace ITEM_BUY_ID {
inline constexpr i32 CHANNEL_WORLD_ITEM_ID = 2100001;
inline constexpr i32 CHANNEL_BUGLE_ITEM_ID = 2100002;
inline constexpr i32 SPRAY_ITEM_ID = 2600001;
inline constexpr i32 RENAME_ITEM_ID = 2600002;
inline constexpr i32 TEAM_RENAME_ITEM_ID = 2600003;
inline constexpr i32 ROULETTE_ITEM_ID = 2600004;
inline constexpr i32 HERO_ENTER_CARD_ITEM_ID = 2600005;
inline constexpr i32 GUILD_RENAME_ITEM_ID = 2600006;
inline constexpr i32 GUILD_CREATE_ITEM_ID = 2600007;
inline constexpr i32 GUILD_DONATE_ITEM_ID = 8000001;
inline constexpr i32 TEAM_DONATE_ITEM_ID = 8000002;
inline constexpr i32 BACK_MERIT_ITEM_ID = 8000003;
inline constexpr i32 TRANS_BT_TRANS_ITEM_ID = 4000001;
inline constexpr i32 SERVER_CHARGE_AWARD_ITEM_ID_3 = 2004117;
inline constexpr i32 SERVER_CHARGE_AWARD_ITEM_ID_5 = 2004120;
inline constexpr i32 SERVER_DAILY_CHARGE_ITEM_ID_1 = 2004121;
inline constexpr i32 SERVER_DAILY_CHARGE_ITEM_ID_2 = 2004122;
inline constexpr i32 SERVER_DAILY_CHARGE_ITEM_ID_3 = 2004123;
}  // namespace ITEM_BUY_ID

/// What a row of a gift pack gives.
namespace PRESENT_GIVE_TYPE {
inline constexpr i32 PRESENT_GIVE_ITEM = 1;
inline constexpr i32 PRESENT_GIVE_COIN = 2;
inline constexpr i32 PRESENT_GIVE_TANK = 3;
}  // namespace PRESENT_GIVE_TYPE

/// Which of the two costs of character equipment a row holds.
namespace CONSUME_TYPE {
inline constexpr i32 CS_T_EQUIP_STTH = 1;   // enhancing
inline constexpr i32 CS_T_EQUIP_PLANT = 2;  // upgrading
}  // namespace CONSUME_TYPE

/// The containers in which a character's items lie.
namespace CONTAINER_TYPE {
inline constexpr i32 CT_NONE = 0;
inline constexpr i32 CT_EQUIP = 1;  // character equipment, worn and carried
inline constexpr i32 CT_GROCERY = 2;
inline constexpr i32 CT_MATERIAL = 3;
inline constexpr i32 CT_CLOSET = 4;
inline constexpr i32 CT_BOOSTER = 5;
inline constexpr i32 CT_TANK_SKIN = 6;
inline constexpr i32 CONT_T_MAX = 7;
}  // namespace CONTAINER_TYPE

/// Where the slots of the containers begin, and how many there are. The equipment container has the worn
/// slots 0 to 9 and its bag from slot 50 on; what lies between belongs to neither.
namespace ITEM_SLOT_DIVIDE {
inline constexpr i32 SLOT_EQUIP_MIN = 0;
inline constexpr i32 SLOT_EQUIP_MAX = 10;
inline constexpr i32 SLOT_EQUIP_CONT_MIN = 50;
inline constexpr i32 SLOT_EQUIP_COUNT = 250;
inline constexpr i32 SLOT_CLOSET_CONT_MIN = 0;
inline constexpr i32 SLOT_CLOSET_COUNT = 100;
inline constexpr i32 SLOT_GROCERY_CONT_MIN = 0;
inline constexpr i32 SLOT_GROCERY_COUNT = 250;
inline constexpr i32 SLOT_MATERIAL_CONT_MIN = 0;
inline constexpr i32 SLOT_MATERIAL_COUNT = 135;
inline constexpr i32 SLOT_BOOSTER_CONT_MIN = 0;
inline constexpr i32 SLOT_BOOSTER_COUNT = 135;
inline constexpr i32 SLOT_TANK_SKIN_CONT_MIN = 0;
inline constexpr i32 SLOT_TANK_SKIN_COUNT = 135;
}  // namespace ITEM_SLOT_DIVIDE

/// The stores. The names of 3 to 5 mislead.
namespace STORE_TYPE {
inline constexpr i32 STORE_PUBLIC = 0;       // open to everybody
inline constexpr i32 STORE_GOLDENVIP = 1;    // diamond shop, opened by VIP level
inline constexpr i32 STORE_EXPEDITION = 2;   // VIP diamond shop
inline constexpr i32 STORE_PVPARENA = 3;     // the expedition's store
inline constexpr i32 STORE_PVEARENA = 4;     // the arena's store
inline constexpr i32 STORE_BATTLEARENA = 5;  // the PvP hall's store
inline constexpr i32 STORE_GUILDLEAGUE = 6;
inline constexpr i32 STORE_MAX = 7;
}  // namespace STORE_TYPE

namespace CHEST_TYPE {
inline constexpr i32 CHEST_GOLD = 0;  // paid in gold
inline constexpr i32 CHEST_CASH = 1;  // paid in diamonds
inline constexpr i32 CHEST_SOLE = 2;  // the VIP chest, paid in diamonds
inline constexpr i32 CHEST_MAX = 3;
}  // namespace CHEST_TYPE

/// Tabs of the diamond mall, as its HTTP query names them.
namespace GOODS_LABEL_TYPE {
inline constexpr i32 GLT_LABEL_COMMEND = 1;
inline constexpr i32 GLT_LABEL_TANK = 2;
inline constexpr i32 GLT_LABEL_AVATAR = 3;
inline constexpr i32 GLT_LABEL_ITEM = 4;
inline constexpr i32 GLT_LABEL_MATERIAL = 5;
inline constexpr i32 GLT_LABEL_BOOSTER = 6;
inline constexpr i32 GLT_LABEL_TANK_SKIN = 7;
inline constexpr i32 GLT_LABEL_SHORTCUT = 100;
}  // namespace GOODS_LABEL_TYPE

/// Things that a character may do only so often. The client reads those between the two bounds 100 and 105.
namespace LIMIT_ID_TYPE {
inline constexpr i32 MAIL_SEND_COUNT_LIMITID = 1;
inline constexpr i32 TEAM_JOIN_LIMIT = 2;
inline constexpr i32 SYNC_FRIEDN_ID = 4;
inline constexpr i32 PVP_WINNING_LIMIT_ID = 6;
inline constexpr i32 PVP_BUY_LIFE_LIMIT_ID = 7;
inline constexpr i32 PVE_BUY_LIFE_LIMIT_ID = 8;
inline constexpr i32 HERO_FREE_ENTER_LIMIT = 9;
inline constexpr i32 HERO_DAY_ENTER_LIMIT = 10;
inline constexpr i32 HERO_BUY_ENTER_LIMIT = 11;
inline constexpr i32 PVP_WIN_LIMIT_ID = 12;
inline constexpr i32 PVP_LOST_LIMIT_ID = 13;
inline constexpr i32 CHALLENGE_ENTER_LIMIT_ID = 17;
inline constexpr i32 CHALLENGE_RESET_LIMIT_ID = 18;
inline constexpr i32 MASTER_PRENTICE_RELATION_LIMIT_ID = 23;
inline constexpr i32 RECEIVE_PRENTICE_LIMIT_ID = 24;
inline constexpr i32 CLIENT_LIMIT_BEGIN = 100;
inline constexpr i32 CHAR_BUY_THEW = 101;         // stamina purchases of today
inline constexpr i32 CHAR_BUY_SKILL_POINT = 102;  // skill-point purchases of today
inline constexpr i32 LIMIT_DAILY_ADORED = 103;
inline constexpr i32 LIMIT_DAILY_WORSHIP = 104;
inline constexpr i32 CLIENT_LIMIT_END = 105;
}  // namespace LIMIT_ID_TYPE

namespace SEX_TYPE {
inline constexpr i32 SEX_NONE = 0;
inline constexpr i32 SEX_MAN = 1;
inline constexpr i32 SEX_WOMAN = 2;
}  // namespace SEX_TYPE

/// Which level or experience a notice is about.
namespace LEVEL_TYPE {
inline constexpr i32 LT_CHAR_LEVEL = 1;
inline constexpr i32 LT_MIL_LEVEL = 2;
inline constexpr i32 LT_TANK_LEVEL = 3;
}  // namespace LEVEL_TYPE

/// Kinds of rewards that unlock step by step. A stage's id is its kind × 100 and up.
namespace CSTAGE_TYPE {
inline constexpr i32 CSTAGE_COMMON = 0;
inline constexpr i32 CSTAGE_ONLINE = 1;
inline constexpr i32 CSTAGE_LOGINS = 2;
inline constexpr i32 CSTAGE_LEVELS = 3;
inline constexpr i32 CSTAGE_NEWBIE = 4;
inline constexpr i32 CSTAGE_CHARGE = 5;
inline constexpr i32 CSTAGE_VIP = 6;
inline constexpr i32 CSTAGE_FIZZ = 7;
inline constexpr i32 CSTAGE_RETURN = 8;
inline constexpr i32 CSTAGE_DROPS = 9;
inline constexpr i32 CSTAGE_ROULETTE = 10;
inline constexpr i32 CSTAGE_MCLIENT = 11;
inline constexpr i32 CSTAGE_ELO_WEEK = 12;
inline constexpr i32 CSTAGE_ELO_SESSION = 13;
inline constexpr i32 CSTAGE_FIRST_CHARGE = 14;
inline constexpr i32 CSTAGE_ACCUMULATE_CHARGE = 15;
inline constexpr i32 CSTAGE_MAX = 16;
}  // namespace CSTAGE_TYPE

/// Things that the character has done or opened for good. Recharge tier n has bit 9 + n: once it is set, the
/// tier's first-purchase bonus is gone.
namespace CHAR_OP_FLAG_BIT {
inline constexpr i32 COF_TANK_REPAIR = 1 << 0;
inline constexpr i32 COF_TANK_ADD_STAR = 1 << 1;
inline constexpr i32 COF_TANK_BATTLE = 1 << 2;
inline constexpr i32 COF_TANK_RENEW = 1 << 3;
inline constexpr i32 COF_SET_DESKTOP = 1 << 4;
inline constexpr i32 COF_LARGESS = 1 << 5;
inline constexpr i32 COF_TANK_STTEN = 1 << 6;
inline constexpr i32 COF_TANK_UP = 1 << 7;
inline constexpr i32 COF_GOLDENVIP = 1 << 8;   // store 1 is open for good
inline constexpr i32 COF_EXPEDITION = 1 << 9;  // store 2 is open for good
inline constexpr i32 COF_CHARGE_1 = 1 << 10;
inline constexpr i32 COF_CHARGE_2 = 1 << 11;
inline constexpr i32 COF_CHARGE_3 = 1 << 12;
inline constexpr i32 COF_CHARGE_4 = 1 << 13;
inline constexpr i32 COF_CHARGE_5 = 1 << 14;
inline constexpr i32 COF_CHARGE_6 = 1 << 15;
inline constexpr i32 COF_CHARGE_7 = 1 << 16;
inline constexpr i32 COF_CHARGE_8 = 1 << 17;
inline constexpr i32 COF_CHARGE_9 = 1 << 18;
inline constexpr i32 COF_CHARGE_10 = 1 << 19;
}  // namespace CHAR_OP_FLAG_BIT

/// Settings that the server keeps for the character.
namespace CHAR_SETTING_FLAG_BIT {
inline constexpr i32 CSFB_BUY_LIFE_NO_ASK = 1 << 0;
inline constexpr i32 CSFB_HAPPY_BUILD_OP = 1 << 1;
inline constexpr i32 CSFB_HAPPY_QUICK_JOIN = 1 << 2;
inline constexpr i32 CSFB_PVP_BUILD_OP = 1 << 3;
inline constexpr i32 CSFB_PVP_QUICK_JOIN = 1 << 4;
inline constexpr i32 CSFB_PVE_BUILD_OP = 1 << 5;
inline constexpr i32 CSFB_PVE_QUICK_JOIN = 1 << 6;
inline constexpr i32 CSFB_BUY_LIFE_PWD = 1 << 7;
}  // namespace CHAR_SETTING_FLAG_BIT

namespace CHAR_ACTION_FLAG_BIT {
inline constexpr i32 CAFB_SET_NAME = 1 << 0;
inline constexpr i32 CAFB_IC_OPEN_RED_DOT_GUIDE = 1 << 1;  // the guides for low levels run
}  // namespace CHAR_ACTION_FLAG_BIT

}  // namespace kv
