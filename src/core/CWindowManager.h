#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/CModalWindow.h"
#include "core/WindowId.h"
#include "platform/base/ClassName.h"

namespace kv {

/// A class of windows: what it is called, and how one is made from the data that belong to its id.
struct WindowType {
    std::string className;
    std::function<std::shared_ptr<CModalWindow>(const void* data)> make;
};

/// The window's constructor takes what the id says. An optional that is empty is left out.
template <class Window, class Data>
WindowType windowType(const WindowOf<Data>&) {
    return {classNameOf(typeid(Window)), [](const void* data) -> std::shared_ptr<CModalWindow> {
                if constexpr (std::is_void_v<Data>) {
                    return std::make_shared<Window>();
                } else if constexpr (requires(const Data& optional) { optional.has_value(); }) {
                    const Data& value = *static_cast<const Data*>(data);
                    return value ? std::make_shared<Window>(*value) : std::make_shared<Window>();
                } else {
                    return std::make_shared<Window>(*static_cast<const Data*>(data));
                }
            }};
}

/// The tutorial, as far as the windows know it: it looks at what is on top each time that this changes, and
/// shows its next step there. The application fills it in.
struct TutorialNeeds {
    /// What has come on top of what, the latest last: true for a screen, false for a window.
    std::vector<bool> arrIsLastOpenState{true};
    std::function<void()> checkQuestGuide = [] {};
};

/// Opens and closes windows by their ids. At most one of each is open.
class CWindowManager {
public:
    static CWindowManager& getInstance();

    /// Windows of this id shall be shown in `parent`. The first registration of an id holds.
    void registerWindow(AnyWindow id, WindowType type, const std::shared_ptr<Node>& parent,
                        bool hidesBackground = false, bool closesWithAll = true);
    /// An open one stays open.
    void unRegisterWindow(AnyWindow id);

    /// Opens a new window, in place of one that is still open. Nothing when the id is not registered, or when
    /// the window has closed itself at once.
    std::shared_ptr<CModalWindow> openWindow(const WindowOf<>& id) { return open(id, nullptr); }
    template <class Data>
    std::shared_ptr<CModalWindow> openWindow(const WindowOf<Data>& id,
                                             const std::type_identity_t<Data>& data) {
        return open(id, &data);
    }
    template <class Data>
    std::shared_ptr<CModalWindow> openWindow(const WindowOf<std::optional<Data>>& id) {
        return openWindow(id, std::nullopt);
    }
    void closeWindow(AnyWindow id);
    void closeAllOpenedWindow();

    bool isWindowOpened(AnyWindow id) const { return getWindow(id) != nullptr; }
    bool isWindowOnTop(AnyWindow id) const { return !m_open.empty() && m_open.back().id == id; }
    std::shared_ptr<CModalWindow> getWindow(AnyWindow id) const;

    /// Does a window of this class fill the screen, so that nothing beneath it needs to be shown?
    bool needHidBackground(std::string_view className) const;

    TutorialNeeds tutorial;

private:
    struct Registration {
        AnyWindow id;
        WindowType type;
        std::weak_ptr<Node> parent;
        bool closesWithAll;
    };
    struct OpenWindow {
        AnyWindow id;
        std::shared_ptr<CModalWindow> window;
        Subscription closing;
    };

    std::shared_ptr<CModalWindow> open(AnyWindow id, const void* data);
    const Registration* registrationOf(AnyWindow id) const;
    /// What is on top has changed because of this window.
    void tellTutorial(AnyWindow id);

    std::vector<Registration> m_registrations;
    std::vector<OpenWindow> m_open;  // the topmost last
    std::string m_hidingClasses;
    AnyWindow m_replaced;  ///< makes room for a new one of the same id
};

}  // namespace kv
