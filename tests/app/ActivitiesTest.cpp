/*
 * Plays the activities of a young server, the investment plan and gift codes through the real
 * windows, with taps on named nodes and a practice server in the same process. Tests reach into
 * both sides: they change the server's data directly and then check what the client's models and
 * labels make of it. Each test starts with enter(), and since answers take time, it waits with
 * until() or lets time pass with step() before it checks. A last fixture walks through the same
 * windows for pictures.
 */
#include <gtest/gtest.h>

#include "app/RichRun.h"
#include "core/CWindowManager.h"
#include "core/GameText.h"
#include "core/tables/SystemTipData.h"
#include "platform/display/List.h"
#include "player/CharModel.h"
#include "practice/answers/OpenActivities.h"
#include "practice/answers/Post.h"
#include "progress/activities/ActivityModel.h"
#include "progress/activities/ActivityTool.h"
#include "protocol/ProgressCodes.h"

namespace kv {
namespace {

// The values are the rows of lstAct and also the places in the server's list, so their order
// matters. The ids of activities are counted differently: LEVELS is 1 here, but has id 2.
enum Tab { STEPS, LEVELS, STAGES, ARENA };

/// The activities of a young server, the investment plan and gift codes against the practice server.
struct Activities : RichRun {
    OpenActivities& activities() { return run->server.part<OpenActivities>(); }
    static CharModel& character() { return CharModel::getInstance(); }

