#pragma once

#include <vector>

#include "rooms/RoomPlayerProxy.h"

namespace kv {

/// What every room has. The seats stand in the order of their camps.
class RoomFrame : public Layout {
public:
    std::shared_ptr<C2DButton> btnBack, btnLock, btnStart;
    std::shared_ptr<Label> lblStart;
    std::shared_ptr<TextLabel> lblRoomId;
    std::vector<std::shared_ptr<RoomPlayerFrame>> seatsA, seatsB;

protected:
    /// `stage` is the picture over the ground.
    explicit RoomFrame(const char* stage);
    std::shared_ptr<RoomPlayerFrame> addSeat(i32 camp, const std::string& name, f64 x, f64 y, f64 scale);
};

/// One team of up to three.
class LadderRoomFrame : public RoomFrame {
public:
    LadderRoomFrame();
};

/// Two teams of up to three, and the map on which they fight.
class FreeRoomFrame : public RoomFrame {
public:
    FreeRoomFrame();
    std::shared_ptr<C2DButton> btnChangeTeam;
    std::shared_ptr<C2DImage> imgMap;
    std::shared_ptr<TextLabel> lblMapName;
};

}  // namespace kv
