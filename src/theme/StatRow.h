#pragma once

#include "platform/display/List.h"
#include "theme/Labels.h"
#include "theme/Pictures.h"

namespace kv {

/// An attribute of a tank or a commander. What has no value, gain or next one leaves it empty; the gain
/// stands last.
struct Stat {
    std::string name, value;
    std::string gain;  // "+12"
    std::string next;  // what the value becomes
};

/// Shows an attribute: its name, its value, and in green what it gains or becomes. In a list every second row
/// is darker:
///
///     lstProperty->setRow<StatRow>(586.0);
///     lstProperty->setItems<Stat>({{.name = "生命", .value = "3395", .gain = "+120"}});
///
/// It also stands alone: part<StatRow>(920.0, 74.0).set(&StatRow::show, Stat{...})
class StatRow : public RowOf<Stat> {
public:
    explicit StatRow(double width, double height = 57);
    void show(const Stat& stat) override;

    std::shared_ptr<TextLabel> lblName;
    std::shared_ptr<NumLabel> lblValue, lblGain, lblNext;

private:
    double m_column;  // what gains and next values take up
    std::shared_ptr<Box> m_shade;
    std::shared_ptr<C2DImage> m_arrow;
};

}  // namespace kv
