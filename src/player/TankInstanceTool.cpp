/*
 * Works out the strength, upgrade costs, looks and roles of tanks from their records and the
 * game's tables, and keeps no state of its own. Equipment rests on two lists that run in step: the
 * row of the tank's grade names the item for each slot, and the tank's equipment vector says
 * whether that slot is filled. Questions about roles start from the model's list without ended
 * hires, and changing a role is only a request to the server. A missing table row leads to a
 * neutral result such as 0, -1 or an empty text, in some places with a log line.
 */
#include "player/TankInstanceTool.h"

#include <algorithm>
#include <cmath>
#include <fmt/format.h>
#include <limits>
#include <numeric>

#include "core/CLog.h"
#include "core/GameDefine.h"
#include "core/ResPath.h"
#include "net/NetMsg.h"
#include "platform/base/Whole.h"
#include "platform/display/Label.h"
#include "player/EquipTool.h"
#include "player/ItemTool.h"
#include "player/PlayerNeeds.h"
#include "player/tables/LevelTables.h"
#include "player/tables/LookTables.h"
#include "player/tables/TankTables.h"
#include "protocol/CharRecords.h"
#include "protocol/TankCodes.h"

namespace kv {
namespace {

using namespace TANK_EXT_FLAG_BIT;
// The value of a filled slot in m_equipVec; the slot checks here treat any other value as empty.
constexpr u32 FILLED = 1;

// Logs a missing row, unlike a direct look into the table, so callers only have to handle null.
const TankStrengthenTemplet* gradeRow(const TankInstance& tank) {
    const auto* row = TankStrengthData::getTemplet(tank.m_tpltId, u32{tank.m_grade});
    if (!row)
        CLog::log(fmt::format("找不到对应的坦克阶级数据，坦克ID:{}  阶级：{}", tank.m_tpltId, tank.m_grade));
    return row;
}

// Slots beyond the shorter of the two lists are ignored, and items without a row are left out. The
// position in the result is therefore not the slot number.
std::vector<const EquipTemplet*> wornEquips(const TankStrengthenTemplet& grade,
                                            const std::vector<u32>& equipVec) {
    std::vector<const EquipTemplet*> worn;
    const auto items = grade.equipment();
    for (std::size_t slot = 0; slot < std::min(items.size(), equipVec.size()); ++slot)
        if (equipVec[slot] == FILLED)
            if (const auto* equip = EquipData::getTemplet(items[slot])) worn.push_back(equip);
    return worn;
}

/// Whether one of a tank's empty slots takes an item that fits.
bool hasEmptySlotFor(const TankInstance& tank, const TankStrengthenTemplet& grade, auto&& fits) {
    const auto items = grade.equipment();
    for (std::size_t slot = 0; slot < std::min(items.size(), tank.m_equipVec.size()); ++slot)
        if (tank.m_equipVec[slot] != FILLED && fits(items[slot])) return true;
    return false;
}

// A null tank has no role. The bit test binds tighter than the &&, so the pointer is checked
// first.
bool hasRole(const TankPtr& tank, u32 flag) {
    return tank && tank->m_extFlag & flag;
}

// Works on its own copy of the list, so erasing here leaves the model as it is.
std::vector<TankPtr> tanksWithRole(u32 flag) {
    auto tanks = TankInstanceModel::getInstance().getTankList();
    std::erase_if(tanks, [=](const TankPtr& tank) { return !hasRole(tank, flag); });
    return tanks;
}
TankPtr firstWithRole(u32 flag) {
    const auto tanks = tanksWithRole(flag);
    return tanks.empty() ? nullptr : tanks.front();
}

// The tier picks the colour, and the step is the number shown after the plus sign.
struct GradeLook {
    u32 step, tier;
};
constexpr u32 TIER_COLOURS[] = {0xFFFFFF, 0x00FF00, 0x00C5FE, 0xFF00F6};
// Indexed by grade. The four tiers take one, two, three and four grades: grade 4 is {1, 2}, the
// third colour with "+1".
constexpr GradeLook GRADE_LOOKS[] = {{0, 0}, {0, 1}, {1, 1}, {0, 2}, {1, 2},
                                     {2, 2}, {0, 3}, {1, 3}, {2, 3}, {3, 3}};

// The limit is TANK_GRADE_MAX and not the length of the table, so a new grade needs a row in
// GRADE_LOOKS as well.
const GradeLook* gradeLook(i32 grade) {
    return grade >= 0 && grade < TANK_GRADE_TYPE::TANK_GRADE_MAX ? &GRADE_LOOKS[grade] : nullptr;
}

}  // namespace

// The growth is rounded to a whole number first, and the star's percentage is taken from that
// rounded value only, not from grade or equipment. With growth 12.5, level 3, star 10, grade 20
// and equipment 5: 37.5 becomes 38, the star adds 3.8, and the sum before the last conversion is
// 66.8.
i32 TankInstanceTool::getPropertyValue(f64 growth, i32 starPercent, i32 gradeValue, i32 equipSum, u32 level) {
    const f64 grown = std::floor(growth * level + 0.5);
    return whole<i32>(grown + grown * starPercent / 100 + gradeValue + equipSum);
}

i32 TankInstanceTool::getMaxHp(const TankInstance& tank) {
    const auto* growth = TankUpData::getTemplet(tank.m_tpltId);
    const auto* star = TankStarData::getTemplet(tank.m_tpltId, u32{tank.m_star});
    const auto* grade = TankStrengthData::getTemplet(tank.m_tpltId, u32{tank.m_grade});
    // All three rows are needed; without one of them the result is 0 and nothing is logged.
    if (!growth || !star || !grade) return 0;
    i32 equipSum = 0;
    for (const auto* equip : wornEquips(*grade, tank.m_equipVec))
        equipSum += equip->iHp;
    return getPropertyValue(growth->iHp, star->iHp, grade->iHp, equipSum, tank.m_level);
}

bool TankInstanceTool::isWorn(const TankInstance& tank, std::size_t slot) {
    return slot < tank.m_equipVec.size() && tank.m_equipVec[slot] == FILLED;
}

std::vector<const EquipTemplet*> TankInstanceTool::getEffectEquipTempletList(const TankInstance& tank) {
    const auto* grade = gradeRow(tank);
    return grade ? wornEquips(*grade, tank.m_equipVec) : std::vector<const EquipTemplet*>();
}

u32 TankInstanceTool::getTankScoreWithInstance(const TankInstance& tank) {
    return tank.m_power * static_cast<u32>(GameDefine::CHAR_POWER_SCALE);
}

// A level is worth 20 points at one star, and each further star adds half of that again. Level 10
// with 3 stars, grade 50, skills 12 and equipment 30 gives 100 + 400 + 50 + 48 + 30 = 628, shown
// as 6280.
u32 TankInstanceTool::getTankScore(u32 level, u32 star, i32 gradePower, i32 skillSum, i32 equipPower) {
    return whole<u32>(
        std::trunc(100 + level * 20 * (0.5 + star * 0.5) + gradePower + equipPower + skillSum * 4.0) * 10);
}

// The pieces come from the row of the grade passed in, so the same equipVec stands for other items
// when a caller asks about another grade.
u32 TankInstanceTool::getTankPower(u32 tankId, u32 grade, u32 level, u32 star,
                                   const std::vector<u32>& equipVec, u32 skillSum) {
    const auto* row = TankStrengthData::getTemplet(tankId, grade);
    if (!row) return 0;
    i32 equipPower = 0;
    for (const auto* equip : wornEquips(*row, equipVec))
        equipPower += static_cast<i32>(equip->nPower);
    return getTankScore(level, star, static_cast<i32>(row->nPower), static_cast<i32>(skillSum), equipPower);
}

i32 TankInstanceTool::getTankUpExp(i32 level) {
    const auto* row = CharLevelData::getTemplet(static_cast<u32>(level));
    return row ? row->iTankExp : -1;
}

// The star the tank has now is the index: 3 stars need 100 pieces for the next one. Beyond the
// table the result is 0, with a log line.
u32 TankInstanceTool::getAddStarNeedItemNum(u32 star) {
    constexpr u32 MATERIAL[] = {10, 20, 50, 100, 150};
    if (star < std::size(MATERIAL)) return MATERIAL[star];
    CLog::log(fmt::format("未处理的坦克星级：{}", u64{star} + 1), "getAddStarNeedItemNum");
    return 0;
}

// Grows with the square of the next star: from 2 stars it is 3 * 3 * 5000 = 45000. Counting in f64
// keeps the product from wrapping before it is converted.
u32 TankInstanceTool::getAddStarNeedGold(u32 star) {
    const f64 next = star + 1.0;
    return whole<u32>(next * next * 5000);
}

bool TankInstanceTool::checkTankCanAddStar(const TankPtr& tank) {
    // The limit has to come before the count of material: past its table getAddStarNeedItemNum
    // gives 0, which any stock would meet.
    if (!tank || tank->m_star >= GameDefine::MAX_TANK_STAR) return false;
    const auto* base = TankBaseData::getTemplet(tank->m_tpltId);
    return base && ItemTool::getMeterialItemNum(base->nItemId) >= getAddStarNeedItemNum(tank->m_star);
}

u32 TankInstanceTool::getGradeNum(i32 grade) {
    if (const auto* look = gradeLook(grade)) return look->step;
    CLog::log(fmt::format("未处理的阶级：{}", grade));
    return 0;
}

u32 TankInstanceTool::getGradeColor(i32 grade) {
    if (const auto* look = gradeLook(grade)) return TIER_COLOURS[look->tier];
    CLog::log(fmt::format("未处理的阶级颜色：{}", grade));
    return 0;
}

// An unknown grade gives the lowest tier without a log line, so the result alone does not tell the
// two apart.
u32 TankInstanceTool::getGradeTier(i32 grade) {
    const auto* look = gradeLook(grade);
    return look ? look->tier : 0;
}

void TankInstanceTool::setTankNameLabel(Label& label, const TankInstance& tank) {
    if (const auto* base = TankBaseData::getTemplet(tank.m_tpltId))
        setTankNameLabelByProperty(label, base->szName, tank.m_grade);
    else
        CLog::log(fmt::format("找不到对应的坦克加星模板，ID:{}", tank.m_tpltId));
}

// Step 0 shows the bare name, so the first grade of a tier differs from others only by colour.
// Grade 5 adds "+2" in the third colour.
void TankInstanceTool::setTankNameLabelByProperty(Label& label, const std::string& name, u32 grade) {
    const u32 step = getGradeNum(static_cast<i32>(grade));
    label.setText(step == 0 ? name : fmt::format("{} +{}", name, step));
    label.setColour(getGradeColor(static_cast<i32>(grade)));
}

u32 TankInstanceTool::getExternalId(const TankPtr& tank) {
    if (!tank) return 0;
    if (tank->m_externalId != 0) return tank->m_externalId;
    const auto* star = TankStarData::getTemplet(tank->m_tpltId, u32{tank->m_star});
    return star ? star->nExternal : 0;
}

// Takes two steps through the tables: the look names a body, and the body names the image. A
// missing look is logged; a missing body just gives an empty path.
std::string TankInstanceTool::getTankAvatarPath(u32 lookId) {
    const auto* look = TankExhibitData::getTemplet(lookId);
    if (!look) {
        CLog::log(fmt::format("无效的坦克外观ID:{}", lookId), "TankInstanceTool");
        return {};
    }
    const auto* body = TankComponentExhibitData::getTemplet(look->nBodyId);
    return body ? ResPath::IMG_AVATAR_PATH + body->szAvatarImage1 : "";
}

std::string TankInstanceTool::getTankAvatar(u32 tankId, u32 star) {
    if (const auto* row = TankStarData::getTemplet(tankId, star)) return getTankAvatarPath(row->nExternal);
    CLog::log(fmt::format("无效的坦克加星模板ID:{}  星级:{}", tankId, star), "TankTool");
    return {};
}

// An external id of 0 means that the tank wears no skin, and the look then follows from template
// and star.
std::string TankInstanceTool::getTankAvatarByInstance(const TankInstance& tank) {
    return tank.m_externalId == 0 ? getTankAvatar(tank.m_tpltId, tank.m_star)
                                  : getTankAvatarPath(tank.m_externalId);
}

std::string TankInstanceTool::getTankAvatarByBrief(const OTHER_BRIEF& tank) {
    return tank.tankExternal == 0 ? getTankAvatar(tank.tankId, tank.tankStar)
                                  : getTankAvatarPath(tank.tankExternal);
}

// Puts the prefix before the file name: "a/b/tank.png" becomes "a/b/foe_tank.png". Without a
// slash, npos + 1 wraps to 0 and the prefix goes to the front. An empty path stays empty, so that
// callers can still see that there is no image.
std::string TankInstanceTool::getFoeAvatar(const std::string& avatar) {
    return avatar.empty() ? "" : std::string(avatar).insert(avatar.rfind('/') + 1, "foe_");
}

u32 TankInstanceTool::placeInLineup(const TankPtr& tank) {
    const auto* row = tank ? TankBaseData::getTemplet(tank->m_tpltId) : nullptr;
    return row ? row->nSortVal : std::numeric_limits<u32>::max();
}

bool TankInstanceTool::isOnBattleTank(const TankPtr& tank) {
    return hasRole(tank, TEF_JOIN_BATTLE);
}
bool TankInstanceTool::isAssistTank(const TankPtr& tank) {
    return hasRole(tank, TEF_ASSISTANT);
}
bool TankInstanceTool::isSoloTank(const TankPtr& tank) {
    return hasRole(tank, TEF_SOLO);
}
bool TankInstanceTool::isPVPTank(const TankPtr& tank) {
    return hasRole(tank, TEF_PVP);
}
std::vector<TankPtr> TankInstanceTool::getAssistTankList() {
    return tanksWithRole(TEF_ASSISTANT);
}
TankPtr TankInstanceTool::getSoloOnBattleTank() {
    return firstWithRole(TEF_SOLO);
}
TankPtr TankInstanceTool::getPVPOnBattleTank() {
    return firstWithRole(TEF_PVP);
}

bool TankInstanceTool::isAssistTank2Opend() {
    return playerNeeds().isFirstStagePassed();
}

// Changes nothing locally; the tank has its new role once an update reaches TankInstanceModel.
void TankInstanceTool::setOnBattleTank(const TankPtr& tank, i32 flag) {
    if (!tank || tank->m_tankUuid.empty()) return;
    NetMsg::send(ChangeBattleTank{.m_tankUuid = tank->m_tankUuid, .m_nFlag = static_cast<u32>(flag)});
}

// Searches the list without ended hires, so it can say no where the model's own hasTank says yes.
bool TankInstanceTool::hasTank(u32 templateId) {
    return std::ranges::any_of(TankInstanceModel::getInstance().getTankList(),
                               [=](const TankPtr& tank) { return tank->m_tpltId == templateId; });
}

// Hired tanks count as long as their hire runs.
u32 TankInstanceTool::getAllTankTotalElo() {
    const auto tanks = TankInstanceModel::getInstance().getTankList();
    return std::accumulate(tanks.begin(), tanks.end(), u32{0},
                           [](u32 sum, const TankPtr& tank) { return sum + tank->m_elo; });
}

// Looks for a 0 among the slots, so a tank without slots counts as complete.
bool TankInstanceTool::hasAllEquip(const TankInstance& tank) {
    return std::ranges::find(tank.m_equipVec, 0u) == tank.m_equipVec.end();
}

bool TankInstanceTool::hasTankCanEquip() {
    return std::ranges::any_of(TankInstanceModel::getInstance().getTankList(), [](const TankPtr& tank) {
        const auto* grade = gradeRow(*tank);
        return grade && hasEmptySlotFor(*tank, *grade, [&](u32 itemId) {
                   const auto* equip = EquipData::getTemplet(itemId);
                   // A tank exactly at the level limit may wear the piece. The piece need not be
                   // in stock: one that can be converted is enough.
                   return equip && tank->m_level >= equip->nLimit &&
                          (EquipTool::hasItemToEquip(itemId) || EquipTool::hasEquipToConvert(itemId));
               });
    });
}

bool TankInstanceTool::hasDrawingsFor(const TankBaseTemplet& tank) {
    const u32 drawings = ItemTool::getMeterialItemNum(tank.nItemId);
    // Without the first test, a tank whose table asks for 0 drawings would count as complete with
    // none in stock.
    return drawings > 0 && drawings >= tank.iItemCount;
}

bool TankInstanceTool::hasTankToBuild() {
    return std::ranges::any_of(TankBaseData::getAllTemplet(), [](const TankBaseTemplet* tank) {
        // Asks the model directly, so a tank whose hire has ended still counts as present and is
        // not offered for building.
        return !TankInstanceModel::getInstance().hasTank(tank->nTankId) && hasDrawingsFor(*tank);
    });
}

// Looks only for an empty slot that names this very item; the tank's level and the stock play no
// part, unlike in hasTankCanEquip.
bool TankInstanceTool::canTankEquip(u32 itemId) {
    if (!EquipData::getTemplet(itemId)) return false;
    return std::ranges::any_of(TankInstanceModel::getInstance().getTankList(), [=](const TankPtr& tank) {
        const auto* grade = TankStrengthData::getTemplet(tank->m_tpltId, u32{tank->m_grade});
        return grade && hasEmptySlotFor(*tank, *grade, [=](u32 slotItem) { return slotItem == itemId; });
    });
}

i32 TankInstanceTool::sortAlreadyHaveTankRule(const TankInstance& a, const TankInstance& b) {
    const auto rank = [](const TankInstance& tank) {
        return std::tuple(tank.m_level, tank.m_iExp, tank.m_power, tank.m_tpltId);
    };
    // Tuples compare field by field, so a later field matters only when the earlier ones are
    // equal. Level 12 against 10 gives 0 - 1 = -1, and equal ranks give 0. A sort that wants a
    // bool has to test the result for < 0, since -1 and 1 would both count as true.
    return (rank(a) < rank(b)) - (rank(b) < rank(a));
}

}  // namespace kv
