/*
 * Builds a pointer whose tip lies near the origin, and a speech bubble that finds its place around
 * it. The layout state picks the arrow and the side of the text. Set the state and call pointAt
 * before placeDialog, because that reads the state, the shifted arrow and the position of the
 * label. showDialog fills the bubble and animates it; it doesn't place it.
 */
#include "progress/tutorial/HelpTipsFrame.h"

#include <algorithm>

#include "platform/motion/Ambience.h"
#include "platform/motion/Motion.h"
#include "theme/DialogBackground.h"

namespace kv {

namespace {

constexpr f64 BUBBLE_WIDTH = 600, BUBBLE_HEIGHT = 150;
constexpr f64 HEAD = 75;  // of the instructor, above it

/// Rings that spread from the point to be touched.
class Ripples : public Node {
public:
    Ripples() {
        constexpr f64 SECONDS = 1.2;
        // Two rings, the second 0.6 seconds behind the first, so one is halfway out when the other
        // starts. The wait stands outside the repeat: inside, it would add a pause to every round.
        for (const f64 delay : {0.0, SECONDS / 2}) {
            const auto ring = std::make_shared<C2DImage>(ui("guide/touch.png"));
            ring->setPivot({ring->width() / 2, ring->height() / 2});
            ring->setAlpha(0);
            add(ring);
            const Motion spread = change(0, 1, {SECONDS, Ease::LINEAR}, [ring = ring.get()](f64 part) {
                ring->setScale(0.6 + 0.6 * part);
                ring->setAlpha(1 - part);
            });
            keep(play(inOrder({wait(delay), repeat(spread)}), {}, ambience()));
        }
    }
};

/// An arrow that knocks at the origin. Its tip is the point `tip` of the picture.
class Arrow : public Node {
public:
    Arrow(const char* picture, Point tip, Point away) {
        constexpr f64 WAY = 24, SECONDS = 0.4;
        const auto image = std::make_shared<C2DImage>(ui(picture));
        image->setPosition(-tip.x, -tip.y);
        add(image);
        // At distance 0 the tip lies on the origin. For the down arrow, with tip (120, 210) and
        // away (0, -1), a distance of 24 puts the picture at (-120, -234), so its tip is 24 above.
        const auto stand = [=, image = image.get()](f64 distance) {
            image->setPosition(away.x * distance - tip.x, away.y * distance - tip.y);
        };
        keep(play(repeat(change(0, WAY, {SECONDS, Ease::QUAD_OUT, true}, stand)), {}, ambience()));
    }
};

}  // namespace

HelpTipsFrame::HelpTipsFrame() : Layout(300, 300) {
    setTouch(Touch::NONE);
    build({
        part<Ripples>().only({"down_left", "down_right", "up_left", "up_right", "left", "right"}),
        part<Node>()
            .as(NAMED(dlgBg))
            .sized(BUBBLE_WIDTH, BUBBLE_HEIGHT)
            .set(&Node::setPivot, Point{BUBBLE_WIDTH / 2, BUBBLE_HEIGHT / 2})
            .with({
                part<DialogBackground>(DialogYellow).filling(),
                part<TextLabel>()
                    .as(NAMED(txtContent))
                    .varies(&Node::setX, 196.0, {{"left", 24.0}})
                    .set(&Node::setY, 20.0)
                    .sized(380, 108)
                    .set(&Label::setFontSize, 42)
                    .set(&Label::setColour, 0x5f2c00)
                    .set(&Label::setAlign, TextAlign::CENTRE)
                    .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE)
                    .set(&Label::setWrapping, true)
                    .set(&Label::setShrinking, true),
                part<Instructor>(221.0, 216.0)
                    .as(NAMED(animJaoguan))
                    .varies(&Node::setX, -2.0, {{"left", 381.0}})
                    .set(&Node::setY, -HEAD),
            }),
        part<Arrow>("guide/down.png", Point{120, 210}, Point{0, -1})
            .as(m_down, "")
            .only({"down_left", "down_right"}),
        part<Arrow>("guide/up.png", Point{120, 0}, Point{0, 1}).as(m_up, "").only({"up_left", "up_right"}),
        part<Arrow>("guide/left.png", Point{0, 120}, Point{1, 0}).as(m_left, "").only({"left"}),
        part<Arrow>("guide/right.png", Point{230, 120}, Point{-1, 0}).as(m_right, "").only({"right"}),
    });
    // Until showDialog is called, the pointer stands alone.
    dlgBg->setVisible(false);
    // The table in placeDialog needs an entry for each of these states, because it looks the
    // current one up without a fallback.
    setStates({"down_left", "down_right", "up_left", "up_right", "left", "right", "none"});
}

