#pragma once

#include <map>
#include <string>

#include "battle/scene/MapTileManager.h"
#include "platform/base/Subscription.h"
#include "platform/display/Shapes.h"

namespace kv {

/// Fills a layer with the part of a map's ground, or of its sky, that the camera sees: the pictures are much
/// larger than the screen, and cut into tiles.
///
/// The tile in row 3 and column 12 is named NAME_03_12, after the first of the sheets, and lies on any of
/// them. They have to be in `ResourcesPools`.
class MapLoadManager {
public:
    /// The names of the sheets' pictures, split at "|". The layer has to outlive this.
    MapLoadManager(Node& layer, const std::string& sheets);

private:
    void measure();
    Image tile(i32 column, i32 row) const;
    std::shared_ptr<Picture> makePicture(i32 column, i32 row) const;
    /// The camera has moved: tiles come and go.
    void loadMapTile();

    Node& m_layer;
    std::string m_name;
    std::vector<std::string> m_sheets;
    MapTileManager m_tiles;
    MapTileRange m_range;
    std::map<std::pair<i32, i32>, std::shared_ptr<Picture>> m_shown;  ///< by column and row
    Subscriptions m_subscriptions;
};

}  // namespace kv
