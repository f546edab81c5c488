/*
 * Holds the rules for a tank's four skills: which are unlocked, how far they may rise, what an
 * upgrade costs and how a description is filled in. Most of these start from `getSkillIndex`,
 * whose slot number selects the level, the grade, the offset and the price formula. Buying skill
 * points is a separate path: the day's count gives the price, a box asks, and the price is checked
 * again before the request goes out.
 */
#include "player/SkillTool.h"

#include <algorithm>
#include <array>
#include <limits>

#include "core/CStringUtility.h"
#include "core/ExpressionTool.h"
#include "core/GameText.h"
#include "core/GlobalData.h"
#include "core/MessageBoxes.h"
#include "core/Send.h"
#include "core/Tip.h"
#include "core/tables/Columns.h"
#include "platform/base/Whole.h"
#include "player/CharTool.h"
#include "player/PendingAnswer.h"
#include "player/VipTool.h"
#include "player/tables/LevelTables.h"
#include "player/tables/SkillData.h"
#include "player/tables/TankTables.h"
#include "protocol/CharMessages.h"
#include "protocol/EconomyCodes.h"
#include "protocol/TankCodes.h"

namespace kv {
namespace {

// Indexed by skill slot: the lowest tank grade that opens it.
constexpr i32 UNLOCK_GRADES[] = {TANK_GRADE_TYPE::TANK_WHITE, TANK_GRADE_TYPE::TANK_GREEN,
                                 TANK_GRADE_TYPE::TANK_BLUE, TANK_GRADE_TYPE::TANK_PURPLE};
// How many levels behind the tank each slot has to stay, also indexed by slot.
constexpr i64 SKILL_LEVEL_OFFSET[] = {0, 0, 20, 40};

// Prices are worked out in i64 and cut to the range of u32 here, so a huge level can't wrap round
// to a low price.
u32 limited(i64 amount) {
    return static_cast<u32>(std::clamp<i64>(amount, 0, std::numeric_limits<u32>::max()));
}

/// Replaces each stretch from `begin` to `end` by what `replacement` makes of its pieces, which "_"
/// separates. An end before the first beginning leaves the text as it is.
void replaceMarks(std::string& text, std::string_view begin, std::string_view end, auto&& replacement) {
    // Each round searches from the start of the text again, so a replacement must not bring in a
    // complete mark of the same kind, or the loop would go on with it.
    for (;;) {
        const auto from = text.find(begin), to = text.find(end);
        if (from == std::string::npos || to == std::string::npos || to < from) return;
        const std::string mark = text.substr(from, to + end.size() - from);
        // The delimiters are split too: "#MA_12_TH#" gives "#MA", "12", "TH#" and an empty piece.
        // What follows a fourth piece is dropped.
        std::array<std::string, 4> pieces;
        for (std::size_t i = 0, start = 0; i < pieces.size() && start <= mark.size(); ++i) {
            const auto stop = std::min(mark.find('_', start), mark.size());
            pieces[i] = mark.substr(start, stop - start);
            start = stop + 1;
        }
        text.replace(from, mark.size(), replacement(pieces));
    }
}

i32 boughtToday() {
    return CharTool::getLimitCount(LIMIT_ID_TYPE::CHAR_BUY_SKILL_POINT);
}

// The price is the one shown in the box. The day's count may have changed while the box was open,
// so it is compared with the present price first.
void buySkillPoints(u32 price) {
    if (!CharTool::checkPriceIsSame(price, SkillTool::getBuySkillPointCost(boughtToday()))) return;
    if (CharTool::checkCurrencyEnough(COIN_TYPE::COIN_CASH, price))
        sendAndWait(RequestBuySkillPoints(), {MSG_NOTIFY_LIMIT_INFO});  // the next price
    else
        CharTool::dealCashNotEnough(COIN_TYPE::COIN_CASH);
}

/// The day's purchases are used up: a higher VIP level would allow more, where there is one.
void offerHigherVip(u32 vipLevel) {
    // No row for the next level means that the highest is reached, and there is nothing to offer.
    if (vipLevel > 0 && !VipData::getTemplet(vipLevel + 1)) {
        tellPlayer(GameText::TIP_401);
        return;
    }
    const std::string& text = vipLevel == 0 ? GameText::TIP_399 : GameText::TIP_400;
    VipTool::showLookVipConfirm(fill(text, {{GameText::WILDCARD_NUM_1, vipLevel + 1}}), vipLevel + 1);
}

}  // namespace

// Gives 0 to 3, or -1 when the tank is known but lacks the skill. An unknown tank gives 0, which
// callers can't tell from the first slot.
i32 SkillTool::getSkillIndex(u32 tankId, u32 skillId) {
    const auto* tank = TankBaseData::getTemplet(tankId);
    if (!tank) return 0;
    const std::array skills{tank->nSkill1, tank->nSkill2, tank->nSkill3, tank->nSkill4};
    const auto found = std::ranges::find(skills, skillId);
    return found == skills.end() ? -1 : static_cast<i32>(found - skills.begin());
}

u32 SkillTool::getSkillLevel(const TankInstance& tank, u32 skillId) {
    switch (getSkillIndex(tank.m_tpltId, skillId)) {
        case 0: return static_cast<u32>(tank.m_skill_Lv1);
        case 1: return static_cast<u32>(tank.m_skill_Lv2);
        case 2: return static_cast<u32>(tank.m_skill_Lv3);
        case 3: return static_cast<u32>(tank.m_skill_Lv4);
        default: return 1;
    }
}

// The test for -1 has to come first, since the slot indexes the grades.
bool SkillTool::isSkillUnlock(const TankInstance& tank, u32 skillId) {
    const i32 slot = getSkillIndex(tank.m_tpltId, skillId);
    return slot >= 0 && tank.m_grade >= UNLOCK_GRADES[slot];
}

bool SkillTool::canSkillUpgrade(u32 skillLevel, i32 slot, u32 tankLevel) {
    const i64 offset = slot >= 0 && slot < 4 ? SKILL_LEVEL_OFFSET[slot] : 0;
    // The subtraction is signed, so a low tank level goes below zero instead of wrapping. At tank
    // level 30 the third slot can be raised while it is below 10; at 20 the fourth can't be raised
    // at all.
    return skillLevel < tankLevel - offset;
}

u32 SkillTool::getUpgradeNeedGold(const TankInstance& tank, u32 skillId) {
    return getUpgradeGold(getSkillIndex(tank.m_tpltId, skillId), getSkillLevel(tank, skillId));
}

// The price depends on the level before the upgrade. In the first two slots level 1 costs 100,
// where the formula would give 0, and level 10 costs 9000. The third slot costs 39000 at level 20
// and 41000 at 21. A slot outside 0 to 3 costs 0.
u32 SkillTool::getUpgradeGold(i32 slot, u32 skillLevel) {
    const i64 level = skillLevel;
    switch (slot) {
        case 0:
        case 1:
            if (level <= 1) return 100;
            if (level <= 40) return limited(1000 * level - 1000);
            if (level <= 80) return limited(2000 * level - 39000);
            return limited(4000 * level - 121000);
        case 2: return limited(level <= 20 ? 19000 + 1000 * level : 2000 * level - 1000);
        case 3: return limited(38000 + 2000 * level);
        default: return 0;
    }
}

// The price doubles after every three purchases: 10 for the first three, 20 for the next three,
// then 40. The bound keeps the shift inside i64; at 30 doublings the result already exceeds u32
// and is cut to its maximum.
u32 SkillTool::getBuySkillPointCost(i32 bought) {
    constexpr i32 MOST_DOUBLINGS = 30;
    return limited(i64{10} << std::clamp(bought / 3, 0, MOST_DOUBLINGS));
}

void SkillTool::showBuySkillPointAsk() {
    if (GlobalData::isBlockFunc()) return;
    const u32 vipLevel = VipTool::getSelfVipLevel();
    const auto* row = VipData::getTemplet(vipLevel);
    if (!row) return;
    const i32 bought = boughtToday();
    if (bought >= static_cast<i64>(row->nBuySkill)) return offerHigherVip(vipLevel);
    // The same count gives both the price and the number in the text, and the callback keeps this
    // price for the later comparison.
    const u32 price = getBuySkillPointCost(bought);
    Send::sendMessage(MsgType::SHOW_ASK_BOX,
                      {.desc = fill(GameText::UI_TEXT_9,
                                    {{GameText::WILDCARD_NUM_1, price}, {GameText::WILDCARD_NUM_2, bought}}),
                       .confirmCallBack = [price] { buySkillPoints(price); }});
}

std::string SkillTool::getSkillDesc(u32 skillId, u32 level) {
    const auto* skill = SkillData::getTemplet(skillId);
    if (!skill) return {};
    std::string text =
        CStringUtility::replaceAll(skill->szDesc, GameText::SYMBOL_ENTER, GameText::SYMBOL_ENTER_REPLACE);
    // Of "#COLOR_1_fast_END#" only "fast" stays.
    replaceMarks(text, "#COLOR_", "_END#", [](const auto& pieces) { return pieces[2]; });
    // The piece after "#MA" is the number of a formula, which is worked out for the given skill
    // level and put in as a whole number.
    replaceMarks(text, "#MA_", "_TH#", [=](const auto& pieces) {
        u32 formula = 0;
        readColumn(pieces[1].c_str(), formula);
        const f64 value =
            ExpressionTool::getResult(formula, "VAL1", {{ExpressionDefine::SKILL_LEVEL, level}});
        return std::to_string(whole<i32>(value));
    });
    return text;
}

}  // namespace kv
