#pragma once

#include "platform/display/ProgressArc.h"
#include "theme/Labels.h"
#include "theme/Pictures.h"

namespace kv {

/// Something waits here. It sits on the upper right corner of what it lies in, and begins hidden:
///
///     part<C2DButton>(Btn_2_5).with({part<RedDot>().as(NAMED(dotMail))})
class RedDot : public Node {
public:
    RedDot();
    /// How many wait: none hides it, one needs no number.
    void setCount(int count);
    void setShown(bool shown) { setCount(shown ? 1 : 0); }

private:
    std::shared_ptr<NumLabel> m_number;
};

/// A ring that fills like a clock: chests that open by themselves, rounds that end.
class StatusRing : public Node {
public:
    StatusRing();
    /// From 0 to 1.
    void setValue(double value) { m_fill->setValue(value); }

private:
    std::shared_ptr<ProgressArc> m_fill;
};

/// The ground of a card, with a rim in the colour of its quality:
///
///     part<QualityCard>().set(&QualityCard::setColour, ItemTool::getQualityColor(3)).filling()
class QualityCard : public Node {
public:
    QualityCard();
    void setColour(Colour colour) { m_rim->setTint(colour); }

private:
    std::shared_ptr<Picture> m_rim;
};

}  // namespace kv
