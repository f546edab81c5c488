#pragma once

#include <deque>

#include "campaign/instances/HeroResultFrame.h"

namespace kv {

/// The screen after a battle of the activities. It shows one thing after the other: the title, the numbers,
/// what was won, and the way home.
class ActInstanceResultView : public Node {
public:
    ActInstanceResultView();

private:
    // What the server has told
    void initResult();
    void initItemReward();
    void initMultipleTip();

    // One after the other
    void initAnimation();
    void showTitle();
    void showNumValue();
    void runValue(f64 part);
    void showItems(std::size_t index);
    void showMultiple();
    void showQuitButton();
    void shine();

    const bool m_isWon;
    std::shared_ptr<HeroResultFrame> m_frame;
    std::deque<BagItemNumFrameProxy> m_items;
    u32 m_seconds = 0;
    i32 m_deaths = 0;
    bool m_isMultiplied = false;
    Subscription m_step, m_news, m_turning, m_jolt;
};

}  // namespace kv
