#pragma once

#include <array>
#include <functional>

#include "platform/display/Layout.h"
#include "theme/C2DAnimClip.h"

namespace kv {

/// Up to three stars that land one after the other, and make room for each other.
class ResultStarFrame : public Layout {
public:
    static constexpr u32 MOST_STARS = 3;

    ResultStarFrame();
    void release() override;

    /// Runs when the last star has landed.
    void showOverCallback(std::function<void()> isOver) { m_isOver = std::move(isOver); }
    void playStars(u32 count);
    /// They are there at once. Nobody is called.
    void showStars(u32 count);

    std::shared_ptr<C2DAnimClip> mcStar0, mcStar1, mcStar2;

private:
    std::array<std::shared_ptr<C2DAnimClip>, MOST_STARS> stars() const { return {mcStar0, mcStar1, mcStar2}; }
    void begin(u32 count);
    void showNext();

    u32 m_count = 0, m_shown = 0;
    std::function<void()> m_isOver;
    std::array<Subscription, MOST_STARS> m_moves;
};

}  // namespace kv
