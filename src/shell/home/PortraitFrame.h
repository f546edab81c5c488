#pragma once

#include "core/LifeCycle.h"
#include "platform/display/Layout.h"
#include "theme/Labels.h"
#include "theme/Pictures.h"

namespace kv {

/// A player's head, name and level. States: "Normal" with the VIP badge; "Little", with a smaller head in a
/// plate; "noText", the same without the level.
class PortraitFrame : public Layout {
public:
    explicit PortraitFrame(const std::string& state = "Normal");
    std::shared_ptr<C2DImage> imgHead, imgVipLv;
    std::shared_ptr<TextLabel> lblPlayerName, lblLevel;
};

/// Shows another player in a portrait:
///
///     PortraitProxy(frmHead).setPlayer(row.avatarId, row.charLevel, row.charName);
class PortraitProxy {
public:
    explicit PortraitProxy(std::shared_ptr<PortraitFrame> frmPortrait)
        : m_frmPortrait(std::move(frmPortrait)) {}
    void setPlayer(u32 avatarId, u32 level, const std::string& name);

private:
    std::shared_ptr<PortraitFrame> m_frmPortrait;
};

/// Shows the player's own commander in a portrait, which leads to the commander's screen.
class SelfHeadProxy : public IRelease {
public:
    explicit SelfHeadProxy(std::shared_ptr<PortraitFrame> frmPortrait);
    void release() override { m_subscriptions.endAll(); }

private:
    void showLevel();
    void showHead();
    void showVip();

    std::shared_ptr<PortraitFrame> m_frmPortrait;
    Subscriptions m_subscriptions;
};

}  // namespace kv
