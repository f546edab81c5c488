/*
 * Builds the two machines, each a still picture with small ones moving over it. moving() runs a
 * clock from 0 to 1 and hands its value to a function; bubble() and electron() supply that
 * function, which places the picture for the moment.
 */
#include "commander/TechMachines.h"

#include <cmath>
#include <numbers>

#include "platform/motion/Ambience.h"
#include "platform/motion/Motion.h"
#include "theme/Pictures.h"

namespace kv {

namespace {

/// Does the same again and again, from 0 to 1.
Part<C2DImage> moving(const char* picture, double size, double seconds,
                      const std::function<void(Node& node, double part)>& stand) {
    auto thing = part<C2DImage>(ui(picture)).sized(size, size).touch(Touch::NONE);
    // The node keeps this motion itself, so an owning pointer in here would keep the node alive
    // for good.
    const auto move = [raw = thing.node().get(), stand](double part) { stand(*raw, part); };
    thing.node()->keep(play(repeat(change(0, 1, {seconds, Ease::LINEAR}, move)), {}, ambience()));
    return thing;
}

Part<C2DImage> bubble(double x, double size, double seconds) {
    constexpr double BOTTOM = 262, SURFACE = 196;
    return moving("tech/bubble.png", size, seconds, [=](Node& node, double way) {
        node.setPosition(x - size / 2, BOTTOM + (SURFACE - BOTTOM) * way);
        // Invisible at 0 and 1, which hides the jump back to the bottom. Halfway the bubble is at
        // y 229 and fully opaque.
        node.setAlpha(std::sin(std::numbers::pi * way));
    });
}

Part<C2DImage> electron(double orbitDegrees, double seconds) {
    constexpr Point CORE{200, 190}, ORBIT{96, 35};
    constexpr double SIZE = 24;
    const double tilt = orbitDegrees / 180 * std::numbers::pi;
    return moving("tech/electron.png", SIZE, seconds, [=](Node& node, double way) {
        const double angle = 2 * std::numbers::pi * way;
        // A point on a flat ellipse, which is then turned about the core by the tilt. With a tilt
        // of 60 degrees and way 0, the point 96, 0 turns to 48, 83, and less half the size the
        // picture stands at 236, 261.
        const Point at{ORBIT.x * std::cos(angle), ORBIT.y * std::sin(angle)};
        node.setPosition(CORE.x + at.x * std::cos(tilt) - at.y * std::sin(tilt) - SIZE / 2,
                         CORE.y + at.x * std::sin(tilt) + at.y * std::cos(tilt) - SIZE / 2);
    });
}

}  // namespace

Part<Node> flaskMachine(Point place) {
    return part<Node>()
        .at(place.x, place.y)
        .with({
            part<C2DImage>(ui("tech/flask.png")),
            bubble(150, 22, 2.3),
            bubble(186, 14, 1.7),
            bubble(222, 28, 2.9),
            bubble(254, 16, 2.1),
        });
}

Part<Node> atomMachine(Point place) {
    return part<Node>()
        .at(place.x, place.y)
        .with({
            part<C2DImage>(ui("tech/atom.png")),
            electron(0, 4.1),
            electron(60, 4.7),
            electron(120, 3.7),
        });
}

}  // namespace kv
