/*
 * Supplies what the parts of the display share: sizes derived from the stage, labels, fading for
 * whatever covers a place, timed effects and a push button. Sizes are a snapshot, so they have to
 * be taken anew when the stage changes.
 */
#include "battle/hud/HudParts.h"

#include <algorithm>

#include "core/FontDefine.h"
#include "core/GameDefine.h"
#include "core/GlobalData.h"
#include "core/ResPath.h"
#include "platform/display/Stage.h"
#include "platform/motion/Clock.h"
#include "platform/motion/Motion.h"
#include "resources/cache/ResourcesPools.h"

namespace kv {

HudSizes HudSizes::now() {
    constexpr f64 SKILLS = 1.5;
    constexpr i32 LINES = 16, BETWEEN_LINES = 20, SMALLEST = 18;
    HudSizes sizes{.width = f64(GlobalData::stageWidth),
                   .height = f64(GlobalData::stageHeight),
                   .design = Define::scale,
                   .scale = Define::scale * GameDefine::BATTLE_UI_SCALE,
                   .skills = Define::scale * SKILLS};
    // A line takes a sixteenth of the height, gap included: 720 gives 45, so letters of 25. At 400
    // only 5 would be left, so SMALLEST applies and the line becomes 38.
    sizes.letters = std::max(GlobalData::stageHeight / LINES - BETWEEN_LINES, SMALLEST);
    sizes.lineHeight = sizes.letters + BETWEEN_LINES;
    return sizes;
}

Image hudImage(std::string_view name) {
    return ResourcesPools::instance().picture(ResPath::GAME_UI, name);
}

std::shared_ptr<Label> hudLabel(Colour colour, Colour outline) {
    auto label = std::make_shared<Label>();
    label->setStyle({.font = FontDefine::FONTNAME_VERDANA,
                     .bold = true,
                     .colour = colour,
                     .outline = outline,
                     .align = TextAlign::CENTRE,
                     .verticalAlign = VerticalAlign::MIDDLE});
    label->setTouch(Touch::NONE);
    return label;
}

std::shared_ptr<Label> hudNumber(Colour colour, Colour outline) {
    auto label = hudLabel(colour, outline);
    label->setFont(FontDefine::FONT_NUMBER);
    return label;
}

void placeLine(Label& line, f64 letters, const Rect& box) {
    constexpr f64 OUTLINE = 0.07;  // of the letters
    line.setFontSize(letters);
    line.setOutline(line.style().outline, letters * OUTLINE);
    line.setSize(box.width, box.height);
    // With the pivot in the middle, a later setY or scaling refers to the middle of the line.
    line.setPivot({box.width / 2, box.height / 2});
    line.setPosition(box.x + box.width / 2, box.y + box.height / 2);
}

bool covers(const Node& part, const Rect& place) {
    if (!part.isVisible()) return false;
    const auto& parts = part.children();
    // A container is judged by its children alone, so gaps between them cover nothing.
    if (!parts.empty())
        return std::ranges::any_of(parts, [&](const auto& one) { return covers(*one, place); });
    return !part.stageMatrix().bounds(part.extent()).cutTo(place).isEmpty();
}

void makeWay(Node& part, bool isInTheWay, f64 seconds) {
    constexpr f64 TRANSLUCENT = 0.35, IN_A_SECOND = 3;
    const f64 wanted = isInTheWay ? TRANSLUCENT : 1, most = IN_A_SECOND * seconds;
    // Approaches the goal by at most 3 a second, without overshooting: steps of 0.1 seconds lead
    // from 1 to 0.7, 0.4 and 0.35.
    part.setAlpha(part.alpha() + std::clamp(wanted - part.alpha(), -most, most));
}

Subscription pulse(const std::shared_ptr<Node>& node, f64 largest, f64 seconds) {
    // A pulse that was cut short may have left the node enlarged.
    node->setScale(1);
    return play(scaleTo(node, largest, {seconds / 2, Ease::QUAD_OUT, true}));
}

Subscription countDown(i64 seconds, std::function<void(i64 left)> show) {
    constexpr i64 SECOND = 1000;
    show(seconds);
    // By the clock: a frame can take longer than a second.
    return clock().every(SECOND, [end = clock().now() + seconds * SECOND, show = std::move(show)] {
        // Rounds up, so 1500 milliseconds left show as 2, and a late call still shows 0 rather
        // than a negative number.
        show(std::max<i64>(0, (end - clock().now() + SECOND - 1) / SECOND));
    });
}

// The face is a node of its own: it sinks while the area that takes touches stays put.
HudButton::HudButton(const Image& face) : m_face(std::make_shared<Node>()) {
    setTouch(Touch::SELF);
    setSize(face.size().width, face.size().height);
    if (face) m_face->add(std::make_shared<Picture>(face));
    add(m_face);
    keep(on(EventType::TOUCH_BEGIN, [this](Event& event) { press(event.touch); }));
}

void HudButton::setEnabled(bool enabled) {
    setTouch(enabled ? Touch::SELF : Touch::NONE);
    setAlpha(enabled ? 1 : 0.5);
}

void HudButton::press(int finger) {
    constexpr f64 SINKS = 4;
    if (!stage()) return;
    m_face->setY(SINKS);
    // Listens on the stage, so the face also rises when the finger is lifted elsewhere; only a
    // lift inside the box counts as a tap.
    m_lift = stage()->pointerReleased.listen([this, finger](Event& event) {
        if (event.touch != finger) return;
        m_lift.end();
        m_face->setY(0);
        lifted(event.position);
    });
}

void HudButton::lifted(Point onStage) {
    if (box().contains(toLocal(onStage))) tap.send();
}

}  // namespace kv
