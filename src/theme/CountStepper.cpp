/*
 * Lets the player choose a count with minus, plus and a button for the largest, or by typing. The
 * buttons go through stepTo and the field through readField, which apply the limits; both end in
 * `choose`, which writes the text and reports CHANGE if the count is another one.
 */
#include "theme/CountStepper.h"

#include <algorithm>
#include <charconv>

#include "core/FontDefine.h"
#include "core/GameText.h"

namespace kv {

namespace {

constexpr double HEIGHT = 84, GAP = 14, GAP_BEFORE_MAX = 24;
constexpr double ENLARGED = 1.24;  // the buttons are drawn for a mouse
// Nine digits are far below the limit of i64, so reading them can't overflow.
constexpr std::size_t MOST_DIGITS = 9;

}  // namespace

CountStepper::CountStepper() : Layout(540, HEIGHT) {
    build({
        part<C2DButton>(Btn_reduce).as(NAMED(btnReduce)).scaled(ENLARGED),
        part<InputField>()
            .as(NAMED(txtCount))
            .set(&TextField::setStyle, TextStyle{.font = FontDefine::FONT_NUMBER,
                                                 .size = 48,
                                                 .bold = true,
                                                 .colour = FontDefine::FONT_COLOR_WHITE,
                                                 .align = TextAlign::CENTRE})
            .set(&TextField::setAllowed, [](char32_t c) { return c >= '0' && c <= '9'; })
            .set(&TextField::setMaxLength, MOST_DIGITS)
            .set(&TextField::setText, "1"),
        part<C2DButton>(Btn_add).as(NAMED(btnAdd)).scaled(ENLARGED),
        part<C2DButton>(Btn_2_5, GameText::COUNT_MAX).as(NAMED(btnMax)),
    });
    // No check is needed here: at 1 stepTo stays at 1, and no CHANGE is sent.
    keep(btnReduce->on(EventType::TAP, [this] { stepTo(m_count - 1); }));
    keep(btnAdd->on(EventType::TAP, [this] { stepTo(m_count + 1); }));
    keep(btnMax->on(EventType::TAP, [this] { stepTo(m_largest); }));
    keep(txtCount->on(EventType::CHANGE, [this](Event& event) {
        event.stop();  // ours follows
        readField();
    }));
    // readField leaves an emptied field alone, so a number is written back when the player leaves
    // it.
    keep(txtCount->on(EventType::FOCUS_OUT, [this] { choose(count()); }));
}

// Neither checks the limits nor reports CHANGE.
void CountStepper::setCount(i64 count) {
    m_count = count;
    txtCount->setText(std::to_string(count));
}

void CountStepper::stepTo(i64 count) {
    // std::clamp needs its bounds in order. The inner max sees to that when m_largest is 0: the
    // result is then 1.
    choose(std::clamp<i64>(count, 1, std::max<i64>(1, m_largest)));
}

void CountStepper::readField() {
    const std::string& text = txtCount->text();
    if (text.empty()) return;  // the player is about to type another one
    // With a largest of 20, typing 0 gives 1, 5 stays and 50 becomes 20. With a largest of 0, the
    // result is 0.
    i64 typed = 0;
    std::from_chars(text.data(), text.data() + text.size(), typed);
    // Where there can't be any, nobody gets one by typing.
    choose(std::min(std::max<i64>(typed, 1), m_largest));
}

void CountStepper::choose(i64 count) {
    // Compared before setCount overwrites m_count. The text is written even if the count is the
    // same: 50 typed over 20, with 20 the largest, must turn back into 20.
    const bool isOther = count != m_count;
    setCount(count);
    if (isOther) dispatch(EventType::CHANGE);
}

void CountStepper::arrange() {
    // Centres by the scaled height, but hands `place` the unscaled size, as the scale is applied
    // on top.
    const auto inMiddle = [this](Node& button, double x) {
        const double high = button.height() * button.scaleY();
        place(button, {x, (height() - high) / 2, button.width(), button.height()});
    };
    Node::arrange();
    const double step = btnAdd->width() * ENLARGED;
    // Works from the right. With a width of 540 and the looks' own sizes: max begins at 454, plus
    // ends at 430 and begins at 344.44, and the field runs from 99.56 to 330.44.
    double end = width();
    // When the button for the largest is absent, its room and gap go to the field.
    if (btnMax->isPresent()) {
        end -= btnMax->width();
        inMiddle(*btnMax, end);
        end -= GAP_BEFORE_MAX;
    }
    inMiddle(*btnReduce, 0);
    inMiddle(*btnAdd, end - step);
    const double begin = step + GAP;
    place(*txtCount, {begin, 2, end - step - GAP - begin, height() - 4});
}

}  // namespace kv
