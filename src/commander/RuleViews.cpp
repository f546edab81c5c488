/*
 * Supplies the content of two rules windows, one on the commander's equipment and one on tech;
 * RulesView does the rest.
 */
#include "commander/RuleViews.h"

#include "core/GameText.h"

namespace kv {

// Passes a title, a picture and then pairs of heading and text; a further rule is one more pair.
CharEquipRuleView::CharEquipRuleView()
    : RulesView(GameText::EQUIP_RULE_TITLE, "oak.png",
                {{GameText::COMMANDER_UPGRADE, GameText::EQUIP_RULE_UPGRADE},
                 {GameText::COMMANDER_ENHANCE, GameText::EQUIP_RULE_ENHANCE},
                 {GameText::EQUIP_RULE_BLESS_TITLE, GameText::EQUIP_RULE_BLESS}}) {}

TechRuleView::TechRuleView()
    : RulesView(GameText::TECH_RULE_TITLE, "screw.png",
                {{GameText::TECH_RULE_PRODUCE_TITLE, GameText::TECH_RULE_PRODUCE},
                 {GameText::TECH_RULE_GIVE_TITLE, GameText::TECH_RULE_GIVE},
                 {GameText::TECH_RULE_RESEARCH_TITLE, GameText::TECH_RULE_RESEARCH}}) {}

}  // namespace kv
