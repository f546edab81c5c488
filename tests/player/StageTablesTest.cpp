/*
 * Checks that stages are found by type, chapter and order, and that chapters are listed once each.
 */
#include "core/LoadRows.h"
#include "player/tables/StageTables.h"

namespace kv {
namespace {

TEST(CityTempleteData, FindsStagesByTheirPlace) {
    loadRows<CityTempleteData>(
        "<r><nMapId>1</nMapId><nCityType>2</nCityType><nChapterId>2</nChapterId><nOrderId>1</nOrderId></r>"
        "<r><nMapId>2</nMapId><nCityType>2</nCityType><nChapterId>10</nChapterId></r>"
        "<r><nMapId>3</nMapId><nCityType>3</nCityType><nChapterId>1</nChapterId></r>"
        "<r><nMapId>3</nMapId><nCityType>3</nCityType><nChapterId>2</nChapterId></r>");
    EXPECT_EQ(CityTempleteData::getTempletByInfo(2, 2, 1)->nMapId, 1u);
    // Row 2 gives no nOrderId, so it is found under order 0.
    EXPECT_EQ(CityTempleteData::getTempletByInfo(2, 10, 0)->nMapId, 2u);
    EXPECT_EQ(CityTempleteData::getTempletByInfo(2, 2, 2), nullptr);
    EXPECT_EQ(CityTempleteData::getCitys(3, 2).size(), 1u);
    // Sorted as numbers, with 10 after 2. Chapter 1 shows that both rows of map 3 are kept.
    EXPECT_EQ(CityTempleteData::arrChapters(), (std::vector<u32>{1, 2, 10}));
}

}  // namespace
}  // namespace kv
