/*
 * Keeps a hole in the coordinates of the node and derives from it up to four dark strips, which
 * serve both the painting and the hit test. Setting or clearing the hole, or a resize, only asks
 * for a repaint; the strips are computed afresh whenever they are needed.
 */
#include "progress/tutorial/GuideMovieCanvas.h"

#include <algorithm>

#include "core/GlobalData.h"
#include "platform/display/Canvas.h"
#include "platform/display/Stage.h"
#include "platform/motion/Ambience.h"
#include "platform/motion/Motion.h"

namespace kv {

GuideMovieCanvas::GuideMovieCanvas() {
    keep(Define::resized.listen([this] { repaint(); }));
}

void GuideMovieCanvas::setGuideHitArea(const Rect& hole) {
    m_isDark = true;
    m_hole = hole;
    repaint();
}

void GuideMovieCanvas::clean() {
    m_isDark = false;
    repaint();
}

/// Left of the hole, right of it, above and below.
std::vector<Rect> GuideMovieCanvas::strips() const {
    if (!m_isDark) return {};
    // The strips don't overlap, so no place is darkened twice. In an extent of 800 x 600, a hole
    // at (100, 50) of 200 x 100 gives 100 x 600 on the left, 500 x 600 on the right, 200 x 50
    // above and 200 x 450 below.
    const Rect all = paintedExtent(), hole = m_hole.cutTo(all);
    if (hole.isEmpty()) return {all};
    return {{all.x, all.y, hole.x - all.x, all.height},
            {hole.right(), all.y, all.right() - hole.right(), all.height},
            {hole.x, all.y, hole.width, hole.y - all.y},
            {hole.x, hole.bottom(), hole.width, all.bottom() - hole.bottom()}};
}

bool GuideMovieCanvas::hits(Point point) const {
    if (m_isDark && m_hole.contains(point)) return isBeside(point);
    return std::ranges::any_of(strips(), [point](const Rect& strip) { return strip.contains(point); });
}

void GuideMovieCanvas::paint(Canvas& canvas) {
    for (const Rect& strip : strips())
        if (!strip.isEmpty()) canvas.fill(strip, Colour(0x000000, BACKGROUND_ALPHA));
}

Rect GuideMovieCanvas::paintedExtent() const {
    if (!stage()) return {};
    // The stage's rectangle is brought back into the node's own coordinates, so it is covered even
    // when a parent is moved or scaled.
    return stageMatrix().inverse().bounds({0, 0, stage()->width(), stage()->height()});
}

GuideBoundingBox::GuideBoundingBox() {
    setTouch(Touch::NONE);
    add(m_light);
    keep(
        play(repeat(inOrder({wait(0.4), fadeTo(m_light, 0.5, 1), fadeTo(m_light, 1, 0.8)})), {}, ambience()));
}

void GuideBoundingBox::drawBoundingBox(f64 width, f64 height) {
    constexpr f64 LIGHT = 40;  // that the picture has around the box
    m_light->setVisible(width > 0 && height > 0);
    m_light->setPosition(-LIGHT, -LIGHT);
    m_light->setSize(width + 2 * LIGHT, height + 2 * LIGHT);
}

}  // namespace kv
