#pragma once

#include <optional>

#include "battle/scene/MapDialogs.h"
#include "battle/scene/MapLoadManager.h"

namespace kv {

/// What lies above the battle, in map pixels: clouds, where the map has a sky, and what is said in it.
class MapSkyView : public Node {
public:
    MapSkyView();
    void release() override;

private:
    std::optional<MapLoadManager> m_tiles;
    std::optional<MapDialogs> m_dialogs;
};

}  // namespace kv
