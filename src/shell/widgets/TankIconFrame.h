#pragma once

#include "core/GameDefine.h"
#include "core/LifeCycle.h"
#include "platform/display/Layout.h"
#include "protocol/TankRecords.h"
#include "theme/C2DAnimClip.h"
#include "theme/Labels.h"
#include "theme/Pictures.h"

namespace kv {

/// A row of stars, as wide as they are.
class TankIconStarsFrame : public Layout {
public:
    static constexpr u32 MOST_STARS = GameDefine::MAX_TANK_STAR;
    TankIconStarsFrame();
    void setStars(u32 stars);
};

/// The small card of one tank. `TankIconProxy` fills it. States: "Normal", and "Unable" for a tank that can't
/// be had yet.
class TankIconFrame : public Layout {
public:
    TankIconFrame();
    std::shared_ptr<C2DImage> imgGround;  ///< avatars have none of their own
    std::shared_ptr<C2DAnimClip> animTankAvatar;
    std::shared_ptr<C2DBitmapImage> imgTankGradeBg;
    std::shared_ptr<NumLabel> lblLevel;
    std::shared_ptr<TankIconStarsFrame> frmStar;
    std::shared_ptr<NumLabel_s> lblPower;

protected:
    /// An empty card can be pressed, too: there the player chooses a tank.
    bool hits(Point point) const override { return box().contains(point); }
};

/// Shows a tank on its card, the player's own or any other one:
///
///     part<TankIconFrame>().as(NAMED(frmTank)).at(60, 226).scaled(1.6)     // in the layout
///
///     TankIconProxy m_tank{m_frame->frmTank};                              // in the window
///     m_tank.setTank(*tank);
///     keep(m_tank.tankClick.listen([this] { ... }));
class TankIconProxy : public IRelease {
public:
    /// A foe's tank has the marks of the enemy's side.
    explicit TankIconProxy(std::shared_ptr<TankIconFrame> frame, bool isFoe = false);
    void release() override;

    void setTank(const TankInstance& tank);
    /// A level or power of 0 isn't shown.
    void setTank(u32 tankId, u32 star, u32 level, u32 grade, u32 power = 0);
    void setNothing();

    /// Also on an empty card.
    Signal<> tankClick;

private:
    std::shared_ptr<TankIconFrame> m_frame;
    bool m_isFoe;
    Subscription m_taps;
};

/// A tank after a battle, and the experience that it has gained there.
class TankIconExpFrame : public Layout {
public:
    TankIconExpFrame();
    std::shared_ptr<TankIconFrame> frmTank;
    std::shared_ptr<NumLabel> lblExp;
};

}  // namespace kv
