/*
 * Puts a MainView on a driven stage and checks it from both sides. Presses, passing time and
 * changes to the player's data go in; visible nodes, sent requests and Send messages come out. The
 * fixture fills the shared CharModel and the game tables first, and a test then calls open(),
 * because the view reads both. CharModel, homeNeeds() and the item models are reached through
 * global accessors, so a test changes them behind the view's back and expects the screen to
 * follow.
 */
#include <gmock/gmock.h>

#include "app/tables/GameTables.h"
#include "core/GUITools.h"
#include "core/GlobalData.h"
#include "core/Send.h"
#include "platform/motion/Ambience.h"
#include "player/CharModel.h"
#include "player/PackageItemModel.h"
#include "player/TankInstanceModel.h"
#include "protocol/EconomyCodes.h"
#include "protocol/ExpeditionMessages.h"
#include "protocol/ProgressCodes.h"
#include "shell/home/HomeNeeds.h"
#include "shell/home/MainMenuFrame.h"
#include "shell/home/MainView.h"
#include "support/Drive.h"
#include "support/FakeLink.h"

namespace kv {
namespace {

/// A commander of some standing on the home screen.
class Home : public testing::Test {
protected:
    // A table that can't be read is a fatal failure here: googletest then skips the test body, and
    // the message lists what readGameTables() returned. The figures are those of a player past the
    // beginner levels; tests that depend on the level set it themselves.
    void SetUp() override {
        setPictureFolders({KV_SOURCE_DIR "/build/app"});
        ASSERT_THAT(readGameTables(KV_SOURCE_DIR "/build/app"), testing::IsEmpty());
        fillTopBarMenu();
        CharModel& model = CharModel::getInstance();
        model.charName = "铁甲先锋";
        model.level = 22;
        model.cash = 2360;
        model.gold = 128500;
        model.curThew = 86;
        model.milExp = 45210;
        model.vipPoint = 1200;
        model.charAvatarId = 57002;
    }
    // Needs SetUp() to have run. The step gives the new view time to settle before a test looks
    // for its nodes.
    void open(Drive& drive) {
        view = std::make_shared<MainView>();
        drive.stage()->add(view);
        drive.step(200);
    }

