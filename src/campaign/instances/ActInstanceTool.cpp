/*
 * Works out whether and how often a chapter of activities can be played, from the server's record
 * of it and from its first stage in the table. Times are moved back by NIGHT before they become a
 * date or a weekday, so both change at the same moment.
 */
#include "campaign/instances/ActInstanceTool.h"

#include <algorithm>
#include <fmt/ranges.h>

#include "campaign/instances/ActInstanceModel.h"
#include "core/CStringUtility.h"
#include "core/CTime.h"
#include "core/GameDefine.h"
#include "core/Language.h"
#include "protocol/BattleCodes.h"

namespace kv {

namespace {

constexpr u32 NIGHT = 5 * CTime::HOUR_SECOND;  // still belongs to the day before

/// Is the number one of a list like "1,3,5"?
bool lists(const std::string& list, u32 number) {
    // Compares whole entries, so 1 is not found in "11,12", as it would be in a search of the raw
    // text.
    return std::ranges::count(CStringUtility::parseSeparatorText(list, ","), std::to_string(number)) > 0;
}

/// 1 Monday to 7 Sunday.
u32 weekdayOf(u32 utcSecond) {
    // Monday 03:00 less NIGHT is Sunday 22:00, which comes as 0 and is returned as 7.
    const u32 fromSunday = u32(std::stoul(CTime::utc2Date(utcSecond - NIGHT, "E")));
    return fromSunday == 0 ? 7 : fromSunday;
}

}  // namespace

i32 ActInstanceTool::getLeftCount(const CHAPTER_SCENE* record, i32 maxCount) {
    return record ? maxCount - record->m_nPassTimes : maxCount;
}

u32 ActInstanceTool::getLeftCoolSecond(const CHAPTER_SCENE* record, u32 utcSecond) {
    if (!record || record->m_nPassDate == 0) return 0;
    // With 200 seconds passed, 400 are left. A date 3 seconds ahead wraps to 4294967293, so it
    // counts as cooled down.
    const u32 passed = utcSecond - record->m_nPassDate;  // very much for a victory that is still to come
    return passed < COOL_SECOND ? COOL_SECOND - passed : 0;
}

bool ActInstanceTool::isTankUsed(const CHAPTER_SCENE* record, u32 tankId) {
    return record && lists(record->m_szUsedTank, tankId);
}

bool ActInstanceTool::canUseMultipleCard(const ActInstanceStruct& chapter) {
    return chapter.cityType == CITY_TYPE::CITY_TREASURE;
}

u32 ActInstanceTool::getChapterMulitple(const ActInstanceStruct& chapter) {
    const auto* record = ActInstanceModel::getInstance().getInstanceInfo(chapter.chapterId());
    return record ? record->m_nMultiple : 1;
}

bool ActInstanceTool::isTheSameDay(u32 utcSecond, u32 otherUtcSecond) {
    return CTime::isTheSameDate(utcSecond - NIGHT, otherUtcSecond - NIGHT);
}

bool ActInstanceTool::isChapterOpen(u32 cityType, u32 chapter, u32 utcSecond) {
    // A chapter without a first stage in the table counts as closed.
    const CityTemplete* first = CityTempleteData::getTempletByInfo(cityType, chapter, 1);
    return first && lists(first->szOpenTime, weekdayOf(utcSecond));
}

std::string ActInstanceTool::getOpenDays(u32 cityType, u32 chapter) {
    const CityTemplete* first = CityTempleteData::getTempletByInfo(cityType, chapter, 1);
    const std::string days = first ? first->szOpenTime : "";
    if (days.empty() || GameDefine::LOCALE != LOCALE_DEF::VI_VN) return days;
    std::vector<std::string> vietnamese;
    // Keeps the order of the table: "1,3,7" becomes "2,4,CN".
    for (const i32 day : CStringUtility::parseSeparatorNumbers(days, ","))
        vietnamese.push_back(day < 7 ? std::to_string(day + 1) : "CN");
    return fmt::format("{}", fmt::join(vietnamese, ","));
}

}  // namespace kv
