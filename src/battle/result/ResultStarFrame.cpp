/*
 * Plays up to three star clips in a chain, where the end of one clip starts the next. Two counters
 * drive it: how many stars are wanted and how many have been started. Before each new star the
 * earlier ones move to the places for the larger number. The callback has to be set before playing
 * starts, because with no stars it runs at once.
 */
#include "battle/result/ResultStarFrame.h"

#include <algorithm>

#include "core/ResPath.h"
#include "platform/motion/Motion.h"

namespace kv {

namespace {

constexpr Point CENTER_POS{206, 200};
constexpr Size IMG_SIZE{220, 216};
// Worked out, left is 118, right 294, above 135.2 and below 264.8.
constexpr f64 LEFT_STAR = CENTER_POS.x - 0.4 * IMG_SIZE.width,
              RIGHT_STAR = CENTER_POS.x + 0.4 * IMG_SIZE.width, ABOVE = CENTER_POS.y - 0.3 * IMG_SIZE.height,
              BELOW = CENTER_POS.y + 0.3 * IMG_SIZE.height;

/// Where the stars stand when there is one, two or three of them.
constexpr Point PLACES[ResultStarFrame::MOST_STARS][ResultStarFrame::MOST_STARS] = {
    {CENTER_POS},
    {{LEFT_STAR, CENTER_POS.y}, {RIGHT_STAR, CENTER_POS.y}},
    {{LEFT_STAR, BELOW}, {RIGHT_STAR, BELOW}, {CENTER_POS.x, ABOVE}},
};

}  // namespace

ResultStarFrame::ResultStarFrame() : Layout(410, 390) {
    constexpr Point MIDDLE{IMG_SIZE.width / 2, IMG_SIZE.height / 2};
    const auto star = [&] { return part<C2DAnimClip>().set(&Node::setPivot, MIDDLE); };
    build({star().as(NAMED(mcStar0)), star().as(NAMED(mcStar1)), star().as(NAMED(mcStar2))});
    // This closes the chain: each finished clip asks for the next star, or for the end.
    for (const auto& clip : stars())
        keep(clip->on(C2DAnimClip::PLAY_COMPLETE, [this] { showNext(); }));
}

// The callback is dropped first, so that leaving early doesn't report an end.
void ResultStarFrame::release() {
    m_isOver = nullptr;
    m_moves = {};
    Layout::release();
}

void ResultStarFrame::begin(u32 count) {
    // More than three are cut to three, which keeps every index into PLACES and the clips in
    // range.
    m_count = std::min(count, MOST_STARS);
    m_shown = 0;
    m_moves = {};
    for (const auto& clip : stars()) {
        clip->setPosition(CENTER_POS.x, CENTER_POS.y);
        clip->setVisible(false);
    }
}

void ResultStarFrame::playStars(u32 count) {
    begin(count);
    showNext();
}

void ResultStarFrame::showNext() {
    if (m_shown == m_count) {
        // Emptied before the call, so it runs once and may itself set a new callback.
        if (const auto isOver = std::exchange(m_isOver, nullptr)) isOver();
        return;
    }
    constexpr f64 SECONDS = 0.35;
    // The row for one star more than have been started. With the second star, the first goes from
    // the middle to the left while the new one goes from the middle to the right.
    const auto& places = PLACES[m_shown];
    for (u32 i = 0; i <= m_shown; ++i)
        m_moves[i] = play(moveTo(stars()[i], places[i], SECONDS));
    const auto next = stars()[m_shown++];
    next->setVisible(true);
    next->loadAndPlay(ResPath::ANIM_PVE_RESULT_STAR, 1);
}

void ResultStarFrame::showStars(u32 count) {
    constexpr i32 LAST_FRAME = 1000;  // one beyond the end is the last one
    begin(count);
    // With both counters equal, a clip that still reports its end starts no further star.
    m_shown = m_count;
    // For zero the loop isn't entered, so m_count - 1 doesn't wrap around.
    for (u32 i = 0; i < m_count; ++i) {
        const auto star = stars()[i];
        star->setVisible(true);
        star->setPosition(PLACES[m_count - 1][i].x, PLACES[m_count - 1][i].y);
        star->loadAndStop(ResPath::ANIM_PVE_RESULT_STAR, LAST_FRAME);
    }
}

}  // namespace kv
