/*
 * Keeps a player's daily record of the treasure and trial chapters and decides by it who may enter
 * and what a battle brings. The calls follow the battle: mayEnterInstance checks,
 * useTankInInstance notes the tank, settleInstance counts a victory and works out the reward. All
 * of them reach the same records through chaptersOf, and whatever changes one sends the client the
 * whole list again.
 */
#include "practice/answers/InstanceAnswers.h"

#include "campaign/instances/ActInstanceTool.h"
#include "practice/answers/Commander.h"
#include "practice/answers/Quests.h"
#include "practice/answers/StageAnswers.h"
#include "protocol/BattleCodes.h"
#include "protocol/ProgressCodes.h"
#include "protocol/TankCodes.h"

namespace kv {

namespace {

using Chapters = std::map<u32, CHAPTER_SCENE>;

/// How a player stands in the activities.
Chapters& chaptersOf(PracticePlayer& player) {
    Chapters& chapters = *player.part<Today<Chapters>>();
    for (const CityTemplete* stage : CityTempleteData::arrCitys()) {
        if (stage->nCityType != CITY_TYPE::CITY_TREASURE && stage->nCityType != CITY_TYPE::CITY_TRIALS)
            continue;
        const u32 id = CityTempleteData::getChapterId(stage->nCityType, stage->nChapterId);
        // Stages of one chapter share an id, and try_emplace leaves a record that exists as it is.
        // A new one needs the multiple 1, because settleInstance multiplies by it.
        chapters.try_emplace(id, CHAPTER_SCENE{.m_nChapterId = id, .m_nMultiple = 1});
    }
    return chapters;
}

CHAPTER_SCENE& chapterOf(PracticePlayer& player, const CityTemplete& stage) {
    // For stages of the two types that chaptersOf covers. With another type, operator[] would add
    // a record whose multiple nobody has set to 1.
    return chaptersOf(player)[CityTempleteData::getChapterId(stage.nCityType, stage.nChapterId)];
}

// The first tank with the solo flag, or null when none has it. The pointer goes into the
// commander's tanks, so don't keep it across changes to them.
const TankInstance* tankThatGoes(PracticePlayer& player) {
    const auto& tanks = player.part<Commander>().tanks;
    const auto tank = std::ranges::find_if(
        tanks, [](const TankInstance& one) { return (one.m_extFlag & TANK_EXT_FLAG_BIT::TEF_SOLO) != 0; });
    return tank == tanks.end() ? nullptr : &*tank;
}

void tellChapters(PracticePlayer& player) {
    NotifyChapterScenes list;
    for (const auto& [id, chapter] : chaptersOf(player))
        list.m_scenes.push_back(chapter);
    player.tell(list);
}

}  // namespace

bool mayEnterInstance(PracticePlayer& player, u32 mapId) {
    const CityTemplete* stage = CityTempleteData::getTemplete(mapId);
    const TankInstance* tank = tankThatGoes(player);
    if (!stage || !tank || player.part<Commander>().character.level < stage->nLevelMin ||
        !ActInstanceTool::isChapterOpen(stage->nCityType, stage->nChapterId, serverSecond()))
        return false;
    const CHAPTER_SCENE& chapter = chapterOf(player, *stage);
    const i32 entries = stage->nCityType == CITY_TYPE::CITY_TREASURE ? COMMON_CONSTS_TYPE::CITY_TREASURE_COUNT
                                                                     : COMMON_CONSTS_TYPE::CITY_TRIALS_COUNT;
    // A chapter can be entered with entries left, the wait since the last victory over and a tank
    // not on its list.
    return ActInstanceTool::getLeftCount(&chapter, entries) > 0 &&
           ActInstanceTool::getLeftCoolSecond(&chapter, serverSecond()) == 0 &&
           !ActInstanceTool::isTankUsed(&chapter, tank->m_tpltId);
}

void useTankInInstance(PracticePlayer& player, u32 mapId) {
    // Call it only after mayEnterInstance has agreed: neither the stage nor the tank is checked
    // for null here.
    CHAPTER_SCENE& chapter = chapterOf(player, *CityTempleteData::getTemplete(mapId));
    std::string& used = chapter.m_szUsedTank;
    // Tank kinds are joined by commas: 501 makes "501", then 502 makes "501,502".
    used += (used.empty() ? "" : ",") + std::to_string(tankThatGoes(player)->m_tpltId);
    tellChapters(player);
}

SettleAwardInfo settleInstance(PracticePlayer& player, u32 mapId, i32 stars) {
    SettleAwardInfo reward = rewardOfStage(player, mapId, stars, false);
    reward.m_exp += std::exchange(reward.m_expVip, 0);  // the results of activities show one number
    const CityTemplete* stage = CityTempleteData::getTemplete(mapId);
    if (!stage) return reward;
    CHAPTER_SCENE& chapter = chapterOf(player, *stage);
    // Only a victory raises the count of passes and starts the wait; a defeat leaves both alone.
    if (stars > 0) {
        ++chapter.m_nPassTimes;
        chapter.m_nPassDate = serverSecond();
        tellChapters(player);
        Quests(player).count(stage->nCityType == CITY_TYPE::CITY_TREASURE ? CHECK_TYPE::CKT_JOIN_LOST_PRECIOUS
                                                                          : CHECK_TYPE::CKT_FINISH_TRIAL);
    } else if (const auto* drop = MapDropTempletData::getTemplet(mapId)) {
        reward.m_itemVec = {{drop->nItemId1, 1}};  // nobody comes home with empty hands
    }
    // The multiple applies to gold and items, after the consolation item is set, but not to
    // experience. With 2, 500 gold becomes 1000.
    reward.m_golden *= chapter.m_nMultiple;
    for (SettleItemInfo& item : reward.m_itemVec)
        item.m_count *= chapter.m_nMultiple;
    return reward;
}

bool multiplyRewards(PracticePlayer& player, const ItemTemplet& card) {
    auto& chapters = chaptersOf(player);
    const auto chapter = chapters.find(u32(card.iReuseA));
    // iReuseA names the chapter and iReuseB the multiple. A multiple other than 1 means that a
    // card is in force, and the caller keeps the new card when this returns false.
    if (chapter == chapters.end() || chapter->second.m_nMultiple != 1) return false;
    chapter->second.m_nMultiple = u16(card.iReuseB);
    tellChapters(player);
    return true;
}

void tellInstances(PracticeLink& link, PracticePlayer& player) {
    tellChapters(player);
    everyMorning(link, [&] { tellChapters(player); });
}

}  // namespace kv
