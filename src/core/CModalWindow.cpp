#include "core/CModalWindow.h"

#include <utility>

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
    keep(on(EventType::ADDED_TO_STAGE, [this] {
        // The field that the player has just left with Enter would hear the next Enter, too.
        stage()->setFocus(nullptr);
        if (!std::exchange(m_hasOpened, true)) onOpen();
    }));
    keep(on(EventType::DOUBLE_TAP, [](Event& event) { event.stop(); }));
}

void CModalWindow::release() {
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

}  // namespace kv
