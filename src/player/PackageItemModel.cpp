/*
 * Keeps the player's items in two layers: each container maps its slots to uuids, and one map
 * shared by all leads from a uuid to an instance that is never changed, only replaced. A read goes
 * from slot to uuid to instance and gives null when either step finds nothing. A change is stored
 * first and told afterwards, so listeners can read the new state. What a container can do is
 * decided by its row in KINDS, where a missing event switches the matching operation off. Locks
 * are a separate set of slots and don't depend on an item being there.
 */
#include "player/PackageItemModel.h"

#include <algorithm>
#include <fmt/format.h>

#include "core/CLog.h"
#include "platform/motion/Clock.h"
#include "player/CharModel.h"
#include "protocol/EconomyCodes.h"

namespace kv {

using namespace CONTAINER_TYPE;
using namespace ITEM_SLOT_DIVIDE;

/// How the containers differ. An event that is missing is not told.
struct ContainerKind {
    // The key that find() searches by, so a type may only have one row.
    i32 type;
    // The range runs from firstSlot up to, but not including, firstSlot + slotCount. Worn
    // equipment shares the container with the bag's equipment but is read through a range of its
    // own.
    i32 firstSlot, slotCount;         // of the bag
    const Message<>* init = nullptr;  // missing: the container is not kept
    // Must be set wherever init is, because tellUpdate() dereferences it without a check.
    const Message<PackageItemUpdate>* update = nullptr;
    const Message<i32>*lock = nullptr, *unlock = nullptr;  // missing: no locks
    const Message<std::vector<i32>>* unlockAll = nullptr;
    bool isTidiedByHand = false;  // items can change places, and a deletion releases the slot
    bool tellsSet = true;         // a single item that is set is told
};

namespace {

constexpr const char* PACKAGE_ITEM_MODEL = "PackageItemModel";
// Milliseconds until tidying is allowed again.
constexpr i64 TIDY_PAUSE = 3500;

using Event = PackageItemEvent;
// The values go by position, so a new field in ContainerKind belongs at the end or shifts them
// all. Boosters have no init: only their locks are kept, never their items. Materials and the
// closet have no locks, and tank looks can only be unlocked slot by slot.
constexpr ContainerKind KINDS[] = {
    {CT_EQUIP, SLOT_EQUIP_CONT_MIN, SLOT_EQUIP_COUNT, &Event::EQUIP_INIT, &Event::EQUIP_UPDATE,
     &Event::EQUIP_LOCK, &Event::EQUIP_UNLOCK, &Event::EQUIP_UNLOCK_ALL, true},
    {CT_GROCERY, SLOT_GROCERY_CONT_MIN, SLOT_GROCERY_COUNT, &Event::GROCERY_INIT, &Event::GROCERY_UPDATE,
     &Event::GROCERY_LOCK, &Event::GROCERY_UNLOCK, &Event::GROCERY_UNLOCK_ALL, true},
    {CT_MATERIAL, SLOT_MATERIAL_CONT_MIN, SLOT_MATERIAL_COUNT, &Event::METERIAL_INIT,
     &Event::METERIAL_UPDATE},
    {CT_CLOSET, SLOT_CLOSET_CONT_MIN, SLOT_CLOSET_COUNT, &Event::CLOSET_INIT, &Event::CLOSET_UPDATE},
    {CT_BOOSTER, SLOT_BOOSTER_CONT_MIN, SLOT_BOOSTER_COUNT, nullptr, nullptr, &Event::BOOSTER_LOCK,
     &Event::BOOSTER_UNLOCK, &Event::BOOSTER_UNLOCK_ALL},
    {CT_TANK_SKIN, SLOT_TANK_SKIN_CONT_MIN, SLOT_TANK_SKIN_COUNT, &Event::TANK_SKIN_INIT,
     &Event::TANK_SKIN_UPDATE, &Event::TANK_SKIN_LOCK, &Event::TANK_SKIN_UNLOCK, nullptr, false, false},
};

void logUnknown(const char* what, i32 container) {
    CLog::log(fmt::format("{}：{}", what, container), PACKAGE_ITEM_MODEL);
}

}  // namespace

PackageItemModel& PackageItemModel::getInstance() {
    static PackageItemModel model;
    return model;
}

PackageItemModel::PackageItemModel() {
    // The containers point into KINDS, which lives as long as the program. As each row gets its
    // container, find() can't fail for a type that is listed there.
    for (const ContainerKind& kind : KINDS)
        m_containers.push_back({.kind = &kind});
    // Another character must not see the items, locks or waiting tanks of the one before.
    m_anotherCharacter =
        CharModel::getInstance().getMessage(CharEvent::ANOTHER_CHARACTER, [this] { clear(); });
}

// Dispatches no item event. The pause for tidying isn't touched and runs on.
void PackageItemModel::clear() {
    for (Container& container : m_containers) {
        container.slots.clear();
        container.locks.clear();
    }
    m_mapItem.clear();
    reset();
}

// Drops only what was noted for showing awards and new tanks. Items and locks stay, so it can be
// called without clear().
void PackageItemModel::reset() {
    m_mapDesignStore.clear();
    useItemNotify.reset();
    arrTankIdForDisplay.clear();
}

// Null for a type without a row. Methods that take the type from outside must check it; those that
// name a constant from KINDS don't need to.
PackageItemModel::Container* PackageItemModel::find(i32 container) {
    for (Container& one : m_containers)
        if (one.kind->type == container) return &one;
    return nullptr;
}
const PackageItemModel::Container* PackageItemModel::find(i32 container) const {
    // The cast does no harm, as the other find() changes nothing and the result is handed out as
    // const again.
    return const_cast<PackageItemModel*>(this)->find(container);
}

void PackageItemModel::tellUpdate(const Container& container, std::vector<i32> slots) {
    dispatchMsg(*container.kind->update, PackageItemUpdate{std::move(slots)});
}

// Slots take their uuid even when the list of items is shorter. With three slots and two items,
// the third slot reads as null unless its uuid is already known from before. Instances are made
// anew, so an ItemPtr that someone still holds keeps showing the old state.
void PackageItemModel::store(Container& container, const std::vector<ITEM_SLOT_UUID>& slots,
                             const std::vector<ITEM_INSTANCE>& items) {
    for (const ITEM_SLOT_UUID& slot : slots)
        container.slots[slot.m_slotNo] = slot.m_itemUuid;
    for (std::size_t i = 0; i < std::min(slots.size(), items.size()); ++i)
        m_mapItem[items[i].m_itemUuid] = std::make_shared<const ITEM_INSTANCE>(items[i]);
}

void PackageItemModel::initItems(i32 type, const std::vector<ITEM_SLOT_UUID>& slots,
                                 const std::vector<ITEM_INSTANCE>& items) {
    Container* container = find(type);
    if (!container || !container->kind->init) return;
    // Only the slots start afresh, so one that the new list doesn't name is empty afterwards.
    // Locks stay as they are.
    container->slots.clear();
    store(*container, slots, items);
    dispatchMsg(*container->kind->init);
}

void PackageItemModel::addItems(i32 type, const std::vector<ITEM_SLOT_UUID>& slots,
                                const std::vector<ITEM_INSTANCE>& items) {
    Container* container = find(type);
    if (!container || !container->kind->init) return;
    store(*container, slots, items);
    std::vector<i32> changed;
    for (const ITEM_SLOT_UUID& slot : slots)
        changed.push_back(slot.m_slotNo);
    // Told once for the whole notice, with all slots that it named.
    tellUpdate(*container, std::move(changed));
}

void PackageItemModel::deleteItems(i32 type, const std::vector<i32>& slots,
                                   const std::vector<std::string>& uuids) {
    Container* container = find(type);
    if (!container || !container->kind->init) return;
    for (std::size_t i = 0; i < slots.size(); ++i) {
        // The slot is emptied before it is unlocked, so whoever hears of the unlocking finds it
        // empty. The update follows when all slots are done.
        container->slots.erase(slots[i]);
        // If there are fewer uuids than slots, the remaining slots are still emptied, but their
        // instances stay in the map.
        if (i < uuids.size()) m_mapItem.erase(uuids[i]);
        if (container->kind->isTidiedByHand) unlock(type, slots[i]);
    }
    tellUpdate(*container, slots);
}

void PackageItemModel::swapItems(i32 type, i32 slotA, i32 slotB) {
    Container* container = find(type);
    if (!container || !container->kind->isTidiedByHand) return;
    // Both are taken out before either is put back, or the first assignment would overwrite the
    // other's uuid. An empty side works too: with an item in slot 3 and none in 5, the item ends
    // up in 5 and slot 3 has no entry left.
    auto a = container->slots.extract(slotA), b = container->slots.extract(slotB);
    if (a) container->slots[slotB] = std::move(a.mapped());
    if (b) container->slots[slotA] = std::move(b.mapped());
    tellUpdate(*container, {slotA, slotB});
    unlock(type, slotA);
    unlock(type, slotB);
}

void PackageItemModel::setItem(i32 type, i32 slot, const ITEM_INSTANCE& item) {
    Container* container = find(type);
    if (!container) return logUnknown("未处理的setItem容器类型", type);
    // A container that is known but not kept is passed over quietly; only an unknown type is
    // logged.
    if (!container->kind->init) return;
    container->slots[slot] = item.m_itemUuid;
    m_mapItem[item.m_itemUuid] = std::make_shared<const ITEM_INSTANCE>(item);
    if (container->kind->tellsSet) tellUpdate(*container, {slot});
}

ItemPtr PackageItemModel::itemIn(const Container& container, i32 slot) const {
    const auto found = container.slots.find(slot);
    return found == container.slots.end() ? nullptr : getItemByUuid(found->second);
}

// Works for the closet too, unlike getPackageItemList(). An empty slot is an ordinary null; only a
// container that isn't kept is logged.
ItemPtr PackageItemModel::getItem(i32 type, i32 slot) const {
    const Container* container = find(type);
    if (container && container->kind->init) return itemIn(*container, slot);
    logUnknown("未处理获取物品的容器类型", type);
    return nullptr;
}
ItemPtr PackageItemModel::getEquip(i32 slot) const {
    return getItem(CT_EQUIP, slot);
}
ItemPtr PackageItemModel::getGrocery(i32 slot) const {
    return getItem(CT_GROCERY, slot);
}

ItemPtr PackageItemModel::getItemByUuid(const std::string& uuid) const {
    const auto found = m_mapItem.find(uuid);
    return found == m_mapItem.end() ? nullptr : found->second;
}

// One place for each slot, null where nothing lies. From slot 100 with a count of 4, items in 101
// and 103 give {null, a, null, b}, so position plus firstSlot is the slot. The type must have a
// row in KINDS.
ItemList PackageItemModel::itemsIn(i32 type, i32 firstSlot, i32 count) const {
    const auto& slots = find(type)->slots;
    ItemList items(static_cast<std::size_t>(count));
    for (auto at = slots.lower_bound(firstSlot); at != slots.end() && at->first < firstSlot + count; ++at)
        items[static_cast<std::size_t>(at->first - firstSlot)] = getItemByUuid(at->second);
    return items;
}

// SLOT_EQUIP_MAX itself is not part of the range. Places where nothing is worn are null.
ItemList PackageItemModel::getEquipedEquipList() const {
    return itemsIn(CT_EQUIP, SLOT_EQUIP_MIN, SLOT_EQUIP_MAX - SLOT_EQUIP_MIN);
}
// Dereferenced without a check, here and in the three methods below: these containers have an init
// event, so there is a list even when the bag is empty.
ItemList PackageItemModel::getPackageEquipList() const {
    return *getPackageItemList(CT_EQUIP);
}
ItemList PackageItemModel::getGroceryItemList() const {
    return *getPackageItemList(CT_GROCERY);
}
ItemList PackageItemModel::getMeterialItemList() const {
    return *getPackageItemList(CT_MATERIAL);
}
ItemList PackageItemModel::getTankSkinList() const {
    return *getPackageItemList(CT_TANK_SKIN);
}

std::optional<ItemList> PackageItemModel::getPackageItemList(i32 type) const {
    const Container* container = find(type);
    // The closet is kept but has no list here: its portraits are reached through
    // avatarSoltNoList() and getItem().
    if (container && container->kind->init && type != CT_CLOSET)
        return itemsIn(type, container->kind->firstSlot, container->kind->slotCount);
    logUnknown("未处理的获取包裹物品的容器类型", type);
    return {};
}

// Counts occupied slots, not amounts: a single stack of 99 is 1.
i32 PackageItemModel::getPackageItemNum(i32 type) const {
    const auto items = getPackageItemList(type);
    if (!items) return 0;
    return static_cast<i32>(
        std::ranges::count_if(*items, [](const ItemPtr& item) { return item != nullptr; }));
}

// Groceries first, then materials, then equipment, each by slot. Portraits and tank looks are not
// included.
ItemList PackageItemModel::getAllItemWithoutEquipedEquip() const {
    ItemList all;
    for (const ItemList& items : {getGroceryItemList(), getMeterialItemList(), getPackageEquipList()})
        std::ranges::copy_if(items, std::back_inserter(all),
                             [](const ItemPtr& item) { return item != nullptr; });
    return all;
}

// Goes by the known instances and not by the slots, so an item that lies in no slot any more can
// be among them. Use getAllItemInSlots() for what the player holds.
ItemList PackageItemModel::getAllItem() const {
    ItemList all;
    for (const auto& [uuid, item] : m_mapItem)
        all.push_back(item);
    return all;
}

// Ordered by the rows of KINDS and then by slot, worn equipment included. Slots whose instance
// isn't known are left out, so the list has no nulls.
ItemList PackageItemModel::getAllItemInSlots() const {
    ItemList all;
    for (const Container& container : m_containers)
        for (const auto& [slot, uuid] : container.slots)
            if (ItemPtr item = getItemByUuid(uuid)) all.push_back(std::move(item));
    return all;
}

i32 PackageItemModel::getSlot(i32 type, const std::string& uuid) const {
    const Container* container = find(type);
    if (!container) {
        logUnknown("未处理获取物品的容器类型", type);
        return -1;
    }
    // Unpacked by position: this needs Container to have exactly these members in this order.
    const auto& [kind, slots, locks] = *container;
    // Only the bag's range is searched, so the uuid of a worn piece gives -1.
    for (auto at = slots.lower_bound(kind->firstSlot);
         at != slots.end() && at->first < kind->firstSlot + kind->slotCount; ++at)
        if (at->second == uuid) return at->first;
    return -1;
}

std::vector<i32> PackageItemModel::avatarSoltNoList() const {
    std::vector<i32> slots;
    for (const auto& [slot, uuid] : find(CT_CLOSET)->slots)
        slots.push_back(slot);
    return slots;
}

// Nothing in this model refuses a change because of a lock. It only binds those who ask isLocked()
// or listen to the event.
void PackageItemModel::setLock(i32 type, i32 slot) {
    Container* container = find(type);
    if (!container || !container->kind->lock) return;
    container->locks.insert(slot);
    dispatchMsg(*container->kind->lock, slot);
}

// Tells of the slot even if it wasn't locked, which happens whenever an update comes for a free
// slot. Listeners have to bear that.
void PackageItemModel::unlock(i32 type, i32 slot) {
    Container* container = find(type);
    if (!container || !container->kind->unlock) return;
    container->locks.erase(slot);
    dispatchMsg(*container->kind->unlock, slot);
}

void PackageItemModel::unlockAll(i32 type) {
    Container* container = find(type);
    if (!container || !container->kind->unlockAll) return;
    // Copied before the set is emptied: the event names the slots that were released, while
    // isLocked() already says no for them.
    const std::vector<i32> locked(container->locks.begin(), container->locks.end());
    container->locks.clear();
    dispatchMsg(*container->kind->unlockAll, locked);
}

bool PackageItemModel::isLocked(i32 type, i32 slot) const {
    const Container* container = find(type);
    return container && container->locks.contains(slot);
}

// Barring it starts the pause that ends it. A second call with false during the pause returns at
// once and doesn't prolong it: barred at 0 and again at 2000, tidying is back at 3500.
void PackageItemModel::setCanTidy(bool canTidy) {
    if (m_canTidy == canTidy) return;
    m_canTidy = canTidy;
    dispatchMsg(PackageItemEvent::CAN_TIDY_CHANGE);
    if (!canTidy) m_tidyTimer = clock().after(TIDY_PAUSE, [this] { setCanTidy(true); });
}

// 0 when no drawings were stored for the tank, or when reset() has dropped them since.
u32 PackageItemModel::getStoreTankDesginNum(u32 tankId) const {
    const auto found = m_mapDesignStore.find(tankId);
    return found == m_mapDesignStore.end() ? 0 : found->second;
}

}  // namespace kv
