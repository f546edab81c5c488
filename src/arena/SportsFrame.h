#pragma once

#include <array>

#include "shell/widgets/TankIconFrame.h"
#include "theme/C2DButton.h"
#include "theme/PriceFrame.h"
#include "theme/TopFunctionsFrame.h"

namespace kv {

/// An opponent who steps into the light, and the button that challenges him.
class SportsItemFrame : public Layout {
public:
    SportsItemFrame();
    std::shared_ptr<C2DImage> imgHead;
    std::shared_ptr<Label> lblRank, lblPlayerName, lblLevel, lblScore;
    std::shared_ptr<C2DButton> btnChallenge;
};

/// What can be done about the next challenge: other opponents, waiting, or buying one.
class SportsStatusFrame : public Layout {
public:
    static constexpr const char *STATE_NORMAL = "Normal", *STATE_COUNT_DOWN = "CountDown",
                                *STATE_RESET = "Reset";
    SportsStatusFrame();
    std::shared_ptr<C2DButton> btnChangeEnemy, btnResetCool, btnResetChallenge;
    std::shared_ptr<Label> lblCountDown;
    std::shared_ptr<PriceFrame> frmResetPrice;
};

/// The stadium: three opponents, and below them the tanks that defend the player's own rank.
class SportsFrame : public Layout {
public:
    SportsFrame();
    std::shared_ptr<C2DImage> imgCup;
    std::shared_ptr<TopFunctionsFrame> frmMenu;
    std::shared_ptr<C2DButton> btnBack, btnRank, btnRecord, btnRule, btnShop, btnSetDefence;
    std::shared_ptr<Label> lblSelfRank, lblLeftTime, lblDefenceScore;
    std::array<std::shared_ptr<SportsItemFrame>, 3> frmEnemy;
    std::array<std::shared_ptr<TankIconFrame>, 5> frmDefence;
    std::shared_ptr<SportsStatusFrame> frmStatus;
};

/// A button that is a sign with a word below it.
Part<C2DButton> signButton(const char* picture, const std::string& word);

}  // namespace kv
