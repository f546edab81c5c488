#pragma once

#include <optional>

#include "battle/scene/MapLoadManager.h"

namespace kv {

/// The ground of the battle, in map pixels.
class MapView : public Node {
public:
    MapView();
    void release() override;

private:
    /// Who has no picture of the ground still sees how far it reaches.
    void showPlainGround();

    std::optional<MapLoadManager> m_tiles;
};

}  // namespace kv
