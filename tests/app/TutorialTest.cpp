#include "app/Fighter.h"
#include "core/CWindowManager.h"
#include "core/GameDefine.h"
#include "progress/quests/QuestModel.h"
#include "progress/tutorial/ConditionGuideTool.h"
#include "progress/tutorial/DirectTipView.h"
#include "progress/tutorial/QuestGuideView.h"

namespace kv {
namespace {

constexpr u32 TRAINING = 30001, FIRST_STAGE = 30002, FIRST_BOOK = 30011;

CWindowManager& windows() {
    return CWindowManager::getInstance();
}
/// Is the quest over, and its reward taken?
bool isOver(u32 questId) {
    return !QuestModel::getInstance().getQuestInfo(questId);
}

/// A new commander, from the first login on.
struct TutorialTest : testing::Test {
    void arrive(const std::string& inLanguage = "zh_CN", Size size = {1920, 1080}, bool isBeginner = true) {
        language = inLanguage;
        run.emplace(GameRun::Options{.language = language,
                                     .width = int(size.width),
                                     .height = int(size.height),
                                     .guidesBeginners = isBeginner});
        run->server.options().battleSeed = 3;
        run->goHome(language == "vi_VN" ? "ThépĐen" : "铁甲先锋");
        fighter.emplace(*run, player().accountId);
    }
    PracticePlayer& player() { return *run->server.players().front(); }
    u32 tankLevel() { return player().part<Commander>().tanks.front().m_level; }

