#include "player/tables/StageTables.h"

namespace kv {

void CityTempleteData::init(pugi::xml_node table) {
    s_chapters.clear();
    fill(table, [](const CityTemplete& stage) { s_chapters.insert(stage.nChapterId); });
}

const CityTemplete* CityTempleteData::getTempletByInfo(u32 cityType, u32 chapterId, i32 orderId) {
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
