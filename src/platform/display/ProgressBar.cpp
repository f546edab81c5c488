/*
 * Turns a value from 0 to 1 into the visible width of a bar over a track; the setters store and
 * ask for layout, and arrange() does the sums.
 */
#include "platform/display/ProgressBar.h"

namespace kv {

ProgressBar::ProgressBar() : m_track(std::make_shared<Picture>()), m_bar(std::make_shared<Picture>()) {
    add(m_track);
    add(m_bar);
}

void ProgressBar::setPictures(Image track, Image bar, double margin, std::optional<Rect> trackMiddle,
                              std::optional<Rect> barMiddle) {
    m_track->setImage(std::move(track));
    m_track->setNineSlice(trackMiddle);
    m_bar->setImage(std::move(bar));
    m_bar->setNineSlice(barMiddle);
    m_margin = margin;
    invalidateLayout();
}

void ProgressBar::setValue(double value) {
    m_value = value > 0 ? std::min(value, 1.0) : 0;  // also for what is no number
    invalidateLayout();
}

Size ProgressBar::measure(std::optional<double>) {
    return wantedSize(*m_track, std::nullopt);
}

void ProgressBar::arrange() {
    place(*m_track, box());
    // A margin of more than half the size leaves no room, not a negative one. At width 200, margin
    // 10 and value 0.5, the room is 180 wide and 90 of it are filled.
    const Rect room{m_margin, m_margin, std::max(0.0, width() - 2 * m_margin),
                    std::max(0.0, height() - 2 * m_margin)};
    const Rect filled{room.x, room.y, room.width * m_value, room.height};
    // A bar with a tip keeps it at every length; any other is uncovered.
    const bool hasTip = !m_bar->nineSlice().isEmpty();
    place(*m_bar, hasTip ? filled : room);
    // Without a clip here, one set for an earlier picture would still cut the tip.
    m_bar->setClip(hasTip ? std::nullopt : std::optional(Rect{0, 0, filled.width, room.height}));
}

}  // namespace kv
