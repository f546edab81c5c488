#pragma once

#include "protocol/BattleCodes.h"

// What the kind of a room, a ROOM_TYPE, says about the battles in it.
namespace kv {

/// Arena and expedition: the tanks fight by themselves.
constexpr bool isAutomatic(i32 roomType) {
    return roomType == ROOM_TYPE::ROOM_CHALLENGE_MATCH || roomType == ROOM_TYPE::ROOM_EXPEDITION;
}

/// The players fight against the map.
constexpr bool isPve(i32 roomType) {
    using namespace ROOM_TYPE;
    return roomType == ROOM_PVE || roomType == ROOM_SOLO || roomType == ROOM_TYRO_PVE ||
           roomType == ROOM_PVE_TUROR || roomType == ROOM_PVE_TRAIN;
}

}  // namespace kv
