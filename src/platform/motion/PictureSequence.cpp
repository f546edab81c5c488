/*
 * Turns the seconds of each clock frame into a count of pictures and shows the one that is
 * reached. `m_shownFor` carries the unfinished part from frame to frame, while `showPicture` sets
 * it to 0.
 */
#include "platform/motion/PictureSequence.h"

#include <algorithm>

namespace kv {

PictureSequence::PictureSequence(std::vector<Image> pictures, double perSecond, Clock& on)
    : m_perSecond(perSecond), m_clock(on) {
    setPictures(std::move(pictures));
}

void PictureSequence::setPictures(std::vector<Image> pictures) {
    m_pictures = std::move(pictures);
    showPicture(m_current);
}

void PictureSequence::showPicture(int index) {
    m_shownFor = 0;
    m_current = std::clamp(index, 0, std::max(count() - 1, 0));
    setImage(m_pictures.empty() ? Image{} : m_pictures[static_cast<std::size_t>(m_current)]);
}

void PictureSequence::play(bool isLoop) {
    m_isLoop = isLoop;
    if (m_pictures.empty()) return;
    if (!isPlaying() && m_current == count() - 1) showPicture(0);
    m_frames = m_clock.frame.listen([this](f64 seconds) { advance(seconds); });
}

void PictureSequence::stop() {
    pause();
    showPicture(0);
}

void PictureSequence::advance(double seconds) {
    m_shownFor += seconds * m_perSecond;
    // Capped first, because converting a double beyond the range of int is undefined.
    const int steps = static_cast<int>(std::min(m_shownFor, 1e6));
    if (steps == 0) return;
    // Kept aside, since `showPicture` clears it.
    const double rest = m_shownFor - steps;
    const int next = m_current + steps;
    const bool isRoundOver = next >= count();  // however long the turn was, it ends one round
    // Of five pictures in a loop, 3 plus 4 steps gives 7 and shows 2; without a loop,
    // `showPicture` clamps to the last.
    showPicture(isRoundOver && m_isLoop ? next % count() : next);
    m_shownFor = rest;
    if (!isRoundOver) return;
    if (!m_isLoop) pause();
    ended.send();
}

void PictureSequence::release() {
    pause();
    Picture::release();
}

}  // namespace kv
