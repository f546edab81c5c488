#pragma once

#include <optional>

#include "battle/scene/MapLoadManager.h"

namespace kv {

/// The ground of the battle, in map pixels. It takes the touches that nobody above it wants, also beyond the
/// edge of the map, and tells the taps among them.
class MapView : public Node {
public:
    MapView();
    void release() override;

protected:
    bool hits(Point) const override { return true; }

private:
    void listenToTaps();
    /// Who has no picture of the ground still sees how far it reaches.
    void showPlainGround();

    std::optional<MapLoadManager> m_tiles;
    std::map<int, Point> m_fingers;  ///< where they came down, on the stage
};

}  // namespace kv
