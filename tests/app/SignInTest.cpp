#include <gtest/gtest.h>

#include "app/GameRun.h"
#include "core/CWindowManager.h"
#include "player/CharModel.h"
#include "progress/sign_in/SigninView.h"

namespace kv {
namespace {

class SignIn : public testing::Test {
protected:
    void enter(const GameRun::Options& options = {}) {
        language = options.language;
        run.emplace(options);
        ASSERT_TRUE(run->goHomeAs("rich"));
        run->step(1000);
    }
    PracticePlayer& player() { return *run->server.findPlayer("rich"); }
    /// The calendar stands open, with so many sign-ins this month.
    void openCalendar(u32 count) {
        player().part<Commander>().character.sign_in = count;
        player().tell(NotifyUpdateCharData{.m_bType = NotifyUpdateCharData::CHAR_UPDATE_SIGN_IN,
                                           .m_upData = std::to_string(count)});
        ASSERT_TRUE(run->until([=] { return CharModel::getInstance().signIn == count; }));
        run->tap("btnSignin");
        run->step(500);
    }
    void tapDay(int day) { run->tap(*run->find<List>("lstSignin")->row(day - 1)); }
    void look(const std::string& name) { run->shoot("sign-in-" + name + "-" + language); }

    std::optional<GameRun> run;
    std::string language;
};

TEST_F(SignIn, ADayIsSignedOnce) {
    enter();
    EXPECT_TRUE(run->shows("imgTipSignin"));
    openCalendar(9);
    look("calendar");
    tapDay(10);
    look("day");
    ASSERT_TRUE(run->until([] { return CharModel::getInstance().signIn == (10 | 1 << 16); }));
}

}  // namespace
}  // namespace kv
