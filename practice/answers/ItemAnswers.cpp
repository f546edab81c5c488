/*
 * Carries out what a player does with the bag: using, selling, converting, moving and tidying
 * items. answerItems passes each request to one function, which looks the items up in the
 * commander's containers, maps from slot number to item. Quartermaster takes and gives items and
 * money, while swap and tidy rearrange the slots themselves and tell the client the outcome.
 * Requests that name an empty slot or an unknown item are mostly dropped without an answer.
 */
#include <algorithm>

#include "player/ItemTool.h"
#include "player/tables/ItemTables.h"
#include "practice/answers/InstanceAnswers.h"
#include "practice/answers/Quartermaster.h"
#include "practice/answers/Quests.h"
#include "protocol/EconomyCodes.h"
#include "protocol/TankCodes.h"

namespace kv {

namespace {

using namespace CONTAINER_TYPE;
using namespace ITEM_TYPE;

void use(PracticePlayer& player, const RequestUseItem& request) {
    Commander& commander = player.part<Commander>();
    Quartermaster stores(player);
    const i32 container = i32(request.m_contType);
    const auto& slots = commander.items[container];
    const auto place = slots.find(request.m_iSlotNo);
    if (place == slots.end()) return;
    // A copy, since takeFrom may remove the slot while the template id is still needed after it.
    const ITEM_INSTANCE item = place->second;
    const auto* row = ItemTempletData::getTemplet(item.m_templateId);
    if (!row) return;

    // At least one piece and at most the stack: of 5 pieces, a request for 0 uses 1 and a request
    // for 99 uses 5.
    const i32 count = std::clamp(request.m_iCount, 1, item.m_count);
    switch (row->nType) {
        case ITEM_T_EXP:
            // The items are spent only when there is such a tank and train accepts the experience,
            // which is iReuseA for each piece: 3 pieces of 100 make 300. Otherwise the client is
            // told how the slot really stands.
            if (TankInstance* tank = commander.tankOfKind(request.m_target);
                tank && stores.train(*tank, row->iReuseA * count)) {
                stores.takeFrom(container, request.m_iSlotNo, count);
                Quests(player).count(CHECK_TYPE::CKT_USE_ITEM, item.m_templateId, u32(count));
            } else {
                stores.tellItem(container, request.m_iSlotNo);
            }
            break;
        case ITEM_T_PRESENT:
        case ITEM_T_DROP:
            stores.takeFrom(container, request.m_iSlotNo, count);
            stores.award(SETTLE_TYPE::ST_USE_ITEM, contentsOfPack(item.m_templateId, count));
            break;
        case ITEM_T_SOLO_MULT:
            // One card goes, whatever count was asked for, and only if multiplyRewards has put it
            // in force.
            if (multiplyRewards(player, *row)) stores.takeFrom(container, request.m_iSlotNo, 1);
            break;
        case ITEM_T_TANK_SKIN:
            if (TankInstance* tank = commander.tankOfKind(u32(row->iReuseA))) {
                tank->m_externalId = u32(row->iReuseB);
                stores.tellTank(*tank, TANK_INST_OP_TYPE::TIOT_CHANGE_EXTERNAL);
            }
            break;
        default: break;
    }
}

void sell(PracticePlayer& player, const RequestSaleItem& request) {
    Quartermaster stores(player);
    std::map<i32, i64> gain;  // by COIN_TYPE
    for (const SaleInfo& sale : request.m_saleVec) {
        // Each sale looks its slot up again, so a slot named twice is held to what the first sale
        // has left there.
        const auto& slots = player.part<Commander>().items[i32(request.m_contType)];
        const auto place = slots.find(sale.m_slotNo);
        if (place == slots.end()) continue;
        const auto* row = ItemTempletData::getTemplet(place->second.m_templateId);
        if (!row || row->iSalePrice <= 0) continue;
        const i32 count = std::clamp(sale.m_iCount, 0, place->second.m_count);
        // Reckon the price before takeFrom, which may remove the item that place points to.
        gain[ItemTool::getItemSellCoinType(i32(row->nType))] += i64{row->iSalePrice} * count;
        stores.takeFrom(i32(request.m_contType), sale.m_slotNo, count);
    }
    // One payment for each kind of coin: 3 pieces at 50 and 2 at 20 in the same coin come as a
    // single 190.
    for (const auto& [coinType, amount] : gain)
        stores.addMoney(coinType, amount, COIN_OPERATE::ITEM_SALE_GET);
}

void convert(PracticePlayer& player, const RequestConvertItem& request) {
    constexpr u32 MOST = 10'000;
    const auto* recipe = ConvertData::getTemplet(request.m_nConvertId);
    // The limit also keeps the count well within i32 for the conversion below.
    if (!recipe || request.m_nConvertCnt == 0 || request.m_nConvertCnt > MOST) return;
    const i32 count = i32(request.m_nConvertCnt);
    Quartermaster::Price price{.coinType = recipe->nCoinType,
                               .amount = i64{recipe->iPrice} * count,
                               .reason = COIN_OPERATE::CONVERT_ITEM};
    // Inputs grow with the count, so a recipe with 3 of an item, made 4 times, needs 12. Money and
    // items go into one price, and the new item is given only if take succeeds.
    for (const ConvertTemplet::Input& input : recipe->inputs())
        price.items.push_back({input.itemId, input.count * count});
    Quartermaster stores(player);
    if (stores.take(price))
        stores.award(SETTLE_TYPE::ST_CONVERT, {.m_itemVec = {{recipe->nNewItemId, count}}});
}

/// Puts an item on, or takes it off.
void swap(PracticePlayer& player, const RequestSwapItem& request) {
    auto& slots = player.part<Commander>().items[i32(request.m_contType)];
    // Both slots are emptied before either is filled, or the first item would overwrite the
    // second. An empty slot yields an empty handle, so this also moves an item to a free place. If
    // both numbers are the same, the second handle is empty and the item returns to its slot.
    auto a = slots.extract(request.m_iOriginSlot), b = slots.extract(request.m_iDestSlot);
    ItemSwapOk answer{
        .m_contType = request.m_contType, .m_slotA = request.m_iOriginSlot, .m_slotB = request.m_iDestSlot};
    if (a) {
        answer.m_itemA = a.mapped().m_itemUuid;
        slots[request.m_iDestSlot] = a.mapped();
    }
    if (b) {
        answer.m_itemB = b.mapped().m_itemUuid;
        slots[request.m_iOriginSlot] = b.mapped();
    }
    player.tell(answer);
    if (request.m_contType == CT_EQUIP) Quartermaster(player).tellPower();
}

/// Puts what lies beside its like on top of it.
void stack(std::vector<ITEM_INSTANCE>& items) {
    // Only neighbours are joined, so the items must come sorted by kind. Stacks of 3 and 5 become
    // one of 8, which keeps the first one's other fields, such as its uuid.
    std::vector<ITEM_INSTANCE> stacks;
    for (const ITEM_INSTANCE& item : items)
        if (!stacks.empty() && stacks.back().m_templateId == item.m_templateId)
            stacks.back().m_count += item.m_count;
        else
            stacks.push_back(item);
    items = std::move(stacks);
}

/// The bag in the order of the item table, without gaps, and all of a kind on one stack. What is worn stays
/// where it is.
void tidy(PracticePlayer& player) {
    Commander& commander = player.part<Commander>();
    const auto place = [](const ITEM_INSTANCE& item) {
        const auto* row = ItemTempletData::getTemplet(item.m_templateId);
        // The template id comes second so that kinds with the same nSortId don't mix, which would
        // keep stack from joining them.
        return std::pair(row ? row->nSortId : 0, item.m_templateId);
    };
    for (const i32 container : {CT_EQUIP, CT_GROCERY, CT_MATERIAL}) {
        const i32 first = container == CT_EQUIP ? ITEM_SLOT_DIVIDE::SLOT_EQUIP_CONT_MIN : 0;
        auto& slots = commander.items[container];
        std::vector<ITEM_INSTANCE> items;
        // Worn equipment lies in the slots below first and isn't touched. The others are taken out
        // completely before the refill, so that no old slot remains behind the new, shorter row.
        for (auto slot = slots.lower_bound(first); slot != slots.end(); slot = slots.erase(slot))
            items.push_back(slot->second);
        std::ranges::stable_sort(items, {}, place);
        if (container != CT_EQUIP) stack(items);
        for (std::size_t i = 0; i < items.size(); ++i)
            slots[first + i32(i)] = items[i];
        player.tell(commander.listItems(container, NotifyItemList::REFRESH_ITEM));
    }
}

}  // namespace

/// The bag: using, selling, turning into other things, putting on.
void answerItems(PracticeLink& link, PracticePlayer& player) {
    link.on<RequestUseItem>([&](const RequestUseItem& request) { use(player, request); });
    link.on<RequestSaleItem>([&](const RequestSaleItem& request) { sell(player, request); });
    link.on<RequestConvertItem>([&](const RequestConvertItem& request) { convert(player, request); });
    link.on<RequestSwapItem>([&](const RequestSwapItem& request) { swap(player, request); });
    link.on<RequestCleanUpCont>([&](const RequestCleanUpCont&) { tidy(player); });
}

}  // namespace kv
