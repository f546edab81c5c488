#pragma once

#include "platform/display/Layout.h"
#include "theme/C2DScroller.h"
#include "theme/Pictures.h"

namespace kv {

/// A building of the town. Only its painted shape takes touches; some have moving parts over it.
class TownBuilding : public Node {
public:
    explicit TownBuilding(const std::string& picture, const std::string& animation = "");
};

/// The town, which is wider than the screen: ground, traffic, nine buildings with their names and red dots.
/// Sky and sea around it fill windows of any shape.
class MainFrame : public C2DScroller {
public:
    MainFrame();

    std::shared_ptr<TownBuilding> btnPublicShop, btnEmail, btnMine, btnChallenge, btnRank, btnPvp, btnChest,
        btnPve, btnExpedition;
    std::shared_ptr<C2DImage> imgTipEmail, imgTipChest, imgTipRank, imgTipChallenge;

protected:
    /// Nothing is cut off at the edges of the design area: sky and sea run on.
    void arrange() override;

private:
    class Town;
};

}  // namespace kv
