/*
 * Answers what the sign-in calendar needs to know: how far the player has come, which day is next,
 * and what a day brings. The progress is read from CharModel at each call and the rewards from the
 * tables, so nothing is stored here. SigninMonth works out which month the calendar shows.
 */
#include "progress/sign_in/SigninTool.h"

#include "core/CLog.h"
#include "core/CTime.h"
#include "player/CharModel.h"
#include "player/PendingAnswer.h"
#include "protocol/RewardMessages.h"

namespace kv {

// signIn packs two values: the low 16 bits count the sign-ins, the high 16 tell whether today is
// signed. 0x10005 means five sign-ins, today's included.
u32 SigninTool::getMonthSigninCount() {
    return CharModel::getInstance().signIn & 0xffff;
}

bool SigninTool::isTodaySignin() {
    return CharModel::getInstance().signIn >> 16 != 0;
}

bool SigninTool::isDayToSign(const SigninTemplate& day) {
    return !isTodaySignin() && day.nMDay == getMonthSigninCount() + 1;
}

std::vector<const SigninTemplate*> SigninTool::getMonthSigninAwards(i32 year, i32 month) {
    std::vector<const SigninTemplate*> days;
    for (i32 day = 1; day <= CTime::getDayCountOfMonth(year, month); ++day)
        days.push_back(SigninTemplateData::getTemplet(static_cast<u32>(month), static_cast<u32>(day)));
    return days;
}

void SigninTool::reqTodaySignin() {
    sendAndWait(RequestSingIn{}, {MSG_NOTIFY_UPDATE_CHAR_DATA});
}

// A tank is shown by an item whose id is 90000 lower: nParam 90012 gives item 12. An id of 0 or
// less is never looked up, and a failed lookup is logged.
const ItemTemplet* SigninTool::itemOf(const SigninTemplate& day) {
    constexpr i64 TANK_ITEM_TEMPLATEID_DIFF = 90000;
    if (day.nType != SIGN_IN_AWARD_TYPE::SIGN_IN_ITEM && day.nType != SIGN_IN_AWARD_TYPE::SIGN_IN_TANK)
        return nullptr;
    const i64 id =
        day.nType == SIGN_IN_AWARD_TYPE::SIGN_IN_TANK ? day.nParam - TANK_ITEM_TEMPLATEID_DIFF : day.nParam;
    const ItemTemplet* item = id > 0 ? ItemTempletData::getTemplet(static_cast<u32>(id)) : nullptr;
    if (!item) CLog::log(fmt::format("无效的物品模板ID:{}", id), "SigninTool");
    return item;
}

void SigninTool::showAward(BagItemNumFrameProxy& cell, const SigninTemplate& day) {
    if (day.nType == SIGN_IN_AWARD_TYPE::SIGN_IN_COIN)
        cell.setCurrency(static_cast<i32>(day.nParam), static_cast<i32>(day.nCount));
    else if (const ItemTemplet* item = itemOf(day))
        cell.setItem(item->nItemId, static_cast<i32>(day.nCount));
}

// On the first day before five o'clock the previous month still counts: 1 March, 04:59 gives
// February, and 1 January gives December of the year before.
SigninMonth SigninMonth::at(u32 utcSeconds) {
    const auto number = [=](const char* letters) { return std::stoi(CTime::utc2Date(utcSeconds, letters)); };
    const SigninMonth today{number("YYYY"), number("M")};
    if (number("D") > 1 || number("J") >= DAY_BEGIN_HOUR) return today;
    return today.month > 1 ? SigninMonth{today.year, today.month - 1} : SigninMonth{today.year - 1, 12};
}

}  // namespace kv
