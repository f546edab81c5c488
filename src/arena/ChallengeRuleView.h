#pragma once

#include <array>

#include "core/CModalWindow.h"
#include "core/LifeCycle.h"
#include "theme/C2DButton.h"
#include "theme/PriceFrame.h"

namespace kv {

struct ChallengeAwardTemplet;

/// What a rank is paid each day, one amount beside the other.
class RankAwardRow : public Node {
public:
    explicit RankAwardRow(f64 scale) { setScale(scale); }
    void setAward(const ChallengeAwardTemplet& award);

private:
    void addAmount(const std::string& picture, const std::string& amount);
};

class SportsRuleFrame : public Layout {
public:
    static constexpr u32 TOP_RANKS = 6;
    SportsRuleFrame();
    std::shared_ptr<Label> lblNowRank;
    std::shared_ptr<RankAwardRow> grpRankAward;
    std::array<std::shared_ptr<RankAwardRow>, TOP_RANKS> grpTopAwards;
    std::shared_ptr<C2DButton> btnClose;

private:
    std::shared_ptr<Node> topRanks();
};

/// The rules of the arena, what the player's rank is worth, and what the best ranks are.
class ChallengeRuleView : public CModalWindow, public IBack {
public:
    ChallengeRuleView();
    void back() override { closeSelf(); }

private:
    void showOwnBand();

    std::shared_ptr<SportsRuleFrame> m_frame = std::make_shared<SportsRuleFrame>();
};

}  // namespace kv
