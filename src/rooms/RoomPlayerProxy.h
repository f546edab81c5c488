#pragma once

#include "core/LifeCycle.h"
#include "shell/widgets/TankIconFrame.h"
#include "theme/C2DButton.h"

namespace kv {

struct CHAR_BRIEF;

/// A seat of a room. States: "player", and "waiting" for one.
class RoomPlayerFrame : public Layout {
public:
    static constexpr const char *PLAYER = "player", *WAITING = "waiting";
    explicit RoomPlayerFrame(i32 camp);
    std::shared_ptr<TextLabel> lblCharName, lblPlayerState;
    std::shared_ptr<NumLabel> lblScore, lblCountdown;
    std::shared_ptr<TankIconFrame> frmTank;
    std::shared_ptr<C2DButton> btnKick;
    std::shared_ptr<Box> rectCountdown;
};

/// Shows who sits at one place of a camp. A tap on the player's own seat leads to the choice of a tank; the
/// room's master can send others away.
class RoomPlayerProxy : public IRelease {
public:
    RoomPlayerProxy(std::shared_ptr<RoomPlayerFrame> frame, i32 site, i32 camp);
    void release() override;

    void updatePlayerFrame();
    void updateReadyVisible();
    /// How many seconds the player still has to get ready; nothing takes the number away.
    void showCountdown(std::optional<u32> seconds);
    /// Somebody has just sat down.
    void welcome();

    /// 0 for an empty seat.
    u32 accountId() const;

private:
    const CHAR_BRIEF* player() const;
    void chooseTank() const;
    void kick() const;

    std::shared_ptr<RoomPlayerFrame> m_frmPlayer;
    i32 m_siteNo, m_campType;
    TankIconProxy m_proxyTank;
    Subscriptions m_taps;
    Subscription m_welcome;
};

}  // namespace kv
