#pragma once

#include <vector>

#include "player/tables/ItemTables.h"
#include "progress/tables/RewardTables.h"
#include "shell/widgets/BagItemNumFrame.h"

namespace kv {

/// Rules of the sign-in calendar. It counts: the n-th sign-in of a month brings the reward of day n, whatever
/// the date is. The server says when a new day begins.
struct SigninTool {
    static u32 getMonthSigninCount();
    static bool isTodaySignin();
    /// The next sign-in earns this day.
    static bool isDayToSign(const SigninTemplate& day);
    /// One for each day of the month; null where the table has none.
    static std::vector<const SigninTemplate*> getMonthSigninAwards(i32 year, i32 month);
    /// A change of the sign-in state is the only answer, and there is none when it is refused.
    static void reqTodaySignin();

    // What a day brings.
    /// The item that it is, or that stands for the tank. Null for money.
    static const ItemTemplet* itemOf(const SigninTemplate& day);
    /// Shows the reward and how much of it. What nobody knows leaves the cell empty.
    static void showAward(BagItemNumFrameProxy& cell, const SigninTemplate& day);
};

/// The month of the calendar, which begins on its first day at five in the morning.
struct SigninMonth {
    static constexpr i32 DAY_BEGIN_HOUR = 5;

    i32 year, month;
    /// By the device's time zone.
    static SigninMonth at(u32 utcSeconds);
    friend bool operator==(const SigninMonth&, const SigninMonth&) = default;
};

}  // namespace kv
