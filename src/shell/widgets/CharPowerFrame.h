#pragma once

#include "core/LifeCycle.h"
#include "platform/display/Layout.h"
#include "theme/C2DAnimClip.h"
#include "theme/Labels.h"
#include "theme/Pictures.h"

namespace kv {

/// Two badges of military ranks beside each other, of which one fits in: the new one pushes the old one out.
class CharAdvanceAnimationFrame : public Layout {
public:
    static constexpr i32 BEGIN_X = -165, END_X = -25;
    CharAdvanceAnimationFrame();
    /// From BEGIN_X, where only the old badge is seen, to END_X.
    void setMilPosX(i32 x);
    std::shared_ptr<C2DBitmapImage> imgMil, imgMilOld;
};

/// The commander's power on a plate in the metal of its rank, the badge of that rank, and the way to the next
/// one. `CharPowerProxy` fills it.
///
/// The film of a change of power has the same plate. Its own parts are hidden everywhere else.
class CharPowerFrame : public Layout {
public:
    CharPowerFrame();
    /// How far the power has come towards the end of the next rank. At the highest one the bar stays as it
    /// is.
    void showProgress(i32 power, u32 rank);
    std::shared_ptr<C2DBitmapImage> imgBackground, imgMil, powerProcess;
    std::shared_ptr<NumLabel_s> lblPower;
    // Of the film.
    std::shared_ptr<C2DAnimClip> mcBackground, mcAdvance;
    std::shared_ptr<CharAdvanceAnimationFrame> frmAdvanceAnimation;
    std::shared_ptr<NumLabel_s> lblResult;
};

/// Keeps the player's power up to date on a plate, which opens its breakdown:
///
///     part<CharPowerFrame>().as(NAMED(csvCharPower)).at(1420, 14)     // in the layout
///     CharPowerProxy m_power{m_frame->csvCharPower};                  // in the window
class CharPowerProxy : public IRelease {
public:
    explicit CharPowerProxy(std::shared_ptr<CharPowerFrame> frame);
    void release() override { m_subscriptions.endAll(); }

private:
    void refresh();

    std::shared_ptr<CharPowerFrame> m_frame;
    Subscriptions m_subscriptions;
};

}  // namespace kv
