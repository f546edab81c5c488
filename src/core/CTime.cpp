/*
 * Turns seconds into durations, countdowns and dates, and reads dates back into seconds. Durations
 * are first rounded up to their smaller unit and then split, while countdowns show the exact
 * second. Dates go through the C library's broken-down time in the device's time zone, in both
 * directions. The current time comes either from the server or from the device's clock.
 */
#include "core/CTime.h"

#include <chrono>
#include <ctime>
#include <fmt/format.h>
#include <optional>

#include "core/CStringUtility.h"
#include "core/GameText.h"
#include "core/ServerTimeManager.h"
#include "platform/motion/Clock.h"

namespace kv {

namespace {

i32 roundedUp(i32 seconds, i32 unit) {
    // The rest is positive only for positive durations, so just these go up: 3601 seconds are 2
    // hours, but -90 seconds are -1 minute.
    return seconds / unit + (seconds % unit > 0 ? 1 : 0);
}

std::tm localDate(u32 utcSeconds) {
    const std::time_t time = utcSeconds;
    std::tm date{};
    localtime_r(&time, &date);
    return date;
}

/// The field that a run of letters stands for; nothing when it stands for itself.
std::optional<std::string> dateField(std::string_view run, const std::tm& date) {
    const struct {
        std::string_view run;
        int value;
    } FIELDS[] = {
        {"YYYY", date.tm_year + 1900}, {"M", date.tm_mon + 1}, {"MM", date.tm_mon + 1},
        {"D", date.tm_mday},           {"DD", date.tm_mday},   {"E", date.tm_wday},
        {"J", date.tm_hour},           {"JJ", date.tm_hour},   {"H", date.tm_hour == 0 ? 24 : date.tm_hour},
        {"NN", date.tm_min},           {"SS", date.tm_sec},
    };
    // The whole run has to match, so "YY" or "MMM" finds nothing. Its length is the least width:
    // in March "M" gives "3" and "MM" gives "03".
    for (const auto& field : FIELDS)
        if (field.run == run) return fmt::format("{:0{}}", field.value, run.size());
    return {};
}

}  // namespace

i32 CTime::secondToDay(i32 seconds) {
    return roundedUp(seconds, DAY_SECOND);
}

std::string CTime::secondToDayAndHours(i32 seconds) {
    // Rounding before the split carries into the days: 86399 seconds are 24 hours and thus 1 day,
    // not 0 days and 24 hours.
    const i32 hours = roundedUp(seconds, HOUR_SECOND);
    if (hours < DAY_HOUR) return fill(GameText::TIME_TEXT11, {{GameText::WILDCARD_TIME, hours}});
    const Filling days{GameText::WILDCARD_DAY, hours / DAY_HOUR};
    const i32 rest = hours % DAY_HOUR;
    if (rest == 0) return fill(GameText::TIME_TEXT10, {days});
    return fill(GameText::TIME_TEXT9, {days, {GameText::WILDCARD_TIME, rest}});
}

std::string CTime::secondToHoursAndMinute(i32 seconds) {
    // The same carry as with days: 3599 seconds make 60 minutes, shown as 1 hour, and 3661 make 1
    // hour and 2 minutes.
    const i32 minutes = roundedUp(seconds, MINUTE_SECOND);
    if (minutes < 60) return fill(GameText::TIME_TEXT12, {{GameText::WILDCARD_TIME, minutes}});
    const i32 hours = minutes / 60, rest = minutes % 60;
    if (rest == 0) return fill(GameText::TIME_TEXT11, {{GameText::WILDCARD_TIME, hours}});
    return fill(GameText::TIME_TEXT13, {{GameText::WILDCARD_HOUR, hours}, {GameText::WILDCARD_TIME, rest}});
}

std::string CTime::secondToMinuteAndSecond(i32 seconds, std::string format) {
    const auto twoDigits = [](i32 number) {
        return CStringUtility::getFixLengthString(fmt::to_string(number), 2, "0");
    };
    // Minutes don't wrap at the hour: 3725 seconds give 62 and "05".
    return fill(format,
                {{"MM", twoDigits(seconds / MINUTE_SECOND)}, {"SS", twoDigits(seconds % MINUTE_SECOND)}});
}

std::string CTime::secondToHHMMSS(i32 seconds) {
    return fmt::format("{:02}:{:02}:{:02}", seconds / HOUR_SECOND, seconds % HOUR_SECOND / MINUTE_SECOND,
                       seconds % MINUTE_SECOND);
}

std::string CTime::utc2Date(u32 utcSeconds, std::string_view format) {
    const std::tm date = localDate(utcSeconds);
    std::string text;
    while (!format.empty()) {
        // A run is the same character repeated, and at least one long, so the loop always gets on.
        // "YYYY/MM" falls into "YYYY", "/" and "MM"; the slash is no field and is copied.
        const auto run = format.substr(0, format.find_first_not_of(format[0]));
        text += dateField(run, date).value_or(std::string(run));
        format.remove_prefix(run.size());
    }
    return text;
}

u32 CTime::changeTimeToUtc(std::string_view text) {
    std::tm date{};
    if (std::sscanf(std::string(text).c_str(), "%4d-%2d-%2d %2d:%2d:%2d", &date.tm_year, &date.tm_mon,
                    &date.tm_mday, &date.tm_hour, &date.tm_min, &date.tm_sec) != 6)
        return 0;
    date.tm_year -= 1900;
    date.tm_mon -= 1;
    // Lets `mktime` find out whether summer time holds on that date; the 0 from above would claim
    // that it doesn't.
    date.tm_isdst = -1;
    // `mktime` gives -1 when it fails and negative seconds before 1970; both become 0 instead of
    // wrapping to a huge unsigned number.
    return static_cast<u32>(std::max<std::time_t>(std::mktime(&date), 0));
}

bool CTime::isTheSameDate(u32 utcSeconds, u32 otherUtcSeconds) {
    const std::tm date = localDate(utcSeconds), other = localDate(otherUtcSeconds);
    return date.tm_year == other.tm_year && date.tm_yday == other.tm_yday;
}

u32 CTime::distanceDay(u32 from, u32 to) {
    // The check also keeps the unsigned subtraction from wrapping. A distance of 86400 seconds is
    // 1 day, 86401 are 2.
    return to <= from ? 0 : (to - from - 1) / DAY_SECOND + 1;
}

i32 CTime::getDayCountOfMonth(i32 year, i32 month) {
    using namespace std::chrono;
    // Months count from 1 here, unlike `tm_mon`. Leap years are taken care of: February 2024 gives
    // 29.
    const auto last =
        std::chrono::year(year) / std::chrono::month(static_cast<unsigned>(month)) / std::chrono::last;
    return static_cast<i32>(static_cast<unsigned>(last.day()));
}

u32 CTime::getTimestamp() {
    return ServerTimeManager::getInstance().serverUtcSecond();
}

u32 CTime::getLocalTimestamp() {
    return static_cast<u32>(clock().date() / 1000);
}

i32 CTime::getTodayOfMonth() {
    // The second is the server's, but the day is reckoned in the device's time zone.
    return localDate(getTimestamp()).tm_mday;
}

}  // namespace kv
