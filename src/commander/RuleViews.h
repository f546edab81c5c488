#pragma once

#include "shell/widgets/RulesView.h"

namespace kv {

/// How the commander's equipment gets better.
class CharEquipRuleView : public RulesView {
public:
    CharEquipRuleView();
};

/// What drawings and points are for.
class TechRuleView : public RulesView {
public:
    TechRuleView();
};

}  // namespace kv
