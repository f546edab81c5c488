#pragma once

#include <optional>

#include "battle/scene/MapLoadManager.h"

namespace kv {

/// The ground of the battle, in map pixels. It hears what the player taps beside everything else.
class MapView : public Node {
public:
    MapView();
    void release() override;

protected:
    bool hits(Point) const override { return m_tiles.has_value(); }

private:
    void listenToTaps();

    std::optional<MapLoadManager> m_tiles;
    std::map<int, Point> m_fingers;  ///< where they came down, on the stage
};

}  // namespace kv