    /// The step that points at the screen now.
    static const QuestGuideTemplet* step() {
        const auto view = windows().getWindow(WindowId::UI_GUIDE_TIP);
        return view ? &dynamic_cast<const QuestGuideView&>(*view).templet() : nullptr;
    }
    /// Of several controls of that name, the one that stands highest.
    Point topmost(std::string_view name) const {
        std::optional<Point> highest;
        const std::function<void(Node&)> look = [&](Node& node) {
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
    /// What the pointer points at.
    static Point target() {
        return windows().getWindow(WindowId::UI_GUIDE_TIP)->find("frmQuestGuide")->toStage({0, 0});
    }

    /// Does the one thing that the game shows. False when it leaves the player alone.
    bool obey() {
        constexpr i64 UNTIL_ALL_IS_SAID = 1500;
        run->step(UNTIL_ALL_IS_SAID);
        const GameState state = GameViewData::getGameState();
        if (state == GameState::PRELOAD_MAP_RES || state == GameState::BATTLE) return fight();
        if (state == GameState::PVE_RESULT) return run->untilShown("btnContinue") && tap("btnContinue");
        if (run->shows("btnConfirm")) return tap("btnConfirm");
        if (windows().isWindowOpened(WindowId::CHAR_LEVEL_UP)) return tap("btnClose");
        const Point middle{run->stage()->width() / 2, run->stage()->height() / 2};
        const auto front = run->stage()->tappableAt(middle);
        if (front && front->className() == "CharPowerMovieView") {
            run->tap(middle);
            return true;
        }
        if (DirectTipView::isShown()) {
            read(run->text("txtDesc"));
            return tap("txtDesc");
        }
        if (!step()) return false;
        read(step()->szTipContent);
        run->tap(target());
        return true;
    }
    bool fight() {
        if (!run->until([&] { return fighter->battle(); })) return false;
        run->step(2000);
        run->picture(pictureName("battle"));
        fighter->fightToTheEnd();
        return run->until([] { return GameViewData::getGameState() != GameState::BATTLE; });
    }
    bool tap(const char* control) {
        run->tap(control);
        return true;
    }
    void read(const std::string& text) {
        EXPECT_TRUE(words.insert(text).second) << "nobody wants to read this twice: " << text;
        run->shoot(pictureName("words"));
    }
    std::string pictureName(const char* what) {
        return fmt::format("tutorial-{}-{:02}-{}",
                           testing::UnitTest::GetInstance()->current_test_info()->name(), ++pictures, what);
    }

    void followToTheEnd() {
        constexpr int MOST = 40;
        for (int i = 0; i < MOST && !isOver(FIRST_BOOK); ++i)
            ASSERT_TRUE(obey() || isOver(FIRST_BOOK)) << "left alone after " << words.size() << " hints";
        EXPECT_TRUE(isOver(TRAINING) && isOver(FIRST_STAGE) && isOver(FIRST_BOOK));
        EXPECT_GT(tankLevel(), 1u);
    }

    std::optional<GameRun> run;
    std::optional<Fighter> fighter;
    std::string language;
    std::set<std::string> words;
    int pictures = 0;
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

/// He has his own ways: through the list of quests, which leads to the campaign and to the garage.
TEST_F(TutorialTest, WhoTouchesEverythingElseGetsThroughAsWell) {
    arrive();
    while (isOver(FIRST_STAGE) || !step())
        ASSERT_TRUE(obey());
    for (int i = 0; i < 3; ++i)
        run->tap("btnPublicShop");
    EXPECT_TRUE(step()) << "nothing is within reach";
    run->tap("btnPublicShop");
    ASSERT_TRUE(windows().isWindowOpened(WindowId::UI_SHOP_ENTRANCE)) << "who insists is free";
    run->step(1000);
    run->tap("btnBack");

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
    ASSERT_TRUE(windows().isWindowOpened(WindowId::INSTANCE));
    run->tap("imgStation0");
    run->step(500);
    run->tap("btnQuickJoin");
    ASSERT_TRUE(run->untilState(GameState::PRELOAD_MAP_RES));
    ASSERT_TRUE(fight());
    ASSERT_TRUE(run->untilShown("btnContinue"));
    run->tap("btnContinue");
    ASSERT_TRUE(run->untilShown("txtDesc"));
    run->tap("txtDesc");
    ASSERT_TRUE(run->until([] { return isOver(FIRST_STAGE); }));
    windows().closeAllOpenedWindow();
    goByQuest();
    ASSERT_TRUE(windows().isWindowOpened(WindowId::UI_TANK_INFO));
    run->tap("btnLevelPlus");
    run->step(500);
    run->tap("item1");
    EXPECT_TRUE(run->until([&] { return tankLevel() > 1; }));
}

TEST_F(TutorialTest, ALostLinkOrARefusedMapLocksNobody) {
    arrive();
    run->server.options().ignores = MSG_PVE_REQUEST_TUTOR_MAP;
    while (obey() && !step()) {
    }
    EXPECT_FALSE(run->shows("WaittingFrame"));
    run->tap("btnPve");
    EXPECT_TRUE(windows().isWindowOpened(WindowId::INSTANCE)) << "the game goes on without the training";

    player().gate.lock()->close();
    ASSERT_TRUE(run->untilShown("txtContent"));
    run->tap("btnConfirm");
    ASSERT_TRUE(run->untilLogin());
    EXPECT_FALSE(step());
    run->server.options().ignores.reset();
    run->tap("btnGuestLogin");
    run->tap("btnConfirm");
    ASSERT_TRUE(run->untilState(GameState::CHAR_LIST));
    run->tap("btnLogin");
    ASSERT_TRUE(run->untilState(GameState::MAIN));
    words.clear();
    followToTheEnd();
}

/// The hints of the first levels, each in a picture. Those in the menu only point at it.
struct HintsTest : TutorialTest {
    void showAll() {
        const std::pair<u32, const char*> hints[] = {
            {101, "btnSignin"}, {102, "btnEmail"},  {103, "btnChest"}, {104, "btnExpand"},
            {105, "btnExpand"}, {106, "btnExpand"}, {107, "btnPve"},   {108, "btnChallenge"}};
        for (const auto& [hint, control] : hints) {
            ASSERT_TRUE(ConditionGuideTool::guideHandle(hint, 1)) << hint;
            run->shoot(fmt::format("tutorial-{}-{}-hint-{}", language, run->stage()->width(), hint));
            const auto node = run->find(control);
            const Rect place = node->stageMatrix().bounds({0, 0, node->width(), node->height()});
            EXPECT_TRUE(place.contains(target())) << hint << " points beside " << control;
        }
    }
};

TEST_F(HintsTest, StandAtWhatTheyMean) {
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
