#pragma once

#include "battle/scene/CTank.h"

namespace kv {

/// The player's own tank. It is the one thing that doesn't wait for the server: it drives at once, by the
/// same rules as the server, and tells it about each step that it begins. Only when the server disagrees is
/// it put somewhere else.
class SelfTank : public CTank {
public:
    explicit SelfTank(const TankInfo& tank);

    /// Drives in this DirectionType from the next step on; NONE ends with the present one. Called again and
    /// again while the player holds a direction: a tank that is blocked tries again.
    void move(i32 direction);
    /// A step is over; the next one may have begun already.
    Signal<CPoint> arrived;

    void fire(BulletFireStruct shot) override;
    /// The gun isn't ready for another normal shot.
    bool isInCoolDown() const { return m_coolDown.isActive(); }

    /// Shows where it fires, and turns the gun there.
    void showFireLine(i32 direction);
    void hideFireLine();

protected:
    void nextMove() override;

private:
    void tryStep();
    void showWay(CPoint offset);

    std::shared_ptr<PictureSequence> m_fireLine;
    std::shared_ptr<Picture> m_wayArrow;
    Subscription m_coolDown, m_blink;
};

}  // namespace kv
