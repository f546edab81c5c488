/*
 * Turns a tank into rows of name and value, and a piece of equipment into lines of gains. SHOWN
 * says for each attribute which columns feed it; of() fetches the table rows for the tank's id,
 * star and grade, adds up the equipment and runs through that list once, so another attribute of
 * the same make needs just another entry. Nothing is stored between calls.
 */
#include "garage/TankAttributes.h"

#include <fmt/format.h>

#include "core/GameText.h"
#include "player/EquipTool.h"
#include "player/TankInstanceTool.h"
#include "player/tables/TankTables.h"

namespace kv {

namespace {

/// An attribute, and where the tables keep the parts that it is made of.
struct Attribute {
    // A pointer, so the text is read when a row is made, not when SHOWN is initialised.
    const std::string* name;
    i32 EquipTemplet::*equip;
    // A function instead of a member pointer, so that grade columns of different number types fit
    // one signature.
    f64 (*grade)(const TankStrengthenTemplet&);
    bool isAlwaysShown;
    // Null where neither level growth nor, below, the star has a column; of() then puts in 0.
    f64 TankUpTemplet::*growth = nullptr;
    i32 TankStarTemplet::*star = nullptr;
};

template <auto MEMBER>
f64 grade(const TankStrengthenTemplet& row) {
    return f64(row.*MEMBER);
}

constexpr bool ALWAYS = true, ABOVE_0 = false;
using Grade = TankStrengthenTemplet;
using Up = TankUpTemplet;
using Star = TankStarTemplet;
using Equip = EquipTemplet;

// The rows come out in this order.
const Attribute SHOWN[] = {
    {&GameText::UI_TEXT_28, &Equip::iHp, grade<&Grade::iHp>, ALWAYS, &Up::iHp, &Star::iHp},
    {&GameText::UI_TEXT_29, &Equip::iAttack, grade<&Grade::iAttack>, ALWAYS, &Up::iAttack, &Star::iAttack},
    {&GameText::UI_TEXT_30, &Equip::iEgAtk, grade<&Grade::iEgAtk>, ALWAYS, &Up::iEgAtk, &Star::iEgAtk},
    {&GameText::UI_TEXT_35, &Equip::iArmor, grade<&Grade::iArmor>, ALWAYS, &Up::iArmor, &Star::iArmor},
    {&GameText::UI_TEXT_36, &Equip::iEgArmor, grade<&Grade::iEgArmor>, ALWAYS, &Up::iEgArmor,
     &Star::iEgArmor},
    {&GameText::UI_TEXT_37, &Equip::iCentesis, grade<&Grade::iCentesis>, ABOVE_0, &Up::iCentesis,
     &Star::iCentesis},
    {&GameText::UI_TEXT_38, &Equip::iEgCtsis, grade<&Grade::iEgCtsis>, ABOVE_0, &Up::iEgCtsis,
     &Star::iEgCtsis},
    {&GameText::UI_TEXT_31, &Equip::iCp, grade<&Grade::iCp>, ABOVE_0},
    {&GameText::UI_TEXT_32, &Equip::iCe, grade<&Grade::iCe>, ABOVE_0},
    {&GameText::UI_TEXT_33, &Equip::iCpd, grade<&Grade::iCpd>, ABOVE_0},
    {&GameText::UI_TEXT_34, &Equip::iCed, grade<&Grade::iCed>, ABOVE_0},
    {&GameText::UI_TEXT_39, &Equip::iSpeed, grade<&Grade::iSpeed>, ALWAYS},
    {&GameText::UI_TEXT_40, &Equip::iFireRate, grade<&Grade::iFireRate>, ALWAYS},
    {&GameText::UI_TEXT_41, &Equip::iRegSp2, grade<&Grade::iRegSp2>, ABOVE_0},
    {&GameText::UI_TEXT_42, &Equip::iRegSp1, grade<&Grade::iRegSp1>, ABOVE_0},
};

}  // namespace

std::vector<Stat> TankAttributes::of(const TankInstance& tank) {
    const TankUpTemplet* up = TankUpData::getTemplet(tank.m_tpltId);
    const TankStarTemplet* star = TankStarData::getTemplet(tank.m_tpltId, tank.m_star);
    const TankStrengthenTemplet* strength = TankStrengthData::getTemplet(tank.m_tpltId, tank.m_grade);
    // One missing table row makes the whole result empty, instead of values that lack a part.
    if (!up || !star || !strength) return {};
    const auto worn = TankInstanceTool::getEffectEquipTempletList(tank);
    std::vector<Stat> rows;
    for (const Attribute& attribute : SHOWN) {
        i32 equipSum = 0;
        for (const EquipTemplet* equip : worn)
            equipSum += equip->*attribute.equip;
        const i32 value = TankInstanceTool::getPropertyValue(
            attribute.growth ? up->*attribute.growth : 0, attribute.star ? star->*attribute.star : 0,
            whole<i32>(attribute.grade(*strength)), equipSum, tank.m_level);
        // A final iCp value of 0 gives no row, an iSpeed value of 0 gives a row with "0".
        if (attribute.isAlwaysShown || value > 0) rows.push_back({*attribute.name, fmt::to_string(value)});
    }
    return rows;
}

std::deque<std::string> TankAttributes::gainsOf(const EquipTemplet& equip) {
    std::deque<std::string> gains;
    // The deque can go to FlyingTexts::show() as it is.
    for (const auto& [name, value] : EquipTool::getBonuses(equip))
        gains.push_back(fmt::format("{}+{}", name, value));
    return gains;
}

}  // namespace kv
