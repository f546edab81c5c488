/*
 * Tries the Drive helper on two named buttons: it taps one by its name, reads its label, refuses
 * the hidden one and takes a picture as wide as the stage.
 */
#include <gtest/gtest.h>

#include "platform/display/Button.h"
#include "support/Drive.h"

namespace kv {
namespace {

TEST(Drive, FindsTapsAndReadsWhatCanBeSeen) {
    Drive drive(200, 100);
    const auto screen = std::make_shared<Node>();
    const auto make = [&](const char* name, double x) {
        const auto button = std::make_shared<Button>();
        button->setName(name);
        button->setPosition(x, 10);
        button->setSize(40, 20);
        button->add(std::make_shared<Label>(name));
        screen->add(button);
        return button;
    };
    const auto button = make("btnGo", 10);
    make("btnHidden", 60)->setVisible(false);
    drive.stage()->add(screen);

    int taps = 0;
    button->keep(button->on(EventType::TAP, [&](Event&) { ++taps; }));
    drive.tap("btnGo");
    EXPECT_EQ(taps, 1);
    EXPECT_EQ(drive.text("btnGo"), "btnGo");
    EXPECT_FALSE(drive.shows("btnHidden"));
    // The hidden button is still part of the screen, so it is its visibility, not a missing name,
    // that makes this throw.
    EXPECT_THROW(drive.tap("btnHidden"), std::runtime_error);
    EXPECT_EQ(drive.picture().width, 200);
}

}  // namespace
}  // namespace kv
