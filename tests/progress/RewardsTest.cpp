/*
 * Checks the rules by which sign-in days, open activities and level awards count as due. The tests
 * load template rows where they need them, set the player's state directly on the CharModel and
 * ActivityModel singletons, and then ask the tool classes or the model for the result.
 */
#include <ctime>

#include "core/LoadRows.h"
#include "player/CharModel.h"
#include "progress/activities/ActivityModel.h"
#include "progress/activities/ActivityTool.h"
#include "progress/sign_in/SigninTool.h"

namespace kv {
namespace {

u32 localSecond(int year, int month, int day, int hour, int minute) {
    std::tm date{};
    // std::tm counts years from 1900 and months from 0, so March 2027 is stored as 127 and 2.
    date.tm_year = year - 1900;
    date.tm_mon = month - 1;
    date.tm_mday = day;
    date.tm_hour = hour;
    date.tm_min = minute;
    // Minus one lets mktime find out itself whether summer time applies, so the hour is the local
    // clock's in any zone.
    date.tm_isdst = -1;
    return static_cast<u32>(std::mktime(&date));
}

TEST(SigninMonth, BeginsAtFiveOnItsFirstDay) {
    // Before five o'clock the previous day still counts: 4:59 on 1 March belongs to February, 5:00
    // to March. Early on 1 January the year steps back too.
    const struct {
        u32 second;
        SigninMonth month;
    } CASES[] = {
        {localSecond(2027, 3, 1, 0, 30), {2027, 2}}, {localSecond(2027, 3, 1, 4, 59), {2027, 2}},
        {localSecond(2027, 3, 1, 5, 0), {2027, 3}},  {localSecond(2027, 3, 2, 1, 0), {2027, 3}},
        {localSecond(2027, 1, 1, 2, 0), {2026, 12}},
    };
    for (const auto& [second, month] : CASES)
        EXPECT_EQ(SigninMonth::at(second), month) << second;
}

TEST(SigninTool, CountsSignInsAndNotDates) {
    loadRows<SigninTemplateData>(
        "<r><nMonth>2</nMonth><nMDay>6</nMDay></r>"
        "<r><nMonth>2</nMonth><nMDay>7</nMDay></r>");
    // February 2028 has 29 days, one slot each from index 0; the rows fill only days 6 and 7, so
    // days[5] is day 6.
    const auto days = SigninTool::getMonthSigninAwards(2028, 2);
    ASSERT_EQ(days.size(), 29U);
    EXPECT_EQ(days[0], nullptr);
    // The low bits count sign-ins, so 5 makes the sixth day next. Bit 16 marks today as signed and
    // blocks it.
    const struct {
        u32 state;
        bool isSixthNext;
    } CASES[] = {{5, true}, {5 | 1 << 16, false}, {4, false}, {6, false}, {1U << 31, false}};
    for (const auto& [state, isSixthNext] : CASES) {
        CharModel::getInstance().signIn = state;
        EXPECT_EQ(SigninTool::isDayToSign(*days[5]), isSixthNext) << state;
    }
}

TEST(ActivityModel, TellsOfChangesThatConcernIt) {
    ActivityModel& model = ActivityModel::getInstance();
    int changes = 0;
    const auto listening = model.getMessage(ActEvent::ACT_STATE_CHANGE, [&] { ++changes; });
    model.setOpenActList({{.m_nActId = 7}, {.m_nActId = 3}, {.m_nActId = 5}});
    EXPECT_EQ(model.openActList().front().m_nActId, 3);
    // Activity 4 isn't open, so nobody is told.
    model.updateActState(4, 3);
    EXPECT_EQ(changes, 0);
    model.updateActState(5, 3);
    EXPECT_EQ(changes, 1);
    EXPECT_EQ(model.getActInstanceByActId(5)->m_nState, 3U);
    EXPECT_EQ(model.getActInstanceByActId(7)->m_nState, 0U);
}

TEST(ActivityTool, ADotWaitsForWhatCanBeClaimed) {
    loadRows<OpenServiceActivityData>(
        "<r><nIdIndex>101</nIdIndex><nAwardCond>10</nAwardCond></r>"
        "<r><nIdIndex>102</nIdIndex><nAwardCond>20</nAwardCond></r>");
    ActivityModel::getInstance().addDrawedIdx({101});
    // Level 19 reaches only award 101, which is already drawn; 20 reaches 102 as well.
    CharModel::getInstance().level = 19;
    EXPECT_FALSE(ActivityTool::checkOpenServreActLevelAward());
    CharModel::getInstance().level = 20;
    EXPECT_TRUE(ActivityTool::checkOpenServreActLevelAward());
    ActivityModel::getInstance().addDrawedIdx({101, 102});
    EXPECT_FALSE(ActivityTool::checkOpenServreActLevelAward());
}

}  // namespace
}  // namespace kv
