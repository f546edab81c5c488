/*
 * Answers questions about items by joining the model's lists with the template tables, and sends
 * the requests to use or convert them. It keeps no state: a query reads the model anew, and a
 * request changes nothing here, as the bag only changes when the server's notices reach the model.
 * The server knows an item by container and slot, so a request that begins with an item has to
 * find its slot first. Lookups that need a table row answer with 0, an empty string, null or
 * nothing when there is none.
 */
#include "player/ItemTool.h"

#include <algorithm>
#include <fmt/format.h>
#include <limits>

#include "core/CLog.h"
#include "core/CWindowManager.h"
#include "core/ResPath.h"
#include "player/CharModel.h"
#include "player/PendingAnswer.h"
#include "player/tables/ItemTables.h"
#include "protocol/EconomyCodes.h"

namespace kv {
namespace {

using namespace CONTAINER_TYPE;
using namespace ITEM_TYPE;
constexpr const char* ITEM_TOOL = "ItemTool";

/// What answers a request that takes something out of the bag.
constexpr std::initializer_list<u16> BAG_CHANGES = {MSG_UPDATE_ITEM_INSTANCE, MSG_NOTIFY_ITEM_DELETE};

PackageItemModel& model() {
    return PackageItemModel::getInstance();
}

// Stacks of one template add up: 30 in one slot and 12 in another give 42. Empty slots come as
// null and are skipped. The sum runs in 64 bits and is clamped, so it can't wrap around when it
// becomes a u32.
u32 countOf(u32 templateId, const ItemList& items) {
    i64 count = 0;
    for (const ItemPtr& item : items)
        if (item && item->m_templateId == templateId) count += item->m_count;
    return static_cast<u32>(std::clamp<i64>(count, 0, std::numeric_limits<u32>::max()));
}

// Callers dereference the model's optional list without a check. So a container may only be named
// here if getPackageItemList() returns a list for it.
bool isBagContainer(i32 container) {
    return container == CT_EQUIP || container == CT_GROCERY || container == CT_MATERIAL;
}

/// How often an amount covers a price. Without a price there is no limit.
u32 timesCovered(i64 amount, i64 price) {
    // Only whole times count: 250 covers a price of 100 twice. The test for a price of 0 or less
    // also keeps the division from failing, and a negative amount gives 0.
    constexpr i64 NO_LIMIT = std::numeric_limits<u32>::max();
    return static_cast<u32>(price <= 0 ? NO_LIMIT : std::clamp<i64>(amount / price, 0, NO_LIMIT));
}

// Looks through groceries only. When nothing of the type is there, no window opens.
void trySell(i32 itemType, const WindowOf<ItemList>& window) {
    const ItemList items = ItemTool::getItemByItemType(model().getGroceryItemList(), itemType);
    if (!items.empty()) CWindowManager::getInstance().openWindow(window, items);
}

}  // namespace

u32 ItemTool::getItemNum(u32 templateId) {
    // The row says which container such items belong to, and only that one is searched. An unknown
    // id therefore counts as 0 without a line in the log.
    const auto* item = ItemTempletData::getTemplet(templateId);
    if (!item) return 0;
    const i32 container = static_cast<i32>(item->nContType);
    if (isBagContainer(container)) return countOf(templateId, *model().getPackageItemList(container));
    CLog::log(fmt::format("未处理的容器类型：{}", container), ITEM_TOOL);
    return 0;
}
u32 ItemTool::getMeterialItemNum(u32 templateId) {
    return countOf(templateId, model().getMeterialItemList());
}
u32 ItemTool::getGroceryItemNum(u32 templateId) {
    return countOf(templateId, model().getGroceryItemList());
}

i32 ItemTool::getSlot(i32 container, const std::string& itemUuid) {
    return model().getSlot(container, itemUuid);
}

ItemList ItemTool::getItemListWithoutNull(i32 container) {
    if (!isBagContainer(container)) {
        CLog::log(fmt::format("未处理的容器类型:{}", container), "getItemListWithoutNull");
        return {};
    }
    // The model's list has one place for each slot, with null for an empty one. After the erase a
    // position no longer tells the slot: ask getSlot() for that.
    ItemList items = *model().getPackageItemList(container);
    std::erase(items, nullptr);
    return items;
}

ItemPtr ItemTool::getFirstItemInstanceById(u32 templateId, i32 container) {
    if (!ItemTempletData::getTemplet(templateId)) return nullptr;
    // The list runs by slot, so the first match is the one in the lowest slot of the bag.
    const ItemList items = getItemListWithoutNull(container);
    const auto found =
        std::ranges::find(items, templateId, [](const ItemPtr& item) { return item->m_templateId; });
    return found == items.end() ? nullptr : *found;
}

// Null entries and items without a row drop out, so a list straight from the model may be passed
// in.
ItemList ItemTool::getItemByItemType(const ItemList& items, i32 itemType) {
    ItemList fitting;
    std::ranges::copy_if(items, std::back_inserter(fitting), [=](const ItemPtr& item) {
        const auto* row = item ? ItemTempletData::getTemplet(item->m_templateId) : nullptr;
        return row && static_cast<i32>(row->nType) == itemType;
    });
    return fitting;
}

ItemList ItemTool::getItemListNoInTypeList(const std::vector<i32>& types) {
    // Wider than the bag: worn equipment, portraits and tank looks are in it as well. The model
    // leaves out nulls here, which is why the test below may dereference each item.
    ItemList items = model().getAllItemInSlots();
    std::erase_if(items, [&](const ItemPtr& item) {
        const auto* row = ItemTempletData::getTemplet(item->m_templateId);
        return !row || std::ranges::find(types, static_cast<i32>(row->nType)) != types.end();
    });
    return items;
}

std::string ItemTool::getItemName(u32 templateId) {
    const auto* item = ItemTempletData::getTemplet(templateId);
    return item ? item->szName : "";
}

std::string ItemTool::getItemIcon(u32 templateId) {
    const auto* item = ItemTempletData::getTemplet(templateId);
    return item ? ResPath::ITEM_ICON_PATH + item->szIconPath1 : "";
}

i32 ItemTool::getAvatarSolt(u32 templateId) {
    // The model gives no list of the closet, so its occupied slots are asked for first and then
    // looked up one by one.
    for (const i32 slot : model().avatarSoltNoList())
        if (const ItemPtr item = model().getItem(CT_CLOSET, slot); item && item->m_templateId == templateId)
            return slot;
    return -1;
}

bool ItemTool::hasTankSkinId(u32 templateId) {
    return std::ranges::any_of(model().getTankSkinList(),
                               [=](const ItemPtr& item) { return item && item->m_templateId == templateId; });
}

bool ItemTool::isBind(u32 extFlag) {
    return extFlag & ITEM_EXT_FLAG_BIT::IEF_SYS_BIND;
}
bool ItemTool::isTimeStart(u32 extFlag) {
    return extFlag & ITEM_EXT_FLAG_BIT::IEF_TIME_START;
}

void ItemTool::sendUseItemRequest(i32 container, i32 slot, u32 target, i32 count) {
    sendAndWait(RequestUseItem{.m_contType = static_cast<u32>(container),
                               .m_iSlotNo = slot,
                               .m_target = target,
                               .m_iCount = count},
                BAG_CHANGES);
}

void ItemTool::reqUseItem(i32 container, i32 slot, u32 target) {
    // The slot is read at the moment of the request. If it is empty by now, or its item has no
    // row, nothing is sent.
    const ItemPtr item = model().getItem(container, slot);
    const auto* row = item ? ItemTempletData::getTemplet(item->m_templateId) : nullptr;
    if (!row) return;
    // The target is dropped on this way: such a request goes out with target 0 and count 0,
    // whatever the caller gave.
    if (row->nType != ITEM_T_EXP) return sendUseItemRequest(container, slot);
    // A finger that stays on a book goes on: nothing may come between them.
    PendingAnswer::of<RequestUseItem>().ask(
        RequestUseItem{.m_contType = static_cast<u32>(container), .m_iSlotNo = slot, .m_target = target},
        BAG_CHANGES);
}

void ItemTool::reqUseItemInstance(const ItemPtr& item) {
    if (!item) return;
    const auto* row = ItemTempletData::getTemplet(item->m_templateId);
    if (!row) return CLog::log(fmt::format("无效的物品ID{}", item->m_templateId), ITEM_TOOL);
    // The item in hand may be older than the bag, since the model replaces instances instead of
    // changing them. The uuid stays the same, so the slot is looked up by it, and an item that is
    // gone or worn gives -1 and ends here.
    const i32 container = static_cast<i32>(row->nContType), slot = getSlot(container, item->m_itemUuid);
    if (slot < 0) return CLog::log(fmt::format("找不到对应的物品索引{}", item->m_templateId), ITEM_TOOL);
    reqUseItem(container, slot);
}

void ItemTool::reqConvertItem(const ConvertTemplet& recipe, u32 count) {
    constexpr i64 MOST = std::numeric_limits<i32>::max();
    // Multiplied in 64 bits and then capped, as the message only holds an i32: 1000 times a price
    // of 3000000 is 3000000000 and goes out as 2147483647 instead of wrapping to a negative price.
    const GoodsCoinVal price{.m_coinType = static_cast<u32>(recipe.nCoinType),
                             .m_value = static_cast<i32>(std::min(i64{recipe.iPrice} * count, MOST))};
    sendAndWait(RequestConvertItem{.m_nConvertId = recipe.nId, .m_nConvertCnt = count, .m_coinVec = {price}},
                {MSG_NOTIFY_SETTLE_AWARD, MSG_UPDATE_ITEM_INSTANCE, MSG_NOTIFY_ITEM_DELETE});
}

// The scarcest of money and inputs decides. With 950 gold at a price of 100, 7 owned of an input
// that takes 2 and 12 of one that takes 5, the limits are 9, 3 and 2, so the answer is 2.
u32 ItemTool::getMaxConvertNum(const ConvertTemplet& recipe) {
    const CharModel& character = CharModel::getInstance();
    // Whatever isn't priced in COIN_CASH is measured against the gold.
    const i32 money = recipe.nCoinType == COIN_TYPE::COIN_CASH ? character.cash : character.gold.get();
    u32 most = timesCovered(money, recipe.iPrice);
    for (const auto& [itemId, count] : recipe.inputs())
        most = std::min(most, timesCovered(getItemNum(itemId), count));
    // Still the largest u32 when neither a price nor an input sets a limit, so callers that show
    // or send it need a bound of their own.
    return most;
}

// Nothing at all means that the pack is unknown. A known pack always gives a list, even if some of
// its rows were of a kind that is only logged.
std::optional<RewardListStruct> ItemTool::getItemListByPresentId(u32 presentId) {
    const auto* rows = ItemPresentData::getTempletList(presentId);
    if (!rows) {
        CLog::log(fmt::format("无效的礼包ID： {}", presentId));
        return {};
    }
    RewardListStruct pack;
    for (const ItemPresentTemplet& row : *rows) {
        switch (row.nGiveType) {
            case PRESENT_GIVE_TYPE::PRESENT_GIVE_COIN:
                if (row.nReuseA == COIN_TYPE::COIN_GOLDEN) pack.m_gold = row.iCount;
                if (row.nReuseA == COIN_TYPE::COIN_GIFT) pack.m_cash = row.iCount;
                break;
            case PRESENT_GIVE_TYPE::PRESENT_GIVE_ITEM:
                // These three lists run in parallel: id, count and time of one item share an
                // index, so they must always grow together.
                pack.m_arrItemId.push_back(row.nReuseA);
                pack.m_arrItemCount.push_back(row.iCount);
                pack.m_arrItemTime.push_back(row.iTime);
                break;
            case PRESENT_GIVE_TYPE::PRESENT_GIVE_TANK: pack.m_arrTankId.push_back(row.nReuseA); break;
            default: CLog::log(fmt::format("未处理的礼包奖励类型：{}", row.nGiveType), ITEM_TOOL);
        }
    }
    return pack;
}

// The first tank look among the pack's items wins. What is returned is the item's iReuseB, not its
// template id.
u32 ItemTool::getTankSkinIdInPresent(u32 presentId) {
    if (const auto* rows = ItemPresentData::getTempletList(presentId))
        for (const ItemPresentTemplet& row : *rows) {
            if (row.nGiveType != PRESENT_GIVE_TYPE::PRESENT_GIVE_ITEM) continue;
            const auto* item = ItemTempletData::getTemplet(row.nReuseA);
            if (item && item->nType == ITEM_T_TANK_SKIN) return static_cast<u32>(item->iReuseB);
        }
    return 0;
}

u32 ItemTool::getQualityColor(i32 quality) {
    // The index is the quality, from 0 to 5, and the lowest two share a colour. Quality 2 gives
    // 0x31EB4F; -1 and 6 lie outside and give 0.
    constexpr u32 QUANTITY_COLOR[] = {0xDAFDFE, 0xDAFDFE, 0x31EB4F, 0x59FAFF, 0xFF5EDF, 0xFF701A};
    return quality >= 0 && static_cast<std::size_t>(quality) < std::size(QUANTITY_COLOR)
               ? QUANTITY_COLOR[quality]
               : 0;
}

// ITEM_T_CASH is the one type sold for COIN_CASH; all others bring gold.
i32 ItemTool::getItemSellCoinType(i32 itemType) {
    return itemType == ITEM_T_CASH ? COIN_TYPE::COIN_CASH : COIN_TYPE::COIN_GOLDEN;
}

void ItemTool::trySellGoldItem() {
    trySell(ITEM_T_GOLDEN, WindowId::SELL_GOLD_ITEM);
}
void ItemTool::trySellDiamondItem() {
    trySell(ITEM_T_CASH, WindowId::SELL_DIAMOND_ITEM);
}

}  // namespace kv
