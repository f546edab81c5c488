#pragma once

#include "platform/base/Types.h"

// Codes of quests, activities, research and counters, as messages and game tables carry them. Every code is a
// plain i32; a name that ends in MAX is one past the last code of its run.

namespace kv {

namespace QUEST_TYPE {
inline constexpr i32 QTT_NONE = 0;
inline constexpr i32 QTT_DAILY_FIZZ = 1;
inline constexpr i32 QTT_ACHIEVEMENT = 2;
inline constexpr i32 QTT_COMMON = 3;   // main quests
inline constexpr i32 QTT_LATERAL = 4;  // branch quests
inline constexpr i32 QTT_RANK = 5;
inline constexpr i32 QTT_PROMPT = 6;
inline constexpr i32 QTT_ONLINE = 7;
inline constexpr i32 QTT_DIRECT = 8;  // the guides of the first hours
inline constexpr i32 QTT_PRESENT = 9;
inline constexpr i32 QTT_STABLE_DAILY = 10;
inline constexpr i32 QTT_ACT_DAILY = 11;
inline constexpr i32 QTT_ACT_SLICE = 21;
inline constexpr i32 QTT_ACT_CASH = 22;
inline constexpr i32 QTT_ACT_AWARD_LIMIT = 23;
inline constexpr i32 QTT_ACT_CYCLE = 24;
inline constexpr i32 QTT_FACEBOOK = 31;
}  // namespace QUEST_TYPE

namespace QUEST_STATE_TYPE {
inline constexpr i32 QST_NONE = 0;
inline constexpr i32 QST_NEW_QUEST = 1;
inline constexpr i32 QST_GOING = 2;
inline constexpr i32 QST_COMPLETE = 3;  // the reward waits
inline constexpr i32 QST_OVER = 4;
inline constexpr i32 QST_DRAWING = 5;  // set by the client when the reward was granted
}  // namespace QUEST_STATE_TYPE

/// What a quest counts. The server does the counting.
namespace CHECK_TYPE {
inline constexpr i32 CKT_NONE = 0;
inline constexpr i32 CKT_BATTLE_WIN = 1;
inline constexpr i32 CKT_CON_KILL_TANK = 2;
inline constexpr i32 CKT_KILL_TANK = 3;
inline constexpr i32 CKT_LOGIN = 4;
inline constexpr i32 CKT_JOIN_BATTLE = 5;
inline constexpr i32 CKT_BATTLE_LOSE = 6;
inline constexpr i32 CKT_LIVE_KILL_TANK = 7;
inline constexpr i32 CKT_PROPS_KILL = 8;
inline constexpr i32 CKT_PROPS_CON_KILL = 9;
inline constexpr i32 CKT_FIRST_BLOOD = 10;
inline constexpr i32 CKT_KILL_BUILDING = 11;
inline constexpr i32 CKT_BLOW = 12;
inline constexpr i32 CKT_SCORE_NO1 = 13;
inline constexpr i32 CKT_GET_BUFF = 14;
inline constexpr i32 CKT_CONTROL_TANK = 15;
inline constexpr i32 CKT_KILL_ENEMY = 16;
inline constexpr i32 CKT_EXCHANGE_RMB = 17;
inline constexpr i32 CKT_FRIEND_COUNT = 18;
inline constexpr i32 CKT_TANK_COUNT = 19;
inline constexpr i32 CKT_GET_ITEM = 20;
inline constexpr i32 CKT_USE_AVATAR = 21;
inline constexpr i32 CKT_TANK_BATTLE = 22;
inline constexpr i32 CKT_ADD_FRIEND = 23;
inline constexpr i32 CKT_LEVEL = 24;
inline constexpr i32 CKT_JOIN_TEAM = 25;
inline constexpr i32 CKT_INVITE_COUNT = 26;
inline constexpr i32 CKT_OPEN_UI = 27;  // a screen was opened, a `UI_TYPE`
inline constexpr i32 CKT_CREATE_ROOM = 28;
inline constexpr i32 CKT_JOIN_RANDOM = 29;
inline constexpr i32 CKT_USE_TANK = 30;
inline constexpr i32 CKT_ALL_KILL_TANK = 31;
inline constexpr i32 CKT_USE_PROP_COUNT = 32;
inline constexpr i32 CKT_ALL_KILL_BUILDING = 33;
inline constexpr i32 CKT_BUY_LIFE = 34;
inline constexpr i32 CKT_TANK_STTEN = 35;
inline constexpr i32 CKT_TANK_LEVEL = 36;
inline constexpr i32 CKT_OWN_TANK = 37;
inline constexpr i32 CKT_TANK_SKILL_UP = 38;
inline constexpr i32 CKT_ACEM_COUNT = 39;
inline constexpr i32 CKT_COMPLETE_ACEM = 40;
inline constexpr i32 CKT_BATTLE_LEVEL = 41;
inline constexpr i32 CKT_SHARE_COUNT = 42;
inline constexpr i32 CKT_SET_DESKTOP = 43;
inline constexpr i32 CKT_KEEP_ONLINE = 44;
inline constexpr i32 CKT_BATTLE_MAP_WIN = 45;
inline constexpr i32 CKT_BATTLE_PVE_WIN = 46;
inline constexpr i32 CKT_OWN_COIN = 47;
inline constexpr i32 CKT_VIP = 48;
inline constexpr i32 CKT_BUY_GOODS = 49;
inline constexpr i32 CKT_LARGESS = 50;
inline constexpr i32 CKT_COMPLETE_QUEST = 51;
inline constexpr i32 CKT_OCCUPY_FLAG = 52;
inline constexpr i32 CKT_CHAR_RANK_AWARD = 53;
inline constexpr i32 CKT_TEAM_RANK_AWARD = 54;
inline constexpr i32 CKT_BATTLE_MAP = 55;
inline constexpr i32 CKT_TANK_STTEN_ONCE = 56;
inline constexpr i32 CKT_TANK_TRY = 57;
inline constexpr i32 CKT_TANK_UP_ONCE = 58;
inline constexpr i32 CKT_CHAT_ACTION = 59;
inline constexpr i32 CKT_TANK_UP = 60;
inline constexpr i32 CKT_TANK_UP_ACTION = 61;
inline constexpr i32 CKT_CONSUME_COIN = 62;
inline constexpr i32 CKT_BATTLE_MAP_ID_WIN = 63;
inline constexpr i32 CKT_BT_LEVEL = 64;
inline constexpr i32 CKT_BT_UP_LEVEL = 65;
inline constexpr i32 CKT_BT_RANK = 66;
inline constexpr i32 CKT_BT_COUNT = 67;
inline constexpr i32 CKT_EAT_PROPS = 68;
inline constexpr i32 CKT_BT_APT_COUNT = 69;
inline constexpr i32 CKT_STAGE_AWARD = 70;
inline constexpr i32 CKT_TANK_DEAD = 71;
inline constexpr i32 CKT_AST_KING = 72;
inline constexpr i32 CKT_SOLOPVE_5STAR = 73;
inline constexpr i32 CKT_BATTLE_PVE_DIFF = 74;
inline constexpr i32 CKT_BUY_THEW = 75;
inline constexpr i32 CKT_LIKE_US = 76;
inline constexpr i32 CKT_ACCUMULATE_FIZZ = 77;
inline constexpr i32 CKT_DAY_FIZZ = 78;
inline constexpr i32 CKT_BATTLE_SCORE = 79;
inline constexpr i32 CKT_ROULETTE_COUNT = 80;
inline constexpr i32 CKT_BATTLE_PVE_TIME = 81;
inline constexpr i32 CKT_DAY_FIZZ_COUNT = 82;
inline constexpr i32 CKT_ELO_SCORE = 83;
inline constexpr i32 CKT_BT_CHANGE = 84;
inline constexpr i32 CKT_BT_CLEAR_CHAPTER_HARD = 85;
inline constexpr i32 CKT_SCORE_ASST_NO1 = 86;
inline constexpr i32 CKT_CHAR_CONSUME_CASH_BACK = 87;
inline constexpr i32 CKT_CHAR_CONSUME_CASH_TODAY = 88;
inline constexpr i32 CKT_FACEBOOK_FRIEND_COUNT = 89;
inline constexpr i32 CKT_CHAR_BOOSTER_ATTACK = 90;
inline constexpr i32 CKT_CHAR_VIP_LEVEL = 91;
inline constexpr i32 CKT_BOOSTER_SEQ_WIN = 92;
inline constexpr i32 CKT_BOOSTER_COMPETE_BATTLE = 93;
inline constexpr i32 CKT_BOOSTER_BUY_TIME = 94;
inline constexpr i32 CKT_PVE_EVALUATE_SSS = 95;
inline constexpr i32 CKT_BOOSTER_BATTLE_WIN = 96;
inline constexpr i32 CKT_USE_TANK_SKIN_PVP_WIN = 97;
inline constexpr i32 CKT_CONVERT_ITEM = 98;
inline constexpr i32 CKT_SERVER_CHARGE = 99;
inline constexpr i32 CKT_ONE_CHARGE = 100;
inline constexpr i32 CKT_TANK_LEVEL_COUNT = 101;
inline constexpr i32 CKT_LUCKY_HAND_COUNT = 102;
inline constexpr i32 CKT_EXPEDITION_BATTLE = 103;
inline constexpr i32 CKT_OPEN_CHEST = 104;
inline constexpr i32 CKT_FINISH_TRIAL = 105;
inline constexpr i32 CKT_JOIN_LOST_PRECIOUS = 106;
inline constexpr i32 CKT_UPGRADE_TANK_SKILL = 107;
inline constexpr i32 CKT_PICK_CASH_BACK = 108;
inline constexpr i32 CKT_TANK_EQUIP_ITEM = 109;
inline constexpr i32 CKT_TANK_GRADE_COUNT = 110;
inline constexpr i32 CKT_CREATE_TANK = 111;
inline constexpr i32 CKT_TANK_ADD_STAR = 112;
inline constexpr i32 CKT_TANK_STAR_COUNT = 113;
inline constexpr i32 CKT_LOGIN_IN_TIME_RANGE = 114;
inline constexpr i32 CKT_USE_ITEM = 115;
inline constexpr i32 CKT_SET_VICE_TANK = 116;
inline constexpr i32 CKT_COMPLETE_QUEST_ID = 117;
inline constexpr i32 CKT_ADORED_COUNT = 118;
inline constexpr i32 CKT_ASSIST_RESEARCH = 119;
inline constexpr i32 CKT_MAX = 120;
}  // namespace CHECK_TYPE

/// The screens that a quest can ask the player to open.
namespace UI_TYPE {
inline constexpr i32 UI_NONE = 0;
inline constexpr i32 UI_GAME_HALL = 1;
inline constexpr i32 UI_HERO = 2;
inline constexpr i32 UI_TEAM = 3;
inline constexpr i32 UI_DUNGEON = 4;
inline constexpr i32 UI_SHOP = 5;
inline constexpr i32 UI_COMMANDER = 6;
inline constexpr i32 UI_AWARD = 7;
inline constexpr i32 UI_SETTING = 8;
inline constexpr i32 UI_EXCHANGE_RMB = 9;
inline constexpr i32 UI_LEAGUE = 10;
inline constexpr i32 UI_CHAR = 11;
inline constexpr i32 UI_QUEST = 12;
inline constexpr i32 UI_MAIL = 13;
inline constexpr i32 UI_FRIEND = 14;
inline constexpr i32 UI_VIP = 15;
inline constexpr i32 UI_CONVERT = 16;
inline constexpr i32 UI_COMPANION = 17;
inline constexpr i32 UI_OUTPUT = 18;
inline constexpr i32 UI_ONLINE_STAGE = 19;
inline constexpr i32 UI_GUILD = 20;
inline constexpr i32 UI_MASTER_PRENTICE = 21;
inline constexpr i32 UI_DIFFICULT_INSTANCE = 22;
inline constexpr i32 UI_TANK = 23;
inline constexpr i32 UI_PVE_TANK_SELECT = 24;
inline constexpr i32 UI_MAIN = 25;
inline constexpr i32 UI_DAILY_AWARD = 26;
inline constexpr i32 UI_RESEARCH_CENTER = 27;
}  // namespace UI_TYPE

/// Not in the order of an activity's life.
namespace ACTIVITY_STATE {
inline constexpr i32 ACT_NONE = 0;
inline constexpr i32 ACT_PREPARE = 1;
inline constexpr i32 ACT_RUNNING = 2;
inline constexpr i32 ACT_CLOSED = 3;
inline constexpr i32 ACT_NOT_START = 4;
}  // namespace ACTIVITY_STATE

/// Activities of a server's first weeks. `OS_SETTLE_ACT_START` only marks where the rankings begin.
namespace OPEN_SERVICE_ACTIVITY_TYPE {
inline constexpr i32 OS_ACTIVITY_LEVEL = 0;
inline constexpr i32 OS_SETTLE_ACT_START = 10;
inline constexpr i32 OS_ACTIVITY_TOP_LEVEL = 11;
inline constexpr i32 OS_ACTIVITY_TOP_INSTANCE = 12;
inline constexpr i32 OS_ACTIVITY_TOP_CHG_RANK = 13;
inline constexpr i32 OS_ACTIVITY_MAX = 14;
}  // namespace OPEN_SERVICE_ACTIVITY_TYPE

/// What the tech centre researches.
namespace WORSHIP_ATTR_TYPE {
inline constexpr i32 WAT_POWER = 0;
inline constexpr i32 WAT_HP = 1;
inline constexpr i32 WAT_ATTACK = 2;
inline constexpr i32 WAT_ARMOR = 3;   // physical armour
inline constexpr i32 WAT_EARMOR = 4;  // energy shield
inline constexpr i32 WAT_CTSIS = 5;   // physical penetration
inline constexpr i32 WAT_ECTSIS = 6;  // energy penetration
}  // namespace WORSHIP_ATTR_TYPE

/// What a piece of character equipment adds: `_VAL` an amount, `_PER` a percentage.
namespace EQUIP_ATTR_TYPE {
inline constexpr i32 EAT_NONE = 0;
inline constexpr i32 EAT_HP_VAL = 1;
inline constexpr i32 EAT_ARMOR_VAL = 2;
inline constexpr i32 EAT_EGARMOR_VAL = 3;
inline constexpr i32 EAT_ATTACK_VAL = 4;
inline constexpr i32 EAT_EGATK_VAL = 5;
inline constexpr i32 EAT_CTSIS_VAL = 6;
inline constexpr i32 EAT_EGCTSIS_VAL = 7;
inline constexpr i32 EAT_CP_VAL = 8;
inline constexpr i32 EAT_CE_VAL = 9;
inline constexpr i32 EAT_CPD_VAL = 10;
inline constexpr i32 EAT_CED_VAL = 11;
inline constexpr i32 EAT_SP1_VAL = 12;
inline constexpr i32 EAT_SP2_VAL = 13;
inline constexpr i32 EAT_HP_PER = 14;
inline constexpr i32 EAT_ARMOR_PER = 15;
inline constexpr i32 EAT_ATTACK_PER = 16;
inline constexpr i32 EAT_CTSIS_PER = 17;
inline constexpr i32 EAT_FIRERATE_PER = 18;
inline constexpr i32 EAT_MAX = 19;
}  // namespace EQUIP_ATTR_TYPE

/// Places of the counters in a character's list of battle counts. A shorter list means 0 for the rest.
namespace GAME_COUNT_TYPE {
inline constexpr i32 GCOUNT_NONE = 0;
inline constexpr i32 GCOUNT_WIN = 1;
inline constexpr i32 GCOUNT_LOST = 2;
inline constexpr i32 GCOUNT_ESCAPE = 3;
inline constexpr i32 GCOUNT_MVP = 4;
inline constexpr i32 GCOUNT_AST_KING = 5;
inline constexpr i32 GCOUNT_ELO = 6;
inline constexpr i32 GCOUNT_MAX = 7;
}  // namespace GAME_COUNT_TYPE

/// Limits that client and server share.
namespace COMMON_CONSTS_TYPE {
inline constexpr i32 VIP_MAX_LVL = 15;
inline constexpr i32 CITY_TRIALS_COUNT = 5;
inline constexpr i32 CITY_TREASURE_COUNT = 5;
}  // namespace COMMON_CONSTS_TYPE

namespace RESULT_TYPE {
inline constexpr i32 RESULT_TYPE_SUCCEED = 1;
inline constexpr i32 RESULT_TYPE_FAILED = 2;
}  // namespace RESULT_TYPE

/// Where a system bulletin shows; several places at once are possible.
namespace BULLETIN_POSITION {
inline constexpr i32 BPT_NONE = 0;
inline constexpr i32 BPT_CHAT = 1 << 0;    // a line in the chat
inline constexpr i32 BPT_CENTER = 1 << 1;  // a tip on the screen
inline constexpr i32 BPT_ROLL = 1 << 2;    // the scrolling line
inline constexpr i32 BPT_GUILD = 1 << 3;
}  // namespace BULLETIN_POSITION

}  // namespace kv
