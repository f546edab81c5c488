#pragma once

#include "platform/display/Layout.h"
#include "theme/Pictures.h"

namespace kv {

/// Small lights that drift and glimmer: sparks of a fire, dust in the beam of a lamp.
class Specks : public Node {
public:
    struct Look {
        int count;
        Rect from;    // where they come up
        Point way;    // how far they drift
        f64 size;     // of the largest ones
        f64 seconds;  // that the slowest ones last
    };
    explicit Specks(const Look& look);

private:
    void moveTo(f64 seconds);

    Look m_look;
};

/// The picture behind the login: dawn over the harbour, and a tank that waits for its commander. Clouds
/// drift, planes pass, lights blink, smoke rises.
///
/// Where everything is depends on the clock of ambience() alone. So the next screen that shows the picture
/// goes on where this one has stopped.
class LoginScene : public Layout {
public:
    LoginScene();

private:
    class Pennant;
    void move();

    std::vector<std::function<void(f64 seconds)>> m_moves;
};

/// The same where nothing moves: behind what comes before the login.
class StillLoginPicture : public Layout {
public:
    StillLoginPicture();
};

/// The name of the game. A light runs over its letters now and then.
class GameLogo : public Layout {
public:
    GameLogo();
};

}  // namespace kv
