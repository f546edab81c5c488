#include <gtest/gtest.h>

#include "battle/scene/MapTileManager.h"

namespace kv {
namespace {

TEST(MapTileManager, FindsTheTilesInSight) {
    const MapTileManager tiles({512, 512, 512, 300}, {512, 512});
    const struct {
        MapArea seen;
        MapTileRange tiles;
    } CASES[] = {
        {{0, 0, 1280, 720}, {0, 0, 2, 1}},       {{600, 0, 1880, 720}, {1, 0, 3, 1}},
        {{512, 512, 600, 600}, {0, 0, 1, 1}},     // a shared edge still belongs to the first
        {{382, 0, 1535, 10}, {0, 0, 3, 0}},       // the third tile ends at 1534
        {{1700, 900, 9000, 9000}, {3, 1, 3, 1}},  // beyond the last one
        {{9000, 0, 9500, 10}, {4, 0, -1, 0}},     // nothing
    };
    for (const auto& [seen, range] : CASES)
        EXPECT_EQ(tiles.getMapTileIndex(seen), range) << seen.left << " to " << seen.right;
    EXPECT_EQ(tiles.getMapX(2), 1022);
    EXPECT_EQ(tiles.getMapY(1), 511);
    EXPECT_FALSE(MapTileManager().getMapTileIndex({0, 0, 100, 100}).contains(0, 0));
}

}  // namespace
}  // namespace kv
