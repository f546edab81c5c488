/*
 * Answers the requests of the garage: stars, grades, skills, equipment, new tanks and the roles in
 * battle. Improvements reach their handler through one helper that first looks up the tank by its
 * uuid, so a handler never sees an unknown one. Each handler tests the request, pays through
 * Quartermaster where there is a price, changes the tank and then tells the client. Requests that
 * fail a test mostly end without an answer. Roles are bits in m_extFlag, and changing one goes
 * over all the commander's tanks.
 */
#include "player/SkillTool.h"
#include "player/TankInstanceTool.h"
#include "player/tables/StageTables.h"
#include "player/tables/TankTables.h"
#include "practice/answers/Quartermaster.h"
#include "practice/answers/Quests.h"
#include "practice/answers/StageAnswers.h"
#include "protocol/BattleCodes.h"
#include "protocol/EconomyCodes.h"
#include "protocol/TankCodes.h"

namespace kv {

namespace {

using namespace TANK_EXT_FLAG_BIT;
using namespace TANK_INST_OP_TYPE;

/// Gives a role to the tanks that are meant, and takes it from all others.
void assign(PracticePlayer& player, u32 role, auto&& isMeant) {
    for (TankInstance& tank : player.part<Commander>().tanks) {
        const u32 flags = isMeant(tank) ? tank.m_extFlag | role : tank.m_extFlag & ~role;
        // exchange() stores the new flags and returns the old ones, so the client hears only of
        // tanks whose role has changed. With a role of 4, flags of 5 become 1 for a tank that
        // isn't meant and are told; flags of 1 stay 1 and are not.
        if (std::exchange(tank.m_extFlag, flags) != flags)
            Quartermaster(player).tellTank(tank, TIOT_EXT_FLAG);
    }
}

void addStar(PracticePlayer& player, TankInstance& tank, const RequestTankUp&) {
    constexpr u8 MOST_STARS = 5;
    const auto* row = TankBaseData::getTemplet(tank.m_tpltId);
    if (!row || tank.m_star >= MOST_STARS) return;
    // Material and gold are both reckoned from the stars the tank has now, before the increment
    // below. The last possible step is from 4 to 5.
    const i32 material = i32(TankInstanceTool::getAddStarNeedItemNum(tank.m_star));
    Quartermaster stores(player);
    if (!stores.take({.coinType = COIN_TYPE::COIN_GOLDEN,
                      .amount = TankInstanceTool::getAddStarNeedGold(tank.m_star),
                      .reason = COIN_OPERATE::TANK_STTH,
                      .items = {{row->nItemId, material}}}))
        return;
    ++tank.m_star;
    stores.tellTank(tank, TIOT_UP);
}

/// The equipment is used up.
void raiseGrade(PracticePlayer& player, TankInstance& tank, const RequestTankStrengthen&) {
    constexpr i32 TIP_HIGHEST_GRADE = 23;  // of the system tips
    if (!TankInstanceTool::hasAllEquip(tank)) return;
    // TANK_GRADE_MAX is one past the highest grade, so a tank at TANK_GRADE_MAX - 1 gets the tip
    // and keeps its equipment.
    if (tank.m_grade + 1 >= TANK_GRADE_TYPE::TANK_GRADE_MAX)
        return player.tell(SystemErrorMessage{.m_ErrNo = TIP_HIGHEST_GRADE});
    ++tank.m_grade;
    // The slots must be emptied with the step, as equip() reads the pieces for a slot from the row
    // of the new grade.
    std::ranges::fill(tank.m_equipVec, 0U);
    Quartermaster(player).tellTank(tank, TIOT_STTEN);
}

void raiseSkill(PracticePlayer& player, TankInstance& tank, const RequestTankSkillUp& request) {
    constexpr i32 TankInstance::*LEVELS[] = {&TankInstance::m_skill_Lv1, &TankInstance::m_skill_Lv2,
                                             &TankInstance::m_skill_Lv3, &TankInstance::m_skill_Lv4};
    // Slots are counted from 1 in the request and from 0 in LEVELS and SkillTool: slot 4 becomes
    // index 3, and 0 or 5 is refused before it can index the array.
    if (request.m_nSlot < 1 || request.m_nSlot > std::size(LEVELS)) return;
    const i32 slot = i32(request.m_nSlot) - 1;
    i32& level = tank.*LEVELS[slot];
    CHAR_BASIC& character = player.part<Commander>().character;
    Quartermaster stores(player);
    // take() comes last in the condition because it spends the gold; a missing skill point or a
    // level that can't rise must stop the request before that. The price is for the level before
    // the increment.
    if (character.skill_points == 0 || !SkillTool::canSkillUpgrade(u32(level), slot, tank.m_level) ||
        !stores.take({.coinType = COIN_TYPE::COIN_GOLDEN,
                      .amount = SkillTool::getUpgradeGold(slot, u32(level)),
                      .reason = COIN_OPERATE::TANK_SKILLUP}))
        return;
    ++level;
    stores.addSkillPoints(-1);
    stores.tellTank(tank, TIOT_SKILL_UP);
    Quests(player).count(CHECK_TYPE::CKT_UPGRADE_TANK_SKILL);
}

void equip(PracticePlayer& player, TankInstance& tank, const RequestTankEquipItem& request) {
    const auto* grade = TankStrengthData::getTemplet(tank.m_tpltId, u32{tank.m_grade});
    const auto slot = std::size_t(request.m_tankSlot);
    // The slot has to exist both in the tank and in the row of its grade, and it has to be empty.
    // A negative number would turn into a huge one in the cast and fail the same test.
    if (!grade || slot >= tank.m_equipVec.size() || slot >= grade->equipment().size() ||
        tank.m_equipVec[slot])
        return;
    const u32 piece = grade->equipment()[slot];
    const auto* row = EquipData::getTemplet(piece);
    Quartermaster stores(player);
    if (!row || tank.m_level < row->nLimit || !stores.take({.items = {{piece, 1}}})) return;
    // The slot only notes that it is filled. Which piece it holds follows from the tank's kind and
    // grade.
    tank.m_equipVec[slot] = 1;
    stores.tellTank(tank, TIOT_EQUIP);
    Quests(player).count(CHECK_TYPE::CKT_TANK_EQUIP_ITEM);
}

void build(PracticePlayer& player, const RequestTankCreate& request) {
    const auto* row = TankBaseData::getTemplet(request.m_tankId);
    // A commander has one tank of a kind at most, so a second request for it ends here, before
    // anything is paid.
    if (!row || player.part<Commander>().tankOfKind(request.m_tankId)) return;
    Quartermaster stores(player);
    if (stores.take({.coinType = COIN_TYPE::COIN_GOLDEN,
                     .amount = row->iCoin,
                     .reason = COIN_OPERATE::TANK_STTH,
                     .items = {{row->nItemId, i32(row->iItemCount)}}}))
        stores.addTank(request.m_tankId, NotifyGiveTank::TANK_BECKON);
}

/// A second helper may come along when the campaign has begun.
bool hasSecondPlace(PracticePlayer& player) {
    const auto* first = CityTempleteData::getTempletByInfo(CITY_TYPE::CITY_TRUNK, 1, 1);
    return first && player.part<StageRecords>().hasPassed(first->nMapId);
}

void chooseHelpers(PracticePlayer& player, const RequestTankAssistant& request) {
    // Without the second place the whole request is dropped, and the helpers chosen before stay as
    // they are.
    if (!request.m_tankUuid2.empty() && !hasSecondPlace(player)) return;
    // The two named tanks become the only helpers; all others lose the role. A tank that has
    // TEF_JOIN_BATTLE is passed over even when it is named.
    assign(player, TEF_ASSISTANT, [&](const TankInstance& tank) {
        return (tank.m_extFlag & TEF_JOIN_BATTLE) == 0 &&
               (tank.m_tankUuid == request.m_tankUuid1 || tank.m_tankUuid == request.m_tankUuid2);
    });
}

}  // namespace

/// The garage: building tanks, improving them, and choosing those that fight.
void answerTanks(PracticeLink& link, PracticePlayer& player) {
    // Request is deduced from the handler's last parameter, so one lambda serves all four. The
    // inner lambda copies answer, which is gone once on() returns, but refers to player, who must
    // outlast the handlers of the link.
    const auto on = [&]<class Request>(void (*answer)(PracticePlayer&, TankInstance&, const Request&)) {
        link.on<Request>([&player, answer](const Request& request) {
            if (TankInstance* tank = Quartermaster(player).findTank(request.m_tankUuid))
                answer(player, *tank, request);
        });
    };
    on(addStar);
    on(raiseGrade);
    on(raiseSkill);
    on(equip);
    link.on<RequestTankCreate>([&](const RequestTankCreate& request) { build(player, request); });
    // The tank that leads can't come along as a helper, too.
    link.on<ChangeBattleTank>([&](const ChangeBattleTank& request) {
        const auto isChosen = [&](const TankInstance& tank) { return tank.m_tankUuid == request.m_tankUuid; };
        assign(player, request.m_nFlag, isChosen);
        if (request.m_nFlag == TEF_JOIN_BATTLE)
            assign(player, TEF_ASSISTANT, [&](const TankInstance& tank) {
                // Keeps the role where it is already and drops it only from the chosen tank, so no
                // new helper arises here.
                return (tank.m_extFlag & TEF_ASSISTANT) != 0 && !isChosen(tank);
            });
    });
    link.on<RequestTankAssistant>(
        [&](const RequestTankAssistant& request) { chooseHelpers(player, request); });
}

}  // namespace kv
