#pragma once

#include <vector>

#include "core/CWindowManager.h"

namespace kv {

struct NotifySettleAward;

/// A window that anybody can open by its id.
struct GameWindow {
    AnyWindow id;
    WindowType type;
    bool hidesBackground = false;  ///< it fills the screen: what lies beneath isn't shown
};

/// Lies over the screen, and holds all open windows. Beneath a window that fills the screen nothing is shown.
/// Some windows open by themselves here, when the player's level or tanks change.
class GameUILayer : public Node {
public:
    GameUILayer();
    void registerWindows(const std::vector<GameWindow>& windows);
    void release() override;

private:
    void checkVisual();
    void onLevelUp();
    void showSettleAward(const NotifySettleAward& award);

    std::vector<AnyWindow> m_ids;
    Subscription m_skillUpdate;
};

/// A screen or window with the fold-out menu of functions. The tutorial asks whether it stands open.
class IMenu {
public:
    virtual ~IMenu() = default;
    virtual bool isMenuExpand() const = 0;
};

}  // namespace kv
