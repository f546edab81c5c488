/*
 * Lets whole battles run in the real scene, keeps pictures of them and checks that what should be
 * seen is in the pixels. A test begins a battle on some map, steers the own tank with driveTo
 * while time passes, and calls shoot for a picture. The hits are read from the messages that
 * SceneRun has heard, so they add up over a battle. One test leaves the fighting aside and looks
 * for gaps in the ground tiles.
 */
#include <gmock/gmock.h>

#include "battle/control/Joystick.h"
#include "battle/scene/MapLoadManager.h"
#include "battle/tables/DialogData.h"
#include "core/Send.h"
#include "protocol/SceneMessages.h"
#include "support/SceneRun.h"

namespace kv {
namespace {

using namespace CAMP_TYPE;

/// Battles to be looked at: build/shots/battle-*.png.
struct Firefight : testing::Test {
    static void SetUpTestSuite() {
        // The tables come before the pictures and the battles; if reading them reports anything,
        // the suite stops here.
        ASSERT_TRUE(readGameTables(device().facts.packageFolder).empty());
        SceneRun::loadPictures({"tank", "npc", "anim", "battle", "icon/scene", "map/duel.atf",
                                "map/field.atf", "map/boss.atf", "map/clouds.atf",
                                "UI/ui_1920x1080/GameUI.atf"});
    }
    SceneRun run;

    const Actors& actors() const { return run.scene->actors(); }
    /// How many have been hit so far.
    std::size_t hits() const {
        std::size_t all = 0;
        // A message counts once for each entry in its m_hpVec, so one that carries three entries
        // adds three.
        for (const SyncSceneData& scene : run.allHeard<SyncSceneData>())
            all += scene.m_hpVec.size();
        return all;
    }
    /// A picture in which everybody is to be seen who should be.
    void shoot(const std::string& name) {
        // This is the picture to compare with. No battle time is played until the end of shoot, so
        // a later difference comes from the actor that was hidden.
        const Pixels all = run.drive.picture(name);
        const auto isDrawn = [&](TankActor& actor) {
            // An actor counts as drawn if the picture changes without it. One that lies wholly
            // beneath something else changes nothing and is reported.
            actor.setVisible(false);
            const bool isMissed = run.drive.picture().data != all.data;
            // Shown again at once, so that the next actor is compared with the same full picture.
            actor.setVisible(true);
            return isMissed;
        };
        // Those off the screen are passed over before isDrawn is called, which also saves drawing
        // a picture for them.
        for (const auto& [id, tank] : actors().tanks)
            EXPECT_TRUE(!isOnScreen(*tank) || isDrawn(*tank)) << name << ": tank " << id.lowpart;
        for (const auto& [id, npc] : actors().aiNpcs)
            EXPECT_TRUE(!isOnScreen(*npc) || isDrawn(*npc)) << name << ": opponent " << id.lowpart;
    }
    bool isOnScreen(const TankActor& actor) const {
        // Only the actor's origin is looked at. A tank whose origin is just outside is not
        // examined, even if part of it still shows.
        const Point at = actor.toStage({0, 0});
        return actor.isVisible() && at.x > 0 && at.y > 0 && at.x < run.drive.stage()->width() &&
               at.y < run.drive.stage()->height();
    }

