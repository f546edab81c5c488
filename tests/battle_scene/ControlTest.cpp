/*
 * Checks how keys and fingers become driving directions, and how shaken and wrecked things move.
 * Key strokes are sent as events to the node on which a DirectionManager listens, and one
 * direction is read back; the joystick reports through its DIRECTION_CHANGE signal. Shakes run on
 * the shared clock, which the test moves on by hand.
 */
#include <gmock/gmock.h>

#include "battle/control/DirectionManager.h"
#include "battle/control/Joystick.h"
#include "battle/map/Directions.h"
#include "battle/scene/CShakeTools.h"
#include "platform/io/Device.h"
#include "support/SceneRun.h"

namespace kv {
namespace {

using namespace DirectionType;

/// What the keys say after "+w -w": down, up.
i32 held(DirectionManager& keys, Node& root, const std::string& strokes) {
    // A stroke takes three characters: sign, letter and space, which the last one can do without.
    // Keys stay down between calls on one manager.
    for (std::size_t i = 0; i + 1 < strokes.size(); i += 3) {
        Event event{strokes[i] == '+' ? EventType::KEY_DOWN : EventType::KEY_UP};
        event.key = Key::CHARACTER;
        event.text = strokes[i + 1];
        root.dispatch(event);
    }
    return keys.getDirection();
}

TEST(Keys, AreReadTogether) {
    const auto root = std::make_shared<Node>();
    // Opposite keys give NONE even with a third one held: w, a and d together do not mean up.
    for (const auto& [strokes, direction] : std::map<std::string, i32>{{"+w", UP},
                                                                       {"+w +a", UP_LEFT},
                                                                       {"+w +a -w", LEFT},
                                                                       {"+s +d", DOWN_RIGHT},
                                                                       {"+w +s", NONE},
                                                                       {"+w +a +d", NONE},
                                                                       {"+w -w", NONE},
                                                                       {"-w", NONE},
                                                                       {"+x", NONE}}) {
        // A new manager for each case, so that no key is still held from the one before.
        DirectionManager keys(*root);
        EXPECT_EQ(held(keys, *root, strokes), direction) << strokes;
    }
}

TEST(Keys, CanBeLimitedToFourDirections) {
    const auto root = std::make_shared<Node>();
    DirectionManager keys(*root);
    keys.setIsFourDirection(true);
    EXPECT_EQ(held(keys, *root, "+w +d"), RIGHT);
    EXPECT_EQ(held(keys, *root, "+a"), LEFT);
    // w and d are still down. The key pressed last wins, but a release does not choose between the
    // others, so NONE remains until w is alone.
    EXPECT_EQ(held(keys, *root, "-a"), NONE);
    EXPECT_EQ(held(keys, *root, "-d"), UP);
}

TEST(Keys, AreForgottenWhenThePlayerTurnsAway) {
    const auto root = std::make_shared<Node>();
    DirectionManager keys(*root);
    int changes = 0;
    const auto heard = keys.DIRECTION_CHANGE.listen([&] { ++changes; });
    held(keys, *root, "+w +w");
    EXPECT_EQ(changes, 2) << "a held key repeats itself";
    // The release of a key may not be heard while the player is elsewhere, so the keys are cleared
    // here and the change is announced.
    device().deactivated.send();
    EXPECT_EQ(keys.getDirection(), NONE);
    EXPECT_EQ(changes, 3);
}

TEST(Keys, OfATextAreNoOrders) {
    const auto stage = Stage::make(100, 100);
    DirectionManager keys(*stage);
    const auto field = std::make_shared<Node>();
    stage->add(field);
    EXPECT_EQ(held(keys, *stage, "+w"), UP);
    stage->setFocus(field);
    stage->setTypingPlace({0, 0, 1, 20});
    // Typing blocks the press, or this would be UP_LEFT. The release still counts, as w would
    // otherwise stay held.
    EXPECT_EQ(held(keys, *stage, "+a"), UP);
    EXPECT_EQ(held(keys, *stage, "-w"), NONE) << "a key that was held before is released";
}

TEST(JoystickTest, FollowsTheFinger) {
    SceneRun::loadPictures({"UI/ui_1920x1080/GameUI.atf"});
    Drive drive;
    const auto stick = std::make_shared<Joystick>(500, 500);
    drive.stage()->add(stick);
    std::vector<u32> directions;
    const auto heard =
        stick->DIRECTION_CHANGE.listen([&](u32 direction) { directions.push_back(direction); });
    const Node& knob = *stick->children().back();
    const auto knobAt = [&] { return CPoint{i32(std::lround(knob.x())), i32(std::lround(knob.y()))}; };
    // The stick stands at (500, 500). A pull of 24 units is still CENTER, 25 give a direction, and
    // the knob stops at 120 though the finger is 200 away.
    drive.press({524, 500});
    EXPECT_EQ(knobAt(), (CPoint{24, 0}));
    drive.move({525, 500});
    drive.move({470, 470});
    drive.move({700, 500});
    EXPECT_EQ(knobAt(), (CPoint{120, 0}));
    EXPECT_EQ(directions, (std::vector<u32>{JoystickDirection::CENTER, JoystickDirection::RIGHT,
                                            JoystickDirection::LEFT_UP, JoystickDirection::RIGHT}));
    directions.clear();
    drive.step(100);
    // A held stick repeats its direction. Each also accepts an empty list, hence the check of the
    // size.
    EXPECT_THAT(directions, testing::Each(JoystickDirection::RIGHT));
    EXPECT_GE(directions.size(), 2u);
    drive.release({700, 500});
    EXPECT_EQ(directions.back(), JoystickDirection::CENTER);
    EXPECT_EQ(knobAt(), CPoint());
    EXPECT_EQ(JoystickDirection::toDirectionType(JoystickDirection::LEFT_DOWN), DOWN_LEFT);
    EXPECT_EQ(JoystickDirection::toDirectionType(JoystickDirection::CENTER), NONE);
}

TEST(Shakes, EndWhereTheyBegan) {
    for (const auto& [kind, length] :
         std::map<u32, i64>{{CShakeTools::SMALL_RANGE, 360}, {CShakeTools::BIG_RANGE, 1110}}) {
        const auto node = std::make_shared<Node>();
        const auto shake = CShakeTools::shake(node, kind, {10, 20});
        f64 farthest = 0;
        // A small shake must still run at 350 ms and be over at 370.
        for (i64 time = 0; time < length; time += 10) {
            EXPECT_TRUE(shake.isActive());
            clock().advance(10);
            farthest = std::max({farthest, std::abs(node->x() - 10), std::abs(node->y() - 20)});
        }
        clock().advance(10);
        EXPECT_FALSE(shake.isActive());
        EXPECT_GE(farthest, kind == CShakeTools::BIG_RANGE ? 8 : 4);
        EXPECT_LE(farthest, 14);
        EXPECT_EQ((Point{node->x(), node->y()}), (Point{10, 20}));
    }
}

TEST(Wrecks, FlyAwayFromWhoShot) {
    EXPECT_EQ(CShakeTools::pushedAway({100, 0}, {0, 0}, 24), (CPoint{124, 0}));
    // The way is 5 long, so 24 units add 14.4 and 19.2, and (17.4, 23.2) is rounded to (17, 23).
    EXPECT_EQ(CShakeTools::pushedAway({3, 4}, {0, 0}, 24), (CPoint{17, 23}));
    // Two equal places give no direction, so the wreck stays where it is.
    EXPECT_EQ(CShakeTools::pushedAway({7, 7}, {7, 7}, 24), (CPoint{7, 7}));
}

}  // namespace
}  // namespace kv
