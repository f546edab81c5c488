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
    for (const auto what : {SDL_WINDOWEVENT_MINIMIZED, SDL_WINDOWEVENT_MINIMIZED, SDL_WINDOWEVENT_RESTORED}) {
        SDL_Event event{};
        event.type = SDL_WINDOWEVENT;
        event.window.event = static_cast<Uint8>(what);
        SDL_PushEvent(&event);
        clock().advance(16);
        EXPECT_EQ(desktop.isActive(), what == SDL_WINDOWEVENT_RESTORED);
    }
    EXPECT_EQ(heard, "away back ");

    SDL_FlushEvents(SDL_FIRSTEVENT, SDL_LASTEVENT);
    desktop.quit();
    SDL_Event event{};
    ASSERT_EQ(SDL_PollEvent(&event), 1);
    EXPECT_EQ(event.type, SDL_QUIT);
    SDL_Quit();
}

}  // namespace
}  // namespace kv
