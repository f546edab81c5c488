#pragma once

#include <any>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/CModalWindow.h"
#include "core/OpenData.h"
#include "core/WindowId.h"
#include "platform/base/ClassName.h"

namespace kv {

/// A class of windows: what it is called, and how one is made from what it is opened with.
struct WindowType {
    std::string className;
    std::function<std::shared_ptr<CModalWindow>(const std::any& data)> make;
};

/// `Data` is what the window's constructor takes. One that has a constructor without it may also be opened
/// with nothing.
template <class Window, class Data = void>
WindowType windowType() {
    return {classNameOf(typeid(Window)), [](const std::any& data) -> std::shared_ptr<CModalWindow> {
                if constexpr (!std::is_void_v<Data>)
                    if (auto value = openData<Data>(data)) return std::make_shared<Window>(std::move(*value));
                if constexpr (std::is_default_constructible_v<Window>)
                    if (!data.has_value()) return std::make_shared<Window>();
                return nullptr;
            }};
}

/// The tutorial, as far as the windows know it: it looks at what is on top each time that this changes, and
/// shows its next step there. The application fills it in.
struct TutorialSlot {
    /// What has come on top of what, the latest last: true for a screen, false for a window.
    std::vector<bool> arrIsLastOpenState{true};
    std::function<void()> checkQuestGuide = [] {};
};

/// Opens and closes windows by their ids. At most one of each is open.
class CWindowManager {
public:
    static CWindowManager& getInstance();

    /// Windows of this id shall be shown in `parent`. The first registration of an id holds.
    void registerWindow(WindowId id, WindowType type, const std::shared_ptr<Node>& parent,
                        bool hidesBackground = false, bool closesWithAll = true);
    /// An open one stays open.
    void unRegisterWindow(WindowId id);

    /// Opens a new window, in place of one that is still open. Nothing when the id is not registered, or the
    /// window can't be made from this.
    std::shared_ptr<CModalWindow> openWindow(WindowId id, const std::any& data = {});
    void closeWindow(WindowId id);
    void closeAllOpenedWindow();

    bool isWindowOpened(WindowId id) const { return getWindow(id) != nullptr; }
    bool isWindowOnTop(WindowId id) const { return !m_open.empty() && m_open.back().id == id; }
    std::shared_ptr<CModalWindow> getWindow(WindowId id) const;

    /// Does a window of this class fill the screen, so that nothing beneath it needs to be shown?
    bool needHidBackground(std::string_view className) const;

    TutorialSlot tutorial;

private:
    struct Registration {
        WindowId id;
        WindowType type;
        std::weak_ptr<Node> parent;
        bool closesWithAll;
    };
    struct OpenWindow {
        WindowId id;
        std::shared_ptr<CModalWindow> window;
        Subscription closing;
    };

    const Registration* registrationOf(WindowId id) const;
    /// What is on top has changed because of this window.
    void tellTutorial(WindowId id);

    std::vector<Registration> m_registrations;
    std::vector<OpenWindow> m_open;  // the topmost last
    std::string m_hidingClasses;
};

}  // namespace kv