    // Made before any view, so it already catches the requests a view sends while it opens. The
    // view is held by the fixture and so outlives the Drive, which is a local of the test.
    FakeLink link;
    std::shared_ptr<MainView> view;
};

TEST_F(Home, TheTipOfTheEnergyLiesOverTheFunctions) {
    Drive drive;
    open(drive);
    drive.press(drive.middleOf(*drive.find<Node>("frmThew")));
    const auto tip = drive.find<Node>("frmThewTip");
    // The last child is drawn after its siblings, and so above them.
    EXPECT_EQ(tip->parent()->children().back(), tip);
}

TEST_F(Home, BuildingsShineWhilePressedAndOpenTheirFeatures) {
    Drive drive;
    open(drive);
    int arena = 0, chests = 0;
    Subscriptions heard;
    heard += Send::getMessage(MsgType::OPEN_CHALLENGE_VIEW, [&] { ++arena; });
    heard += Send::getMessage(MsgType::OPEN_CHEST_VIEW, [&] { ++chests; });
    // Nothing has been tapped yet: opening the home screen is enough to ask for the expedition.
    EXPECT_TRUE(link.sent<ReqExpeditionInfo>());

    const auto building = drive.find("btnChallenge");
    const Point middle = Drive::middleOf(*building);
    // Press and release are split to see the shine in between: one filter while the finger is
    // down, none after. Together they still count as a tap, which is why arena is 1 further down
    // without another one.
    drive.press(middle);
    EXPECT_EQ(building->filters().size(), 1U);
    drive.release(middle);
    EXPECT_TRUE(building->filters().empty());
    drive.tap("btnChest");
    EXPECT_EQ(arena, 1);
    EXPECT_EQ(chests, 1);
    // Beside the painted shape there is no building. Its name belongs to it.
    drive.tap(building->toStage({4, 4}));
    EXPECT_EQ(arena, 1);
    // A fixed point on the stage, valid for the default size of the Drive. It lies on the name, so
    // the count goes from 1 to 2; moving the building or its name means moving this point too.
    drive.tap({1377, 876});
    EXPECT_EQ(arena, 2);
}

TEST_F(Home, RestsWhenNobodyIsThere) {
    Drive drive;
    open(drive);
    // Waiting alone brings no rest, as the ambience goes on moving. Only after restAmbience() must
    // the stage come to a standstill, within the next 3'000.
    drive.step(15'000);
    EXPECT_FALSE(drive.isResting());
    restAmbience();
    drive.step(3'000);
    EXPECT_TRUE(drive.isResting());
}

TEST_F(Home, RedDotsFollowWhatTheyTellOf) {
    Drive drive;
    open(drive);
    EXPECT_FALSE(drive.shows("imgTipEmail"));
    EXPECT_TRUE(drive.shows("imgTipRank"));
    EXPECT_FALSE(drive.shows("grpOsact"));
    // The needs are functions which the view asks, so replacing them goes unnoticed until changed
    // is sent. The assignment runs from right to left: both needs get the same answer.
    homeNeeds().hasUnreadMail = homeNeeds().hasOpenActivities = [] { return true; };
    homeNeeds().changed.send();
    // The rank dot follows the model instead and needs no changed signal. With both daily limits
    // at 1 there is nothing left to do, and the dot goes.
    CharModel::getInstance().updateLimitInfo(
        {{LIMIT_ID_TYPE::LIMIT_DAILY_ADORED, 1}, {LIMIT_ID_TYPE::LIMIT_DAILY_WORSHIP, 1}});
    EXPECT_TRUE(drive.shows("imgTipEmail"));
    EXPECT_FALSE(drive.shows("imgTipRank"));
    EXPECT_TRUE(drive.shows("grpOsact"));
}

TEST_F(Home, TheFirstRechargeIsOfferedThenClaimedThenGone) {
    Drive drive;
    open(drive);
    CharModel& model = CharModel::getInstance();
    EXPECT_TRUE(drive.shows("grpFcharge"));
    EXPECT_FALSE(drive.shows("imgTipFcharge"));
    // One charge ends the offer, so the whole group goes. The reward that arrives next is a
    // separate matter: it lights the dot, and clearing the same stage number, 1401, puts it out
    // again.
    model.initFirstPay({.m_nChargeCount = 1});
    EXPECT_FALSE(drive.shows("grpFcharge"));
    model.setReward({.m_nStage = 1401, .m_bReward = 1});
    EXPECT_TRUE(drive.shows("imgTipFcharge"));
    model.setRewardClear(1401);
    EXPECT_FALSE(drive.shows("imgTipFcharge"));
}

TEST_F(Home, TheRankingOpensByItselfOnceALogin) {
    Drive drive;
    open(drive);
    int opened = 0;
    const auto heard = Send::getMessage(MsgType::OPEN_CHAR_POPULAR_VIEW, [&] { ++opened; });
    CharModel& model = CharModel::getInstance();
    // Gives back the running total, not what this one call has opened. That is why the last two
    // expectations are both 1: the second of them opens nothing more.
    const auto favourIsGiven = [&](i32 times) {
        model.updateLimitInfo({{LIMIT_ID_TYPE::LIMIT_DAILY_ADORED, times}});
        return opened;
    };
    // Level 19 is too low, and at level 20 a favour already given leaves no reason to open.
    // Neither attempt uses up the one opening, which comes with level 20 and 0 favours.
    model.level = 19;
    EXPECT_EQ(favourIsGiven(0), 0);
    model.level = 20;
    EXPECT_EQ(favourIsGiven(1), 0);
    EXPECT_EQ(favourIsGiven(0), 1);
    EXPECT_EQ(favourIsGiven(0), 1);
}

TEST_F(Home, TheMenuUnfoldsAndShowsWhereSomethingWaits) {
    // Set before the view opens, so no changed signal is needed. Only common quests answer yes,
    // which lets the test tell the quest dot from the daily one. While the menu is folded,
    // imgAllTip stands for whatever waits inside.
    homeNeeds().hasQuestComplete = [](i32 type) { return type == QUEST_TYPE::QTT_COMMON; };
    Drive drive;
    open(drive);
    EXPECT_TRUE(drive.shows("imgAllTip"));
    EXPECT_FALSE(drive.shows("btnQuest"));
    drive.tap("btnExpand");
    EXPECT_TRUE(view->isMenuExpand());
    EXPECT_TRUE(drive.shows("imgQuestTip"));
    EXPECT_FALSE(drive.shows("imgDailyQuestTip"));
    drive.picture("home-menu");

    constexpr u32 DOVE = 100001, DRAWING = 50002;
    EXPECT_FALSE(drive.shows("imgEquipTip"));
    // The slot and the item are tied together by the uuid "d". Ten drawings make the tank
    // buildable; once a DOVE is owned the dot goes, although the drawings are still in the bag.
    PackageItemModel::getInstance().addItems(CONTAINER_TYPE::CT_MATERIAL,
                                             {{.m_slotNo = 0, .m_itemUuid = "d"}},
                                             {{.m_itemUuid = "d", .m_templateId = DRAWING, .m_count = 10}});
    EXPECT_TRUE(drive.shows("imgEquipTip")) << "a new tank can be built";
    TankInstanceModel::getInstance().addTankList({{.m_tankUuid = "t", .m_tpltId = DOVE}});
    EXPECT_FALSE(drive.shows("imgEquipTip"));
    drive.tap("btnExpand");
    EXPECT_FALSE(view->isMenuExpand());
}

/// They would hold up the frame in which the home screen opens.
TEST_F(Home, LargePicturesAreKnownBefore) {
    Drive drive;
    open(drive);
    const std::vector<std::string> known = MainView::largePictures();
    // A std::function, because the lambda has to call itself for the children. It walks the whole
    // tree, hidden nodes included, and passes over pictures that have no texture.
    const std::function<void(const Node&)> check = [&](const Node& node) {
        // In pixels, 57'600: a picture of 240 by 240 still passes, one of 241 by 240 has to be in
        // the list.
        constexpr int LARGE = 240 * 240;
        const auto* picture = dynamic_cast<const Picture*>(&node);
        const auto texture = picture ? picture->image().texture : nullptr;
        if (texture && texture->width() * texture->height() > LARGE) {
            EXPECT_THAT(known, testing::Contains(picture->source()));
        }
        for (const auto& child : node.children())
            check(*child);
    };
    check(*view);
}

TEST_F(Home, LeavesNothingBehindWhenItIsReleased) {
    Drive drive;
    open(drive);
    const std::weak_ptr<Node> gone = view;
    // The exchange empties the fixture's own pointer, which would otherwise keep the view alive
    // and make the last check fail.
    GUITools::releaseChild(std::exchange(view, nullptr));
    // A change in the model and some more time give a forgotten listener or animation the chance
    // to show itself.
    CharModel::getInstance().gold = 1;
    drive.step(100);
    EXPECT_TRUE(gone.expired());
}

TEST_F(Home, IsAPictureWorthLookingAt) {
    // Set before the views open, so the dots are in the pictures from the start.
    homeNeeds().hasUnreadMail = homeNeeds().isChestCanFreeOpenNow =
        homeNeeds().hasOpenActivities = [] { return true; };
    // Two sizes of the same shape, 16:9, then one wider and one higher. The stage size has to be
    // set before open(), as the view is laid out for it.
    for (const auto& [name, width, height] : {std::tuple("1920", 1920, 1080), std::tuple("960", 960, 540),
                                              std::tuple("wide", 1680, 720), std::tuple("high", 1024, 768)}) {
        Drive drive(width, height);
        Define::setStageSize(width, height);
        open(drive);
        drive.step(9000);
        drive.picture(std::string("home-") + name);
    }
}

}  // namespace
}  // namespace kv
