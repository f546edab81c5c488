/*
 * Keeps the ground tiles in the camera's view on a layer. The constructor finds the sheets,
 * measure() walks the first row and column for the size of the grid, and loadMapTile() fills the
 * view, then runs again at each BEGIN_POS_CHANGE. The order matters: measuring needs m_name and
 * m_sheets, and the range of tiles comes from the measured grid. m_shown holds what is on the
 * layer, so that a move only touches tiles that enter or leave.
 */
#include "battle/scene/MapLoadManager.h"

#include <fmt/format.h>

#include "battle/model/MapModel.h"
#include "core/CLog.h"
#include "core/CStringUtility.h"
#include "core/GlobalData.h"
#include "core/ResPath.h"
#include "platform/display/Canvas.h"
#include "resources/cache/ResourcesPools.h"

namespace kv {
namespace {

/// A part of the ground. At the edges of the map its outermost pixels go on for a little: that is seen when
/// the screen shakes.
class MapTile : public Picture {
public:
    struct Outside {
        bool left, top, right, bottom;
    };
    MapTile(const Image& image, Outside outside)
        : Picture(image),
          m_columns(stretch(image.size().width, outside.left, outside.right)),
          m_rows(stretch(image.size().height, outside.top, outside.bottom)) {}

protected:
    void paint(Canvas& canvas) override {
        // Each column strip is crossed with each row strip: a tile inside the map is drawn once,
        // one at its corner 2 * 2 = 4 times, the fourth filling the corner outside.
        for (const Strip& x : m_columns)
            for (const Strip& y : m_rows) {
                Image part = image();
                // Strips count in the picture's own size, regions in texture pixels: at density 2,
                // a start of 255 moves the region by 510.
                part.region.x += x.from * part.density;
                part.region.y += y.from * part.density;
                part.region.width = x.length * part.density;
                part.region.height = y.length * part.density;
                canvas.draw(part, {x.to, y.to, x.shown, y.shown});
            }
    }
    Rect paintedExtent() const override {
        return {-BEYOND, -BEYOND, width() + 2 * BEYOND, height() + 2 * BEYOND};
    }

private:
    static constexpr f64 BEYOND = 40;
    /// Which part of the picture is shown where, in one direction.
    struct Strip {
        f64 from, length, to, shown;
    };
    static std::vector<Strip> stretch(f64 length, bool before, bool after) {
        // For a length of 256 at the far edge, {255, 1, 256, 40} is added: the last pixel, drawn
        // 40 wide right behind the picture.
        std::vector<Strip> strips{{0, length, 0, length}};
        if (before) strips.push_back({0, 1, -BEYOND, BEYOND});
        if (after) strips.push_back({length - 1, 1, length, BEYOND});
        return strips;
    }

    std::vector<Strip> m_columns, m_rows;
};

}  // namespace

MapLoadManager::MapLoadManager(Node& layer, const std::string& sheets) : m_layer(layer) {
    for (const std::string& file : CStringUtility::parseSeparatorText(sheets)) {
        const std::string name = CStringUtility::deleteImageSuffix(file);
        // The first name counts even when its own sheet is missing, as the tiles on the others
        // bear it too.
        if (m_name.empty()) m_name = name;
        const std::string path = ResPath::MAP_PATH + name;
        if (ResourcesPools::instance().hasTextureAtlas(path))
            m_sheets.push_back(path);
        else
            CLog::log("找不到地图纹理" + path, "MapLoadManager");
    }
    measure();
    loadMapTile();
    m_subscriptions +=
        MapModel::getInstance().getMessage(MapEvent::BEGIN_POS_CHANGE, [this] { loadMapTile(); });
}

/// A missing tile ends the row or column: nothing is known of what lies behind it.
void MapLoadManager::measure() {
    // Widths come from row 0 and heights from column 0 alone, so the tiles of a column have to be
    // equally wide, and those of a row equally high.
    std::vector<f64> widths, heights;
    for (Image image; (image = tile(static_cast<i32>(widths.size()), 0));)
        widths.push_back(image.size().width);
    for (Image image; (image = tile(0, static_cast<i32>(heights.size())));)
        heights.push_back(image.size().height);
    m_tiles = MapTileManager(widths, heights);
}

Image MapLoadManager::tile(i32 column, i32 row) const {
    const std::string name = fmt::format("{}_{:02}_{:02}", m_name, row, column);
    for (const std::string& sheet : m_sheets)
        if (const Image image = ResourcesPools::instance().picture(sheet, name)) return image;
    return {};
}

/// Neighbours share a pixel, and each shows its half of it: nothing overlaps where clouds meet, and nothing
/// is left open.
std::shared_ptr<Picture> MapLoadManager::makePicture(i32 column, i32 row) const {
    const auto hidden = [&](i32 besideX, i32 besideY) {
        return tile(column + besideX, row + besideY) ? 0.5 : 0.0;
    };
    // A side is 0.5 with a neighbour and 0 without, so 0 also marks the edge of the map. A tile
    // 257 wide between two others shows 256, starting half a pixel in.
    const f64 left = hidden(-1, 0), top = hidden(0, -1), right = hidden(1, 0), bottom = hidden(0, 1);
    Image image = tile(column, row);
    image.region.x += left * image.density;
    image.region.y += top * image.density;
    image.region.width -= (left + right) * image.density;
    image.region.height -= (top + bottom) * image.density;
    auto picture =
        std::make_shared<MapTile>(image, MapTile::Outside{left == 0, top == 0, right == 0, bottom == 0});
    picture->setPosition(m_tiles.getMapX(column) + left, m_tiles.getMapY(row) + top);
    return picture;
}

void MapLoadManager::loadMapTile() {
    const MapTileRange range = m_tiles.getMapTileIndex(ScrollTool::getVisibleArea());
    if (range == m_range) return;
    m_range = range;
    std::erase_if(m_shown, [&](const auto& one) {
        const bool isGone = !range.contains(one.first.first, one.first.second);
        if (isGone) m_layer.remove(one.second);
        return isGone;
    });
    for (i32 column = range.firstColumn; column <= range.lastColumn; ++column)
        for (i32 row = range.firstRow; row <= range.lastRow; ++row) {
            auto& shown = m_shown[{column, row}];
            if (shown) continue;
            shown = makePicture(column, row);
            // The new entry is already in the map, so size() - 1 is the number of tiles before it:
            // it comes right after them, and below whatever else the layer holds. That needs the
            // tiles to be the layer's first children, and the gone ones to be removed beforehand,
            // as above.
            m_layer.addAt(shown, m_shown.size() - 1);
        }
}

}  // namespace kv
