#include "core/CModalWindow.h"

#include "core/CLog.h"
#include "core/GUITools.h"
#include "core/GameDefine.h"
#include "platform/display/Canvas.h"
#include "platform/display/Stage.h"

namespace kv {

/// Covers the whole stage, wherever the window lies in it and however large either gets.
class CModalWindow::Blocker : public Node {
public:
    explicit Blocker(f64 alpha) : m_colour(0x000000, alpha) {}
    void setDarkness(f64 alpha) {
        m_colour = Colour(0x000000, alpha);
        repaint();
    }
    void windowMoved() { repaint(); }

protected:
    bool hits(Point) const override { return true; }
    /// The window is as large as what else lies in it.
    Size measure(std::optional<double>) override { return {}; }
    Rect paintedExtent() const override {
        if (!stage() || m_colour.alpha == 0) return {};
        return stageMatrix().inverse().bounds({0, 0, stage()->width(), stage()->height()});
    }
    void paint(Canvas& canvas) override {
        if (m_colour.alpha > 0) canvas.fill(paintedExtent(), m_colour);
    }

private:
    Colour m_colour;
};

CModalWindow::CModalWindow(bool isTransparent) : m_backgroundAlpha(isTransparent ? 0 : 0.4) {
    m_blocker = std::make_shared<Blocker>(m_backgroundAlpha);
    add(m_blocker);
    keep(m_blocker->on(EventType::PRESS, [this](Event& event) { stopMouseDown(event); }));
    keep(m_blocker->on(EventType::RELEASE, [](Event& event) { event.stopAtOnce(); }));
    // The field that the player has just left with Enter would hear the next Enter, too.
    keep(on(EventType::ADDED_TO_STAGE, [this] { stage()->setFocus(nullptr); }));
    keep(on(EventType::DOUBLE_TAP, [](Event& event) { event.stop(); }));
}

void CModalWindow::release() {
    m_drag.endAll();
    Node::release();
    GUITools::removeAllChildren(shared_from_this());
}

void CModalWindow::showInMiddle(const std::shared_ptr<Node>& content) {
    GUITools::windowScale(*this);
    setSize(content->width(), content->height());
    content->setPosition((GameDefine::GAME_WIDTH - content->width()) / 2,
                         (GameDefine::GAME_HEIGHT - content->height()) / 2);
    add(content);
}

void CModalWindow::setBackgroundAlpha(f64 alpha) {
    m_backgroundAlpha = alpha;
    m_blocker->setDarkness(alpha);
}

void CModalWindow::moved() {
    m_blocker->windowMoved();
}

void CModalWindow::addDragAbleComponent(const std::shared_ptr<Node>& component) {
    if (!component) return CLog::log("不能添加将空对象作为子显示对象添加", className());
    add(component);
    keep(component->on(EventType::PRESS, [this, part = std::weak_ptr(component)](Event& event) {
        startDrag(part.lock(), event);
    }));
}

void CModalWindow::removeDragAbleComponent(const std::shared_ptr<Node>& component) {
    if (!component) return;
    m_drag.endAll();
    remove(component);
}

void CModalWindow::startDrag(const std::shared_ptr<Node>& component, Event& event) {
    if (!component || component->parent() != this || !stage()) return;
    event.stopAtOnce();
    const Point grip = toLocal(event.position) - Point{component->x(), component->y()};
    m_drag.endAll();
    m_drag += stage()->pointerMoved.listen([this, part = std::weak_ptr(component), grip](Event& move) {
        const auto dragged = part.lock();
        if (!dragged || move.touch != 0) return;
        const Point place = toLocal(move.position) - grip;
        dragged->setPosition(place.x, place.y);
    });
    m_drag += stage()->pointerReleased.listen([this](Event&) { m_drag.endAll(); });
}

}  // namespace kv
