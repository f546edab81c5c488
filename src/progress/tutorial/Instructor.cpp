/*
 * Shows a clipped portrait that can rise, nod and breathe. The breath moves m_chest and the other
 * motions move m_figure within it, so they add up instead of overwriting each other.
 */
#include "progress/tutorial/Instructor.h"

#include "core/ResPath.h"
#include "platform/motion/Ambience.h"
#include "platform/motion/Motion.h"

namespace kv {

Instructor::Instructor(f64 width, f64 height)
    : m_figure(std::make_shared<C2DImage>(ResPath::IMG_CHAR_AVATAR_PATH + "oak.png")) {
    constexpr f64 DRAWN_WIDTH = 480, DRAWN_HEIGHT = 660;
    setSize(width, height);
    setTouch(Touch::NONE);
    setClip(Rect{0, 0, width, height});
    // The width sets the scale and the clip cuts the rest: at 221 x 216 the picture is about 304
    // high, and its lower part is cut off.
    m_figure->setSize(width, width / DRAWN_WIDTH * DRAWN_HEIGHT);
    m_chest->add(m_figure);
    add(m_chest);
}

void Instructor::hide() {
    // A motion still running would go on setting y and bring him back into sight.
    m_motion.end();
    m_figure->setY(height());
}

void Instructor::comeUp() {
    constexpr f64 TOO_HIGH = -6;
    m_motion = play(inOrder({moveToY(m_figure, TOO_HIGH, 0.2), moveToY(m_figure, 0, 0.1)}));
}

void Instructor::nod() {
    constexpr f64 DEPTH = 6;
    m_motion = play(inOrder({moveToY(m_figure, DEPTH, 0.1), moveToY(m_figure, 0, 0.15)}));
}

void Instructor::breathe() {
    constexpr f64 HEIGHT = 4, SECONDS = 1.5;
    m_breath = play(repeat(change(0, HEIGHT, {SECONDS, Ease::QUAD_IN_OUT, true},
                                  [this](f64 height) { m_chest->setY(-height); })),
                    {}, ambience());
}

}  // namespace kv
