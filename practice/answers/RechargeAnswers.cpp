/*
 * Turns payments into diamonds, and diamonds into gold. Cards sent over the link and store
 * purchases claimed over HTTP both end in creditRecharge, which finds the tier and then updates
 * money, flags, VIP points, month card, quests and stage rewards together. The ids of credited
 * purchases are kept in a part of the server, so a repeated claim is recognised whichever player
 * it names. The lucky hand is separate: its price and yield come from today's uses and the
 * commander's level.
 */
#include "practice/answers/RechargeAnswers.h"

#include <algorithm>
#include <fmt/format.h>
#include <pugixml.hpp>
#include <random>
#include <set>

#include "core/CTime.h"
#include "core/Language.h"
#include "player/tables/LevelTables.h"
#include "practice/Answers.h"
#include "practice/answers/Quartermaster.h"
#include "practice/answers/Quests.h"
#include "protocol/CurrencyMessages.h"
#include "protocol/EconomyCodes.h"
#include "recharge/store/PurchaseClaim.h"
#include "recharge/tables/ChargeTemplateData.h"

namespace kv {

void tellStageRewards(PracticeLink& link, PracticePlayer& player);

namespace {

/// Diamonds into gold: each use costs more than the last one, and the VIP level limits them.
struct LuckyHand {
    Today<u32> uses;

