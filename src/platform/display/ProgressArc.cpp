/*
 * Cuts both ends of a sector to 0..1, repaints when one of them has changed, and leaves the
 * drawing to the canvas.
 */
#include "platform/display/ProgressArc.h"

#include "platform/display/Canvas.h"

namespace kv {

void ProgressArc::setSource(const std::string& path) {
    // The constructor comes through here too, so this holds from the start.
    setTouch(Touch::NONE);
    m_image = path.empty() ? Image{} : Image{loadTexture(path)};
    invalidateLayout();
}

void ProgressArc::setTint(Colour tint) {
    m_tint = tint;
    repaint();
}

void ProgressArc::setSector(double from, double to) {
    from = from > 0 ? std::min(from, 1.0) : 0;  // also for what is no number
    to = to > 0 ? std::min(to, 1.0) : 0;
    if (from == m_from && to == m_to) return;
    m_from = from;
    m_to = to;
    repaint();
}

void ProgressArc::paint(Canvas& canvas) {
    canvas.drawSector(m_image, paintedExtent(), m_from, m_to, m_tint);
}

}  // namespace kv
