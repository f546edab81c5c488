#pragma once

#include <string>

#include "net/UINT64.h"
#include "platform/base/Types.h"

namespace kv {

struct NpcTemplet;

/// What an object of the battle is. Its id says so in its top byte.
namespace BattleObjectType {
inline constexpr i32 TYPE_PLAYER = 0;  // a player's tank
inline constexpr i32 TYPE_BULLET = 1;
inline constexpr i32 TYPE_NPC = 2;  // a building, a base, a turret
inline constexpr i32 TYPE_ITEM = 3;
inline constexpr i32 TYPE_AI_NPC = 4;  // a computer opponent
}  // namespace BattleObjectType

/// What an object's id alone tells about it.
struct BattleObjectTool {
    static constexpr i32 getObjectType(const UINT64& id) { return static_cast<i8>(id.hipart >> 24); }
    /// The id of the object with this number among those of its kind. A player's tank has the number of the
    /// player's account, an object of the map its instance id in the map file.
    static constexpr UINT64 getObjectId(i32 type, u32 number) {
        return {.lowpart = number, .hipart = static_cast<u32>(type) << 24};
    }

    /// "" for an object that isn't on the field.
    static std::string getObjectName(const UINT64& id);
    /// CAMP_NONE for an object that isn't on the field.
    static i32 getObjectCamp(const UINT64& id);
    /// Whose pictures an object of the map has: what belongs to a camp stands there in the colours of its
    /// side.
    static const NpcTemplet* getLook(u32 templetId, i32 camp);
};

/// The colours of the sides, 0xRRGGBB.
struct CampColor {
    static constexpr u32 COLOR_BLUE = 0x0033ff, COLOR_RED = 0xff0000, COLOR_NONE = 0xffff00;
    static constexpr const char *HTML_COLOR_BLUE = "#0033ff", *HTML_COLOR_RED = "#ff0000";

    static u32 getCampColor(i32 camp);
};

}  // namespace kv
