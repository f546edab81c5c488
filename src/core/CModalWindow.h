#pragma once

#include <memory>

#include "platform/display/Node.h"

namespace kv {

class Motion;

/// A window that takes all touches, also those beside it: nothing beneath it can be reached while it is open.
///
/// It comes and goes softly, and its first empty text field has the focus.
///
/// Its constructor builds it; what needs the finished object on the stage belongs into `onOpen`, which runs
/// once, whoever has shown the window. Handlers that are kept with `keep` end when the window is closed.
class CModalWindow : public Node {
public:
    /// An opaque one darkens what lies beneath it.
    explicit CModalWindow(bool isTransparent = true);

    void release() override;

    /// The window wants to be closed by its owner, who releases it. It doesn't go by itself.
    Signal<> windowClose;

    /// How dark it gets beneath the window: 0 to 1.
    f64 backgroundAlpha() const { return m_backgroundAlpha; }
    void setBackgroundAlpha(f64 alpha);

protected:
    /// The window has reached the stage.
    virtual void onOpen() {}
    /// Scales the window to the stage, and shows this in its middle.
    void showInMiddle(const std::shared_ptr<Node>& content);
    /// The same for a window that opens in another one, which is scaled already.
    void showWithin(const std::shared_ptr<Node>& content);
    /// What lies beneath stays within reach: for a window that only points at it.
    void letTouchesThrough();
    /// Lets this part of the window spring up when the window opens. It can be used from the first moment on.
    void springUp(const std::shared_ptr<Node>& content);
    void closeSelf() { windowClose.send(); }
    /// Somebody pressed beside the window. Windows that close then do so here.
    virtual void stopMouseDown(Event& event) { event.stopAtOnce(); }
    void moved() override;

private:
    class Blocker;

    void reachStage();
    /// Once the player sees the window.
    void enter(const Motion& motion);

    std::shared_ptr<Blocker> m_blocker;
    std::weak_ptr<Node> m_shownOn;  // the stage
    Subscription m_entrance;
    f64 m_backgroundAlpha;
    bool m_hasOpened = false;
};

}  // namespace kv
