/*
 * Keeps short-lived pictures in a ring of fixed size and draws them as they grow, rise and fade.
 * leave writes into the next slot, advance ages the slots and frees those whose time is up, and
 * paint works out the look from the age alone.
 */
#include "battle/scene/Traces.h"

#include "battle/map/ScrollTool.h"
#include "platform/display/Canvas.h"

namespace kv {

void Traces::leave(const Kind& kind, Point place, std::size_t picture, f64 scale) {
    if (kind.pictures.empty()) return;
    // This overwrites the slot even if its trace is still showing. The trace points into
    // kind.pictures, so that list must not change meanwhile. Picture 7 of 3 becomes picture 1.
    m_traces[m_next] = {&kind, &kind.pictures[picture % kind.pictures.size()], place, scale};
    m_next = (m_next + 1) % m_traces.size();
}

void Traces::advance(f64 seconds) {
    bool isAny = false;
    for (Trace& trace : m_traces) {
        if (!trace.kind) continue;
        trace.age += seconds;
        if (trace.age >= trace.kind->seconds) trace.kind = nullptr;
        // Set even for a trace that has just ended, so that one more repaint removes it.
        isAny = true;
    }
    if (isAny) repaint();
}

void Traces::paint(Canvas& canvas) {
    // From the oldest to the newest.
    for (std::size_t i = 0; i < m_traces.size(); ++i) {
        // The slot at m_next is the next to be overwritten, hence the oldest.
        const Trace& trace = m_traces[(m_next + i) % m_traces.size()];
        if (!trace.kind) continue;
        const Traces::Kind& kind = *trace.kind;
        const f64 part = trace.age / kind.seconds;
        // With fadesFrom 0.5, a trace at 0.75 of its time has faded by half. fadesFrom must stay
        // below 1, or this divides by zero.
        const f64 faded = std::max(0.0, part - kind.fadesFrom) / (1 - kind.fadesFrom);
        const f64 scale = trace.scale * (kind.fromScale + (kind.toScale - kind.fromScale) * part);
        const Size size{trace.picture->size().width * scale, trace.picture->size().height * scale};
        canvas.draw(*trace.picture,
                    {trace.place.x - size.width / 2, trace.place.y - size.height / 2 - kind.rise * part,
                     size.width, size.height},
                    Colour(0xffffff, kind.opacity * (1 - faded)));
    }
}

/// Wherever the camera looks.
Rect Traces::paintedExtent() const {
    const MapArea seen = ScrollTool::getVisibleArea();
    return {f64(seen.left), f64(seen.top), f64(seen.right - seen.left), f64(seen.bottom - seen.top)};
}

}  // namespace kv
