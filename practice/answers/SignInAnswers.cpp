/*
 * Runs the sign-in calendar: at most one reward a day, and a message to the client whenever the
 * count or today's mark changes. The whole state is one number in the character's data, and
 * LastSignIn beside it shows when a day or a month has passed. turnPage brings that number up to
 * date and has to run before anyone relies on it, so signing in, the timer and the sending of the
 * character's data each begin with it.
 */
#include "core/CTime.h"
#include "practice/PracticeServer.h"
#include "practice/answers/Quartermaster.h"
#include "progress/sign_in/SigninTool.h"
#include "protocol/EconomyCodes.h"
#include "protocol/RewardMessages.h"

namespace kv {

namespace {

constexpr u32 SIGNED_TODAY = 1 << 16, COUNT = 0xffff;  // of CHAR_BASIC::sign_in

/// When the player last signed in: a server second.
struct LastSignIn {
    u32 time = 0;
};

/// A new day of the calendar lets the player sign in again, a new month counts from 0. True when the state
/// has changed.
bool turnPage(PracticePlayer& player) {
    constexpr u32 NIGHT = SigninMonth::DAY_BEGIN_HOUR * CTime::HOUR_SECOND;
    const u32 last = player.part<LastSignIn>().time, now = serverSecond();
    // Zero means that no sign-in has been noted, so there is nothing to turn.
    if (last == 0) return false;
    u32& state = player.part<Commander>().character.sign_in;
    const u32 before = state;
    // Both times are moved back so that the date changes at DAY_BEGIN_HOUR instead of midnight.
    // Only the mark goes, the count stays; a repeated call finds nothing left to change and
    // returns false.
    if (!CTime::isTheSameDate(last - NIGHT, now - NIGHT)) state &= COUNT;
    if (SigninMonth::at(last) != SigninMonth::at(now)) state = 0;
    return state != before;
}

void tellState(const PracticePlayer& player, u32 state) {
    player.tell(NotifyUpdateCharData{.m_bType = NotifyUpdateCharData::CHAR_UPDATE_SIGN_IN,
                                     .m_upData = std::to_string(state)});
}

void give(PracticePlayer& player, const SigninTemplate& day) {
    Quartermaster stores(player);
    const u32 vipLevel = player.part<Commander>().vipLevel();
    // A day with nVipLevel 0 has no double share for anyone.
    const i32 shares = day.nVipLevel > 0 && vipLevel >= day.nVipLevel ? 2 : 1;
    const i32 amount = static_cast<i32>(day.nCount) * shares;
    if (day.nType == SIGN_IN_AWARD_TYPE::SIGN_IN_COIN)
        stores.addMoney(static_cast<i32>(day.nParam), amount, COIN_OPERATE::CO_SIGN_IN);
    else if (const ItemTemplet* item = SigninTool::itemOf(day))
        stores.addItem(item->nItemId, amount);
}

/// Once a day.
void signIn(PracticePlayer& player) {
    turnPage(player);
    u32& state = player.part<Commander>().character.sign_in;
    if (state & ~COUNT) return;
    // With 4 days counted, day is 5 and the state becomes 0x10005. The day counts even when the
    // tables hold no reward for it.
    const u32 now = serverSecond(), day = (state & COUNT) + 1;
    player.part<LastSignIn>().time = now;
    state = day | SIGNED_TODAY;
    tellState(player, state);
    if (const auto* reward =
            SigninTemplateData::getTemplet(static_cast<u32>(SigninMonth::at(now).month), day))
        give(player, *reward);
}

}  // namespace

void answerSignIn(PracticeLink& link, PracticePlayer& player) {
    constexpr i64 MINUTE = 60'000;
    link.on<RequestSingIn>([&] { signIn(player); });
    link.every(MINUTE, [&] {
        if (turnPage(player)) tellState(player, player.part<Commander>().character.sign_in);
    });
}

/// The character's data go out with today's page.
void tellSignIn(PracticeLink&, PracticePlayer& player) {
    turnPage(player);
}

}  // namespace kv
