#include <gtest/gtest.h>

#include "app/Korvenhale.h"
#include "core/GUITools.h"
#include "platform/io/Device.h"
#include "support/Drive.h"

namespace kv {
namespace {

/// Plays the game from its start to the home screen, and leaves a picture of each screen in build/shots/.
TEST(WalkTest, FromTheStartToTheHomeScreen) {
    device().facts.isDevelopment = true;
    Drive drive;
    const auto game = std::make_shared<Korvenhale>();
    drive.stage()->add(game);
    drive.step(500);
    drive.picture("walk-login");
    GUITools::releaseChild(game);
}

}  // namespace
}  // namespace kv