void HelpTipsFrame::pointAt(Size control) {
    constexpr f64 INSIDE = 10, MOST = 60;
    // The tip moves from the middle towards the edge, stopping 10 short of it and going 60 at
    // most. A height of 100 gives 40, a height of 200 gives 60 instead of 90, and a height of 10
    // gives 0.
    const auto reach = [&](f64 length) { return std::clamp(length / 2 - INSIDE, 0.0, MOST); };
    m_down->setY(-reach(control.height));
    m_up->setY(reach(control.height));
    m_left->setX(reach(control.width));
    m_right->setX(-reach(control.width));
}

void HelpTipsFrame::showDialog(const std::string& text) {
    txtContent->setText(text);
    dlgBg->setVisible(true);
    // He has to be down before the bubble springs up, as comeUp raises him from there once both
    // scalings are over.
    animJaoguan->hide();
    m_opening = play(inOrder({change(0.6, 1.05, 0.15, [this](f64 scale) { dlgBg->setScale(scale); }),
                              change(1.05, 1, 0.1, [this](f64 scale) { dlgBg->setScale(scale); })}),
                     [this] { animJaoguan->comeUp(); });
}

void HelpTipsFrame::placeDialog(const Rect& room, std::optional<Point> words) {
    struct Side {
        const char* state;
        Point middle;  // of the bubble, beside the tip of the pointer
        std::shared_ptr<Node> HelpTipsFrame::*pointer = nullptr;
    };
    constexpr Side SIDES[] = {{"down_left", {0, -349}, &HelpTipsFrame::m_down},
                              {"down_right", {0, -349}, &HelpTipsFrame::m_down},
                              {"up_left", {0, 251}, &HelpTipsFrame::m_up},
                              {"up_right", {0, 251}, &HelpTipsFrame::m_up},
                              {"left", {476, -39}, &HelpTipsFrame::m_left},
                              {"right", {-476, -39}, &HelpTipsFrame::m_right},
                              {"none", {0, -39}}};
    // The room and all positions here are relative to the frame's origin, the point that is shown.
    const Side& side = *std::ranges::find(SIDES, state(), &Side::state);
    Point middle = side.middle;
    // The bubble follows its arrow: raised by 60, the down arrow takes the middle from -349 to
    // -409.
    if (side.pointer) middle = middle + Point{(this->*side.pointer)->x(), (this->*side.pointer)->y()};
    // Given words fix the corner of the label, not the middle of the bubble. With the label at
    // (196, 20), the middle lies 104 to the right of that corner and 55 below it.
    if (words)
        middle = {words->x - txtContent->x() + BUBBLE_WIDTH / 2,
                  words->y - txtContent->y() + BUBBLE_HEIGHT / 2};
    constexpr f64 MARGIN = 20, BESIDE = BUBBLE_WIDTH / 2 + 110;
    // The lower bound wins when the room is too small for the bubble. std::clamp must not be
    // called with its bounds crossed like that.
    const auto within = [](f64 value, f64 low, f64 high) { return std::max(low, std::min(value, high)); };
    // The upper bound leaves 75 more for the head that rises above the bubble. In a room that
    // starts at y -300, the middle can't go above -130, so a wanted -349 is pushed down onto the
    // arrow.
    const f64 y = within(middle.y, room.y + MARGIN + HEAD + BUBBLE_HEIGHT / 2,
                         room.bottom() - MARGIN - BUBBLE_HEIGHT / 2);
    // Without room above or below its pointer, it would hide it: it stands beside it, on the wider side.
    const bool isOnPointer = !words && side.pointer && side.middle.x == 0 && y != middle.y;
    // The sum is positive when the middle of the room lies right of the origin, which makes the
    // right side the wider one. The bubble's middle then goes 410 to that side, before the margins
    // are applied.
    if (isOnPointer) middle.x = room.x + room.right() > 0 ? BESIDE : -BESIDE;
    dlgBg->setPosition(
        within(middle.x, room.x + MARGIN + BUBBLE_WIDTH / 2, room.right() - MARGIN - BUBBLE_WIDTH / 2), y);
}

}  // namespace kv
