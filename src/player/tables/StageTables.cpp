/*
 * Fills the stage table, gathers the distinct chapter numbers of its rows, and answers look-ups by
 * city type and chapter with a scan, since the key is the map id alone.
 */
#include "player/tables/StageTables.h"

#include "core/GameText.h"
#include "core/tables/ReadTable.h"

namespace kv {

void CityTempleteData::init(pugi::xml_node table) {
    // The set is static, so without this a second init would keep the chapters of the earlier
    // table.
    s_chapters.clear();
    fill(table, [](const CityTemplete& stage) { s_chapters.insert(stage.nChapterId); });
}

std::string CityTempleteData::chapterName(u32 chapter) {
    static const std::string* const NAMES[] = {&GameText::PVE_TXT1, &GameText::PVE_TXT2, &GameText::PVE_TXT3,
                                               &GameText::PVE_TXT4, &GameText::PVE_TXT5, &GameText::PVE_TXT6,
                                               &GameText::PVE_TXT7, &GameText::PVE_TXT8, &GameText::PVE_TXT9};
    // Chapter 1 reads NAMES[0] and 9 reads NAMES[8]; 0 and 10 give an empty string.
    return chapter >= 1 && chapter <= std::size(NAMES) ? *NAMES[chapter - 1] : "";
}

const CityTemplete* CityTempleteData::getTempletByInfo(u32 cityType, u32 chapterId, i32 orderId) {
    // The first match wins; an orderId of -1 becomes 4294967295 in the comparison.
    for (const auto* stage : getCitys(cityType, chapterId))
        if (stage->nOrderId == static_cast<u32>(orderId)) return stage;
    return nullptr;
}

CityTempleteData::Stages CityTempleteData::getCitys(u32 cityType, u32 chapterId) {
    return select([=](const CityTemplete& stage) {
        return stage.nCityType == cityType && stage.nChapterId == chapterId;
    });
}

}  // namespace kv
