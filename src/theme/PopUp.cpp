#include "theme/PopUp.h"

#include "platform/motion/Motion.h"

namespace kv {

namespace {

/// The window itself stays as its owner has placed it: only what lies in it moves.
class Springing : public Node {
public:
    Springing() {
        setAnchors({.percentWidth = 100, .percentHeight = 100});
        keep(on(EventType::ADDED_TO_STAGE, [this] { spring(); }));
    }

private:
    void spring() {
        constexpr double SMALL = 0.86, LARGE = 1.025;
        const auto setTo = [this](double scale) { grow(scale); };
        grow(SMALL);
        m_motion = play(inOrder({change(SMALL, LARGE, 0.11, setTo), change(LARGE, 1, 0.09, setTo)}));
    }
    /// Around the middle.
    void grow(double scale) {
        setScale(scale);
        setPosition(width() * (1 - scale) / 2, height() * (1 - scale) / 2);
    }

    Subscription m_motion;
};

}  // namespace

void popUp(Node& window) {
    const auto all = std::make_shared<Springing>();
    const auto parts = window.children();
    for (const auto& part : parts)
        all->add(part);
    window.add(all);
}

}  // namespace kv
