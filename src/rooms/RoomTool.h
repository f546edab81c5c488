#pragma once

#include <limits>
#include <string>
#include <vector>

#include "platform/base/Types.h"

namespace kv {

/// What the hall and the rooms ask the server for. The answer comes as a notice, a refusal as a tip.
struct RoomTool {
    /// Stands for the player who asks.
    static constexpr u32 SELF = std::numeric_limits<u32>::max();
    static constexpr u32 NO_PASSWORD = 0;

    /// A page of the hall, from this entry on.
    static void notifyInHall(i32 roomType, i32 site);
    static void reqCreateRoom(u32 mapId, i32 roomType, const std::string& name);
    static void reqJoinRoom(u32 roomId, i32 roomType, i32 mode, u32 password = NO_PASSWORD);
    /// A ROOM_OP_TYPE. A place that the room needs isn't closed.
    static void sendTeamOptionRequest(i32 operation, u32 target = SELF);
    /// The other side of a free room; the player is told when that isn't possible.
    static void selfChangeCampHandle();
    static void requestSetMap(u32 mapId);

    /// With the whole room, or alone outside of one.
    static void requestStarMatch(i32 roomType);
    static void reqStopMatch();

    static i32 getPlayerNum();
    static bool isSelfRoomMaster();

    /// "" for a map that nobody knows.
    static std::string getMapname(u32 mapId);
    /// What a free room may fight on: any map first, then each of them.
    static std::vector<u32> getMapList();
};

}  // namespace kv
