/*
 * Carries out the chains of effects that skills and items name, and passes the work on to the
 * functions for harm, repair, buffs and laid items. A skill's description can point to a formula,
 * whose result takes the place of the table's value for the first effect alone. Skill effects that
 * need a target or a caster are skipped when it is missing. Items report whether anything was
 * gained, which decides whether they are used up.
 */
#include "practice/battle/SkillEffects.h"

#include <charconv>

#include "core/ExpressionTool.h"
#include "practice/battle/Buffs.h"
#include "practice/battle/Supplies.h"
#include "protocol/BattleMessages.h"

namespace kv::field {
namespace {

using namespace PROPS_EFFECT_TYPE;

/// The number that the skill's description promises at this level: what the player reads is what happens.
std::optional<i32> promisedValue(const SkillTemplet& skill, i32 level) {
    constexpr std::string_view MARK = "#MA_";
    const auto begin = skill.szDesc.find(MARK);
    if (begin == std::string::npos) return std::nullopt;
    u32 formula = 0;
    const char* number = skill.szDesc.data() + begin + MARK.size();
    // For "#MA_12" the formula is 12: reading stops at the first character that is no digit.
    // Without digits it stays 0.
    std::from_chars(number, skill.szDesc.data() + skill.szDesc.size(), formula);
    const f64 value = ExpressionTool::getResult(formula, "VAL1", {{ExpressionDefine::SKILL_LEVEL, level}});
    // Outside of these limits there is no promise and the table's value counts; they also keep the
    // cast in range. Fractions are cut off: 12.9 gives 12.
    return value > 0 && value < 1e6 ? std::optional(static_cast<i32>(value)) : std::nullopt;
}

void giveBuff(World& world, Vehicle& vehicle, u32 buffId, std::optional<i32> promised) {
    const BuffTemplet* row = BuffTempletData::getTemplet(buffId);
    if (!row) return;
    // For stealth the promise is a time in seconds, so 5 becomes 5000 milliseconds. For other
    // buffs it is the value.
    if (row->nEffectType == BUFF_TYPE::BUT_STEALTH)
        return addBuff(world, vehicle, buffId, {},
                       promised ? std::optional<i64>(i64{*promised} * 1000) : std::nullopt);
    addBuff(world, vehicle, buffId, promised);
}

void addLife(World& world, Vehicle& vehicle, i32 lives) {
    // Less than 0 means lives without end; adding 1 to -1 would turn that into a count of 0.
    if (vehicle.lives < 0) return;
    vehicle.lives += lives;
    world.herald.tellAll(UpdateTankAttr{
        .m_tankId = vehicle.id, .m_updateType = TANK_ATTR_TYPE::ATTR_LIFE, .m_iUpdateVal = vehicle.lives});
}

/// Calls for each effect of a chain. A chain that runs in a circle ends.
void eachEffect(u32 first, auto&& call) {
    // A row that names itself is carried out 20 times. An id without a row ends the chain earlier.
    constexpr int LONGEST = 20;
    const SkillEffectTemplet* effect = SkillEffectData::getTemplet(first);
    for (int i = 0; effect && i < LONGEST; ++i, effect = SkillEffectData::getTemplet(effect->nNextId))
        call(*effect);
}

}  // namespace

void applySkill(World& world, const Attack& attack, Thing* target, CPoint place) {
    // Null for structures too, so a buff on the target reaches vehicles only, while harm and
    // repair reach either kind.
    auto* vehicle = dynamic_cast<Vehicle*>(target);
    auto* caster = world.findVehicle(attack.attacker);
    std::optional<i32> promised = promisedValue(*attack.skill, attack.level);
    eachEffect(static_cast<u32>(attack.skill->fEffect), [&](const SkillEffectTemplet& effect) {
        const std::optional<i32> special = std::exchange(promised, std::nullopt);  // meant for the first one
        const i32 value = special.value_or(static_cast<i32>(effect.fEffectVal));
        // For buffs and laid items the table's number is the id of a row. It is read apart from
        // `value`, where a promise may have replaced it.
        const u32 row = static_cast<u32>(effect.fEffectVal);
        switch (effect.iEffect) {
            case PET_ADD_HARM:
                if (target) hurt(world, *target, attack, value);
                break;
            case PET_FIXED_HARM:
                if (target) wound(world, *target, attack, value);
                break;
            case PET_ADD_HP:
                if (target) repair(world, *target, value, attack.attacker, attack.skill->nId);
                break;
            case PET_BUFF:
                if (vehicle) giveBuff(world, *vehicle, row, special);
                break;
            case PET_SELF_BUFF:
                if (caster) giveBuff(world, *caster, row, special);
                break;
            case PET_SELF_ADD_HP:
                if (caster) repair(world, *caster, value, attack.attacker, attack.skill->nId);
                break;
            case PET_ADD_PROPS: layItem(world, row, place, attack.camp, attack.attacker, 0, special); break;
            default: break;
        }
    });
}

bool applyItem(World& world, const Item& item, Vehicle& finder) {
    bool isOfUse = false;
    eachEffect(item.row->nEffectId, [&](const SkillEffectTemplet& effect) {
        const i32 value = static_cast<i32>(effect.fEffectVal);
        switch (effect.iEffect) {
            case PET_GAIN_HP:
                // With a table value of 300 and at most 2000 hp, the finder gets 600. The product
                // is made in 64 bits, as it may not fit into 32.
                if (finder.hp == finder.values.hp) break;
                // A number of points would be little for strong tanks: thousandths of what they have.
                repair(world, finder, std::max(1, static_cast<i32>(i64{finder.values.hp} * value / 1000)),
                       item.id);
                isOfUse = true;
                break;
            case PET_GAIN_BUFF:
                addBuff(world, finder, static_cast<u32>(value));
                isOfUse = true;
                break;
            case PET_TANK_LIFE:
                addLife(world, finder, value);
                isOfUse = finder.lives >= 0;
                break;
            case PET_BLOWUP:
                blowUp(world, item, item.strength.value_or(value));
                isOfUse = true;
                break;
            default: break;
        }
    });
    return isOfUse;
}

}  // namespace kv::field
