#pragma once

#include <string>

#include "platform/base/Types.h"

namespace kv {

/// Durations and dates as the player reads them. Dates are those of the device's time zone.
struct CTime {
    static constexpr i32 DAY_HOUR = 24, DAY_SECOND = 86400, HOUR_SECOND = 3600, MINUTE_SECOND = 60;

    // Durations. What has begun counts as whole.
    static i32 secondToDay(i32 seconds);
    static std::string secondToDayAndHours(i32 seconds);     // "1天1小时"
    static std::string secondToHoursAndMinute(i32 seconds);  // "1小时1分钟"

    // Countdowns.
    static std::string secondToMinuteAndSecond(i32 seconds, std::string format = "MM:SS");
    static std::string secondToHHMMSS(i32 seconds);

    /// A second since 1970, UTC, written by letters: YYYY year, M or MM month, D or DD day, E day of the week
    /// from Sunday 0, J or JJ hour 0 to 23, H hour 1 to 24, NN minutes, SS seconds. The rest stays as it is.
    static std::string utc2Date(u32 utcSeconds, std::string_view format = "YYYY/MM/DD");
    /// "2026-1-31 18:00:00" as a second since 1970, UTC; 0 for anything else.
    static u32 changeTimeToUtc(std::string_view text);

    static bool isTheSameDate(u32 utcSeconds, u32 otherUtcSeconds);
    /// Days from one second to a later one, the last of them begun; 0 when it isn't later.
    static u32 distanceDay(u32 from, u32 to);
    static i32 getDayCountOfMonth(i32 year, i32 month);

    /// The server's time, as far as it has told: what the game goes by.
    static u32 getTimestamp();
    /// The device's time, which the player may have set.
    static u32 getLocalTimestamp();
    /// The day of the month on the server, 1 to 31.
    static i32 getTodayOfMonth();
};

}  // namespace kv
