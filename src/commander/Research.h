/*
 * Ties each researchable attribute to its level field, name and icon, so that the cards can be
 * built and refreshed by one loop.
 */
#pragma once

#include <array>
#include <string>

#include "core/GameText.h"
#include "core/ResPath.h"
#include "protocol/ProgressCodes.h"
#include "protocol/WorshipMessages.h"

namespace kv {

/// The six attributes that can be researched.
struct Research {
    u32 type;  // WORSHIP_ATTR_TYPE
    // Which field of the player's WorshipData holds this attribute's level.
    u32 WorshipData::*level;
    const std::string* name;
    ResFile icon;
};

inline const std::array<Research, 6>& allResearch() {
    using namespace WORSHIP_ATTR_TYPE;
    using D = WorshipData;
    // The order here is the order of the cards, three to a row. Being static, the entries can be
    // held by reference.
    static const std::array<Research, 6> ALL{{
        {WAT_HP, &D::nHpLv, &GameText::UI_TEXT_28, ResPath::IMG_RESEARCH_HP_ICON},
        {WAT_ATTACK, &D::nAttackLv, &GameText::UI_TEXT_118, ResPath::IMG_RESEARCH_ATK_ICON},
        {WAT_ARMOR, &D::nArmorLv, &GameText::UI_TEXT_35, ResPath::IMG_RESEARCH_ARMOR_ICON},
        {WAT_EARMOR, &D::nEArmorLv, &GameText::UI_TEXT_36, ResPath::IMG_RESEARCH_E_ARMOR_ICON},
        {WAT_CTSIS, &D::nCtsisLv, &GameText::UI_TEXT_37, ResPath::IMG_RESEARCH_CTS_ICON},
        {WAT_ECTSIS, &D::nECtsisLv, &GameText::UI_TEXT_38, ResPath::IMG_RESEARCH_E_CTS_ICON},
    }};
    return ALL;
}

}  // namespace kv
