/*
 * Changes what a commander owns, such as money, items, tanks and experience, and tells the client.
 * Awards flow from award() through give() to addMoney(), addItem() and addStamina(); an item that
 * stands for a tank goes on to addTank(), which comes back to addItem() with drawings if the tank
 * is there already. Payments run from take() through takeItem() to takeFrom(). The state lies in
 * the player's parts, so a Quartermaster can be made for a single call, even when tellPower()
 * leaves a report waiting.
 */
#include "practice/answers/Quartermaster.h"

#include <algorithm>

#include "player/ItemTool.h"
#include "player/TankInstanceTool.h"
#include "player/tables/ItemTables.h"
#include "player/tables/LevelTables.h"
#include "player/tables/TankTables.h"
#include "protocol/CurrencyMessages.h"
#include "protocol/EconomyCodes.h"
#include "protocol/TankCodes.h"

namespace kv {

namespace {

using namespace CONTAINER_TYPE;

constexpr u32 SKILL_POINT_PAUSE = 600;

/// By COIN_TYPE.
i32& balance(CHAR_CURRENCY& currency, i32 coinType) {
    using Currency = CHAR_CURRENCY;
    constexpr i32 Currency::*BALANCES[] = {
        &Currency::m_iCash,    &Currency::m_iGolden,    &Currency::m_iSilver,    &Currency::m_iHonor,
        &Currency::m_icrystal, &Currency::m_iChallenge, &Currency::m_iExpedition};
    // Types count from 1 and the array from 0: type 2 reads index 1, m_iGolden. A type outside the
    // range is clamped to the nearest one, so 0 ends up as m_iCash.
    return currency.*BALANCES[std::clamp(coinType, 1, COIN_TYPE::COIN_MAX - 1) - 1];
}

/// What stands for a tank in awards.
u32 itemForTank(u32 tankId) {
    const auto items = ItemTempletData::getTempletList(ITEM_TYPE::ITEM_T_TANK);
    const auto item = std::ranges::find(items, i32(tankId), &ItemTemplet::iReuseA);
    return item == items.end() ? 0 : (*item)->nItemId;
}

// The waiting report of tellPower(). It belongs to the player, because the next Quartermaster must
// be able to end what an earlier one began.
struct LaterPower {
    Subscription news;
};

// Worn pieces are neither counted by countOf() nor taken by takeItem(), so nobody pays with what
// the commander has on.
bool isWorn(i32 container, i32 slot) {
    return container == CT_EQUIP && slot < ITEM_SLOT_DIVIDE::SLOT_EQUIP_CONT_MIN;
}

}  // namespace

// The whole price is checked before the first thing goes, so a refusal leaves no half payment. An
// amount of 0 or less is free and skips addMoney().
bool Quartermaster::take(const Price& price) {
    const bool isPayable = price.amount <= 0 || balance(m_commander.currency, price.coinType) >= price.amount;
    if (!isPayable || !std::ranges::all_of(price.items, [this](const SettleItemInfo& item) {
            return countOf(item.m_itemId) >= item.m_count;
        }))
        return false;
    for (const SettleItemInfo& item : price.items)
        takeItem(item.m_itemId, item.m_count);
    if (price.amount > 0) addMoney(price.coinType, -price.amount, price.reason);
    return true;
}

void Quartermaster::takeFrom(i32 container, i32 slot, i32 count) {
    auto& slots = m_commander.items[container];
    const auto item = slots.find(slot);
    if (item == slots.end()) return;
    item->second.m_count -= count;
    if (item->second.m_count > 0) return tellItem(container, slot, false);
    // The message needs the uuid, so the slot is erased after it.
    m_player.tell(NotifyDeleteItem{
        .m_contType = u32(container), .m_slotVec = {slot}, .m_itemUuidVec = {item->second.m_itemUuid}});
    slots.erase(item);
}

void Quartermaster::addMoney(i32 coinType, i64 amount, i32 reason) {
    constexpr i64 MOST = 2'000'000'000;
    i32& money = balance(m_commander.currency, coinType);
    // Added as i64, so the sum can't overflow before it is cut: 1'999'999'990 and 50 more give
    // 2'000'000'000, which still fits an i32.
    money = i32(std::clamp<i64>(money + amount, 0, MOST));
    m_player.tell(
        CharCurrencyAction{.m_flow = u16(amount < 0 ? COIN_FLOW::COIN_WITHDRAW : COIN_FLOW::COIN_DEPOSIT),
                           .m_reason = u16(reason),
                           .m_currency = m_commander.currency});
}

void Quartermaster::addItem(u32 templateId, i32 count, u8 howTanksCome) {
    const auto* item = ItemTempletData::getTemplet(templateId);
    if (!item || count <= 0) return;
    if (item->nType == ITEM_TYPE::ITEM_T_TANK) {
        // One at a time, because the first may be new and the next a double: two of a tank not yet
        // owned give the tank and, once, its drawings.
        for (i32 i = 0; i < count; ++i)
            addTank(u32(item->iReuseA), howTanksCome);
        return;
    }
    if (templateId == ItemTool::TECH_ITEM_ID) {  // the tech centre keeps it
        m_commander.research.nItemCount += u32(count);
        return m_player.tell(NotifyWorshipData{.m_notifyType = NotifyWorshipData::WORSHIP_UPDATE,
                                               .m_data = m_commander.research});
    }
    const i32 container = i32(item->nContType);
    if (item->nType != ITEM_TYPE::ITEM_T_CHAR_EQUIP)
        for (auto& [slot, stack] : m_commander.items[container])
            if (stack.m_templateId == templateId) {
                stack.m_count += count;
                return tellItem(container, slot, false);
            }
    tellItem(container, m_commander.addItem(container, templateId, count), true);
}

void Quartermaster::addStamina(i32 amount) {
    // Sets no upper limit, so awards may lift stamina above the level's maximum; recover() minds
    // that limit itself.
    m_commander.character.thew += amount;
    m_player.tell(NotifyThew{.m_thew = m_commander.character.thew});
}

void Quartermaster::addExperience(i32 amount) {
    if (amount <= 0) return;
    CHAR_BASIC& character = m_commander.character;
    const auto before = character.level;
    i32 stamina = 0;
    character.exp += amount;
    // What is left carries over: if two levels take 100 and 150, 270 points from 0 rise both and
    // leave 20. A need of 0 or less means no further level and ends the loop.
    for (i32 needed = CharLevelTool::getUpgradeNeedExp(character.level);
         needed > 0 && character.exp >= needed; needed = CharLevelTool::getUpgradeNeedExp(character.level)) {
        character.exp -= needed;
        ++character.level;
        if (const auto* row = CharLevelData::getTemplet(character.level)) stamina += row->iAddThew;
    }
    if (character.level != before) {
        // The level comes last, and once: the client celebrates it at once, and shows the stamina that it
        // knows.
        addStamina(stamina);
        m_player.tell(NotifyAddLevel{.m_nChar = m_player.accountId,
                                     .m_nLevel = character.level,
                                     .m_type = u8(LEVEL_TYPE::LT_CHAR_LEVEL)});
    }
    m_player.tell(NotifyCharExp{
        .m_nExp = u32(character.exp), .m_iAddExp = amount, .m_type = u8(LEVEL_TYPE::LT_CHAR_LEVEL)});
}

bool Quartermaster::train(TankInstance& tank, i32 exp) {
    const auto* row = CharLevelData::getTemplet(m_commander.character.level);
    const u32 highest = row ? row->nTankLvMax : tank.m_level;
    i32 needed = TankInstanceTool::getTankUpExp(i32(tank.m_level));
    // At the highest level, a tank that needs 500 and has 450 may take 50 more, but 51 are refused
    // before anything changes. The sum is i64, so a large gift can't overflow it.
    if (tank.m_level >= highest && i64{tank.m_iExp} + exp > needed) return false;
    tank.m_iExp += exp;
    while (needed > 0 && tank.m_iExp >= needed && tank.m_level < highest) {
        tank.m_iExp -= needed;
        needed = TankInstanceTool::getTankUpExp(i32(++tank.m_level));
    }
    // A rise that stops at the highest level may leave more than the next one takes; the surplus
    // is lost. Without a next level nothing stays.
    tank.m_iExp = std::min(tank.m_iExp, std::max(needed, 0));
    tellTank(tank, TANK_INST_OP_TYPE::TIOT_GET_EXP);
    return true;
}

void Quartermaster::addSkillPoints(i32 amount) {
    constexpr u32 MOST = 10;
    u32& points = m_commander.character.skill_points;
    u32& next = m_commander.nextSkillPoint;
    // A negative amount spends points, as unsigned arithmetic wraps round to the right difference;
    // it must not exceed what is there.
    points += u32(amount);
    // A next of 0 means that no point is on its way. A pause that already runs is left alone, so
    // spending another point doesn't delay the coming one.
    if (points >= MOST)
        next = 0;
    else if (next == 0)
        next = serverSecond() + SKILL_POINT_PAUSE;
    m_player.tell(NotifySkillPoints{.m_skillPoints = points, .m_nRefreshTime = next});
}

void Quartermaster::recover() {
    constexpr u32 STAMINA_PAUSE = 360;
    const u32 now = serverSecond(), come = (now - m_commander.staminaSince) / STAMINA_PAUSE;
    // Moves on by whole pauses to keep the rest: 800 seconds bring 2 points, and 80 seconds count
    // towards the third. It moves without room too, so full stamina saves nothing up.
    m_commander.staminaSince += come * STAMINA_PAUSE;
    const auto* level = CharLevelData::getTemplet(m_commander.character.level);
    const i32 room = level ? i32(level->nThewMax) - m_commander.character.thew : 0;
    if (const i32 points = std::min(i32(come), room); points > 0) addStamina(points);
    // The reference leads to the field that addSkillPoints() sets to 0 at ten points, which ends
    // the loop. The pause is added before the call, so the old rhythm goes on: if next lies 1300
    // seconds back, up to three points come, and another is due in 500.
    for (u32& next = m_commander.nextSkillPoint; next != 0 && next <= now;) {
        next += SKILL_POINT_PAUSE;
        addSkillPoints(1);
    }
}

void Quartermaster::addTank(u32 templateId, u8 how) {
    const auto* row = TankBaseData::getTemplet(templateId);
    if (!row) return;
    NotifyGiveTank gift{.m_bType = how, .m_nTankId = templateId, .m_nItemId = itemForTank(templateId)};
    const bool isNew = !m_commander.tankOfKind(templateId);
    if (isNew) {
        m_commander.addTank(templateId, 1, u8(row->nStar));
        m_commander.updatePower();  // the list says what the tank is worth
        m_player.tell(NotifyTankList{.m_tankVec = {m_commander.tanks.back()},
                                     .m_notifyType = NotifyTankList::ADD_TANK});
    } else {
        gift.m_nTankChip = row->nItemId;
        gift.m_iChipCount = i32(row->iItemCount);
        addItem(gift.m_nTankChip, gift.m_iChipCount);
    }
    m_player.tell(gift);
    if (isNew) tellPower();  // the client shows the tank first
}

void Quartermaster::give(const SettleAwardInfo& award, u8 howTanksCome) {
    const std::pair<i32, i32> money[] = {{COIN_TYPE::COIN_CASH, award.m_cash},
                                         {COIN_TYPE::COIN_GOLDEN, award.m_golden},
                                         {COIN_TYPE::COIN_GIFT, award.m_gift},
                                         {award.m_tokenType, award.m_tokenNum}};
    for (const auto& [coinType, amount] : money)
        if (amount > 0) addMoney(coinType, amount, COIN_OPERATE::CO_NONE);
    for (const auto* items : {&award.m_itemVec, &award.m_addItemVec})
        for (const SettleItemInfo& item : *items)
            addItem(item.m_itemId, item.m_count, howTanksCome);
    if (award.m_thew > 0) addStamina(award.m_thew);
}

void Quartermaster::award(i32 settleType, const SettleAwardInfo& award) {
    give(award,
         settleType == SETTLE_TYPE::ST_USE_ITEM ? NotifyGiveTank::TANK_USEITEM : NotifyGiveTank::TANK_AWARD);
    m_player.tell(NotifySettleAward{.m_opType = u32(settleType), .m_info = award, .m_isShow = 1});
}

TankInstance* Quartermaster::findTank(const std::string& uuid) {
    const auto tank = std::ranges::find(m_commander.tanks, uuid, &TankInstance::m_tankUuid);
    return tank == m_commander.tanks.end() ? nullptr : &*tank;
}

// Expects a tank of this commander: updatePower() runs first, so that the message carries its new
// worth. The commander's total is reported if it moved, after equipping two seconds later.
void Quartermaster::tellTank(const TankInstance& tank, i32 operation) {
    const i32 before = m_commander.character.milExp;
    m_commander.updatePower();
    m_player.tell(UpdateTankInstance{.m_tankInst = tank, .m_opType = u8(operation)});
    constexpr i64 GAINS_OF_A_PIECE = 2000;
    if (m_commander.character.milExp != before)
        tellPower(operation == TANK_INST_OP_TYPE::TIOT_EQUIP ? GAINS_OF_A_PIECE : 0);
}

void Quartermaster::tellPower(i64 delay) {
    Subscription& later = m_player.part<LaterPower>().news;
    // Drops a waiting report, since the new one sends the total of its own moment: two pieces put
    // on within two seconds give one report.
    later.end();
    if (delay > 0) {
        later = clock().after(delay, [&player = m_player] { Quartermaster(player).tellPower(); });
        return;
    }
    m_commander.updatePower();
    m_player.tell(NotifyUpdateCharData{.m_bType = NotifyUpdateCharData::CHAR_UPDATE_POWER,
                                       .m_upData = std::to_string(m_commander.character.milExp)});
}

i32 Quartermaster::doneToday(u32 limitId) const {
    return (*m_commander.limits)[limitId];
}

void Quartermaster::countToday(u32 limitId) {
    m_player.tell(NotifyLimitInfo{.m_infos = {{limitId, ++(*m_commander.limits)[limitId]}}});
}

i64 Quartermaster::countOf(u32 templateId) const {
    i64 count = 0;
    for (const auto& [container, slots] : m_commander.items)
        for (const auto& [slot, item] : slots)
            if (item.m_templateId == templateId && !isWorn(container, slot)) count += item.m_count;
    return count;
}

void Quartermaster::takeItem(u32 templateId, i64 count) {
    // Walks over a copy, because takeFrom() erases emptied slots from the real map. For 7 out of
    // stacks of 5 and 4, the first goes and the second keeps 2.
    for (const auto& [container, slots] : std::map(m_commander.items))
        for (const auto& [slot, item] : slots) {
            if (item.m_templateId != templateId || isWorn(container, slot) || count <= 0) continue;
            const i32 taken = i32(std::min<i64>(count, item.m_count));
            takeFrom(container, slot, taken);
            count -= taken;
        }
}

/// Skins are news to the client only as a list.
void Quartermaster::tellItem(i32 container, i32 slot, bool isNew) {
    // The slot must be filled already: asking for an empty one here would create it.
    const ITEM_INSTANCE& item = m_commander.items[container][slot];
    if (isNew && container == CT_TANK_SKIN)
        m_player.tell(NotifyItemList{.m_contType = u32(container),
                                     .m_slotVec = {{slot, item.m_itemUuid}},
                                     .m_itemVec = {item},
                                     .m_notifyType = NotifyItemList::ADD_ITEM});
    else
        m_player.tell(UpdateItemInstance{.m_contType = u32(container), .m_slotNo = slot, .m_item = item});
}

// Tanks are listed as the items that stand for them, which addItem() turns back into tanks. An
// unknown pack gives an empty award; a row of 5, taken 3 times, gives 15.
SettleAwardInfo contentsOfPack(u32 presentId, i32 times) {
    SettleAwardInfo contents;
    const auto* rows = ItemPresentData::getTempletList(presentId);
    if (!rows) return contents;
    for (const ItemPresentTemplet& row : *rows) {
        const i32 count = row.iCount * times;
        if (row.nGiveType == PRESENT_GIVE_TYPE::PRESENT_GIVE_ITEM)
            contents.m_itemVec.push_back({row.nReuseA, count});
        else if (row.nGiveType == PRESENT_GIVE_TYPE::PRESENT_GIVE_TANK)
            contents.m_itemVec.push_back({itemForTank(row.nReuseA), count});
        else if (row.nReuseA == COIN_TYPE::COIN_GOLDEN)
            contents.m_golden += count;
        else
            contents.m_cash += count;  // packs say vouchers and show diamonds
    }
    return contents;
}

}  // namespace kv
