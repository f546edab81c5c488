/*
 * Sells the investment plan, pays back its steps and exchanges gift codes for rewards. answerGifts
 * ties three requests of the client to these actions. The plan's state lives in the character
 * record: investTime is nonzero once the plan is bought, and payBack refuses until then. payBack
 * and redeem both record a claim before Quartermaster hands out the reward.
 */
#include <map>
#include <set>

#include "core/GameDefine.h"
#include "core/tables/Columns.h"
#include "practice/PracticeServer.h"
#include "practice/answers/Quartermaster.h"
#include "progress/activities/InvestActView.h"
#include "protocol/CurrencyMessages.h"
#include "protocol/EconomyCodes.h"
#include "protocol/RewardMessages.h"

namespace kv {

namespace {

// The client gets the new value as text, along with the number of the field that has changed.
void tellCharacter(const PracticePlayer& player, i32 what, u32 value) {
    player.tell(NotifyUpdateCharData{.m_bType = static_cast<u8>(what), .m_upData = std::to_string(value)});
}

void buyPlan(PracticePlayer& player) {
    CHAR_BASIC& character = player.part<Commander>().character;
    // Taking the cash is last in the chain, so nothing is paid by a player who has the plan
    // already or whose VIP level is too low.
    if (character.investTime != 0 ||
        player.part<Commander>().vipLevel() < BuildOpenDefine::VIP_LEVEL_INVESTMENT ||
        !Quartermaster(player).take({.coinType = COIN_TYPE::COIN_CASH,
                                     .amount = InvestActView::INVEST_COST,
                                     .reason = COIN_OPERATE::CO_INVESTMENT_COST}))
        return;
    character.investTime = serverSecond();
    tellCharacter(player, NotifyUpdateCharData::CHAR_UPDATE_INVESTMENT, character.investTime);
}

/// Each step once.
void payBack(PracticePlayer& player, u32 id) {
    CHAR_BASIC& character = player.part<Commander>().character;
    const auto* step = InvestmentData::getTemplet(id);
    if (!step || character.investTime == 0 || character.level < step->nLevel ||
        character.investmentFlag >> id & 1)
        return;
    // Bit id of the flag stands for step id. With 5 (steps 0 and 2 paid), step 2 is refused above,
    // while step 3 makes it 5 | 8 = 13.
    character.investmentFlag |= u32{1} << id;
    tellCharacter(player, NotifyUpdateCharData::CHAR_UPDATE_INVESTMENT_BACK, character.investmentFlag);
    i32 diamonds = 0;
    readColumn(step->nCash.c_str(), diamonds);
    Quartermaster(player).award(SETTLE_TYPE::ST_INVESTMENT_BACK, {.m_cash = diamonds});
}

const std::map<std::string, SettleAwardInfo> GIFT_CODES = {
    {"KORVEN2027", {.m_cash = 100, .m_golden = 20'000, .m_itemVec = {{40004, 10}, {40100, 5}}}},
    {"HAMMER", {.m_golden = 8000, .m_itemVec = {{51901, 8}}}},
};

struct RedeemedCodes {
    std::set<std::string> codes;
};

/// Each code once for a player.
void redeem(PracticePlayer& player, const std::string& code) {
    constexpr u32 UNKNOWN = 21, USED = 22;  // system tips
    const auto gift = GIFT_CODES.find(code);
    const auto refuse = [&](u32 why) { player.tell(DrawAwardResult{.m_sysTip = why}); };
    if (gift == GIFT_CODES.end()) return refuse(UNKNOWN);
    // insert reports false for a code that is in the set already. Unknown codes are turned away
    // before this, so they don't get into the set.
    if (!player.part<RedeemedCodes>().codes.insert(code).second) return refuse(USED);
    player.tell(DrawAwardResult{.m_isOk = 1});
    Quartermaster(player).award(SETTLE_TYPE::ST_DRAW_AWARD, gift->second);
}

}  // namespace

/// The investment plan, and gift codes.
void answerGifts(PracticeLink& link, PracticePlayer& player) {
    // The handlers keep a reference to the player, who must therefore outlive them.
    link.on<RequestBuyInvestment>([&] { buyPlan(player); });
    link.on<RequestInvestmentBack>(
        [&](const RequestInvestmentBack& request) { payBack(player, request.m_nId); });
    link.on<RequestDrawAward>([&](const RequestDrawAward& request) {
        if (request.m_awardId == 0) redeem(player, request.m_validate);
    });
}

}  // namespace kv
