#include "core/CModalWindow.h"

#include <utility>

#include "core/GUITools.h"
#include "core/GameDefine.h"
#include "platform/display/Canvas.h"
#include "platform/display/List.h"
#include "platform/display/Stage.h"
#include "platform/motion/Clock.h"
#include "platform/motion/Motion.h"
#include "platform/motion/SmallMotions.h"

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

namespace {

// Half a window that lies over the last picture can't be read, so it comes and goes quickly: milliseconds.
constexpr f64 FADES_IN = 60, FADES_OUT = 90;

/// Lists that wait for an answer do so when it has come.
void letRowsComeIn(const Node& in) {
    for (const auto& child : in.children()) {
        const auto list = std::dynamic_pointer_cast<List>(child);
        if (!list) {
            letRowsComeIn(*child);
        } else if (list->itemCount() > 0) {
            comeIn(*list);
        } else {
            list->keep(list->on(EventType::UPDATE_COMPLETE, [raw = list.get(), haveCome = false]() mutable {
                if (haveCome || raw->itemCount() == 0) return;
                haveCome = true;
                comeIn(*raw);
            }));
        }
    }
}

}  // namespace

CModalWindow::CModalWindow(bool isTransparent) : m_backgroundAlpha(isTransparent ? 0 : 0.4) {
    m_blocker = std::make_shared<Blocker>(m_backgroundAlpha);
    add(m_blocker);
    keep(m_blocker->on(EventType::PRESS, [this](Event& event) { stopMouseDown(event); }));
    keep(m_blocker->on(EventType::RELEASE, [](Event& event) { event.stopAtOnce(); }));
    keep(on(EventType::ADDED_TO_STAGE, [this] { reachStage(); }));
    keep(on(EventType::REMOVED_FROM_STAGE, [this] {
        if (const auto left = m_shownOn.lock()) static_cast<Stage&>(*left).dissolve(FADES_OUT);
    }));
    keep(on(EventType::DOUBLE_TAP, [](Event& event) { event.stop(); }));
}

void CModalWindow::reachStage() {
    m_shownOn = stage()->weak_from_this();
    stage()->dissolve(FADES_IN);
    // The field that the player has just left with Enter would hear the next Enter, too.
    stage()->lendFocus(nullptr);
    const bool isOpening = !std::exchange(m_hasOpened, true);
    stage()->afterLayout([weak = weak_from_this(), isOpening] {
        const auto window = weak.lock();
        if (!window || !window->stage()) return;
        window->stage()->focusFirstField(*window);
        if (isOpening) letRowsComeIn(*window);
    });
    if (isOpening) onOpen();
}

void CModalWindow::release() {
    m_entrance.end();
    Node::release();
    GUITools::removeAllChildren(shared_from_this());
}

void CModalWindow::showInMiddle(const std::shared_ptr<Node>& content) {
    GUITools::windowScale(*this);
    showWithin(content);
}

void CModalWindow::showWithin(const std::shared_ptr<Node>& content) {
    setSize(content->width(), content->height());
    content->setPosition((GameDefine::GAME_WIDTH - content->width()) / 2,
                         (GameDefine::GAME_HEIGHT - content->height()) / 2);
    add(content);
    springUp(content);
}

void CModalWindow::letTouchesThrough() {
    m_blocker->setTouch(Touch::NONE);
}

void CModalWindow::springUp(const std::shared_ptr<Node>& content) {
    constexpr f64 SMALL = 0.86, LARGE = 1.03;
    // What fills the screen only settles: smaller, its edges would be seen.
    const bool fillsScreen = content->width() >= GameDefine::GAME_WIDTH;
    keep(content->on(EventType::ADDED_TO_STAGE, [this, fillsScreen, weak = std::weak_ptr(content)] {
        // From the next frame on: the first one is hardly seen, and paints the texts in the size that they
        // will keep.
        const auto grow = [weak](f64 growth) {
            if (const auto part = weak.lock()) part->setPose({.growth = growth});
        };
        const auto settle = change(LARGE, 1, 0.08, grow);
        enter(fillsScreen ? settle : inOrder({change(SMALL, LARGE, 0.12, grow), settle}));
    }));
}

void CModalWindow::enter(const Motion& motion) {
    m_entrance = clock().after(0, [this, motion] {
        const bool isSeen = !stage() || !stage()->isPictureLate();
        isSeen ? void(m_entrance = play(motion)) : enter(motion);
    });
}

void CModalWindow::setBackgroundAlpha(f64 alpha) {
    m_backgroundAlpha = alpha;
    m_blocker->setDarkness(alpha);
}

void CModalWindow::moved() {
    m_blocker->windowMoved();
}

}  // namespace kv
