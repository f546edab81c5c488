/*
 * Lets a commander pay to improve worn or stored equipment, produce research items and raise
 * research levels. `answerCommander` ties each request to one function, which checks it against
 * the commander and the game tables, takes the price, changes the commander's data and then tells
 * the client. The price is taken before anything changes, and when a check or the payment fails
 * the function returns with the data as it was. The handlers hold the player by reference, so the
 * player has to outlive the link.
 */
#include <algorithm>

#include "player/ItemTool.h"
#include "player/tables/ItemTables.h"
#include "player/tables/WorshipTempletData.h"
#include "practice/answers/Luck.h"
#include "practice/answers/Quartermaster.h"
#include "protocol/EconomyCodes.h"
#include "protocol/ProgressCodes.h"
#include "protocol/WorshipMessages.h"

namespace kv {

namespace {

// Serves both ways to improve a piece: enhancing raises its level and may fail, planting turns it
// into another template and can't. The uuid is looked up in the whole equipment container, so worn
// pieces can be improved too.
void improve(PracticePlayer& player, const std::string& uuid, i32 action) {
    Commander& commander = player.part<Commander>();
    auto& slots = commander.items[CONTAINER_TYPE::CT_EQUIP];
    const auto place =
        std::ranges::find(slots, uuid, [](const auto& slot) { return slot.second.m_itemUuid; });
    if (place == slots.end()) return;
    auto& [slot, item] = *place;
    const ItemTemplet* row = ItemTempletData::getTemplet(item.m_templateId);
    if (!row || row->nType != ITEM_TYPE::ITEM_T_CHAR_EQUIP) return;

    const bool isEnhancing = action == ITEM_ACTION_TYPE::IAT_STTH_EQUIP;
    // `next` is the key of the cost row. For enhancing it is the level to reach, so a piece at
    // level 3 pays by row 4; for planting it is the template the piece will become.
    const u32 next = isEnhancing ? u32(item.m_upLevel) + 1 : u32(row->iReuseB);
    const auto* cost = ConsumeLevelTemplateData::getTemplet(
        u32(isEnhancing ? CONSUME_TYPE::CS_T_EQUIP_STTH : CONSUME_TYPE::CS_T_EQUIP_PLANT), next);
    Quartermaster stores(player);
    // Payment comes before the roll, so a failed attempt costs as much as a successful one.
    if (!cost ||
        !stores.take(
            {.coinType = COIN_TYPE::COIN_GOLDEN,
             .amount = cost->iCoin,
             .reason = isEnhancing ? COIN_OPERATE::CO_STTH_EQUIP : COIN_OPERATE::CO_PLANT_EQUIP,
             .items = {{cost->nItemId, i32(cost->iItemCount)}, {cost->nItemId2, i32(cost->iItemCount2)}}}))
        return;

    constexpr f64 CERTAIN = 10'000'000;
    constexpr i32 BLESSINGS = 5;  // failures until the next attempt can't fail
    // `m_upCost` gathers a fifth of `iCostMax` with each failure. With `iCostMax` 100 it goes 20,
    // 40, 60, 80, 100, and the sixth attempt is certain.
    const bool isBlessed = item.m_upCost >= i32(cost->iCostMax);
    // Luck is asked last, and not at all for planting or a blessed piece. An `iFakeRate` of
    // 2,500,000 gives a chance of 0.25.
    const bool isOk = !isEnhancing || isBlessed || player.part<Luck>().comes(cost->iFakeRate / CERTAIN);
    if (!isOk) {
        item.m_upCost += i32(cost->iCostMax) / BLESSINGS;
    } else if (isEnhancing) {
        ++item.m_upLevel;
        // The gathered failures are used up by a success, lucky or blessed, so the next level
        // starts from none.
        item.m_upCost = 0;
    } else {
        item.m_templateId = next;
    }
    stores.tellItem(CONTAINER_TYPE::CT_EQUIP, slot);
    player.tell(NotifyEquipResult{.m_type = u32(action), .m_isOk = isOk, .m_uuid = uuid});
    constexpr i64 FILM_OF_SUCCESS = 3000;
    // A failure changes nothing but `m_upCost`, which has no part in the power.
    if (isOk) stores.tellPower(FILM_OF_SUCCESS);
}

void tellResearch(PracticePlayer& player, i32 kind) {
    player.tell(NotifyWorshipData{.m_notifyType = u32(kind), .m_data = player.part<Commander>().research});
}

void produce(PracticePlayer& player, bool isAdvanced) {
    constexpr i64 PRICE = 250, ADVANCED_PRICE = 1000;
    constexpr u32 COUNT = 5, ADVANCED_COUNT = 25;
    if (!Quartermaster(player).take({.coinType = COIN_TYPE::COIN_CASH,
                                     .amount = isAdvanced ? ADVANCED_PRICE : PRICE,
                                     .reason = COIN_OPERATE::CO_WORSHIP}))
        return;
    // A lucky draw doubles the plain kind and triples the advanced one: 5 become 10, and 25 become
    // 75.
    const u32 times = !player.part<Luck>().comes(0.3) ? 1 : isAdvanced ? 3 : 2;
    const u32 count = times * (isAdvanced ? ADVANCED_COUNT : COUNT);
    u32& stock = player.part<Commander>().research.nItemCount;
    stock += count;
    player.tell(NotifyWorshipProduce{.m_itemCount = count, .m_nMult = times, .m_nRemain = stock});
}

void setGift(PracticePlayer& player, u32 count) {
    WorshipData& research = player.part<Commander>().research;
    // The inner `max` keeps the upper bound at 1 or more, as `std::clamp` needs a range that isn't
    // reversed. With 36 in stock, 50 becomes 36 and 0 becomes 1; with none in stock the result is
    // 1.
    research.nGiveNum = std::clamp(count, 1u, std::max(1u, research.nItemCount));
    tellResearch(player, NotifyWorshipData::WORSHIP_LIMIT);
}

void raiseResearch(PracticePlayer& player, u32 type) {
    WorshipData& research = player.part<Commander>().research;
    const auto& levels = Commander::RESEARCH_LEVELS;
    // The type comes from the client and indexes the array, so it is checked first.
    if (type < 1 || type > std::size(levels)) return;
    u32& level = research.*levels[type - 1];
    const auto* now = WorshipTempletData::getTemplet(type, level);
    // The price stands in the row of the present level, while the row after it only shows that
    // there is a level to reach. The points are compared before the subtraction because they are
    // unsigned and would wrap: 400 points at a price of 150 leave 250.
    if (!now || !WorshipTempletData::getTemplet(type, level + 1) || research.nPoint < now->nUpVal) return;
    research.nPoint -= now->nUpVal;
    ++level;
    tellResearch(player, NotifyWorshipData::WORSHIP_RESET);
    // Research levels are part of the commander's power, so it is told anew once the level has
    // gone up.
    Quartermaster(player).tellPower();
}

}  // namespace

/// The commander's own equipment, the tech centre and its research.
void answerCommander(PracticeLink& link, PracticePlayer& player) {
    link.on<RequestStrengthenEquip>([&](const RequestStrengthenEquip& request) {
        improve(player, request.m_itemUuid, ITEM_ACTION_TYPE::IAT_STTH_EQUIP);
    });
    link.on<RequestPlantEquip>([&](const RequestPlantEquip& request) {
        improve(player, request.m_itemUuid, ITEM_ACTION_TYPE::IAT_PLANT_EQUIP);
    });
    link.on<RequestWorshipProduce>(
        [&](const RequestWorshipProduce& request) { produce(player, request.m_isAdvanced == 1); });
    link.on<RequestWorshipLimit>(
        [&](const RequestWorshipLimit& request) { setGift(player, request.m_nLimit); });
    link.on<RequestWorshipUpSkill>(
        [&](const RequestWorshipUpSkill& request) { raiseResearch(player, request.m_skillType); });
}

}  // namespace kv