    // Serves both the query and the use itself, so the price shown is the price charged. After 3
    // uses at level 20, the next costs 10 + 5 * 3 = 25 and yields 10,000 + 200 * 20 = 14,000 gold
    // before luck. Without an entry for the VIP level no use is allowed.
    static NotifyLuckyNextime stateOf(PracticePlayer& player) {
        constexpr u32 FIRST_PRICE = 10, RISE = 5, GOLD = 10'000, GOLD_A_LEVEL = 200;
        const Commander& commander = player.part<Commander>();
        const auto* vip = VipData::getTemplet(commander.vipLevel());
        const u32 used = *player.part<LuckyHand>().uses;
        return {.m_nNextCash = FIRST_PRICE + RISE * used,
                .m_nNextGold = GOLD + GOLD_A_LEVEL * commander.character.level,
                .m_nTodayTimes = used,
                .m_nMaxTimes = vip ? vip->nLuckyHand : 0};
    }
};

/// Now and then it brings twice or three times the gold.
u8 drawLuck() {
    // One generator serves all players and is seeded once, on the first draw.
    static std::mt19937 random{std::random_device()()};
    const int draw = std::uniform_int_distribution(1, 10)(random);
    // The draws 1 to 8 give 1, 9 gives 2 and 10 gives 3, so eight times in ten the gold stays
    // single.
    return u8(std::clamp(draw - 7, 1, 3));
}

void useLuckyHand(PracticePlayer& player) {
    const NotifyLuckyNextime state = LuckyHand::stateOf(player);
    Quartermaster stores(player);
    // The limit is tested before take, so a use beyond it costs nothing. Both refusals are silent
    // here; the caller sends the state afterwards in any case.
    if (state.m_nTodayTimes >= state.m_nMaxTimes || !stores.take({.coinType = COIN_TYPE::COIN_CASH,
                                                                  .amount = state.m_nNextCash,
                                                                  .reason = COIN_OPERATE::LUCK_HAND_COST}))
        return;
    // state was read before this, so the messages and the gold below still go by the price that
    // was paid.
    ++*player.part<LuckyHand>().uses;
    const u8 luck = drawLuck();
    const u32 gold = state.m_nNextGold * luck;
    stores.addMoney(COIN_TYPE::COIN_GOLDEN, gold, COIN_OPERATE::LUCK_HAND_COST);
    player.tell(NotifyLuckyResult{.m_nLuckLvl = luck, .m_nCostCash = state.m_nNextCash, .m_nGotGold = gold});
    Quests(player).count(CHECK_TYPE::CKT_LUCKY_HAND_COUNT);
}

/// Another month from now, or from the end of the running card.
void extendMonthCard(PracticePlayer& player) {
    constexpr u32 MONTH = 30 * CTime::DAY_SECOND;
    u32& end = player.part<Commander>().character.cashback_time;
    // A card with 10 days left then ends 40 days from now, one that has run out 30 days from now.
    end = std::max(end, serverSecond()) + MONTH;
    player.tell(NotifyCashbackInfo{.m_RemainTimes = end});
}

/// The list of what the stores sell: the recharge tiers, in their order also where it is sorted as text.
std::string productList() {
    std::string products;
    // The code is padded to five digits: 00060 sorts before 00300, whereas as plain text 300 would
    // come before 60. The price is a tenth of the diamonds.
    for (const ChargeTemplate* tier : ChargeTemplateData::getTempletList())
        products += fmt::format(R"({}{{"item_code":"korvenhale.diamonds.{:05}","item_title":"{}",)"
                                R"("item_game_cash":{},"item_jb_price":{}}})",
                                products.empty() ? "" : ",", tier->nRequest, tier->szIcon, tier->nRequest,
                                tier->nRequest / 10.0);
    return "[" + products + "]";
}

/// Purchases that were credited, whoever claims them.
struct CreditedPurchases {
    explicit CreditedPurchases(PracticeServer&) {}
    std::set<std::string> ids;
};

/// Where the application package keeps it for the client.
std::string purchaseCodeOf(const PracticeServer::Options& options) {
    pugi::xml_document settings;
    settings.load_file((options.package + "/res/local.cub").c_str());
    return settings.select_node("//purchaseCode").node().text().get();
}

bool isGenuine(PracticeServer& server, const PracticeHttp::Fields& form) {
    const auto sign = form.find("sign");
    // A form without a sign is turned down before the settings are read.
    return sign != form.end() &&
           sign->second == signatureOf({form.begin(), form.end()}, purchaseCodeOf(server.options()));
}

/// Any card is worth the smallest tier, if its numbers are long enough.
void takeCard(PracticePlayer& player, const RequestPaymentRmb& card) {
    constexpr std::size_t SHORTEST = 8;
    constexpr u32 WORTH = 60;
    if (card.m_dataSerial.size() < SHORTEST || card.m_dataCode.size() < SHORTEST)
        return player.tell(NotifyPaymentError{.m_errId = 1, .m_strError = _("卡号或密码不对")});
    player.tell(NotifyPaymentError{});
    // The result isn't looked at, so WORTH has to be the nRequest of a tier; otherwise nothing
    // would be credited.
    creditRecharge(player, WORTH);
}

}  // namespace

// Checks the player and the signature first, then whether the id was credited before, and credits
// last. The answer has ret 1 and code 0 on success, and ret 0 with one of the two codes otherwise,
// -18 marking a purchase that is already credited.
std::string checkPurchase(PracticeServer& server, const PracticeHttp::Fields& form) {
    constexpr int NOTED_BEFORE = -18, REFUSED = -1;
    const auto valueOf = [&](const char* name) {
        const auto field = form.find(name);
        return field == form.end() ? "" : field->second;
    };
    const auto answer = [&](int ret, int code) {
        return fmt::format(R"({{"id":"{}","ret":{},"code":{}}})", valueOf("id"), ret, code);
    };
    PracticePlayer* player = playerOf(server, valueOf("char"));
    if (!player || !isGenuine(server, form)) return answer(0, REFUSED);
    auto& credited = server.part<CreditedPurchases>().ids;
    if (credited.contains(valueOf("id"))) return answer(0, NOTED_BEFORE);
    if (!creditRecharge(*player, numberIn(form, "cash"))) return answer(0, REFUSED);
    // Noted only after the credit has succeeded, so a claim that failed can be made again under
    // the same id.
    credited.insert(valueOf("id"));
    return answer(1, 0);
}

bool creditRecharge(PracticePlayer& player, u32 diamonds) {
    const auto tiers = ChargeTemplateData::getTempletList();
    // Only an exact amount finds a tier; nothing is rounded. The list holds pointers, hence the
    // double dereference below.
    const auto found = std::ranges::find(tiers, diamonds, &ChargeTemplate::nRequest);
    if (found == tiers.end()) return false;
    const ChargeTemplate& tier = **found;
    CHAR_BASIC& character = player.part<Commander>().character;
    // Each stage has its own bit, counted from 1: stage 1 is COF_CHARGE_1 itself, stage 3 lies two
    // bits higher. A stage of 0 would make the shift negative.
    const u32 flag = u32{CHAR_OP_FLAG_BIT::COF_CHARGE_1} << (tier.nStage - 1);
    // Must be read before the flag is set below. The first purchase of a stage gets nFirst on top,
    // later ones nExtra; a tier whose nFirst is 0 gives nExtra from the start.
    const bool isFirst = tier.nFirst > 0 && !(character.opFlag & flag);

    Quartermaster(player).addMoney(COIN_TYPE::COIN_CASH,
                                   i64{diamonds} + (isFirst ? tier.nFirst : tier.nExtra),
                                   COIN_OPERATE::RMB_EXCHANGE);
    character.opFlag |= flag;
    // Only the diamonds paid for count towards VIP, without the bonus.
    character.vipPoints += diamonds;
    player.tell(NotifyCharOpFlag{.m_nOpFlag = character.opFlag});
    player.tell(NotifyVipChange{.m_nPoints = character.vipPoints});
    player.tell(NotifyFirstCharge{.m_nChargeCount = 1});
    if (tier.nMonthCard == 1) extendMonthCard(player);
    // The diamonds are passed as times, so such quests measure the amount and not the number of
    // purchases.
    Quests(player).count(CHECK_TYPE::CKT_SERVER_CHARGE, 0, diamonds);
    // A purchase may be credited while the player has no open link; the stage rewards are then not
    // told.
    if (const auto link = player.gate.lock()) tellStageRewards(*link, player);
    return true;
}

void answerRecharge(PracticeLink& link, PracticePlayer& player) {
    link.on<RequestLuckyHand>([&](const RequestLuckyHand& request) {
        // Only 0 uses the hand. The state follows either way, so the client learns the next price,
        // or after a refusal that nothing has changed.
        if (request.m_nIsQuery == 0) useLuckyHand(player);
        player.tell(LuckyHand::stateOf(player));
    });
    link.on<RequestPaymentRmb>([&](const RequestPaymentRmb& card) { takeCard(player, card); });
}

void answerStores(PracticeServer& server) {
    server.http().serve("/cJBChargeItems.php", [](auto&) { return productList(); });
    server.http().serve("/cChargebill.php",
                        [&server](const auto& form) { return checkPurchase(server, form); });
}

}  // namespace kv
