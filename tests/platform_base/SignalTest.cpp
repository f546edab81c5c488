/*
 * Pins down what a Signal promises when its listeners change it during a send. Those who join
 * meanwhile wait for the next send, those who leave are skipped at once, and a send that is under
 * way outlives the signal.
 */
#include <gtest/gtest.h>
#include <optional>
#include <string>

#include "platform/base/Signal.h"

namespace kv {
namespace {

TEST(Signal, DeliversInOrderOfRegistrationToThoseWhoWereThereAtTheStart) {
    Signal<int> signal;
    Subscriptions kept;
    std::string heard;
    kept += signal.listen([&](int value) {
        heard += "a" + std::to_string(value);
        if (value == 1) kept += signal.listen([&](int late) { heard += "c" + std::to_string(late); });
    });
    kept += signal.listen([&](int value) { heard += "b" + std::to_string(value); });

    signal.send(1);
    EXPECT_EQ(heard, "a1b1");
    signal.send(2);
    EXPECT_EQ(heard, "a1b1a2b2c2");
}

TEST(Signal, WhoLeavesDuringASendIsNotCalledAgain) {
    Signal<> signal;
    int calls = 0;
    Subscription second;
    auto first = signal.listen([&] { second.end(); });
    second = signal.listen([&] { ++calls; });
    signal.send();
    EXPECT_EQ(calls, 0);
}

TEST(Signal, SurvivesItsOwnDestructionAndNestedSends) {
    auto signal = std::make_optional<Signal<int>>();
    int calls = 0;
    auto first = signal->listen([&](int depth) {
        if (depth > 0) return signal->send(depth - 1);
        signal.reset();
    });
    auto second = signal->listen([&](int) { ++calls; });
    // The first listener sends 1 and then 0 from inside, and at 0 destroys the signal. The second
    // is still called as each of the three sends unwinds, hence 3.
    signal->send(2);
    EXPECT_EQ(calls, 3);
}

}  // namespace
}  // namespace kv
