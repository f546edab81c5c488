#pragma once

#include <set>

#include "core/tables/GameTable.h"

namespace kv {

/// A PvE stage: where it stands in the campaign or among the activities, and what opens it. Its id is the id
/// of its battle map.
struct CityTemplete {
    u32 nMapId{};
    u32 nCityType{}, nChapterId{}, nOrderId{};  ///< CITY_TYPE, chapter, place or difficulty in it; from 1
    u32 nPreId1{}, nPreId2{}, nLevelMin{};      ///< stages that must be passed first, and the lowest level
    std::string szOpenTime;                     ///< weekdays of an activity, 1 Monday to 7 Sunday: "1,3,5"
    std::string szGuiImage, szBackground;

    KV_COLUMNS(nMapId, nCityType, nChapterId, nOrderId, nPreId1, nPreId2, nLevelMin, szOpenTime, szGuiImage,
               szBackground)
    u32 key() const { return nMapId; }
};
class CityTempleteData : public KeyedTable<CityTemplete> {
public:
    using Stages = std::vector<const CityTemplete*>;

    static void init(pugi::xml_node table);
    static const CityTemplete* getTemplete(u32 mapId) { return getTemplet(mapId); }
    static const CityTemplete* getTempletByInfo(u32 cityType, u32 chapterId, i32 orderId);
    static Stages getCitys(u32 cityType, u32 chapterId);
    /// Names a chapter of activities in its record, and on the cards that multiply its reward.
    static constexpr u32 getChapterId(u32 cityType, u32 chapter) {
        return cityType * 1'000'000 + chapter * 100;
    }
    /// "第一章"; empty from the tenth on.
    static std::string chapterName(u32 chapter);
    static Stages arrCitys() { return getAllTemplet(); }
    /// The chapter numbers of all city types, rising.
    static std::vector<u32> arrChapters() { return {s_chapters.begin(), s_chapters.end()}; }

private:
    static inline std::set<u32> s_chapters;
};

/// What a stage may drop, in the order in which it is shown; 0 leaves a gap.
struct MapDropTemplate {
    u32 nMapId{};
    u32 nItemId1{}, nItemId2{}, nItemId3{}, nItemId4{}, nItemId5{}, nItemId6{};

    KV_COLUMNS(nMapId, nItemId1, nItemId2, nItemId3, nItemId4, nItemId5, nItemId6)
    u32 key() const { return nMapId; }

    /// Without the gaps.
    std::vector<u32> items() const {
        std::vector<u32> all{nItemId1, nItemId2, nItemId3, nItemId4, nItemId5, nItemId6};
        std::erase(all, 0U);
        return all;
    }
};
using MapDropTempletData = KeyedTable<MapDropTemplate>;

}  // namespace kv
