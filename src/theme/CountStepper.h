#pragma once

#include "platform/display/Layout.h"
#include "theme/C2DButton.h"
#include "theme/Fields.h"

namespace kv {

/// How many: minus, a number that can also be typed, plus, and the most that there can be. CHANGE tells that
/// the player has chosen another number.
///
///     part<CountStepper>().as(NAMED(stpCount)).at(90, 384).sized(540, 84)
///
/// The number takes what room the buttons leave. Without the largest one: `btnMax->setPresent(false)`. For a
/// number that can't be typed: `txtCount->setEditable(false)`.
class CountStepper : public Layout {
public:
    CountStepper();

    /// Never less than 1, unless code has set it so. An empty field stands for 1.
    i64 count() const { return txtCount->text().empty() ? 1 : m_count; }
    void setCount(i64 count);
    /// The buttons and the keys stop there. What is shown already stays.
    void setLargest(i64 largest) { m_largest = largest; }

    std::shared_ptr<C2DButton> btnReduce, btnAdd, btnMax;
    std::shared_ptr<InputField> txtCount;

protected:
    void arrange() override;

private:
    void stepTo(i64 count);
    void readField();
    void choose(i64 count);

    i64 m_count = 1, m_largest = 999;
};

}  // namespace kv
