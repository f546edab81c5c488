#pragma once

#include <memory>
#include <vector>

#include "core/LifeCycle.h"
#include "platform/display/Node.h"

namespace kv {

/// Hears the device's Back key, which doesn't close windows: it asks whether to leave the game. It also knows
/// the open windows that can go back by themselves, and lets the Enter key answer the latest one, or the
/// screen where there is none.
class OpenedWindowManager {
public:
    static OpenedWindowManager& getInstance();

    /// The root view, to which all keys climb.
    void listenTo(Node& rootView);
    void release() { m_keys.end(); }

    // The latest is the last one. Nobody is in the list twice, and nobody is kept alive by it.
    void addOpenWindow(const std::shared_ptr<IBack>& window);
    void removeOpenWindow(const std::shared_ptr<IBack>& window);
    std::vector<std::shared_ptr<IBack>> openWindows() const;

    void setScreen(const std::shared_ptr<Node>& screen) {
        m_screen = std::dynamic_pointer_cast<IEnter>(screen);
    }

private:
    void onKey(Event& event);
    void answer() const;

    std::vector<std::weak_ptr<IBack>> m_windows;
    std::weak_ptr<IEnter> m_screen;
    Subscription m_keys;
};

}  // namespace kv