    void choose(Tab tab) { run->tap(*run->find<List>("lstAct")->row(tab)); }
    /// Who holds a place of the ranking.
    std::string holder(int place) {
        return run->find<List>("lstRank")->row(place)->find<Label>("lblCharName")->text();
    }
    bool untilMyRank(const std::string& text) {
        return run->until([&] { return run->text("lblMyRank") == text; });
    }
    /// The window with what has just been given.
    void takeAwards() {
        // ASSERT leaves only this helper, not the test that called it. A test that must not go on
        // without the awards wraps the call in ASSERT_NO_FATAL_FAILURE.
        ASSERT_TRUE(run->until([&] { return run->shows("lstAward"); }));
        run->tap("btnConfirm");
        run->step(500);
    }
    /// A tip takes all touches for a while.
    std::string readTip() {
        // A function with a result can't use ASSERT, so a missing tip becomes a text that no
        // comparison expects. The text is read before the wait, as it is gone once the tip has
        // closed.
        if (!run->until([&] { return run->shows("txtContent"); })) return "no tip";
        const std::string text = run->text("txtContent");
        EXPECT_TRUE(run->until([&] { return !run->shows("txtContent"); }));
        run->step(400);
        return text;
    }
    void look(const std::string& name) { run->shoot("activities-" + name + "-" + language); }
};

TEST_F(Activities, AnAwardForALevelIsGivenOnce) {
    enter();
    EXPECT_TRUE(run->shows("imgTipOsAct"));
    run->tap("btnOsAct");
    run->step(500);
    const i32 gold = character().gold;
    const auto button = run->find<List>("lstLvAward")->row(0)->find("btnGetAward");
    run->tap(*button);
    // Both taps ask for the same award, yet the gold may rise by 5000 only once.
    run->tap(*button);  // before the answer has come
    ASSERT_NO_FATAL_FAILURE(takeAwards());
    EXPECT_EQ(character().gold, gold + 5000);
    EXPECT_TRUE(run->text("lstLvAward").find(GameText::CONTROL_TEXT414) != std::string::npos);
    EXPECT_FALSE(run->shows("lstAward"));

    // These requests go past the buttons. Award 1 has been given already and must add nothing, so
    // 2 to 5 bring the other 150'000 of the 155'000.
    for (const u32 award : {1, 2, 3, 4, 5, 11})
        ActivityTool::requestLevelAward(award);
    ASSERT_TRUE(run->until([] { return !ActivityTool::checkOpenServreActLevelAward(); }));
    run->step(500);
    EXPECT_EQ(character().gold, gold + 155'000);
    EXPECT_FALSE(ActivityModel::getInstance().isDrawed(11));  // a place in a ranking
}

TEST_F(Activities, TheBestArePaidWhenTheirRankingEnds) {
    enter();
    // Set on the server, before the window asks for the ranking; level 37 makes second place.
    player().part<Commander>().character.level = 37;
    run->tap("btnOsAct");
    run->step(500);
    choose(LEVELS);
    ASSERT_TRUE(untilMyRank(fill(GameText::CONTROL_TEXT412, {{GameText::WILDCARD_NUM_1, 2}})));
    // Counted before the early call below, so that the single new letter at the end also proves
    // that the early call paid nothing.
    const std::size_t letters = player().part<Mailbox>().mails.size();
    activities().settled(OPEN_SERVICE_ACTIVITY_TYPE::OS_ACTIVITY_TOP_LEVEL, 1);  // somebody asks too early
    // The ranking ends one second from now, while the window is open, and the client has to notice
    // by itself.
    activities().list[LEVELS].m_nClose = serverSecond() + 1;
    ASSERT_TRUE(run->until([] {
        return ActivityModel::getInstance().getActInstanceByActId(2)->m_nState == ACTIVITY_STATE::ACT_CLOSED;
    }));
    // The ranking that closed was the chosen one, so the choice goes back to the first row.
    EXPECT_EQ(run->find<List>("lstAct")->selectedIndex(), STEPS);
    ASSERT_EQ(player().part<Mailbox>().mails.size(), letters + 1);
    EXPECT_EQ(player().part<Mailbox>().mails.back().inside.m_itemVec.size(), 2U);

    // Who climbs now is too late.
    player().part<Commander>().character.level = 60;
    choose(LEVELS);
    EXPECT_TRUE(untilMyRank(fill(GameText::CONTROL_TEXT412, {{GameText::WILDCARD_NUM_1, 2}})));
    EXPECT_EQ(run->text("lblLefttime"), GameText::CONTROL_TEXT417);
}

TEST_F(Activities, BadAnswersLeaveThePlacesAsTheyAre) {
    enter();
    bool isAsked = false;
    const auto answerWith = [&](std::optional<std::string> text) {
        isAsked = false;
        run->server.http().serve("/cQueryOpenServiceActRank.php", [=, &isAsked](const auto&) {
            // Proves that the request was really made; otherwise the checks after it might only
            // see the list as it was before.
            isAsked = true;
            return text;
        });
    };
    run->tap("btnOsAct");
    run->step(500);
    // From no text at all to valid JSON of the wrong shape. After each of them the three places
    // must still be there, with nobody in the first.
    for (const char* answer : {"", "<html>", "[]", R"({"charlist": 5})", R"({"charlist": [3, null]})"}) {
        answerWith(answer);
        choose(STAGES);
        EXPECT_TRUE(run->until([&] { return isAsked; })) << answer;
        run->step(500);
        EXPECT_EQ(run->find<List>("lstRank")->itemCount(), 3) << answer;
        EXPECT_EQ(holder(0), "") << answer;
        // Leaves the ranking, so that the next round chooses it anew and asks again.
        choose(STEPS);
    }
    // Odd values in a well-formed entry don't drop it: in spite of rank -7 and a level beyond any
    // integer, the name appears in the first row.
    answerWith(R"({"charlist": [{"rank": -7, "name": "?", "lv": 1e99, "avatar": "x", "param": 4}]})");
    choose(STAGES);
    ASSERT_TRUE(run->until([&] { return holder(0) == "?"; }));

    // An answer that comes too late for its ranking.
    answerWith(R"({"charlist": [{"rank": 1, "name": "late"}]})");
    // Goes on to the next ranking without waiting for this one. The name "late" must not turn up
    // in the arena's list.
    choose(LEVELS);
    choose(ARENA);
    run->step(1000);
    EXPECT_EQ(holder(0), "");
    EXPECT_EQ(run->text("lblMyRank"), GameText::CONTROL_TEXT411);
}

TEST_F(Activities, ThePlanPaysBackLevelByLevel) {
    enter();
    run->tap("btnInvest");
    run->step(500);
    const auto claim = [this](int step) {
        run->tap(*run->find<List>("lstItem")->row(step)->find("btnGetAward"));
    };
    // Nothing can be claimed before the plan is bought.
    claim(0);
    EXPECT_EQ(readTip(), GameText::TIP_435);
    const i32 diamonds = character().cash;
    run->tap("btnBuy");
    // This is a question and stays until it is confirmed, so readTip, which waits for the text to
    // vanish, would not do here.
    EXPECT_EQ(run->text("txtContent"), GameText::TIP_436);
    run->tap("btnConfirm");
    EXPECT_EQ(readTip(), GameText::TIP_19);
    EXPECT_EQ(character().cash, diamonds - 2888);
    EXPECT_FALSE(run->shows("btnBuy"));
    look("investment-bought");

    claim(1);
    // The second claim comes before the first is settled. Only 800 may come back, which leaves the
    // diamonds 2088 below the start.
    claim(1);
    ASSERT_NO_FATAL_FAILURE(takeAwards());
    EXPECT_EQ(character().cash, diamonds - 2888 + 800);
    look("investment-claimed");
    claim(1);
    EXPECT_EQ(readTip(), GameText::TIP_434);
    // This step needs more than the character has reached, and the tip names the 40 that it takes.
    claim(3);
    EXPECT_EQ(readTip(), fill(GameText::TIP_433, {{GameText::WILDCARD_NUM_1, 40}}));
    // The button is gone by now, so a second purchase is asked for directly; it must cost nothing.
    ActivityTool::requestBuyInvestItem();
    run->step(500);
    EXPECT_EQ(character().cash, diamonds - 2888 + 800);
    run->tap("btnClose");
    run->step(500);
    EXPECT_TRUE(run->shows("imgTipInvest"));
}

TEST_F(Activities, AGiftCodeWorksOnce) {
    enter();
    const auto redeem = [this](const std::string& code) {
        // The window closes after a code has worked, so it is opened again when needed.
        if (!run->shows("txtAwrdCode")) CWindowManager::getInstance().openWindow(WindowId::UI_ACT_AWARD);
        run->step(500);
        run->find<InputField>("txtAwrdCode")->setText(code);
        run->tap("btnConfirm");
    };
    const auto tipOf = [](i32 id) { return SystemTipData::getTemplet(id)->szContent; };
    redeem("");
    EXPECT_EQ(readTip(), GameText::CONTROL_TEXT405);
    redeem("korven");
    EXPECT_EQ(readTip(), tipOf(21));
    run->step(2500);
    // The field still holds the wrong code: an empty one would give the other tip.
    run->tap("txtAwrdCode");
    run->press(Key::ENTER);
    EXPECT_EQ(readTip(), tipOf(21)) << "Enter redeems, too";
    const i32 diamonds = character().cash;
    redeem("KORVEN2027");
    ASSERT_NO_FATAL_FAILURE(takeAwards());
    EXPECT_EQ(character().cash, diamonds + 100);
    EXPECT_FALSE(run->shows("txtAwrdCode"));
    redeem("KORVEN2027");
    EXPECT_EQ(readTip(), tipOf(22));
    EXPECT_EQ(character().cash, diamonds + 100);
}

TEST_F(Activities, AnotherCharacterSeesHisOwnAwards) {
    enter();
    ActivityTool::requestLevelAward(1);
    ASSERT_TRUE(run->until([] { return ActivityModel::getInstance().isDrawed(1); }));
    takeAwards();
    run->loseLink();
    ASSERT_TRUE(run->goHomeAs("newcomer"));
    // The model is a singleton and outlives the change of character, so what the first one drew
    // has to be cleared from it.
    EXPECT_FALSE(ActivityModel::getInstance().isDrawed(1));
    EXPECT_FALSE(run->shows("imgTipOsAct"));
    EXPECT_TRUE(run->shows("btnOsAct"));
}

// ---- pictures

struct ActivitiesPictures : Activities {
    void walk(const GameRun::Options& options) {
        enter(options);
        // One award is taken beforehand, so that the first picture shows a row already claimed
        // beside the open ones.
        ActivityTool::requestLevelAward(1);
        takeAwards();
        player().part<Commander>().character.level = 37;
        run->tap("btnOsAct");
        look("steps");
        for (const auto& [tab, name] : {std::pair(LEVELS, "level"), {STAGES, "stage"}, {ARENA, "arena"}}) {
            choose(tab);
            // The rankings come from the server; without this wait the picture could show an empty
            // label.
            EXPECT_TRUE(run->until([&] { return !run->text("lblMyRank").empty(); }));
            look(name);
        }
        run->tap("btnClose");
        run->step(500);
        run->tap("btnInvest");
        look("investment");
        run->tap("btnClose");
        run->step(500);
        CWindowManager::getInstance().openWindow(WindowId::UI_ACT_AWARD);
        look("code");
    }
};
TEST_F(ActivitiesPictures, InChinese) {
    walk({});
}
// Longer words in half the width and height of the 1920 x 1080 design.
TEST_F(ActivitiesPictures, InVietnameseOnASmallWindow) {
    walk({.language = "vi_VN", .width = 960, .height = 540});
}

}  // namespace
}  // namespace kv
