/*
 * Builds small marks by stacking pictures that fill their node. Later children lie above earlier
 * ones, so the order of the adding calls is the order of the layers.
 */
#include "theme/Marks.h"

namespace kv {

namespace {

constexpr Anchors ALL{.left = 0, .right = 0, .top = 0, .bottom = 0};

template <class Control>
std::shared_ptr<Control> addFilling(Node& in, const char* file) {
    const auto control = std::make_shared<Control>(ui(file));
    control->setAnchors(ALL);
    in.add(control);
    return control;
}

}  // namespace

RedDot::RedDot() : m_number(std::make_shared<NumLabel>()) {
    constexpr double SIZE = 44;
    setAnchors({.right = -10, .top = -10});
    setSize(SIZE, SIZE);
    setTouch(Touch::NONE);
    addFilling<Picture>(*this, "public/red_dot.png");
    m_number->setAnchors(ALL);
    m_number->setAlign(TextAlign::CENTRE);
    m_number->setVerticalAlign(VerticalAlign::MIDDLE);
    m_number->setFontSize(26);
    m_number->setOutline(0x3d0508, 2);
    add(m_number);
    setCount(0);
}

void RedDot::setCount(int count) {
    setVisible(count > 0);
    // 1 shows the bare dot, 2 to 99 their number, and from 100 on it stays at 99.
    m_number->setText(count > 99 ? "99" : count > 1 ? std::to_string(count) : "");
}

StatusRing::StatusRing() {
    const auto track = addFilling<Picture>(*this, "public/ring_track.png");
    m_fill = addFilling<ProgressArc>(*this, "public/ring_fill.png");
    setTouch(Touch::NONE);
    // The node takes the size of the track's picture, and the arc follows through its anchors.
    setSize(track->image().size().width, track->image().size().height);
}

QualityCard::QualityCard() {
    addFilling<Picture>(*this, "public/card.png");
    // Kept apart from the card beneath, so that a colour tints the rim alone.
    m_rim = addFilling<Picture>(*this, "public/quality_rim.png");
}

}  // namespace kv