    /// The own tank goes where the fight is, as a finger on the screen would steer it.
    void driveTo(CPoint goal, i64 milliseconds) {
        // The steering runs again and again while time passes, so the direction follows the tank
        // as it moves.
        run.play(milliseconds, [&] {
            const SelfTank* self = actors().selfTank.get();
            // There may be no own tank at the moment, and then there is nothing to steer.
            if (!self) return;
            const CPoint here = self->place();
            // A distance of up to GRID_EDGE counts as arrived, which keeps the tank from swinging
            // to and fro around the goal. A tank at 900 + GRID_EDGE with the goal 900 gets 0; one
            // unit further out it gets -(GRID_EDGE + 1) and turns back.
            const auto way = [](i32 from, i32 to) { return std::abs(to - from) > GRID_EDGE ? to - from : 0; };
            const u32 wanted = JoystickDirection::of(way(here.x, goal.x), way(here.y, goal.y));
            if (JoystickModel::instance().direction != wanted) JoystickModel::instance().direction = wanted;
        });
        // The stick is let go at the end, or the tank would drive on in its last direction during
        // whatever is played next.
        JoystickModel::instance().direction = JoystickDirection::CENTER;
    }
};

TEST_F(Firefight, BetweenPlayers) {
    std::vector<BattleMember> members{SceneRun::player(SceneRun::SELF, CAMP_A)};
    constexpr std::array TANKS = {100010u, 100003u, 100004u, 100005u, 100001u, 100007u};
    // Players 2 to 6 take TANKS[1] to TANKS[5]. Even ids join CAMP_B and odd ones CAMP_A, which
    // makes three against three with the own player.
    for (u32 id = 2; id <= TANKS.size(); ++id)
        members.push_back(SceneRun::player(id, id % 2 ? CAMP_A : CAMP_B, true, TANKS[id - 1]));
    run.begin(116, members);
    driveTo({900, 650}, 7000);
    for (int i = 1; i <= 3; ++i) {
        driveTo({1000, 650}, 2500);
        shoot("battle-players-" + std::to_string(i));
    }
    // The number covers the whole battle so far: 7 seconds of approach and three stretches of 2.5
    // seconds.
    EXPECT_GT(hits(), 10u);
}

/// However large the ground is shown: neither where two tiles meet nor, when the screen shakes, at the map's
/// edges.
TEST_F(Firefight, NothingShinesThroughTheGround) {
    run.begin(116, {SceneRun::player(SceneRun::SELF, CAMP_A)});
    const auto beneath = std::make_shared<Box>();
    const auto ground = std::make_shared<Node>();
    beneath->setSize(1920, 1080);
    // The box goes onto the stage before the ground and is therefore drawn beneath it. Wherever
    // the ground has a gap, the colour of the box comes through.
    run.drive.stage()->add(beneath);
    run.drive.stage()->add(ground);
    const MapLoadManager tiles(*ground, "duel.png");
    // Moved as a shaking screen would move it. The pixels are still counted from 0, so the tiles
    // must reach beyond the upper and left edges of the map.
    ground->setPosition(14, 14);
    for (const f64 scale : {0.37, 0.52, 0.75, 1.5}) {
        ground->setScale(scale);
        beneath->setColour(0x000000);
        const Pixels onBlack = run.drive.picture();
        beneath->setColour(0xffffff);
        const Pixels onWhite = run.drive.picture();
        // Only what the map covers on the screen is compared: at 0.37 that is 473 by 266 pixels,
        // at 1.5 the full 1920 by 1080.
        const int width = int(std::min(1920.0, 1280 * scale)), height = int(std::min(1080.0, 720 * scale));
        int different = 0;
        for (int y = 0; y < height; ++y)
            for (int x = 0; x < width; ++x) {
                const std::size_t pixel = std::size_t(y * onBlack.width + x) * 4;
                // A pixel has four bytes, but the first is enough: black and white differ in each
                // colour, so a gap shows in any of them.
                different += onBlack.data[pixel] != onWhite.data[pixel];
            }
        EXPECT_EQ(different, 0) << scale;
    }
}

TEST_F(Firefight, UnderTheClouds) {
    run.begin(205, {SceneRun::player(SceneRun::SELF, CAMP_A), SceneRun::player(2, CAMP_B, true)});
    run.play(1000);
    // The dialogs are picked by their type and not by number, so the test follows whatever the
    // tables hold.
    for (const DialogTemplet* dialog : DialogData::getAllTemplet())
        if (dialog->iType == DialogType::SKY_DIALOG) Send::sendMessage(MsgType::SHOW_DIALOG, dialog->nId);
    run.play(1500);
    shoot("battle-clouds");
    // The words must have come into the scene from one of the dialogs sent above.
    EXPECT_THAT(run.drive.text("scene"), testing::HasSubstr("我罩着"));
}

TEST_F(Firefight, AgainstTheRedTide) {
    run.begin(2011, {SceneRun::player(SceneRun::SELF, CAMP_A)}, ROOM_TYPE::ROOM_PVE);
    driveTo({900, 1000}, 9000);
    shoot("battle-campaign-1");
    driveTo({1300, 600}, 6000);
    shoot("battle-campaign-2");
    EXPECT_GT(hits(), 5u);
    run.tell(NotifyAirDropProp{.m_x = 1200, .m_y = 640});
    // Long enough for plane and crate to be in the picture together, and short enough that they
    // have not left yet.
    run.play(1300);
    shoot("battle-airdrop");
}

TEST_F(Firefight, AgainstTheCrab) {
    run.begin(2015, {SceneRun::player(SceneRun::SELF, CAMP_A), SceneRun::player(2, CAMP_A, true, 100003)},
              ROOM_TYPE::ROOM_PVE);
    // Three drives to the same place give the fight 18 seconds, with a picture after each 6. By
    // then no opponent may be left.
    for (int i = 1; i <= 3; ++i) {
        driveTo({900, 600}, 6000);
        shoot("battle-boss-" + std::to_string(i));
    }
    EXPECT_TRUE(actors().aiNpcs.empty()) << "the boss has fallen";
}

}  // namespace
}  // namespace kv
