/*
 * Turns a player's account, or a bare number for a computer, into a BattleMember, and a member
 * into the CHAR_BRIEF that describes him. For a player, the worn equipment and the research levels
 * are summed into Gains, and his tanks are picked by their flags. Computers get a copy of another
 * tank with a different model, and everything else about them follows from their number. That
 * number is kept in the account id, so that briefOf can work it out again.
 */
#include <fmt/format.h>

#include "core/Language.h"
#include "player/EquipTool.h"
#include "player/tables/EquipTables.h"
#include "player/tables/TankTables.h"
#include "player/tables/WorshipTempletData.h"
#include "practice/answers/Commander.h"
#include "practice/battle/BattleHall.h"
#include "protocol/EconomyCodes.h"
#include "protocol/ProgressCodes.h"
#include "protocol/TankCodes.h"

namespace kv {

namespace {

// A tank model and the face that goes with it. Both computerMember and briefOf index DRIVERS by
// number modulo its length, so tank and avatar match only while the two use the same number.
struct Driver {
    u32 tankId, avatarId;
};
constexpr Driver DRIVERS[] = {{100010, 57001}, {100001, 57002}, {100003, 57001},
                              {100004, 57001}, {100005, 57002}, {100006, 57001}};
// Account ids of computers count up from here. briefOf subtracts it again to find the driver, so a
// member marked as a computer must not have a lower id.
constexpr u32 FIRST_COMPUTER_ID = 9001;

constexpr const char* KINDS[] = {"老", "小", "飞", "铁", "黑", "大", "红", "金", "白", "冷"};
constexpr const char* THINGS[] = {"松果", "扳手", "铁匠", "沙丘", "炮仗", "地瓜", "狐狸", "刺猬", "锤子"};

/// A name of two words. Since the two lists differ in length, it takes 90 numbers until one comes again.
std::string nameOf(u32 number) {
    return fmt::format(fmt::runtime(_("{0}{1}")), _(KINDS[number % std::size(KINDS)]),
                       _(THINGS[number % std::size(THINGS)]));
}

using Gains = CommanderGains;
using GainOf = Gains::Gain Gains::*;

// Adds what one worn piece gives to the sums in `gains`. A piece without a row in the table gives
// nothing, and attribute types that RAISED doesn't list are passed over.
void addEquipment(Gains& gains, const ITEM_INSTANCE& piece) {
    using namespace EQUIP_ATTR_TYPE;
    // One attribute may raise two gains: EAT_ARMOR_PER counts for both armour and energyArmour,
    // while EAT_ARMOR_VAL raises armour alone.
    static const std::map<u32, std::vector<GainOf>> RAISED = {
        {EAT_HP_VAL, {&Gains::hp}},
        {EAT_ARMOR_VAL, {&Gains::armour}},
        {EAT_EGARMOR_VAL, {&Gains::energyArmour}},
        {EAT_ATTACK_VAL, {&Gains::attack}},
        {EAT_EGATK_VAL, {&Gains::energyAttack}},
        {EAT_CTSIS_VAL, {&Gains::piercing}},
        {EAT_EGCTSIS_VAL, {&Gains::energyPiercing}},
        {EAT_HP_PER, {&Gains::hp}},
        {EAT_ARMOR_PER, {&Gains::armour, &Gains::energyArmour}},
        {EAT_ATTACK_PER, {&Gains::attack, &Gains::energyAttack}},
        {EAT_CTSIS_PER, {&Gains::piercing, &Gains::energyPiercing}},
    };
    const CharEquipTemplet* row = CharEquipData::getTemplet(piece.m_templateId);
    if (!row) return;
    const auto add = [&gains](u32 type, f64 value) {
        // Types below EAT_HP_PER go into the flat amount, the others into the percentage. A new
        // type must therefore be numbered on the right side of EAT_HP_PER, besides being listed in
        // RAISED.
        if (const auto raised = RAISED.find(type); raised != RAISED.end())
            for (const GainOf gain : raised->second)
                (type < EAT_HP_PER ? (gains.*gain).amount : (gains.*gain).percent) += value;
    };
    for (const auto& [type, value] : row->baseAttributes())
        add(type, value);
    // The strengthened attribute comes on top of the base ones and depends on the piece's own
    // level.
    add(row->nStthAttr, EquipTool::getCharEquipEnhanceValue(piece.m_upLevel, i32(row->nStthVal)));
}

Gains gainsOf(const Commander& commander) {
    Gains gains;
    for (const ITEM_INSTANCE& piece : commander.worn())
        addEquipment(gains, piece);
    // The order matters: entry i belongs to RESEARCH_LEVELS[i] and to kind i + 1 in the worship
    // table. Moving one alone would credit a level to the wrong gain.
    constexpr GainOf BY_RESEARCH[] = {&Gains::hp,           &Gains::attack,   &Gains::armour,
                                      &Gains::energyArmour, &Gains::piercing, &Gains::energyPiercing};
    // A level without a row adds nothing. Row values are hundredths of a percent, so 250 raises
    // the gain by 2.5.
    for (u32 i = 0; i < std::size(BY_RESEARCH); ++i)
        if (const auto* row =
                WorshipTempletData::getTemplet(i + 1, commander.research.*Commander::RESEARCH_LEVELS[i]))
            (gains.*BY_RESEARCH[i]).percent += row->nAttrVal / 100.0;
    return gains;
}

}  // namespace

BattleMember memberOf(PracticePlayer& player, i32 camp) {
    const Commander& commander = player.part<Commander>();
    return {.accountId = player.accountId,
            .name = commander.character.name,
            .camp = camp,
            .gains = gainsOf(commander)};
}

// The tank that carries the `role` flag leads. If none does, the commander's first tank steps in,
// so the list stays empty only for somebody who has no tanks or whose assistants weren't asked
// for.
BattleMember memberOf(PracticePlayer& player, u32 role, i32 camp, bool withAssistants) {
    const Commander& commander = player.part<Commander>();
    BattleMember member = memberOf(player, camp);
    const auto take = [&](u32 flag) {
        for (const TankInstance& tank : commander.tanks)
            if (tank.m_extFlag & flag) member.tanks.push_back(tank);
    };
    take(role);
    if (member.tanks.empty() && !commander.tanks.empty()) member.tanks.push_back(commander.tanks.front());
    // Cut to one before the assistants are added, or they would be cut off too. Two tanks flagged
    // for the role and two assistants make three tanks in all.
    if (member.tanks.size() > 1) member.tanks.resize(1);
    if (withAssistants) take(TANK_EXT_FLAG_BIT::TEF_ASSISTANT);
    return member;
}

// The copy keeps the level, star and grade of `equal`, which makes the computer a match for it.
// Number 7 gets driver 7 % 6 = 1, thus tank 100001, account 9008 and, in briefOf, avatar 57002.
BattleMember computerMember(u32 number, i32 camp, const TankInstance& equal) {
    TankInstance tank = equal;
    tank.m_tankUuid = fmt::format("computer-{}", number);
    tank.m_tpltId = DRIVERS[number % std::size(DRIVERS)].tankId;
    // Without a look of its own, the tank is shown by briefOf in the one that its star row names.
    tank.m_externalId = 0;
    return {.accountId = FIRST_COMPUTER_ID + number,
            .name = nameOf(number),
            .camp = camp,
            .tanks = {tank},
            .isComputer = true};
}

// Filled in layers, the later ones writing over the earlier: first the leading tank, then a
// computer's avatar, then the character of a player whom the server finds. A member without tanks
// keeps the defaults in otherData.
CHAR_BRIEF briefOf(const PracticeServer& server, const BattleMember& member) {
    CHAR_BRIEF brief{.charData = {.nAcctId = member.accountId, .szName = member.name},
                     .bCamp = static_cast<u8>(member.camp)};
    if (!member.tanks.empty()) {
        const TankInstance& tank = member.tanks.front();
        const auto* star = TankStarData::getTemplet(tank.m_tpltId, u32{tank.m_star});
        // The field is a single byte. Without the limit, level 300 would wrap round to 44.
        brief.charData.bLevel = static_cast<u8>(std::min(tank.m_level, 255U));
        brief.otherData = {.tankId = tank.m_tpltId,
                           .tankLevel = tank.m_level,
                           .tankStar = tank.m_star,
                           .tankGrade = tank.m_grade,
                           .tankExternal = tank.m_externalId ? tank.m_externalId
                                           : star            ? star->nExternal
                                                             : 0,
                           .nElo = tank.m_elo,
                           .nPower = tank.m_power};
    }
    if (member.isComputer)
        brief.charData.nAvatar =
            DRIVERS[(member.accountId - FIRST_COMPUTER_ID) % std::size(DRIVERS)].avatarId;
    if (PracticePlayer* player = server.findPlayer(member.accountId)) {
        const CHAR_BASIC& character = player->part<Commander>().character;
        brief.charData.szCharUuid = character.charUuid;
        brief.charData.bLevel = static_cast<u8>(std::min(character.level, 255U));
        brief.charData.bSex = static_cast<u8>(character.sexes);
        brief.charData.nAvatar = character.avatarId;
    }
    return brief;
}

}  // namespace kv
