#pragma once

#include <string>

#include "player/tables/StageTables.h"
#include "protocol/ChapterMessages.h"

namespace kv {

/// A chapter of activities: what its windows are opened with.
struct ActInstanceStruct {
    u32 cityType = 0, chapter = 0;  ///< CITY_TREASURE or CITY_TRIALS; from 1
    i32 maxCount = 0;               ///< how often it may be won in a day

    u32 chapterId() const { return CityTempleteData::getChapterId(cityType, chapter); }
};

/// The rules of the activities. Those on a record take null for a chapter that nobody has entered yet.
struct ActInstanceTool {
    /// Has to pass after a victory, before the chapter opens again.
    static constexpr u32 COOL_SECOND = 600;

    /// Below 0 when the server has counted more than there are.
    static i32 getLeftCount(const CHAPTER_SCENE* record, i32 maxCount);
    static u32 getLeftCoolSecond(const CHAPTER_SCENE* record, u32 utcSecond);
    /// Each tank fights once a day in a chapter.
    static bool isTankUsed(const CHAPTER_SCENE* record, u32 tankId);

    /// Cards multiply the reward of treasure chapters only.
    static bool canUseMultipleCard(const ActInstanceStruct& chapter);
    /// How many times the reward counts now; 1 without a card.
    static u32 getChapterMulitple(const ActInstanceStruct& chapter);

    /// The days of the activities begin at five in the morning.
    static bool isTheSameDay(u32 utcSecond, u32 otherUtcSecond);
    /// The first stage of a chapter tells on which weekdays all of it is open.
    static bool isChapterOpen(u32 cityType, u32 chapter, u32 utcSecond);
    /// Those weekdays as the player's language counts them: Vietnamese begins with Sunday.
    static std::string getOpenDays(u32 cityType, u32 chapter);
};

}  // namespace kv
