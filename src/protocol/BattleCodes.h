#pragma once

#include "platform/base/Types.h"

// Codes of rooms, maps and battles, as messages and game tables carry them. Every code is a plain i32; a name
// that ends in MAX is one past the last code of its run.

namespace kv {

/// What kind of room a player is in, and so which battle it starts.
namespace ROOM_TYPE {
inline constexpr i32 ROOM_NONE = 0;
inline constexpr i32 ROOM_FREELY = 1;  // free PvP room
inline constexpr i32 ROOM_PVP = 2;     // ladder room
inline constexpr i32 ROOM_TEAM_PVE = 3;
inline constexpr i32 ROOM_PVE = 4;
inline constexpr i32 ROOM_TEAM_MATCH = 5;
inline constexpr i32 ROOM_TEAM_LEAGUE = 6;
inline constexpr i32 ROOM_CLIENT_MAX = 7;
inline constexpr i32 ROOM_CHALLENGE_MATCH = 40;  // arena
inline constexpr i32 ROOM_EXPEDITION = 41;
inline constexpr i32 ROOM_SOLO = 50;
inline constexpr i32 ROOM_TYRO_PVE = 51;
inline constexpr i32 ROOM_PVE_TUROR = 52;
inline constexpr i32 ROOM_PVE_TRAIN = 53;
inline constexpr i32 ROOM_HAPPY = 100;
inline constexpr i32 ROOM_TYRO_HAPPY = 101;
}  // namespace ROOM_TYPE

namespace BATTLE_MODE {
inline constexpr i32 MODE_RANDOM = 0;  // any PvP map
inline constexpr i32 MODE_BASE = 1;
inline constexpr i32 MODE_OCCUPY = 2;
inline constexpr i32 MODE_LIVE = 3;
inline constexpr i32 MODE_CHALLENGE = 4;
}  // namespace BATTLE_MODE

namespace BATTLE_MAP_TYPE {
inline constexpr i32 MAPT_PVP = 1;
inline constexpr i32 MAPT_PVE = 2;
inline constexpr i32 MAPT_TYRO_PVE = 3;
inline constexpr i32 MAPT_PVE_SOLO = 4;
inline constexpr i32 MAPT_PVE_TUTOR = 5;
inline constexpr i32 MAPT_PVE_TRAIN = 6;
inline constexpr i32 MAPT_HAPPY = 7;
inline constexpr i32 MAPT_TYRO_HAPPY = 8;
inline constexpr i32 MAPT_CHALLENGE = 9;
}  // namespace BATTLE_MAP_TYPE

namespace MAP_DIFFICUTY_TYPE {
inline constexpr i32 MAP_DT_NONE = 0;
inline constexpr i32 MAP_DT_COMMON = 1;
inline constexpr i32 MAP_DT_DIFFICULT = 2;
inline constexpr i32 MAP_DT_HERO = 3;
}  // namespace MAP_DIFFICUTY_TYPE

/// The lines and instances of the campaign.
namespace CITY_TYPE {
inline constexpr i32 CITY_BRANCH = 1;
inline constexpr i32 CITY_TRUNK = 2;  // the chapter map, normal
inline constexpr i32 CITY_TRUNK_DIFFICULT = 3;
inline constexpr i32 CITY_TEAM = 4;
inline constexpr i32 CITY_TRIALS = 5;
inline constexpr i32 CITY_TREASURE = 6;
inline constexpr i32 CITY_TRUNK_HERO = 7;
}  // namespace CITY_TYPE

/// How well a stage was passed. Ordered: each step shows one star more.
namespace PVE_EVALUATION_TYPE {
inline constexpr i32 PE_EVAL_NONE = 0;  // not passed yet
inline constexpr i32 PE_EVAL_S = 1;
inline constexpr i32 PE_EVAL_SS = 2;
inline constexpr i32 PE_EVAL_SSS = 3;  // three stars, and sweeping is open
inline constexpr i32 PE_EVAL_MAX = 4;
}  // namespace PVE_EVALUATION_TYPE

/// The side in a battle.
namespace CAMP_TYPE {
inline constexpr i32 CAMP_NONE = 0;  // neutral objects
inline constexpr i32 CAMP_A = 1;
inline constexpr i32 CAMP_B = 2;
inline constexpr i32 CAMP_MAX = 3;
}  // namespace CAMP_TYPE

/// Why the player left a battle.
namespace BATTLE_EXIT_TYPE {
inline constexpr i32 EXIT_OTHER = 0;
inline constexpr i32 EXIT_END = 1;  // it was over: the result screens follow
inline constexpr i32 EXIT_PLAYER = 2;
inline constexpr i32 EXIT_END_PAIR = 3;
}  // namespace BATTLE_EXIT_TYPE

/// What the player chose on the PvP result screen.
namespace BATTLEEND_EXIT_TYPE {
inline constexpr i32 BE_T_PAIR = 1;  // match again
inline constexpr i32 BE_T_EXIT = 2;
}  // namespace BATTLEEND_EXIT_TYPE

/// Places of the counters in a tank's list of battle statistics. A shorter list means 0 for the rest.
namespace DATA_STAT_TYPE {
inline constexpr i32 STAT_DEAD = 0;
inline constexpr i32 STAT_KILL_TANK = 1;
inline constexpr i32 STAT_HIT = 2;
inline constexpr i32 STAT_FIRE = 3;
inline constexpr i32 STAT_HARM = 4;
inline constexpr i32 STAT_HARM_BASE = 5;
inline constexpr i32 STAT_KILL_BARBETTE = 6;
inline constexpr i32 STAT_KILL_BASE = 7;
inline constexpr i32 STAT_EXP = 8;
inline constexpr i32 STAT_COIN = 9;
inline constexpr i32 STAT_BLOW = 10;
inline constexpr i32 STAT_BE_HARM = 11;
inline constexpr i32 STAT_SCORE = 12;
inline constexpr i32 STAT_MAUL = 13;
inline constexpr i32 STAT_ASSIST = 14;
inline constexpr i32 STAT_SPACE = 15;
inline constexpr i32 STAT_BL_FREE = 16;
inline constexpr i32 STAT_BL_COIN = 17;
inline constexpr i32 STAT_BL_GIFT = 18;
inline constexpr i32 STAT_BL_CASH = 19;
inline constexpr i32 STAT_MAX = 20;
}  // namespace DATA_STAT_TYPE

/// How an arena battle of the history ended, for the challenger or for the one who was challenged (guard).
namespace BOOSTER_BATTLE_RESULT {
inline constexpr i32 BBR_CHALLENGE_WIN = 1;
inline constexpr i32 BBR_CHALLENGE_LOSE = 2;
inline constexpr i32 BBR_GUARD_WIN = 3;
inline constexpr i32 BBR_GUARD_LOSE = 4;
inline constexpr i32 BBR_CHALLENGE_LOW_WIN = 5;
inline constexpr i32 BBR_GUARD_HIGH_LOSE = 6;
}  // namespace BOOSTER_BATTLE_RESULT

/// Kinds of objects on the field, as `m_objType` fields have them. The top byte of an object's id has another
/// numbering.
namespace GAME_OBJECT_TYPE {
inline constexpr i32 QROBJ_UNKN = 0;
inline constexpr i32 QROBJ_TANK = 1;
inline constexpr i32 QROBJ_BULLET = 2;
inline constexpr i32 QROBJ_NPC = 3;
inline constexpr i32 QROBJ_PROPS = 4;  // an item on the ground
inline constexpr i32 QROBJ_AINPC = 5;
inline constexpr i32 QROBJ_BUFF = 6;
}  // namespace GAME_OBJECT_TYPE

}  // namespace kv
