/*
 * Plays the tutorial from the first login to a better tank, on several screens and with players
 * who don't do as they are told. arrive() builds three parts on top of each other: the run, a
 * Fighter for the battles and a Pupil, who follows what the tutorial points at. Pupil::step()
 * tells whether a step is being shown, and Pupil::target() where it points. The hints of the first
 * levels are checked apart from this, without the beginner's guide.
 */
#include "app/Pupil.h"
#include "core/CWindowManager.h"
#include "core/GameText.h"
#include "progress/quests/QuestModel.h"
#include "progress/tutorial/ConditionGuideTool.h"

namespace kv {
namespace {

constexpr u32 FIRST_STAGE = 30002;

/// Is the quest over, and its reward taken?
bool isOver(u32 questId) {
    // Also true as long as the quest hasn't been given yet, since the model doesn't know it then
    // either. A test has to see it false once before true means that the reward was taken.
    return !QuestModel::getInstance().getQuestInfo(questId);
}

/// A new commander, from the first login on.
struct TutorialTest : testing::Test {
    // Options go in before goHome(), which plays up to the main screen. The fighter needs the
    // account, so it is built after that, and the pupil last, as it is given both. The fixed
    // battleSeed keeps the battles from differing between runs.
    void arrive(const std::string& inLanguage = "zh_CN", Size size = {1920, 1080}, bool isBeginner = true) {
        language = inLanguage;
        run.emplace(GameRun::Options{.language = language,
                                     .width = int(size.width),
                                     .height = int(size.height),
                                     .guidesBeginners = isBeginner});
        run->server.options().battleSeed = 3;
        run->goHome(language == "vi_VN" ? "ThépĐen" : "铁甲先锋");
        fighter.emplace(*run, player().accountId);
        pupil.emplace(
            *run, *fighter,
            std::string("tutorial-") + testing::UnitTest::GetInstance()->current_test_info()->name());
    }
    // The first player on the server is the one under test. There is none before the login.
    PracticePlayer& player() { return *run->server.players().front(); }
    u32 tankLevel() { return player().part<Commander>().tanks.front().m_level; }

    /// Of several controls of that name, the one that stands highest.
    Point topmost(std::string_view name) const {
        // Walks the whole tree and keeps the smallest y. Of two at the same height the first one
        // found wins. If there is no such control, value() throws and the test fails.
        std::optional<Point> highest;
        const std::function<void(Node&)> look = [&](Node& node) {
            // Leaving here skips the children too, so a control within a hidden window is never
            // chosen.
            if (!node.isVisible() || !node.isPresent()) return;
            if (const Point middle = Drive::middleOf(node);
                node.name() == name && (!highest || middle.y < highest->y))
                highest = middle;
            for (const auto& child : node.children())
                look(*child);
        };
        look(*run->stage());
        return highest.value();
    }
    // A tank above level 1 is the proof: that upgrade is the last thing the tutorial leads to.
    void followToTheEnd() {
        pupil->followToTheEnd();
        EXPECT_GT(tankLevel(), 1u);
    }

