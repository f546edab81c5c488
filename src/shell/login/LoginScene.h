#pragma once

#include "platform/display/Layout.h"
#include "theme/Pictures.h"

namespace kv {

/// The picture behind the login: dawn over the harbour, and a tank that waits for its commander. Clouds
/// drift, planes pass, lights blink, smoke rises.
///
/// Where everything is depends on the clock alone. So the next screen that shows the picture goes on where
/// this one has stopped.
class LoginScene : public Layout {
public:
    LoginScene();

private:
    class Pennant;
    void moveTo(f64 seconds);

    std::vector<std::function<void(f64 seconds)>> m_moves;
};

/// The name of the game. A light runs over its letters now and then.
class GameLogo : public Layout {
public:
    GameLogo();
};

}  // namespace kv
