/*
 * Checks the rules of movement on a map, which are plain functions that need no model or view: the
 * direction nearest to a vector, the room a tank needs, the way it slides round blocked places,
 * and where a shot ends. Coordinates grow to the right and downwards. The cases sit close to both
 * sides of a limit, so a changed comparison or rounding shows up here.
 */
#include <gtest/gtest.h>

#include "battle/map/Flight.h"
#include "battle/map/Passage.h"
#include "player/tables/MapTables.h"
#include "player/tables/SkillData.h"

namespace kv {
namespace {

using namespace DirectionType;

TEST(Directions, CoverAnEighthOfTheCircleEach) {
    struct Case {
        i32 x, y, direction;
    };
    // The limit between two directions lies at 22.5 degrees, whose tangent is about 0.414. So 41
    // on 100 is still RIGHT and 42 is DOWN_RIGHT. A vector without length counts as RIGHT.
    for (const Case& one : std::initializer_list<Case>{{100, 0, RIGHT},
                                                       {100, 41, RIGHT},
                                                       {100, 42, DOWN_RIGHT},
                                                       {0, 50, DOWN},
                                                       {-30, 31, DOWN_LEFT},
                                                       {-100, 0, LEFT},
                                                       {-100, -41, LEFT},
                                                       {-100, -42, UP_LEFT},
                                                       {1, -90, UP},
                                                       {70, -70, UP_RIGHT},
                                                       {0, 0, RIGHT}})
        EXPECT_EQ(nearestDirection(one.x, one.y), one.direction) << one.x << ", " << one.y;
    // Relies on the directions being numbered from 0 with NONE directly behind them.
    for (i32 direction = 0; direction < NONE; ++direction) {
        const Way there = wayOf(direction), back = wayOf(oppositeOf(direction));
        EXPECT_EQ(nearestDirection(there.x, there.y), direction);
        EXPECT_EQ(there.x + back.x, 0);
        EXPECT_EQ(there.y + back.y, 0);
    }
    EXPECT_EQ(oppositeOf(NONE), NONE);
}

TEST(Passage, ABoxMustHaveItsCentreOnTheMapAndTouchNoBlock) {
    const std::vector<BlockStruct> blocks{{.beginX = 100, .beginY = 100, .width = 48, .height = 48}};
    const Ground ground{600, 400, blocks};
    const auto hasRoom = [&](i32 x, i32 y) { return ground.hasRoomFor({x, y, TANK_EDGE, TANK_EDGE}); };
    EXPECT_TRUE(hasRoom(0, 0));
    EXPECT_TRUE(hasRoom(600, 400));
    EXPECT_FALSE(hasRoom(-1, 0));
    EXPECT_FALSE(hasRoom(600, 401));
    // The block reaches from 100 to 148 with its centre at 124. Half a tank is 36, so from 64 it
    // ends at exactly 100, which is allowed; from 65 it would overlap by 1.
    EXPECT_TRUE(hasRoom(124 - 60, 124));  // touches
    EXPECT_FALSE(hasRoom(124 - 59, 124));
}

TEST(Passage, OnlyHardObjectsWithABoxStopTanks) {
    NpcTemplet house{.iBlockWidth = 120, .iBlockHeight = 96, .iHardness = 3, .iType = NpcType::ATTACK_ABLE};
    EXPECT_TRUE(obstacleOf(house, 10, 20));
    // Each change is made to a fresh copy of the house, so each one alone must be enough to let
    // tanks through.
    for (const auto& change : std::initializer_list<void (*)(NpcTemplet&)>{
             [](NpcTemplet& one) { one.iHardness = 2; }, [](NpcTemplet& one) { one.iBlockWidth = 0; },
             [](NpcTemplet& one) { one.iType = NpcType::ON_SKY_DECORATE; }}) {
        NpcTemplet soft = house;
        change(soft);
        EXPECT_FALSE(obstacleOf(soft, 10, 20));
    }
}

/// Drives from the middle of nine places, the blocked ones of which are marked, and says what came of it.
i32 directionTaken(const std::string& field, i32 wanted) {
    const CPoint middle{240, 240};
    // The field is three rows of three with a space between them, so a row is 4 characters long.
    // The place up and left of the middle has column 0 and row 0; the middle itself is character
    // 5.
    const GridStep step = nextStep(middle, wanted, [&](CPoint place) {
        const i32 column = (place.x - middle.x) / GRID_EDGE + 1, row = (place.y - middle.y) / GRID_EDGE + 1;
        return field[static_cast<std::size_t>(4 * row + column)] != '#';
    });
    // Without a step the direction is NONE, and stepFrom must then stay in the middle as well.
    EXPECT_EQ(step ? step.end : middle, stepFrom(middle, step.direction).end);
    return step.direction;
}

TEST(Passage, AZoneIsTouchedWhereAHalfTankReachesIt) {
    // Half of 5 is cut to 2, and 36 of the tank make a reach of 38 that is itself outside: 39 is
    // 37 away and touches, 40 is 38 away and doesn't.
    const ScriptZone zone{.width = 5, .height = 5};  // its middle is at 2
    EXPECT_TRUE(touches(zone, {39, 2}));
    EXPECT_FALSE(touches(zone, {40, 2}));
    EXPECT_TRUE(touches(zone, {-35, -35}));
    EXPECT_FALSE(touches(zone, {2, -36}));
}

TEST(Passage, ABlockedTankSlidesRoundCorners) {
    EXPECT_EQ(directionTaken("... ... ...", UP_LEFT), UP_LEFT);
    // Straight ahead is blocked and both sides are open, so LEFT is tried before RIGHT. In the
    // next case the place up and left is blocked, and sliding LEFT would lead nowhere.
    EXPECT_EQ(directionTaken(".#. ... ...", UP), LEFT);
    EXPECT_EQ(directionTaken("##. ... ...", UP), RIGHT) << "the way on must be open too";
    EXPECT_EQ(directionTaken("### ... ...", UP), NONE);
    EXPECT_EQ(directionTaken("... ..# ...", RIGHT), UP);
    EXPECT_EQ(directionTaken("..# ..# ...", RIGHT), DOWN);
    // A blocked diagonal falls back on its two parts, DOWN before RIGHT, and here only the
    // neighbouring place has to be open.
    EXPECT_EQ(directionTaken("... ... ..#", DOWN_RIGHT), DOWN);
    EXPECT_EQ(directionTaken("... ... .##", DOWN_RIGHT), RIGHT);
    EXPECT_EQ(directionTaken("### #.# ###", DOWN_RIGHT), NONE);
    EXPECT_EQ(directionTaken("... ... ...", NONE), NONE);
}

TEST(Flight, EndsAtTheAimOrAtTheEdgeOfTheMap) {
    const SkillTemplet shell{.iLifeTime = 900, .fCondition = 1, .iRange = 520}, rocket{.fCondition = 2};
    // 520 * 1000 / 900 is 577.8, cut to 577. The rocket has no life time and gets 0 instead of a
    // division by zero.
    EXPECT_EQ(flightSpeed(&shell), 577);
    EXPECT_EQ(flightSpeed(&rocket), 0);
    EXPECT_EQ(flightSpeed(nullptr), 0);

    const auto end = [&](CPoint start, CPoint aim) { return flightEnd(&shell, start, aim, 2000, 1000); };
    // With fCondition 1 the aim gives only the direction and the shot flies on to the edge; the
    // rocket below, with 2, stops at its aim.
    EXPECT_EQ(end({100, 100}, {100, 40}), (CPoint{100, 0}));
    EXPECT_EQ(end({100, 100}, {160, 100}), (CPoint{2000, 100}));
    EXPECT_EQ(end({100, 100}, {200, 200}), (CPoint{1000, 1000}));
    // The angle of 26.57 degrees is cut to 26. Over 1000 to the right that rises by 1000 * 0.4877
    // = 487, which gives 500 - 487.7 = 12; the exact line would end in the corner at 0.
    EXPECT_EQ(end({1000, 500}, {1100, 450}), (CPoint{2000, 12})) << "whole degrees";
    // The angle is less than one degree and becomes 0, so the shot runs along the edge it starts
    // on and must not end at once.
    EXPECT_EQ(end({1000, 1000}, {1600, 999}), (CPoint{2000, 1000})) << "almost level along the lower edge";
    EXPECT_EQ(end({1000, 500}, {900, 600}), (CPoint{500, 1000}));
    EXPECT_EQ(flightEnd(&rocket, {100, 100}, {200, 200}, 2000, 1000), (CPoint{200, 200}));
}

}  // namespace
}  // namespace kv
