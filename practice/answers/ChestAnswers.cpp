/*
 * Sells and gives away chests. The message that describes the chests to the client is also where a
 * player's free openings are stored, and chestsOf brings it up to date before each use. An opening
 * is checked, then paid, then drawn, and only then put into the stores and shown. The drawing uses
 * one random generator for all players.
 */
#include <algorithm>
#include <random>

#include "core/CTime.h"
#include "player/ItemTool.h"
#include "player/tables/ItemTables.h"
#include "practice/answers/Day.h"
#include "practice/answers/Quartermaster.h"
#include "practice/answers/Quests.h"
#include "protocol/EconomyCodes.h"
#include "protocol/StoreMessages.h"

namespace kv {

namespace {

using namespace CHEST_TYPE;
using namespace ITEM_TYPE;

constexpr u32 VIP_THAT_OPENS_THE_SOLE_CHEST = 10, SOLE_PRICE = 400;
constexpr std::size_t BATCH = 10, IN_THE_SOLE_CHEST = 4;

/// A player's chests as the client is told of them.
NotifyCharChest& chestsOf(PracticePlayer& player) {
    constexpr u32 SOLE_HOTS[] = {50007, 53004, 40003, 51903}, ADDED = 10000;
    auto& chests = player.part<NotifyCharChest>();
    chests.m_solePrice = SOLE_PRICE;
    // Gold opens free five times a day, 600 seconds apart; the diamond chest opens free once in 46
    // hours. Ten at once cost nine single prices in both: 18000 for 2000 each, 2520 for 280 each.
    chests.m_goldConfig = {CHEST_GOLD, COIN_TYPE::COIN_GOLDEN, 5, 600, 2000, 18000};
    chests.m_cashConfig = {CHEST_CASH, COIN_TYPE::COIN_CASH, 1, 46 * CTime::HOUR_SECOND, 280, 2520};
    // The list lives on with the player, so without this each call would add the four items again.
    chests.m_soleHots.clear();
    for (const u32 item : SOLE_HOTS)
        chests.m_soleHots.push_back(item + ADDED);
    // The count starts anew with the date, but the time of the last opening stays: the 600 seconds
    // also hold across midnight.
    if (!CTime::isTheSameDate(chests.m_goldLast, serverSecond())) chests.m_goldTimes = 0;
    // Here the interval counts and not the date, so a new day alone gives no new opening.
    if (chests.m_cashLast + chests.m_cashConfig.nInterval <= serverSecond()) chests.m_cashTimes = 0;
    return chests;
}

class Lot {
public:
    /// Something of these types, and of at least this quality.
    SettleItemInfo draw(std::initializer_list<i32> types, i32 quality, u32 most) {
        // All matching items go into one list with equal chances, so a type with more items comes
        // up more often. At least one must match, or the remainder below is taken by zero.
        std::vector<const ItemTemplet*> choice;
        for (const i32 type : types)
            for (const ItemTemplet* item : ItemTempletData::getTempletList(type))
                if (item->iQuality >= quality && item->nItemId != ItemTool::GOLD_ITEM_ID)
                    choice.push_back(item);
        // The amount runs from 1 to most: with 3 it is 1, 2 or 3.
        return {choice[m_random() % choice.size()]->nItemId, i32(1 + m_random() % most)};
    }
    /// A tank, if possible one that the commander hasn't got.
    SettleItemInfo drawTank(const Commander& commander) {
        const auto all = ItemTempletData::getTempletList(ITEM_T_TANK);
        // A copy, so that the full list is still there when the commander owns every kind. The
        // item's iReuseA holds the id of the tank it stands for.
        auto choice = all;
        std::erase_if(choice, [&](const ItemTemplet* item) {
            return std::ranges::count(commander.tanks, u32(item->iReuseA), &TankInstance::m_tpltId) > 0;
        });
        if (choice.empty()) choice = all;
        return {choice[m_random() % choice.size()]->nItemId, 1};
    }
    bool isOneIn(u32 chances) { return m_random() % chances == 0; }
    void shuffle(std::vector<SettleItemInfo>& items) { std::ranges::shuffle(items, m_random); }

private:
    std::mt19937 m_random{std::random_device()()};
};

/// Ten at once hold something good for certain: the gold chest something blue, the diamond chest a tank.
std::vector<SettleItemInfo> contentsOf(const Commander& commander, u32 chestType, bool isBatch) {
    // Created and seeded at the first opening, then kept for all later ones. Being static, it
    // needs no capture in the lambda below.
    static Lot lot;
    std::vector<SettleItemInfo> contents;
    const auto thing = [](i32 quality) {
        return lot.draw({ITEM_T_EXP, ITEM_T_GENERAL, ITEM_T_ENGINE}, quality, 3);
    };
    // Four things of quality 4 or more, whether or not a batch was asked for.
    if (chestType == CHEST_SOLE) {
        while (contents.size() < IN_THE_SOLE_CHEST)
            contents.push_back(thing(4));
        return contents;
    }
    const bool isGold = chestType == CHEST_GOLD;
    // The certain one counts towards the ten, so the loop below adds nine. Without a batch it adds
    // the only one.
    if (isBatch) contents.push_back(isGold ? thing(3) : lot.drawTank(commander));
    while (contents.size() < (isBatch ? BATCH : 1))
        contents.push_back(!isGold && lot.isOneIn(8) ? lot.draw({ITEM_T_TANK}, 0, 1) : thing(isGold ? 1 : 2));
    // Otherwise the certain one would always come first.
    lot.shuffle(contents);
    return contents;
}

/// Takes a free opening, or the price. The reason why not, or 0.
u32 pay(PracticePlayer& player, const RequestChestOpen& request) {
    // Resets counts that have run out, so the checks below see today's state.
    NotifyCharChest& chests = chestsOf(player);
    const bool isGold = request.m_chestType == CHEST_GOLD;
    const CHEST_CONFIG& rules = isGold ? chests.m_goldConfig : chests.m_cashConfig;
    if (request.m_isFree != 0) {
        // References into the player's record: the assignments below are what uses up the free
        // opening.
        u32& last = isGold ? chests.m_goldLast : chests.m_cashLast;
        u16& times = isGold ? chests.m_goldTimes : chests.m_cashTimes;
        // Only a single opening can be free. The sole chest is ruled out by name, as it would
        // otherwise use up the diamond chest's turn. With gold last opened at second 1000, second
        // 1599 is refused and 1600 passes.
        if (request.m_isBatch != 0 || request.m_chestType == CHEST_SOLE || times >= rules.nFreeTimes ||
            last + rules.nInterval > serverSecond())
            return NotifyChestError::NO_FREE_TIMES;
        last = serverSecond();
        ++times;
        return 0;
    }
    // The sole chest has one price, whatever the batch flag says.
    const u32 price = request.m_chestType == CHEST_SOLE ? SOLE_PRICE
                      : request.m_isBatch != 0          ? rules.nBatchPrice
                                                        : rules.nSinglePrice;
    const bool isPaid =
        Quartermaster(player).take({.coinType = isGold ? COIN_TYPE::COIN_GOLDEN : COIN_TYPE::COIN_CASH,
                                    .amount = price,
                                    .reason = COIN_OPERATE::CHEST_OPEN_COST});
    return isPaid ? 0 : NotifyChestError::NO_ENOUGH_COIN;
}

void open(PracticeLink& link, PracticePlayer& player, const RequestChestOpen& request) {
    // Without the item tables there would be nothing to draw from, so this is refused before any
    // payment.
    const bool hasTables = !ItemTempletData::getTempletList(ITEM_T_TANK).empty();
    if (!hasTables || request.m_chestType >= CHEST_MAX ||
        (request.m_chestType == CHEST_SOLE &&
         player.part<Commander>().vipLevel() < VIP_THAT_OPENS_THE_SOLE_CHEST))
        return link.send(NotifyChestError{.m_errorNo = NotifyChestError::DATABASE_ERROR});
    // The last thing that can refuse. When it does, nothing has been drawn or given.
    if (const u32 error = pay(player, request)) return link.send(NotifyChestError{.m_errorNo = error});
    // Drawn once and used for both the stores and the result, so the client shows what was really
    // given.
    const auto contents = contentsOf(player.part<Commander>(), request.m_chestType, request.m_isBatch != 0);
    Quartermaster stores(player);
    for (const SettleItemInfo& item : contents) {
        const auto* row = ItemTempletData::getTemplet(item.m_itemId);
        // A tank goes to the garage under its own id from iReuseA; its count isn't needed, as
        // tanks are drawn singly.
        if (row->nType == ITEM_T_TANK)
            stores.addTank(u32(row->iReuseA), NotifyGiveTank::TANK_CHEST);
        else
            stores.addItem(item.m_itemId, item.m_count);
    }
    link.send(NotifyChestResult{.m_result = contents});
    // A batch counts as ten openings for the quests.
    Quests(player).count(CHECK_TYPE::CKT_OPEN_CHEST, 0, request.m_isBatch != 0 ? BATCH : 1);
}

}  // namespace

void answerChests(PracticeLink& link, PracticePlayer& player) {
    link.on<RequestChestUI>([&](const RequestChestUI&) { link.send(chestsOf(player)); });
    link.on<RequestChestOpen>([&](const RequestChestOpen& request) { open(link, player, request); });
}

/// So that the home screen tells what opens for free.
void tellChests(PracticeLink& link, PracticePlayer& player) {
    // Asks chestsOf anew each time, so the message each morning already has the gold count reset.
    const auto tell = [&link, &player] { link.send(chestsOf(player)); };
    tell();
    everyMorning(link, tell);
}

}  // namespace kv
