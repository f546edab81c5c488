/*
 * Works out what equipment gives and whether it can be had. Crafting is a recursive search through
 * the recipes, checked against the items the player holds. Enhancement and power come from
 * formulas run by `ExpressionTool`, while the item and equipment tables supply quality and base
 * power; `getPowerOf` sums the power over a set of pieces. The rest names attributes, lists
 * bonuses and finds the best piece for a part.
 */
#include "player/EquipTool.h"

#include <fmt/format.h>
#include <map>

#include "core/CLog.h"
#include "core/ExpressionTool.h"
#include "core/GameText.h"
#include "platform/base/Whole.h"
#include "player/ItemTool.h"
#include "player/tables/EquipTables.h"
#include "player/tables/ItemTables.h"
#include "protocol/EconomyCodes.h"
#include "protocol/ProgressCodes.h"

namespace kv {
namespace {

/// Formulas that name their results "VAL0", "VAL1" and so on.
constexpr u32 ENHANCE_BY_LEVEL = 1000, POWER_BY_QUALITY = 1001;

f64 valueFor(u32 formulaId, i32 number) {
    return ExpressionTool::getResult(formulaId, fmt::format("VAL{}", number));
}

/// `known` holds what can be made, and as false what the search is looking at: an item that would need itself
/// can't be made.
bool canMake(u32 itemId, std::map<u32, bool>& known) {
    // The false goes in before the inputs are looked at, so a loop ends: if A needs B and B needs
    // A, the second visit to A finds false. One failure fails every caller up the chain and ends
    // the search, so a false left behind can't mislead a later branch. `place` stays valid through
    // the recursion, as inserting into a map leaves its iterators alone.
    const auto [place, isNew] = known.try_emplace(itemId, false);
    if (!isNew) return place->second;
    const ConvertTemplet* recipe = ConvertData::getTempletByResultItem(itemId);
    if (!recipe) return false;
    for (const auto& [input, count] : recipe->inputs())
        if (i64{ItemTool::getItemNum(input)} < count && !canMake(input, known)) return false;
    return place->second = true;
}

}  // namespace

bool EquipTool::hasItemToEquip(u32 itemId) {
    return ItemTool::getItemNum(itemId) > 0;
}

bool EquipTool::hasEquipToConvert(u32 itemId) {
    // Made anew for each call, as the answers hold only for the items held right now.
    std::map<u32, bool> known;
    return canMake(itemId, known);
}

std::vector<AttributeBonus> EquipTool::getBonuses(const EquipTemplet& equip) {
    struct Column {
        i32 EquipTemplet::*value;
        const std::string* name;
    };
    using T = EquipTemplet;
    static const Column COLUMNS[] = {
        {&T::iHp, &GameText::UI_TEXT_28},      {&T::iAttack, &GameText::UI_TEXT_29},
        {&T::iEgAtk, &GameText::UI_TEXT_30},   {&T::iArmor, &GameText::UI_TEXT_35},
        {&T::iEgArmor, &GameText::UI_TEXT_36}, {&T::iCp, &GameText::UI_TEXT_31},
        {&T::iCe, &GameText::UI_TEXT_32},      {&T::iCpd, &GameText::UI_TEXT_33},
        {&T::iCed, &GameText::UI_TEXT_34},     {&T::iCentesis, &GameText::UI_TEXT_37},
        {&T::iEgCtsis, &GameText::UI_TEXT_38}, {&T::iFireRate, &GameText::UI_TEXT_40},
        {&T::iSpeed, &GameText::UI_TEXT_39},   {&T::iRegSp1, &GameText::UI_TEXT_42},
        {&T::iRegSp2, &GameText::UI_TEXT_41},  {&T::iKillSp1, &GameText::UI_TEXT_44},
        {&T::iKillSp2, &GameText::UI_TEXT_45}, {&T::iHarmSp1, &GameText::UI_TEXT_46},
        {&T::iHarmSp2, &GameText::UI_TEXT_47},
    };
    std::vector<AttributeBonus> bonuses;
    // Zero and negative values are left out; the others keep the order of COLUMNS.
    for (const Column& column : COLUMNS)
        if (const i32 value = equip.*column.value; value > 0) bonuses.push_back({*column.name, value});
    return bonuses;
}

ItemPtr EquipTool::getMaxQualityCharEquipInPackage(i32 part) {
    ItemPtr best;
    i32 quality = 0;
    for (const ItemPtr& item : ItemTool::getItemListWithoutNull(CONTAINER_TYPE::CT_EQUIP)) {
        const ItemTemplet* row = ItemTempletData::getTemplet(item->m_templateId);
        if (!row || row->nType != ITEM_TYPE::ITEM_T_CHAR_EQUIP || row->iReuseA != part) continue;
        // The first fitting piece is taken whatever its quality; after that only a strictly higher
        // one replaces it. Qualities 2, 4, 4 give the second piece.
        if (best && row->iQuality <= quality) continue;
        best = item;
        quality = row->iQuality;
    }
    return best;
}

f64 EquipTool::getEnhanceParam(i32 level) {
    return valueFor(ENHANCE_BY_LEVEL, level);
}

f64 EquipTool::getCharEquipEnhanceValue(i32 level, i32 baseValue) {
    // The formula's result is a percentage of the base: 150 on a base of 40 gives 60. The sum is
    // done in f64, so the division keeps its fraction.
    return getEnhanceParam(level) * baseValue / 100;
}

u32 EquipTool::getCharEquipPower(u32 itemId, u32 level) {
    const ItemTemplet* item = ItemTempletData::getTemplet(itemId);
    const CharEquipTemplet* equip = CharEquipData::getTemplet(itemId);
    if (!item || !equip) return 0;
    // The quality's value is made whole before the level's factor is applied, and the product
    // again after it, so moving a conversion can change the power. With base 100, quality value 30
    // and factor 2 the result is 160.
    const u32 forQuality = whole<u32>(valueFor(POWER_BY_QUALITY, item->iQuality));
    return equip->nPower + whole<u32>(getEnhanceParam(static_cast<i32>(level)) * forQuality);
}

u32 EquipTool::getPowerOf(const ItemList& pieces) {
    u32 sum = 0;
    for (const ItemPtr& piece : pieces)
        if (piece) sum += getCharEquipPower(piece->m_templateId, u32(piece->m_upLevel));
    return sum;
}

std::string EquipTool::getAttrDesc(u32 attribute) {
    static const std::string* const NAMES[] = {
        nullptr,                // EAT_NONE
        &GameText::UI_TEXT_28,  // EAT_HP_VAL, and the others in their order
        &GameText::UI_TEXT_35,
        &GameText::UI_TEXT_36,
        &GameText::UI_TEXT_29,
        &GameText::UI_TEXT_30,
        &GameText::UI_TEXT_37,
        &GameText::UI_TEXT_38,
        &GameText::UI_TEXT_31,
        &GameText::UI_TEXT_32,
        &GameText::UI_TEXT_130,
        &GameText::UI_TEXT_131,
        &GameText::UI_TEXT_42,
        &GameText::UI_TEXT_41,
        &GameText::UI_TEXT_28,  // EAT_HP_PER, the first percentage
        &GameText::UI_TEXT_116,
        &GameText::UI_TEXT_118,
        &GameText::UI_TEXT_119,
        &GameText::UI_TEXT_120,
    };
    // A new attribute needs its name above, or this no longer compiles. Only the number of entries
    // is checked; their order has to follow EQUIP_ATTR_TYPE by hand.
    static_assert(std::size(NAMES) == EQUIP_ATTR_TYPE::EAT_MAX);
    // The entry for EAT_NONE is null, so it must return before the lookup below dereferences it.
    if (attribute == EQUIP_ATTR_TYPE::EAT_NONE) return {};
    if (attribute < std::size(NAMES)) return *NAMES[attribute];
    CLog::log(fmt::format("未处理的装备属性描述：{}", attribute), "EquipTool");
    return {};
}

}  // namespace kv
