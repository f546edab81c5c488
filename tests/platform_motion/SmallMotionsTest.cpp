/*
 * Checks ready-made effects on a driven stage, by where things are and by the pixels drawn.
 * Effects that end must leave the stage and the layout as they found them. Those that go on
 * without end must stop with the ambience, so that the stage comes to rest.
 */
#include <algorithm>
#include <gtest/gtest.h>

#include "platform/display/Shapes.h"
#include "platform/motion/Ambience.h"
#include "platform/motion/SmallMotions.h"
#include "support/Drive.h"

namespace kv {
namespace {

TEST(SmallMotions, WhatFliesAwayIsInNobodysWayAndLeavesNothingBehind) {
    Drive drive;
    constexpr u8 GREEN_OF_GOLD = 0xd2;
    int taps = 0;
    const auto window = std::make_shared<Node>();
    const auto coin = std::make_shared<Box>(0xffd24c);
    coin->setSize(100, 100);
    window->setPosition(200, 600);
    window->add(coin);
    drive.stage()->add(window);
    // The coin keeps its own listener, which therefore lasts as long as the coin.
    coin->keep(coin->on(EventType::TAP, [&] { ++taps; }));

    flyTo({900, 40}, {coin, coin});
    // The window and two copies: what flies lies directly on the stage. The tap goes to the coin
    // beneath, since the copies take none.
    EXPECT_EQ(drive.stage()->children().size(), 3);
    drive.tap({250, 650});
    EXPECT_EQ(taps, 1);
    drive.stage()->remove(window);  // a window may close meanwhile
    drive.step(300);
    // The window with the real coin is gone, so this colour can come only from the copies.
    EXPECT_GT(std::ranges::count(drive.picture().data, GREEN_OF_GOLD), 0);
    drive.step(500);
    EXPECT_TRUE(drive.stage()->children().empty());
}

TEST(SmallMotions, EndWhereTheLayoutHasPutThings) {
    Drive drive;
    const auto card = std::make_shared<Box>(0xffffff);
    card->setSize(300, 200);
    card->setPosition(100, 100);
    drive.stage()->add(card);
    // The far corner, because it moves when the card is shifted, turned or scaled; the near one
    // could stay put while the size changes.
    const Point corner = card->toStage({300, 200});
    const auto small = std::make_shared<Box>(0xffffff);
    small->setSize(60, 40);
    drive.stage()->add(small);
    for (const auto& move : std::initializer_list<std::function<void()>>{
             [&] { comeIn({card}); }, [&] { land(card); }, [&] { turnUp({card}); },
             [&] {
                 shake(card);
                 // The other effects have displaced the card as soon as they are called. This one
                 // needs some time first.
                 drive.turn(60);
             },
             [&] { unroll(card); }, [&] { arrive(card, *small); }}) {
        move();
        EXPECT_NE(card->toStage({300, 200}), corner);
        // All of them must be over in 500 ms. They share one card, so what one left behind would
        // spoil the next.
        drive.step(500);
        EXPECT_EQ(card->toStage({300, 200}), corner);
    }
}

TEST(SmallMotions, WhatOnlyAdornsRestsWhenNobodyIsThere) {
    for (const auto& move : std::initializer_list<std::function<void(const std::shared_ptr<Picture>&)>>{
             [](const auto& lantern) { sway(lantern, 5); },
             [](const auto& icon) {
                 hover(icon, {0, 20});
             },
             [](const auto& heart) { beat(heart); },
             [](const auto& lamp) { glow(lamp); },
             [](const auto& arrows) { runLight(arrows); },
         }) {
        Drive drive;
        const auto picture = std::make_shared<Picture>("no such file");  // the placeholder will do
        picture->setSize(300, 200);
        picture->setPosition(400, 300);
        drive.stage()->add(picture);
        // The round before has put the ambience to rest, and without this nothing would move.
        wakeAmbience();
        move(picture);
        drive.step(40);
        const auto before = drive.picture().data;
        drive.step(120);
        EXPECT_NE(drive.picture().data, before);
        restAmbience();
        // The ambience runs on for about a second after it is told to rest, so the wait has to be
        // longer than that.
        drive.step(3000);
        EXPECT_TRUE(drive.isResting());
    }
}

}  // namespace
}  // namespace kv
