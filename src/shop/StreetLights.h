#pragma once

#include "core/GUITools.h"
#include "platform/display/Layout.h"
#include "platform/motion/SmallMotions.h"
#include "theme/StageBackground.h"

namespace kv {

/// The street of the shops at night. The moon stays round in windows of another shape.
inline Part<Node> shopStreet() {
    constexpr Point MOON{960, 196};
    constexpr f64 RADIUS = 80;
    const auto moon = part<Node>()
                          .touch(Touch::NONE)
                          .with({
                              part<C2DImage>(ui("shop/moon.png")).at(-RADIUS, -RADIUS),
                          });
    GUITools::bgPlace(*moon.node(), MOON);
    return part<Node>().with({part<StageBackground>(ui("shop/street.png")), moon});
}

/// A paper lantern over the street of the shops. It hangs from so high above that its string ends out of
/// sight, and sways a little: others to another measure.
inline Part<Node> streetLantern(Point lantern, double seconds) {
    constexpr double STRING = 1200, LIGHT = 236, THICK = 11, DEGREES = 0.6;
    auto hanging = part<Node>()
                       .at(lantern.x, lantern.y - STRING)
                       .touch(Touch::NONE)
                       .with({
                           part<C2DImage>(ui("shop/string.png")).at(-THICK / 2, 0).sized(THICK, STRING - 40),
                           part<C2DImage>(ui("shop/lantern.png")).at(-LIGHT / 2, STRING - LIGHT / 2),
                       });
    sway(hanging.node(), DEGREES, seconds);
    return hanging;
}

/// The sign over a booth. Its lamps take turns.
inline Part<Node> boothSign(Point place, double scale = 1) {
    const auto light = [](const char* file) { return part<C2DImage>(ui(file)).touch(Touch::NONE); };
    const auto first = light("shop/sign_lights_1.png"), second = light("shop/sign_lights_2.png");
    second.node()->setAlpha(0);
    glow(first.node(), 0);
    glow(second.node(), 1);
    return part<Node>()
        .at(place.x, place.y)
        .scaled(scale)
        .with({part<C2DImage>(ui("shop/booth_sign.png")), first, second});
}

}  // namespace kv
