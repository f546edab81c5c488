/*
 * Checks the desktop device and its simulated shops on a clock that the tests move by hand. What
 * is pushed or bought takes effect when the clock advances, so the tests act, advance, and then
 * compare what their listeners wrote into heard.
 */
#include <SDL.h>
#include <gmock/gmock.h>
#include <string>

#include "platform/io/DesktopDevice.h"
#include "platform/motion/Clock.h"

namespace kv {
namespace {

TEST(DesktopDevice, IsNoPhoneAndKnowsWhereItIs) {
    DesktopDevice desktop;
    EXPECT_THAT(desktop.facts.systemText, testing::Not(testing::HasSubstr("Linux")));
    EXPECT_THAT(desktop.facts.dataFolder, testing::EndsWith(desktop.facts.applicationId));
    EXPECT_GT(desktop.memory().ofProcess, 1 << 20);
    // A device that cannot list its interfaces passes too, since the loop then has nothing to
    // visit.
    const auto interfaces = desktop.networkInterfaces().value_or(std::vector<NetworkInterface>());
    for (const auto& one : interfaces)
        EXPECT_NE(one.name, "lo");
}

TEST(DesktopDevice, TellsWhenItsWindowIsMinimisedAndQuitsThroughTheMainLoop) {
    SDL_Init(SDL_INIT_VIDEO);
    DesktopDevice desktop;
    std::string heard;
    Subscriptions kept;
    kept += desktop.deactivated.listen([&] { heard += "away "; });
    kept += desktop.activated.listen([&] { heard += "back "; });
    // Minimising comes twice but may be told once: the signals mark a change of state, not each
    // window event.
    for (const auto what : {SDL_WINDOWEVENT_MINIMIZED, SDL_WINDOWEVENT_MINIMIZED, SDL_WINDOWEVENT_RESTORED}) {
        SDL_Event event{};
        event.type = SDL_WINDOWEVENT;
        event.window.event = static_cast<Uint8>(what);
        SDL_PushEvent(&event);
        clock().advance(16);
        EXPECT_EQ(desktop.isActive(), what == SDL_WINDOWEVENT_RESTORED);
    }
    EXPECT_EQ(heard, "away back ");

    // Empties the queue, so that the next event polled can only come from quit().
    SDL_FlushEvents(SDL_FIRSTEVENT, SDL_LASTEVENT);
    desktop.quit();
    SDL_Event event{};
    ASSERT_EQ(SDL_PollEvent(&event), 1);
    EXPECT_EQ(event.type, SDL_QUIT);
    SDL_Quit();
}

TEST(DesktopDevice, SaysWhenThereIsNoBrowser) {
    DesktopDevice desktop;
    // Copied into a string because setenv may invalidate the pointer that getenv returned.
    const std::string path = std::getenv("PATH");
    setenv("PATH", "/nowhere:", 1);
    EXPECT_FALSE(desktop.openBrowser("http://127.0.0.1/"));
    setenv("PATH", path.c_str(), 1);
}

TEST(SimulatedStores, APaidTransactionComesBackUntilItIsFinished) {
    DesktopDevice desktop;
    std::string heard;
    Subscriptions kept;
    const auto listen = [&](ProductStore& store) {
        // Drops the earlier listeners first, or a transaction announced again would be heard twice
        // over.
        kept.endAll();
        kept += store.purchaseSucceeded.listen(
            [&](ProductStore::Transactions paid) { heard += paid[0].id + " "; });
        kept += store.finishSucceeded.listen([&](ProductStore::Transactions) { heard += "finished "; });
    };
    auto store = desktop.openProductStore();
    listen(*store);
    store->buy("diamonds", 1);
    EXPECT_EQ(heard, "");
    clock().advance(0);
    // Nothing is bought here, yet opening the store again announces the unfinished transaction a
    // second time.
    listen(*desktop.openProductStore());
    clock().advance(0);
    EXPECT_EQ(heard, "simulated-1 simulated-1 ");
    store->finish("simulated-1");
    // An unknown id adds no second "finished", and the last opening below stays quiet because the
    // paid transaction is done with.
    store->finish("never seen");
    clock().advance(0);
    listen(*desktop.openProductStore());
    clock().advance(0);
    EXPECT_EQ(heard, "simulated-1 simulated-1 finished ");
}

TEST(SimulatedStores, WhatWasBoughtIsOwnedUntilItIsConsumed) {
    SimulatedBillingStore store;
    std::string heard;
    Subscriptions kept;
    kept += store.bought.listen([&](const std::string&) { heard += "bought "; });
    kept += store.alreadyOwned.listen([&](const std::string&) { heard += "owned "; });
    // Answers whether the product is owned after a restore. The advance must come between asking
    // and looking, as the answer arrives on the clock.
    const auto restore = [&] {
        store.restore({"diamonds"});
        clock().advance(0);
        return store.purchase("diamonds").has_value();
    };
    // A product is unknown until a restore has asked for it by its id.
    EXPECT_FALSE(store.product("diamonds"));
    EXPECT_FALSE(restore());
    EXPECT_TRUE(store.product("diamonds"));
    store.buy("diamonds");
    // Buying again what is owned, and not yet consumed, is answered by alreadyOwned and not by a
    // second bought.
    store.buy("diamonds");
    clock().advance(0);
    EXPECT_EQ(heard, "bought owned ");
    EXPECT_TRUE(restore());
    store.consume("diamonds");
    clock().advance(0);
    EXPECT_FALSE(restore());
}

}  // namespace
}  // namespace kv
