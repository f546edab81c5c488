/*
 * Builds lights from single pictures and leaves their movement to the motion helpers. The star is
 * added to the given node at once, while rays and lamp light are returned as parts for the
 * caller's layout.
 */
#include "theme/Lights.h"

#include "platform/motion/Ambience.h"
#include "platform/motion/Motion.h"
#include "platform/motion/SmallMotions.h"

namespace kv {

void glitter(Node& over, std::vector<Point> places, double pause) {
    constexpr double SECONDS = 0.35, LARGEST = 0.7, TURN = 30, MIDDLE = 40;
    const auto star = std::make_shared<C2DImage>(ui("public/glint.png"));
    star->setTouch(Touch::NONE);
    star->setBlend(Blend::ADD);
    star->setPivot({MIDDLE, MIDDLE});
    star->setVisible(false);
    over.add(star);
    // The places take turns: with three of them the order is 0, 1, 2, 0. There must be at least
    // one, as their number is the divisor. The pointer is raw because the star keeps the motion
    // that holds these functions, and a shared one would keep the star alive forever.
    const auto move = [raw = star.get(), places = std::move(places), next = std::size_t(0)]() mutable {
        const Point place = places[next++ % places.size()];
        raw->setPosition(place.x, place.y);
    };
    // Halfway, at 0.5, the star has a scale of 0.35 and is turned by 15. At 0 it is hidden.
    const auto shine = [raw = star.get()](double part) {
        raw->setVisible(part > 0);
        raw->setScale(LARGEST * part);
        raw->setRotation(TURN * part);
    };
    star->keep(
        play(repeat(inOrder({call(move), change(0, 1, {SECONDS, Ease::QUAD_OUT, true}, shine), wait(pause)})),
             {}, ambience()));
}

Part<C2DImage> turningRays(Point middle, double size, const char* picture) {
    // The position is that of the pivot, so the middle goes in as it is. The lamp light sets no
    // pivot and subtracts half its size instead.
    auto rays = part<C2DImage>(ui(picture))
                    .at(middle.x, middle.y)
                    .sized(size, size)
                    .set(&Node::setPivot, Point{size / 2, size / 2})
                    .touch(Touch::NONE);
    turnSlowly(rays.node());
    return rays;
}

Part<C2DImage> lampLight(Point middle, double size, double seconds) {
    constexpr double BRIGHT = 0.6, FAINT = 0.2;
    auto light = part<C2DImage>(ui("public/lamp_light.png"))
                     .at(middle.x - size / 2, middle.y - size / 2)
                     .sized(size, size)
                     .touch(Touch::NONE)
                     .set(&Node::setBlend, Blend::ADD)
                     .set(&Node::setAlpha, BRIGHT);
    glow(light.node(), FAINT, seconds);
    return light;
}

}  // namespace kv
