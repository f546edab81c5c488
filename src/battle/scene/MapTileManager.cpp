/*
 * Lays a map's tiles out as overlapping spans along each axis, once, and then finds the tiles that
 * an area touches with a binary search for each of its edges.
 */
#include "battle/scene/MapTileManager.h"

#include <algorithm>

namespace kv {

MapTileManager::MapTileManager(const std::vector<f64>& columnWidths, const std::vector<f64>& rowHeights)
    : m_columns(lineUp(columnWidths)), m_rows(lineUp(rowHeights)) {}

MapTileManager::Spans MapTileManager::lineUp(const std::vector<f64>& lengths) {
    constexpr f64 SHARED = 1;
    Spans spans;
    f64 begin = 0;
    for (const f64 length : lengths) {
        spans.push_back({begin, begin + length});
        // Lengths of 100 and 100 give the spans 0 to 100 and 99 to 199.
        begin += length - SHARED;
    }
    return spans;
}

std::pair<i32, i32> MapTileManager::covering(const Spans& spans, i32 from, i32 to) {
    const auto reaching = [&](i32 place) {
        return static_cast<i32>(std::ranges::lower_bound(spans, f64(place), {}, &Span::end) - spans.begin());
    };
    const i32 count = static_cast<i32>(spans.size());
    const i32 first = reaching(from);
    // An area that begins behind the last tile gets -1 as its last, which contains() can't match.
    // One that only ends behind it is cut to the last tile.
    return {first, first == count ? -1 : std::min(reaching(to), count - 1)};
}

MapTileRange MapTileManager::getMapTileIndex(const MapArea& area) const {
    const auto [firstColumn, lastColumn] = covering(m_columns, area.left, area.right);
    const auto [firstRow, lastRow] = covering(m_rows, area.top, area.bottom);
    return {firstColumn, firstRow, lastColumn, lastRow};
}

}  // namespace kv
