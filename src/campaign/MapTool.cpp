/*
 * Answers what is open in the campaign by joining the stage tables with the player's level and the
 * progress in PveLockModel, and sends the requests about stages. It keeps no state, so each answer
 * is worked out anew. The questions build on each other: a chapter is as open as its first stage,
 * and the furthest stage is found by asking isMapOpend.
 */
#include "campaign/MapTool.h"

#include <algorithm>

#include "campaign/PveLockModel.h"
#include "core/GameText.h"
#include "core/Tip.h"
#include "player/CharModel.h"
#include "player/PendingAnswer.h"
#include "player/tables/MapTables.h"
#include "player/tables/StageTables.h"

namespace kv {

bool MapTool::isMapOpend(u32 mapId, bool showTip) {
    const CityTemplete* stage = CityTempleteData::getTemplete(mapId);
    if (!stage) return false;
    // The level comes first and holds even for a stage that was passed; it also decides which of
    // the two tips is shown.
    if (CharModel::getInstance().level < stage->nLevelMin) {
        if (showTip)
            tellPlayer(fill(GameText::INSTANCE_TEXT_8, {{GameText::WILDCARD_NUM_1, stage->nLevelMin}}));
        return false;
    }
    // An id of 0 means no stage before. Otherwise a mention by the server is enough, even without
    // stars.
    const auto isKnown = [](u32 before) {
        return before == 0 || PveLockModel::getInstance().getCityInfo(before);
    };
    // A passed stage stays open even if the ones before it aren't known.
    const bool isOpen = isMapPassed(mapId) || (isKnown(stage->nPreId1) && isKnown(stage->nPreId2));
    if (!isOpen && showTip) tellPlayer(GameText::UI_TEXT_58);
    return isOpen;
}

bool MapTool::isMapPassed(u32 mapId) {
    return PveLockModel::getInstance().starsOf(mapId) > 0;
}

std::vector<u32> MapTool::getMapsIdByChapter(u32 chapterId, u32 cityType) {
    auto stages = CityTempleteData::getCitys(cityType, chapterId);
    std::ranges::sort(stages, {}, &CityTemplete::nOrderId);
    std::vector<u32> mapIds;
    for (const CityTemplete* stage : stages)
        mapIds.push_back(stage->nMapId);
    return mapIds;
}

bool MapTool::isChapterOpened(u32 chapterId, u32 cityType, bool showTip) {
    const auto mapIds = getMapsIdByChapter(chapterId, cityType);
    // Relies on the sorted order: front() is the stage with the lowest nOrderId, and it mustn't be
    // read from an empty list.
    return !mapIds.empty() && isMapOpend(mapIds.front(), showTip);
}

u32 MapTool::getLastOpenedMapId(u32 cityType) {
    const CityTemplete* last = nullptr;
    // Pairs compare the chapter first, then the order: (2, 1) is ahead of (1, 9).
    const auto rank = [](const CityTemplete* stage) { return std::pair(stage->nChapterId, stage->nOrderId); };
    for (const MapTemplet* map : MapTempletData::getPVETempletList()) {
        const CityTemplete* stage = CityTempleteData::getTemplete(map->nMapId);
        // The cheap tests stand first, so isMapOpend runs only for a stage that would beat the
        // best one so far. No tip is asked for, as a search would show many.
        if (stage && stage->nCityType == cityType && (!last || rank(stage) > rank(last)) &&
            isMapOpend(map->nMapId))
            last = stage;
    }
    return last ? last->nMapId : 0;
}

bool MapTool::requestSelectMap(u32 mapId) {
    // Either message ends the wait, so a rejection doesn't leave the player waiting for a start.
    return sendAndWait(RequestSelectTutorMap{.m_nMapId = mapId},
                       {MSG_NOTIFY_START_GAME, MSG_REJECT_SELECT_SCENE});
}

void MapTool::requestSweepMap(u32 mapId, u32 times, bool useDiamonds) {
    sendAndWait(RequestSweepMap{.m_nMapId = mapId, .m_nTimes = times, .m_bUseRmb = useDiamonds},
                {NotifySweepAward::THIS_MSG_TYPE});
}

void MapTool::requestRestMapEnterCount(u32 mapId) {
    sendAndWait(RequestRestMapEnterCount{.m_nMapId = mapId}, {UpdateCityInfo::THIS_MSG_TYPE});
}

}  // namespace kv
