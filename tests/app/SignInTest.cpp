/*
 * Signs in on the calendar by tapping and checks that a day is paid once, or doubled where the VIP
 * level allows it. The fixture puts the same state on the server and the client; a test then taps
 * a day, waits until the client has the new count, and adds up the items in the server's records.
 * The last part goes through similar states just for the pictures.
 */
#include <gtest/gtest.h>

#include "app/RichRun.h"
#include "core/CWindowManager.h"
#include "core/GameText.h"
#include "platform/display/List.h"
#include "player/CharModel.h"
#include "progress/sign_in/SigninTool.h"
#include "protocol/CurrencyMessages.h"
#include "protocol/RewardMessages.h"

namespace kv {
namespace {

// Shares one number with the count of signed days, which lies in the lower bits: ten days with
// today among them are 10 | 65536 = 65546.
constexpr u32 SIGNED_TODAY = 1 << 16;

/// The sign-in calendar against the practice server.
struct SignIn : RichRun {
    /// The server says that the player stands here.
    void setState(u32 signIn) {
        // The server's record and the client have to agree, because the server goes on from its
        // own record when a day is signed.
        player().part<Commander>().character.sign_in = signIn;
        player().tell(NotifyUpdateCharData{.m_bType = NotifyUpdateCharData::CHAR_UPDATE_SIGN_IN,
                                           .m_upData = std::to_string(signIn)});
        ASSERT_TRUE(run->until([=] { return CharModel::getInstance().signIn == signIn; }));
    }
    bool untilSigned(u32 count) {
        return run->until([=] { return CharModel::getInstance().signIn == (count | SIGNED_TODAY); });
    }
    void openCalendar() {
        run->tap("btnSignin");
        run->step(500);
    }
    void tapDay(int day) {
        // Days count from 1 and rows from 0, so day 10 is row 9.
        run->tap(*run->find<List>("lstSignin")->row(day - 1));
        run->step(500);
    }
    /// As the server counts them.
    i64 owned(u32 itemId) {
        // The same item may lie in several slots and containers, so the stacks are added up.
        i64 count = 0;
        for (const auto& [container, slots] : player().part<Commander>().items)
            for (const auto& [slot, item] : slots)
                if (item.m_templateId == itemId) count += item.m_count;
        return count;
    }
    void look(const std::string& name) { run->shoot("sign-in-" + name + "-" + language); }
};

TEST_F(SignIn, ADayIsSignedAndPaidOnce) {
    enter();
    // Nine days without the flag: today is still open, and the tenth is next.
    setState(9);
    EXPECT_TRUE(run->shows("imgTipSignin"));
    openCalendar();
    constexpr u32 BOLT = 51901, BOLTS = 3;  // what the tables promise for a tenth sign-in
    const i64 before = owned(BOLT);
    tapDay(10);
    ASSERT_TRUE(untilSigned(10));
    EXPECT_EQ(owned(BOLT), before + BOLTS);

    // Neither a second tap nor a second request brings anything more.
    run->tap("csvItem");
    run->step(500);
    EXPECT_FALSE(isOpen(WindowId::SIGNIN_AWARD_INFO_VIEW));
    // Day 10 is done and day 11 isn't due yet, so both taps bring a tip instead of a reward.
    for (const int day : {10, 11}) {
        tapDay(day);
        EXPECT_TRUE(isOpen(WindowId::SIGNIN_AWARD_TIP_VIEW)) << day;
        run->tap("lblSigninday");
        run->step(500);
    }
    // Goes past the calendar, so here the request itself must bring nothing.
    SigninTool::reqTodaySignin();
    run->step(500);
    EXPECT_EQ(owned(BOLT), before + BOLTS);
    run->tap("btnClose");
    run->step(500);
    EXPECT_FALSE(run->shows("imgTipSignin"));
}

TEST_F(SignIn, AVipLevelGetsSomeDaysTwice) {
    enter();
    setState(2);
    openCalendar();
    constexpr u32 CLOTH = 53001;
    const i64 before = owned(CLOTH);
    tapDay(3);
    EXPECT_TRUE(run->shows("csvItem2"));
    ASSERT_TRUE(untilSigned(3));
    // The first signing gave two shares and the later one gives a single share, three in all. That
    // sum only comes out if the first gain was even.
    const i64 share = (owned(CLOTH) - before) / 2;
    EXPECT_GT(share, 0);
    run->tap("btnClose");

    // Who could have more is asked first.
    run->setVipPoints(player(), 0);
    // Setting the day back without the flag lets it be signed again, this time without VIP points.
    setState(2);
    tapDay(3);
    EXPECT_EQ(CharModel::getInstance().signIn, 2U);
    run->tap("btnGoVip");
    run->step(500);
    EXPECT_TRUE(isOpen(WindowId::UI_CHARGE_VIEW));
    EXPECT_FALSE(isOpen(WindowId::UI_SIGNIN_VIEW));
    run->tap("btnClose");
    run->step(500);
    openCalendar();
    tapDay(3);
    run->tap("btnGetAward");
    ASSERT_TRUE(untilSigned(3));
    EXPECT_FALSE(isOpen(WindowId::SIGNIN_AWARD_INFO_VIEW));
    EXPECT_EQ(owned(CLOTH), before + 3 * share);
}

TEST_F(SignIn, ALostLinkNeitherLocksNorPaysTwice) {
    enter();
    setState(9);
    openCalendar();
    // The server hangs up when this request comes. This is switched off before the new login, or
    // the second try would be cut off as well.
    run->server.options().hangsUpAt = RequestSingIn::THIS_MSG_TYPE;
    tapDay(10);
    ASSERT_TRUE(run->until([&] { return run->shows("txtContent"); }));
    EXPECT_EQ(run->text("txtContent"), GameText::SYS_1);
    run->server.options().hangsUpAt.reset();
    run->tap("btnConfirm");
    ASSERT_TRUE(run->untilLogin());
    ASSERT_TRUE(run->enterAs("rich"));
    run->step(1000);
    // The tip is still there, so the lost request hasn't counted and day 10 can be signed.
    EXPECT_TRUE(run->shows("imgTipSignin"));
    openCalendar();
    tapDay(10);
    EXPECT_TRUE(untilSigned(10));
}

// ---- pictures

struct SignInPictures : SignIn {
    // The order makes the pictures possible: the tip needs a day already signed, and a setState()
    // without the flag opens the next signing. Day 15 comes twice, first with the VIP level and
    // then with the points at 0, where a choice appears.
    void walk(const GameRun::Options& options) {
        enter(options);
        setState(0);
        openCalendar();
        look("new-month");
        setState(9);
        look("calendar");
        tapDay(10);
        look("day");
        run->tap("btnClose");
        run->step(500);
        look("signed");
        tapDay(12);
        look("tip");
        run->tap("lblSigninday");
        run->step(500);
        setState(14);
        tapDay(15);
        look("day-twice");
        run->tap("btnClose");
        run->setVipPoints(player(), 0);
        setState(14);
        tapDay(15);
        look("day-choice");
        run->tap("btnClose");
        run->step(500);
        // A full month with today included, so no day is left to sign.
        setState(31 | SIGNED_TODAY);
        look("all-signed");
        run->tap("btnDesc");
        look("rules");
    }
};
TEST_F(SignInPictures, InChinese) {
    walk({});
}
TEST_F(SignInPictures, InVietnameseOnASmallWindow) {
    walk({.language = "vi_VN", .width = 960, .height = 540});
}

}  // namespace
}  // namespace kv