    // The pupil is given the fighter and the run, and the fighter the run. Members are destroyed
    // from the last to the first, so this order lets each go before what it was built on.
    std::optional<GameRun> run;
    std::optional<Fighter> fighter;
    std::optional<Pupil> pupil;
    std::string language;
};

/// Who does only what it shows gets there.
TEST_F(TutorialTest, LeadsToAVictoryAndABetterTank) {
    arrive();
    followToTheEnd();
}

TEST_F(TutorialTest, InVietnameseOnASmallScreen) {
    arrive("vi_VN", {960, 540});
    followToTheEnd();
}

TEST_F(TutorialTest, OnAWidePhone) {
    arrive("zh_CN", {1560, 720});
    followToTheEnd();
}

TEST_F(TutorialTest, OnATablet) {
    arrive("zh_CN", {1024, 768});
    // At most ten actions until the first step appears, so a tutorial that never begins fails the
    // check below instead of hanging.
    for (int i = 0; i < 10 && !Pupil::step(); ++i)
        ASSERT_TRUE(pupil->obey());
    run->step(1500);
    // The town lies in the middle of the screen. So does what points there.
    EXPECT_NEAR(Pupil::target().y, 768 / 2 + (424 + 490 / 2 - 1080 / 2) * 1024 / 1920, 2);
    followToTheEnd();
}

TEST_F(TutorialTest, WhoTapsTwiceLosesNoStep) {
    arrive();
    pupil->tapTwice();
    followToTheEnd();
}

/// He has his own ways: through the list of quests, which leads to the campaign and to the garage.
TEST_F(TutorialTest, WhoTouchesEverythingElseGetsThroughAsWell) {
    arrive();
    // Goes on until the quest is there and a step is shown. Both are needed: the quest to follow
    // its state, the step to have something to disobey.
    while (isOver(FIRST_STAGE) || !Pupil::step())
        ASSERT_TRUE(pupil->obey());
    // Three taps beside the target change nothing; the fourth, below, opens the shop.
    for (int i = 0; i < 3; ++i)
        run->tap("btnPublicShop");
    EXPECT_TRUE(Pupil::step()) << "nothing is within reach";
    run->tap("btnPublicShop");
    ASSERT_TRUE(isOpen(WindowId::UI_SHOP_ENTRANCE)) << "who insists is free";
    run->step(1000);
    run->tap("btnBack");

    // The list has a btnGo for each of several quests, and the topmost is taken. The first time it
    // leads to the campaign, and once that quest is over, to the garage.
    const auto goByQuest = [&] {
        run->step(500);
        run->tap("btnExpand");
        run->step(500);
        run->tap("btnQuest");
        run->step(1000);
        run->tap(topmost("btnGo"));
        run->step(1000);
    };
    goByQuest();
    ASSERT_TRUE(isOpen(WindowId::INSTANCE));
    run->tap("imgStation0");
    run->step(500);
    run->tap("btnQuickJoin");
    ASSERT_TRUE(run->untilState(GameState::PRELOAD_MAP_RES));
    ASSERT_TRUE(pupil->fight());
    ASSERT_TRUE(run->untilShown("btnContinue"));
    run->tap("btnContinue");
    ASSERT_TRUE(run->untilShown("txtDesc"));
    run->tap("txtDesc");
    ASSERT_TRUE(run->until([] { return isOver(FIRST_STAGE); }));
    // The menu has to be free again before the way through the quests can start anew.
    CWindowManager::getInstance().closeAllOpenedWindow();
    goByQuest();
    ASSERT_TRUE(isOpen(WindowId::UI_TANK_INFO));
    run->tap("btnLevelPlus");
    run->step(500);
    run->tap("item1");
    EXPECT_TRUE(run->until([&] { return tankLevel() > 1; }));
}

TEST_F(TutorialTest, ALostLinkOrARefusedMapLocksNobody) {
    arrive();
    // The server leaves the request for the training map unanswered, and the client has to get
    // over that by itself.
    run->server.options().ignores = MSG_PVE_REQUEST_TUTOR_MAP;
    // Obeys until it can't any more or the next step appears; all the work is done in the
    // condition.
    while (pupil->obey() && !Pupil::step()) {
    }
    ASSERT_TRUE(run->until([&] { return !run->shows("WaittingFrame"); }));
    EXPECT_EQ(run->text("txtContent"), GameText::SYS_5);
    run->tap("btnConfirm");
    run->step(500);
    run->tap("btnPve");
    EXPECT_TRUE(isOpen(WindowId::INSTANCE)) << "the game goes on without the training";

    run->loseLink();
    EXPECT_FALSE(Pupil::step());
    // Answers are needed again before the new login, or else the second attempt would end as the
    // first did. The commander exists by now, so the way goes through the list of characters
    // instead of their creation.
    run->server.options().ignores.reset();
    run->tap("btnGuestLogin");
    run->tap("btnConfirm");
    ASSERT_TRUE(run->untilState(GameState::CHAR_LIST));
    run->tap("btnLogin");
    ASSERT_TRUE(run->untilState(GameState::MAIN));
    // Has to come before the second attempt, which begins with what the tutorial shows after the
    // new login.
    pupil->forget();
    followToTheEnd();
}

/// The hints of the first levels, each in a picture. Those in the menu only point at it.
struct HintsTest : TutorialTest {
    void showAll() {
        // Pairs a hint with the control it has to point at. Three of them share btnExpand.
        const std::pair<u32, const char*> hints[] = {
            {101, "btnSignin"}, {102, "btnEmail"},  {103, "btnChest"}, {104, "btnExpand"},
            {105, "btnExpand"}, {106, "btnExpand"}, {107, "btnPve"},   {108, "btnChallenge"}};
        for (const auto& [hint, control] : hints) {
            ASSERT_TRUE(ConditionGuideTool::guideHandle(hint, 1)) << hint;
            run->shoot(fmt::format("tutorial-{}-{}-hint-{}", language, run->stage()->width(), hint));
            const auto node = run->find(control);
            // The control's own rectangle is carried over to the stage with its scale and place.
            // The target may lie anywhere within it, so a layout that moves both together still
            // passes.
            const Rect place = node->stageMatrix().bounds({0, 0, node->width(), node->height()});
            EXPECT_TRUE(place.contains(Pupil::target())) << hint << " points beside " << control;
        }
    }
};

TEST_F(HintsTest, StandAtWhatTheyMean) {
    // Not as a beginner, so no step of the tutorial stands in the way of the hints.
    arrive("zh_CN", {1920, 1080}, false);
    showAll();
}

TEST_F(HintsTest, OnAWidePhoneWhereSomeKeepToTheEdges) {
    arrive("zh_CN", {1560, 720}, false);
    showAll();
}

TEST_F(HintsTest, InVietnameseOnASmallScreen) {
    arrive("vi_VN", {960, 540}, false);
    showAll();
}

}  // namespace
}  // namespace kv
