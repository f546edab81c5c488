#pragma once

#include "core/CModalWindow.h"
#include "core/LifeCycle.h"
#include "theme/C2DButton.h"
#include "theme/ReadingText.h"

namespace kv {

/// A window with rules: somebody explains them, with a golden heading for each.
///
///     TechRuleView::TechRuleView() : RulesView(GameText::TECH_RULE_TITLE, "screw.png", {{heading, text},
///     ...}) {}
class RulesView : public CModalWindow, public IBack {
public:
    /// The speaker is one of the persons in `ResPath::IMG_CHAR_AVATAR_PATH`.
    RulesView(const std::string& title, const std::string& speaker,
              const std::vector<ReadingText::Chapter>& rules);
    void back() override { closeSelf(); }
};

}  // namespace kv
