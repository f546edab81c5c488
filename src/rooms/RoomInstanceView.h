#pragma once

#include "campaign/InstanceWindow.h"

namespace kv {

/// The map of the campaign, from which a room takes the stage that it fights on.
class RoomInstanceView : public InstanceWindow, public IBack {
public:
    RoomInstanceView() = default;
    /// What it is opened with means nothing to it.
    explicit RoomInstanceView(i32) {}
    void back() override { closeSelf(); }

private:
    void onStageSelected(u32 mapId) override;
};

}  // namespace kv
