/*
 * Keeps a table of registered windows and a list of open ones, and moves windows between them by
 * id. Opening closes the old window of that id, makes a new one, records it and only then adds it
 * to its parent. Closing undoes this in turn. Both can run code of the windows or the tutorial
 * that calls back into the manager, which is why the order of steps matters.
 */
#include "core/CWindowManager.h"

#include <algorithm>

#include "core/GUITools.h"
#include "core/OpenedWindowManager.h"
#include "platform/display/Stage.h"

namespace kv {

namespace {
/// Neither the tutorial's own windows nor the tip under a finger are a change of what is on top.
bool isNothingNew(AnyWindow id) {
    return id == WindowId::UI_GUIDE_TIP || id == WindowId::GET_NEW_TANK || id == WindowId::ITEM_TIP_WINDOW;
}
}  // namespace

CWindowManager& CWindowManager::getInstance() {
    static CWindowManager manager;
    return manager;
}

void CWindowManager::registerWindow(AnyWindow id, WindowType type, const std::shared_ptr<Node>& parent,
                                    bool hidesBackground, bool closesWithAll) {
    if (registrationOf(id)) return;
    // Has to come before `type` is moved from. Names are not taken out again when a window is
    // unregistered.
    if (hidesBackground) m_hidingClasses += type.className + ",";
    m_registrations.push_back({id, std::move(type), parent, closesWithAll});
}

void CWindowManager::unRegisterWindow(AnyWindow id) {
    std::erase_if(m_registrations, [id](const Registration& one) { return one.id == id; });
}

std::shared_ptr<CModalWindow> CWindowManager::open(AnyWindow id, const void* data) {
    if (m_replaced == id) return nullptr;  // the old one would come back beside the new one
    // While the old window closes, this turns away attempts to open the same id from within.
    // Opening another id may be nested in that, so the outer value is put back afterwards.
    const AnyWindow outer = std::exchange(m_replaced, id);
    closeWindow(id);
    m_replaced = outer;
    const Registration* registration = registrationOf(id);
    const auto parent = registration ? registration->parent.lock() : nullptr;
    if (!parent) return nullptr;
    const WindowType type = registration->type;  // what is made may change the registrations
    const auto window = type.make(data);
    if (!window) return nullptr;

    // Recorded before it is added: on reaching the stage the window runs `onOpen`, and if it asks
    // to be closed there, `closeWindow` must find it.
    m_open.push_back({id, window, window->windowClose.listen([this, id] { closeWindow(id); })});
    OpenedWindowManager::getInstance().addOpenWindow(std::dynamic_pointer_cast<IBack>(window));
    if (!isNothingNew(id)) tutorial.arrIsLastOpenState.push_back(false);
    parent->add(window);
    if (getWindow(id) != window) return nullptr;  // it has closed itself
    tellTutorial(id);
    return window;
}

void CWindowManager::closeWindow(AnyWindow id) {
    const auto place = std::ranges::find(m_open, id, &OpenWindow::id);
    if (place == m_open.end()) return;
    auto& states = tutorial.arrIsLastOpenState;
    // Takes back the false that `open` has pushed. A true stands for a screen and stays: {true,
    // false} becomes {true}.
    if (!isNothingNew(id) && !states.empty() && !states.back()) states.pop_back();

    // Taken out of the list before anything else runs, so that a nested call for this id finds
    // nothing and returns. The local copy keeps the window and its subscription alive until the
    // end.
    const OpenWindow closing = std::move(*place);
    m_open.erase(place);
    Stage* const stage = closing.window->stage();
    OpenedWindowManager::getInstance().removeOpenWindow(std::dynamic_pointer_cast<IBack>(closing.window));
    GUITools::releaseChild(closing.window);
    tellTutorial(id);
    if (stage) stage->setFocus(nullptr);  // back to the root view, which hears the Back key
}

void CWindowManager::closeAllOpenedWindow() {
    // The ids are collected first, since closing may change the registrations. A window whose id
    // was unregistered stays open.
    std::vector<AnyWindow> closing;
    for (const Registration& one : m_registrations)
        if (one.closesWithAll) closing.push_back(one.id);
    for (const AnyWindow id : closing)
        closeWindow(id);
}

std::shared_ptr<CModalWindow> CWindowManager::getWindow(AnyWindow id) const {
    const auto place = std::ranges::find(m_open, id, &OpenWindow::id);
    return place == m_open.end() ? nullptr : place->window;
}

bool CWindowManager::needHidBackground(std::string_view className) const {
    return m_hidingClasses.find(className) != std::string::npos;
}

const CWindowManager::Registration* CWindowManager::registrationOf(AnyWindow id) const {
    const auto place = std::ranges::find(m_registrations, id, &Registration::id);
    return place == m_registrations.end() ? nullptr : &*place;
}

void CWindowManager::tellTutorial(AnyWindow id) {
    if (isNothingNew(id)) return;
    // This comes back here with the tip's id, where the check above ends the recursion.
    closeWindow(WindowId::UI_GUIDE_TIP);
    tutorial.checkQuestGuide();
}

}  // namespace kv
