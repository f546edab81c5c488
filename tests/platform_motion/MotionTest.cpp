/*
 * Plays motions on bare nodes and checks their values at chosen moments. play() only prepares a
 * motion; the shared clock moves it from the next turn on, and the Subscription it returns keeps
 * it running. Ending or replacing that Subscription cancels the motion where it is, without a
 * report, while a motion that arrives reports its end once. Sequences and repeats are tested for
 * giving the same result whether time passes in small or large turns.
 */
#include <gmock/gmock.h>
#include <string>

#include "platform/display/Node.h"
#include "platform/motion/Clock.h"
#include "platform/motion/Motion.h"

namespace kv {
namespace {

using testing::ElementsAre;

TEST(Motion, MovesANodeFromWhereItIsAndReportsItsEndOnce) {
    const auto node = std::make_shared<Node>();
    node->setPosition(10, 50);
    int ends = 0;
    auto moving = play(moveTo(node, {110, -50}, {1, Ease::LINEAR}), [&] { ++ends; });
    EXPECT_EQ(node->x(), 10);
    clock().advance(250);
    // A quarter of the way: 10 + 100 / 4 for x and 50 - 100 / 4 for y.
    EXPECT_NEAR(node->x(), 35, 0.01);
    EXPECT_NEAR(node->y(), 25, 0.01);
    // 999 ms in all; the end belongs to the thousandth. There the values are exact, not merely
    // near.
    clock().advance(749);
    EXPECT_EQ(ends, 0);
    clock().advance(1);
    EXPECT_EQ(node->x(), 110);
    EXPECT_EQ(node->y(), -50);
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(moving.isActive());
    clock().play(1000);
    EXPECT_EQ(ends, 1);
}

TEST(Motion, StoppedItStaysWhereItIsAndReportsNothing) {
    const auto node = std::make_shared<Node>();
    int ends = 0;
    auto moving = play(moveToX(node, 100, {1, Ease::LINEAR}), [&] { ++ends; });
    clock().advance(500);
    // A new start takes over from the present value, and the old end doesn't come.
    moving = play(moveToX(node, 0, {1, Ease::LINEAR}), [&] { ends += 10; });
    clock().advance(500);
    // The first motion had come to 50 when the second took over, and half of the way from 50 to 0
    // is 25.
    EXPECT_NEAR(node->x(), 25, 0.01);
    moving.end();
    clock().play(2000);
    EXPECT_NEAR(node->x(), 25, 0.01);
    EXPECT_EQ(ends, 0);
}

TEST(Motion, EndsWhenItsTargetIsGone) {
    auto node = std::make_shared<Node>();
    const auto other = std::make_shared<Node>();
    int ends = 0;
    auto alone = play(moveToX(node, 100, 1), [&] { ++ends; });
    auto both = play(together({moveToX(node, 100, 1), moveToX(other, 100, 1)}), [&] { ends += 10; });
    // A motion doesn't keep its node alive. Alone it then ends without a report; in a group the
    // others go on, and the group still reports when they arrive.
    node.reset();
    clock().play(500);
    EXPECT_FALSE(alone.isActive());
    clock().play(500);
    EXPECT_EQ(other->x(), 100);
    EXPECT_EQ(ends, 10);
}

TEST(Motion, SequencesRunTheirStepsInOrderWhateverTheFrames) {
    // The frames run from far shorter than any step to longer than the whole sequence, which then
    // passes in one turn.
    for (const i64 frame : {1, 16, 250, 5000}) {
        const auto node = std::make_shared<Node>();
        std::string order;
        bool isOver = false;
        auto playing = play(inOrder({call([&] { order += "a"; }), moveToX(node, 10, 0.1), wait(0.2),
                                     call([&] { order += "b" + std::to_string(int(node->x())); }),
                                     together({moveToX(node, 5, 0.3), moveToY(node, 7, 0.1)}),
                                     call([&] { order += "c" + std::to_string(int(node->x())); })}),
                            [&] {
                                order += "!";
                                isOver = true;
                            });
        EXPECT_EQ(order, "");
        i64 time = 0;
        for (; !isOver && time < 10'000; time += frame)
            clock().advance(frame);
        EXPECT_EQ(order, "ab10c5!") << frame;
        // 100 + 200 + 300 = 600 ms, rounded up to whole frames: 600, 608, 750 and 5000.
        EXPECT_EQ(time, (600 + frame - 1) / frame * frame);
        EXPECT_EQ(node->y(), 7);
    }
}

TEST(Motion, RepeatsFromTheValuesOfTheFirstRound) {
    const auto icon = std::make_shared<Node>();
    auto blinking = play(repeat(inOrder({fadeTo(icon, 0, {1, Ease::LINEAR}), wait(0.5)})));
    std::vector<int> seen;
    for (int i = 0; i < 8; ++i) {
        clock().advance(500);
        seen.push_back(int(icon->alpha() * 100 + 0.5));
    }
    // A round is 1500 ms. At its end the alpha jumps back to 1, the value from which the first
    // round began; starting from the present 0 there would be no more blinking.
    EXPECT_THAT(seen, ElementsAre(50, 0, 100, 50, 0, 100, 50, 0));

    std::vector<double> values;
    int rounds = 0;
    auto swinging = play(repeat(
        inOrder({change(0, 10, {1, Ease::LINEAR, true}, [&](double x) { values.push_back(int(x + 0.5)); }),
                 call([&] { ++rounds; })}),
        2));
    for (int i = 0; i < 8; ++i)
        clock().advance(500);
    // Nine values from eight turns: the turn that finishes round one at 0 also starts round two at
    // 0.
    EXPECT_THAT(values, ElementsAre(5, 10, 5, 0, 0, 5, 10, 5, 0));
    EXPECT_EQ(rounds, 2);
    EXPECT_FALSE(swinging.isActive());
}

TEST(Motion, TheNextStepMayStartInTheEndOfTheLastAndOwnersMayGoThere) {
    const auto node = std::make_shared<Node>();
    Subscription step;
    std::string order;
    // The end of a motion replaces the Subscription that holds it, and the inner one ends itself.
    // A motion of no length still waits for the next turn, so each turn adds one figure.
    step = play(moveToX(node, 1, 0), [&] {
        order += "1";
        step = play(moveToX(node, 2, 0), [&] {
            order += "2";
            step.end();
        });
    });
    EXPECT_EQ(order, "");
    clock().advance(0);
    EXPECT_EQ(order, "1");
    clock().advance(0);
    EXPECT_EQ(order, "12");
    EXPECT_EQ(node->x(), 2);

    // Cancelled between two steps, the sequence runs neither the next step nor its end.
    step = play(inOrder({call([&] { step.end(); }), call([&] { order += "never"; })}),
                [&] { order += "never"; });
    clock().advance(0);
    EXPECT_EQ(order, "12");
}

TEST(Motion, EveryCurveBeginsAtItsStartAndArrives) {
    // Goes through the curves by number and counts on BOUNCE_IN_OUT being the last of them.
    for (int i = 0; i <= int(Ease::BOUNCE_IN_OUT); ++i) {
        const auto curve = Ease(i);
        EXPECT_NEAR(ease(curve, 1e-9), 0, 1e-6) << i;
        EXPECT_NEAR(ease(curve, 1 - 1e-9), 1, 1e-6) << i;
        double last = 0;
        for (double x = 0; x <= 1; x += 0.001) {
            // A step of 0.001 in time may move the value by less than 0.02, so a gap between two
            // pieces of a curve shows.
            EXPECT_LT(std::abs(ease(curve, x) - last), 0.02) << i << " jumps at " << x;
            last = ease(curve, x);
        }
    }
    // 1 - 0.5³ = 0.875. For the bounce, x = 0.5 lies in its second arc: 7.5625 * (0.5 - 1.5 /
    // 2.75)² + 0.75 = 0.765625.
    EXPECT_NEAR(ease(Ease::CUBIC_OUT, 0.5), 0.875, 1e-9);
    EXPECT_NEAR(ease(Ease::BOUNCE_OUT, 0.5), 0.765625, 1e-9);
}

}  // namespace
}  // namespace kv
