#pragma once

#include <vector>

#include "battle/map/ScrollTool.h"

namespace kv {

/// Tiles by their places in the grid; nothing when the last column or row is -1.
struct MapTileRange {
    i32 firstColumn = 0, firstRow = 0, lastColumn = -1, lastRow = -1;

    bool contains(i32 column, i32 row) const {
        return column >= firstColumn && column <= lastColumn && row >= firstRow && row <= lastRow;
    }
    friend bool operator==(const MapTileRange&, const MapTileRange&) = default;
};

/// Where the tiles lie that a map's picture is cut into. Neighbours share one map pixel.
class MapTileManager {
public:
    MapTileManager() = default;
    MapTileManager(const std::vector<f64>& columnWidths, const std::vector<f64>& rowHeights);

    /// What covers a part of the map.
    MapTileRange getMapTileIndex(const MapArea& area) const;
    f64 getMapX(i32 column) const { return m_columns[static_cast<std::size_t>(column)].begin; }
    f64 getMapY(i32 row) const { return m_rows[static_cast<std::size_t>(row)].begin; }

private:
    struct Span {
        f64 begin, end;
    };
    using Spans = std::vector<Span>;
    static Spans lineUp(const std::vector<f64>& lengths);
    static std::pair<i32, i32> covering(const Spans& spans, i32 from, i32 to);

    Spans m_columns, m_rows;
};

}  // namespace kv
