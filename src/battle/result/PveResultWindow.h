#pragma once

#include <deque>

#include "battle/result/PveResultFrame.h"

namespace kv {

struct CharSettleInfo;

/// The screen after a battle of the campaign. It shows one thing after the other: the title, the numbers, the
/// stars, what was won. A tap anywhere shows all at once. When it is left, the battle is forgotten.
class PveResultWindow : public Node {
public:
    PveResultWindow();
    void release() override;

protected:
    bool hits(Point) const override { return true; }

private:
    // What the server has told
    void readSettlement();
    void showTanks(const CharSettleInfo* own);
    void readRewards();

    // One after the other
    void begin();
    void showTitle();
    void countUp();
    void showNumbers(f64 part);
    void showStarsOrPanels();
    void shine();
    void showItem(std::size_t index);
    void celebrate();
    void showContinue();
    void showAll();

    /// Slides in after a lost battle.
    struct Panel {
        std::shared_ptr<Node> node;
        f64 place;
    };

    bool m_isWon;
    std::shared_ptr<PveResultFrame> m_frame;
    std::array<Panel, 2> m_panels;  ///< experience and coins
    std::deque<BagItemNumFrameProxy> m_items;
    std::deque<TankIconProxy> m_tanks;
    i32 m_coin = 0, m_exp = 0;
    u32 m_stars = 0;
    std::size_t m_itemCount = 0;
    bool m_isOver = false;  ///< all is there
    Subscription m_step, m_light, m_turning, m_flare;
};

}  // namespace kv
