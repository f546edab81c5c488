#pragma once

#include "platform/base/Types.h"

// Codes of tanks, skills, buffs and bullets, as messages and game tables carry them. Every code is a plain
// i32; a name that ends in MAX is one past the last code of its run.

namespace kv {

/// Colour and step of a tank, in rising order.
namespace TANK_GRADE_TYPE {
inline constexpr i32 TANK_WHITE = 0;
inline constexpr i32 TANK_GREEN = 1;
inline constexpr i32 TANK_GREEN_1 = 2;
inline constexpr i32 TANK_BLUE = 3;
inline constexpr i32 TANK_BLUE_1 = 4;
inline constexpr i32 TANK_BLUE_2 = 5;
inline constexpr i32 TANK_PURPLE = 6;
inline constexpr i32 TANK_PURPLE_1 = 7;
inline constexpr i32 TANK_PURPLE_2 = 8;
inline constexpr i32 TANK_PURPLE_3 = 9;
inline constexpr i32 TANK_GRADE_MAX = 10;
}  // namespace TANK_GRADE_TYPE

/// The roles for which the player has chosen a tank.
namespace TANK_EXT_FLAG_BIT {
inline constexpr i32 TEF_SYS_BIND = 1 << 0;
inline constexpr i32 TEF_JOIN_BATTLE = 1 << 1;  // PvE
inline constexpr i32 TEF_INIT = 1 << 2;         // the tank that the character began with
inline constexpr i32 TEF_ASSISTANT = 1 << 3;
inline constexpr i32 TEF_PVP = 1 << 4;
inline constexpr i32 TEF_SOLO = 1 << 5;  // activity instances
}  // namespace TANK_EXT_FLAG_BIT

/// What an update of a tank changed.
namespace TANK_INST_OP_TYPE {
inline constexpr i32 TIOT_GET_EXP = 1;
inline constexpr i32 TIOT_UP = 2;     // stars
inline constexpr i32 TIOT_STTEN = 3;  // grade
inline constexpr i32 TIOT_REPAIR = 4;
inline constexpr i32 TIOT_WEAR = 5;
inline constexpr i32 TIOT_EXT_FLAG = 6;
inline constexpr i32 TIOT_SKILL_UP = 7;
inline constexpr i32 TIOT_BOOOSTER = 8;
inline constexpr i32 TIOT_CHANGE_EXTERNAL = 9;  // look
inline constexpr i32 TIOT_HIRE = 10;
inline constexpr i32 TIOT_EQUIP = 11;
inline constexpr i32 TIOT_EXPEDITION_INFO = 12;
}  // namespace TANK_INST_OP_TYPE

namespace TANK_CONTAINER_TYPE {
inline constexpr i32 TANK_CT_OWN = 0;
inline constexpr i32 TANK_CT_HIRE = 1;
inline constexpr i32 TANK_CT_MAX = 2;
}  // namespace TANK_CONTAINER_TYPE

/// What a running battle changes of a tank.
namespace TANK_ATTR_TYPE {
inline constexpr i32 ATTR_NONE = 0;
inline constexpr i32 ATTR_SPEED = 1;
inline constexpr i32 ATTR_STAR = 2;
inline constexpr i32 ATTR_MAXHP = 3;
inline constexpr i32 ATTR_FIRE = 4;
inline constexpr i32 ATTR_LIFE = 5;
}  // namespace TANK_ATTR_TYPE

/// The skill slots of a tank in battle. Slots from 20 on hold ammunition boxes and have no names.
namespace SKILL_SLOT {
inline constexpr i32 SSLOT_COMMON = 0;  // the gun
inline constexpr i32 SSLOT_STUNT = 1;   // first skill button
inline constexpr i32 SSLOT_TRAIT = 2;   // second skill button
inline constexpr i32 SSLOT_INNATE = 3;
inline constexpr i32 SSLOT_SKILL4 = 4;
inline constexpr i32 SSLOT_GS_ACTIVE = 5;
inline constexpr i32 SSLOT_GS_PASSIVE_1 = 6;
inline constexpr i32 SSLOT_GS_PASSIVE_2 = 7;
inline constexpr i32 SSLOT_GS_PASSIVE_3 = 8;
inline constexpr i32 SSLOT_GS_PASSIVE_4 = 9;
inline constexpr i32 SSLOT_ENTER_EFFECT = 10;
inline constexpr i32 SSLOT_MAX = 11;
}  // namespace SKILL_SLOT

/// What a skill is aimed at.
namespace SKILL_TARGET_TYPE {
inline constexpr i32 STARGET_SELF = 0;
inline constexpr i32 STARGET_POS = 1;
inline constexpr i32 STARGET_ENEMY = 2;
inline constexpr i32 STARGET_OBJ = 3;
inline constexpr i32 STARGET_CAMP = 5;
inline constexpr i32 STARGET_POS_RANDOM = 6;
}  // namespace SKILL_TARGET_TYPE

/// When a skill takes effect.
namespace SKILL_TRIGGER_TYPE {
inline constexpr i32 STT_AT_ONCE = 0;
inline constexpr i32 STT_FIRE = 1;
inline constexpr i32 STT_END = 2;
inline constexpr i32 STT_STILL = 3;
inline constexpr i32 STT_TIMING = 4;
inline constexpr i32 STT_HP_DOWN = 5;
inline constexpr i32 STT_FIRE_NUM = 6;
inline constexpr i32 STT_RELIVE = 7;
inline constexpr i32 STT_GAIN_GOLD = 8;
inline constexpr i32 STT_ADD_PERSIST = 9;
inline constexpr i32 STT_NPC_HARM = 10;
inline constexpr i32 STT_OCCUPY = 11;
inline constexpr i32 STT_START = 12;
inline constexpr i32 STT_HARM_NPC = 13;
inline constexpr i32 STT_HARM_TANK = 14;
inline constexpr i32 STT_BE_HARM = 16;
inline constexpr i32 STT_ENTER = 17;
inline constexpr i32 STT_BESIDE = 18;
inline constexpr i32 STT_RANGEFIRE = 19;
inline constexpr i32 STT_USE_SKILL_EFFECT = 20;
inline constexpr i32 STT_USE_SKILL_ID = 21;
inline constexpr i32 STT_COLLIDE = 22;
inline constexpr i32 STT_KILL_TANK = 23;
inline constexpr i32 STT_DEAD = 24;
}  // namespace SKILL_TRIGGER_TYPE

/// What a buff does: up to 17 it changes an attribute, above `BUT_STATE_BEGIN` it is a state, from 500 on it
/// is for NPCs.
namespace BUFF_TYPE {
inline constexpr i32 BUT_NONE = 0;
inline constexpr i32 BUT_SPEED = 1;
inline constexpr i32 BUT_FIRE = 2;
inline constexpr i32 BUT_PHY_ATTACK = 3;
inline constexpr i32 BUT_PHY_CTSIS = 4;
inline constexpr i32 BUT_PHY_ARMOR = 5;
inline constexpr i32 BUT_EG_ATTACK = 6;
inline constexpr i32 BUT_EG_CTSIS = 7;
inline constexpr i32 BUT_EG_ARMOR = 8;
inline constexpr i32 BUT_IGNORE_ARMOR = 9;
inline constexpr i32 BUT_MAXHP = 10;
inline constexpr i32 BUT_ATTACK = 11;
inline constexpr i32 BUT_CTSIS = 12;
inline constexpr i32 BUT_ARMOR = 13;
inline constexpr i32 BUT_CRIT = 14;
inline constexpr i32 BUT_CRIT_HARM = 15;
inline constexpr i32 BUT_SP1 = 16;
inline constexpr i32 BUT_SP2 = 17;
inline constexpr i32 BUT_STATE_BEGIN = 20;
inline constexpr i32 BUT_SAFE = 21;
inline constexpr i32 BUT_SHIELD = 22;
inline constexpr i32 BUT_STAR = 23;
inline constexpr i32 BUT_SCATTER = 24;
inline constexpr i32 BUT_CONTINUE = 25;
inline constexpr i32 BUT_STEALTH = 26;
inline constexpr i32 BUT_HP = 27;
inline constexpr i32 BUT_OFFSET = 28;
inline constexpr i32 BUT_DEFEND = 29;
inline constexpr i32 BUT_STUN = 30;
inline constexpr i32 BUT_FURY = 31;
inline constexpr i32 BUT_RADAR = 32;
inline constexpr i32 BUT_NOCOLLIDE = 33;
inline constexpr i32 BUT_LEVITATE = 34;
inline constexpr i32 BUT_SILENT = 35;
inline constexpr i32 BUT_STILL = 36;
inline constexpr i32 BUT_RETORT = 37;
inline constexpr i32 BUT_SKILL = 38;
inline constexpr i32 BUT_REVERSAL = 39;
inline constexpr i32 BUT_PHYSICS_HARM = 40;
inline constexpr i32 BUT_ENERGY_HARM = 41;
inline constexpr i32 BUT_BUILD_HARM = 42;
inline constexpr i32 BUT_DEFEND_PHYSICS = 43;
inline constexpr i32 BUT_DEFEND_ENERGY = 44;
inline constexpr i32 BUT_BEAT_BACK = 45;
inline constexpr i32 BUT_COLLIDE_EFFECT = 46;
inline constexpr i32 BUT_SKILL_AROUND_TRIGGER_ONCE = 47;
inline constexpr i32 BUT_FACE = 49;
inline constexpr i32 BUT_PROWL = 50;
inline constexpr i32 BUT_BACK_TO_PAST = 53;
inline constexpr i32 BUT_DEFEND_FACE_ATTACK = 54;
inline constexpr i32 BUT_CURE = 55;
inline constexpr i32 BUT_BE_CURED = 56;
inline constexpr i32 BUT_GROW_HARM = 57;
inline constexpr i32 BUT_NPCCOOL = 500;
inline constexpr i32 BUT_NPCHARD = 501;
}  // namespace BUFF_TYPE

/// What a skill or an item on the ground does. `PET_HARM_MAX`, `PET_SCENE_BEGIN` and `PET_SELF_BEGIN` only
/// part the runs.
namespace PROPS_EFFECT_TYPE {
inline constexpr i32 PET_NONE = 0;
inline constexpr i32 PET_ADD_HARM = 1;
inline constexpr i32 PET_FIXED_HARM = 2;
inline constexpr i32 PET_LOSSHP_HARM = 3;
inline constexpr i32 PET_HARM_MAX = 10;
inline constexpr i32 PET_ADD_HP = 11;
inline constexpr i32 PET_BUFF = 12;
inline constexpr i32 PET_CLEAN_BUFF = 13;
inline constexpr i32 PET_TRANSFER = 14;
inline constexpr i32 PET_TANK_LIFE = 15;
inline constexpr i32 PET_TRANSFER_TO = 16;
inline constexpr i32 PET_ADD_SCORE = 17;
inline constexpr i32 PET_SP1 = 18;
inline constexpr i32 PET_SP2 = 19;
inline constexpr i32 PET_SCENE_BEGIN = 20;
inline constexpr i32 PET_DEL_PROPS = 21;
inline constexpr i32 PET_ADD_PROPS = 22;
inline constexpr i32 PET_SELF_BEGIN = 30;
inline constexpr i32 PET_GAIN_BUFF = 31;
inline constexpr i32 PET_GAIN_HP = 32;
inline constexpr i32 PET_BLOWUP = 33;
inline constexpr i32 PET_SELF_ADD_HP = 34;
inline constexpr i32 PET_CALL_BACK = 35;
inline constexpr i32 PET_SELF_BUFF = 36;
}  // namespace PROPS_EFFECT_TYPE

/// How a bullet flies. With `BHT_REACH` or `BHT_TRACE` it ends at the point aimed at, else at the edge of the
/// map.
namespace BULLET_FLAG_BIT {
inline constexpr i32 BHT_COLLIDE = 1 << 0;
inline constexpr i32 BHT_REACH = 1 << 1;
inline constexpr i32 BHT_TRACE = 1 << 2;
inline constexpr i32 BHT_PATH = 1 << 3;
}  // namespace BULLET_FLAG_BIT

}  // namespace kv
