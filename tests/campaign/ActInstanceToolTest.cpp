/*
 * Checks the rules for activity chapters: on which days they are open, how many entries are left,
 * how long the cooldown lasts and which tanks were used. The fixture loads two small table rows
 * that the opening rules read, while counts and cooldowns are worked out from a record given by
 * the test. The last test feeds messages into ActInstanceModel and reads the result back through
 * ActInstanceTool.
 */
#include <ctime>

#include "campaign/instances/ActInstanceModel.h"
#include "campaign/instances/ActInstanceTool.h"
#include "core/GameDefine.h"
#include "core/Language.h"
#include "core/LoadRows.h"
#include "protocol/BattleCodes.h"

namespace kv {
namespace {

/// A moment in November 2023, which began with a Wednesday, in the device's own time.
u32 on(int day, int hour, int minute = 0) {
    // Months count from 0, so 10 is November, and years from 1900, so 123 is 2023. The -1 leaves
    // it to mktime to find out about summer time.
    std::tm date{
        .tm_min = minute, .tm_hour = hour, .tm_mday = day, .tm_mon = 10, .tm_year = 123, .tm_isdst = -1};
    return u32(std::mktime(&date));
}

struct ActivityRules : testing::Test {
    ActivityRules() {
        // The text ends inside an open nChapterId, which each row completes with its own number.
        // Chapter 1 has days, with a blank before the 5; chapter 2 has none; chapter 3 does not
        // exist.
        const std::string place = "<nCityType>6</nCityType><nOrderId>1</nOrderId><nChapterId>";
        loadRows<CityTempleteData>("<r><nMapId>1</nMapId>" + place +
                                   "1</nChapterId><szOpenTime>1,3, 5,7</szOpenTime></r>"
                                   "<r><nMapId>2</nMapId>" +
                                   place + "2</nChapterId></r>");
    }
    static bool isOpen(u32 second, u32 chapter = 1) {
        return ActInstanceTool::isChapterOpen(CITY_TYPE::CITY_TREASURE, chapter, second);
    }
};

TEST_F(ActivityRules, TheDayBeginsAtFive) {
    EXPECT_TRUE(isOpen(on(20, 12))) << "a Monday";
    // It is Tuesday by the calendar, but before five it still counts as Monday, day 1. A minute
    // later it is day 2, which is not in the list.
    EXPECT_TRUE(isOpen(on(21, 4, 59)));
    EXPECT_FALSE(isOpen(on(21, 5)));
    EXPECT_TRUE(isOpen(on(19, 10))) << "a Sunday";
    // Early on Monday still belongs to Sunday, day 7, which is in the list.
    EXPECT_TRUE(isOpen(on(20, 3)));
    // The 24th is a Friday, but the entry reads " 5" with its blank and does not match "5".
    EXPECT_FALSE(isOpen(on(24, 12))) << "a blank before the 5";
    EXPECT_FALSE(isOpen(on(20, 12), 2)) << "no days";
    EXPECT_FALSE(isOpen(on(20, 12), 3)) << "no such chapter";
    EXPECT_TRUE(ActInstanceTool::isTheSameDay(on(20, 5), on(21, 4, 59)));
    EXPECT_FALSE(ActInstanceTool::isTheSameDay(on(20, 4, 59), on(20, 5)));
}

TEST_F(ActivityRules, VietnameseCountsItsDaysFromSunday) {
    const auto days = [](u32 chapter) {
        return ActInstanceTool::getOpenDays(CITY_TYPE::CITY_TREASURE, chapter);
    };
    EXPECT_EQ(days(1), "1,3, 5,7");
    GameDefine::LOCALE = LOCALE_DEF::VI_VN;
    // Each day moves up by one, 1 to 2, 3 to 4 and 5 to 6, and Sunday, the 7, becomes CN. The
    // blank is gone here, while the other language returns the text as it is in the table.
    EXPECT_EQ(days(1), "2,4,6,CN");
    EXPECT_EQ(days(2), "");
}

TEST_F(ActivityRules, VictoriesCostAnEntryAndTime) {
    const CHAPTER_SCENE record{.m_nPassDate = 5000, .m_nPassTimes = 7, .m_szUsedTank = "112,5"};
    EXPECT_EQ(ActInstanceTool::getLeftCount(nullptr, 5), 5);
    // 5 allowed less 7 passed gives -2: the result is not held at zero, so callers have to expect
    // negative numbers.
    EXPECT_EQ(ActInstanceTool::getLeftCount(&record, 5), -2);
    // The cooldown is 600 seconds from the pass at 5000, so at 5100 there are 500 left and at 5600
    // none. A time before the pass, such as 4999, gives 0 as well.
    const std::pair<u32, u32> cooldowns[] = {{5000, 600}, {5100, 500}, {5599, 1}, {5600, 0}, {4999, 0}};
    for (const auto& [now, left] : cooldowns)
        EXPECT_EQ(ActInstanceTool::getLeftCoolSecond(&record, now), left) << now;
    EXPECT_EQ(ActInstanceTool::getLeftCoolSecond(nullptr, 5000), 0u);
    // Only whole entries of "112,5" count: 11 and 12 are mere pieces of 112, and 1125 appears only
    // if the comma is overlooked.
    for (const u32 tank : {11u, 12u, 1125u, 0u})
        EXPECT_FALSE(ActInstanceTool::isTankUsed(&record, tank)) << tank;
    EXPECT_TRUE(ActInstanceTool::isTankUsed(&record, 5) && ActInstanceTool::isTankUsed(&record, 112));
    EXPECT_FALSE(ActInstanceTool::isTankUsed(nullptr, 5));
}

TEST_F(ActivityRules, TheServerTellsChaptersOneByOne) {
    ActInstanceModel& model = ActInstanceModel::getInstance();
    const ActInstanceStruct first{CITY_TYPE::CITY_TREASURE, 1}, second{CITY_TYPE::CITY_TREASURE, 2};
    EXPECT_EQ(first.chapterId(), 6'000'100u);
    // A chapter the server has not spoken of has the multiple 1.
    EXPECT_EQ(ActInstanceTool::getChapterMulitple(first), 1u);
    int told = 0;
    const auto heard = model.getMessage(ActInstanceEvent::CHAPTER_SCENE_UPDATE, [&] { ++told; });
    model.init({.m_scenes = {{.m_nChapterId = first.chapterId(), .m_nMultiple = 2},
                             {.m_nChapterId = second.chapterId(), .m_nMultiple = 3}}});
    // Only the first chapter is told again, so the second must keep its 3. The model merges what
    // comes and does not start afresh.
    model.init({.m_scenes = {{.m_nChapterId = first.chapterId(), .m_nMultiple = 1}}});
    model.init({});
    // There is one event for each message, however many chapters it holds, even for the empty one.
    EXPECT_EQ(told, 3);
    EXPECT_EQ(ActInstanceTool::getChapterMulitple(first), 1u);
    EXPECT_EQ(ActInstanceTool::getChapterMulitple(second), 3u);
}

}  // namespace
}  // namespace kv
