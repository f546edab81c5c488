#pragma once

#include <deque>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <unordered_map>
#include <vector>

#include "core/ModelBase.h"
#include "protocol/ItemMessages.h"

namespace kv {

/// The slots that a change has touched.
struct PackageItemUpdate {
    std::vector<i32> slotList;
};

/// What `PackageItemModel` tells, container by container: a new list, changed slots, a slot that waits for
/// the server's answer and one that has got it.
struct PackageItemEvent {
    static constexpr Message<> EQUIP_INIT{"equipInit"};
    static constexpr Message<PackageItemUpdate> EQUIP_UPDATE{"equipUpdate"};
    static constexpr Message<i32> EQUIP_LOCK{"equipLock"};
    static constexpr Message<i32> EQUIP_UNLOCK{"equipUnlock"};
    static constexpr Message<std::vector<i32>> EQUIP_UNLOCK_ALL{"equipUnlockAll"};

    static constexpr Message<> GROCERY_INIT{"groceryInit"};
    static constexpr Message<PackageItemUpdate> GROCERY_UPDATE{"groceryUpdate"};
    static constexpr Message<i32> GROCERY_LOCK{"groceryLock"};
    static constexpr Message<i32> GROCERY_UNLOCK{"groceryUnlock"};
    static constexpr Message<std::vector<i32>> GROCERY_UNLOCK_ALL{"groceryUnlockAll"};

    static constexpr Message<> METERIAL_INIT{"meterialInit"};
    static constexpr Message<PackageItemUpdate> METERIAL_UPDATE{"meterialUpdate"};

    static constexpr Message<> CLOSET_INIT{"closetInit"};
    static constexpr Message<PackageItemUpdate> CLOSET_UPDATE{"closetUpdate"};

    static constexpr Message<i32> BOOSTER_LOCK{"boosterLock"};
    static constexpr Message<i32> BOOSTER_UNLOCK{"boosterUnLock"};
    static constexpr Message<std::vector<i32>> BOOSTER_UNLOCK_ALL{"boosterUnlockAll"};

    static constexpr Message<> TANK_SKIN_INIT{"tankSkinInit"};
    static constexpr Message<PackageItemUpdate> TANK_SKIN_UPDATE{"tankSkinUpdate"};
    static constexpr Message<i32> TANK_SKIN_LOCK{"tankSkinLock"};
    static constexpr Message<i32> TANK_SKIN_UNLOCK{"tankSkinUnLock"};

    static constexpr Message<> CAN_TIDY_CHANGE{"canTidyChange"};
};

/// An item as it was when somebody asked for it. A newer notice brings another object.
using ItemPtr = std::shared_ptr<const ITEM_INSTANCE>;
/// One entry for each slot, null for an empty one.
using ItemList = std::vector<ItemPtr>;

/// The player's items.
///
/// An item lies in a slot of a container (`CONTAINER_TYPE`). Only the server moves anything: each change here
/// is a notice that has arrived. The equipment container has the worn pieces in the slots 0 to 9 and its bag
/// from slot 50 on. The booster container is not kept.
class PackageItemModel : public ModelBase {
public:
    static PackageItemModel& getInstance();

    // What notices bring. Records and slots belong together by their place in the lists.
    void initItems(i32 container, const std::vector<ITEM_SLOT_UUID>& slots,
                   const std::vector<ITEM_INSTANCE>& items);
    void addItems(i32 container, const std::vector<ITEM_SLOT_UUID>& slots,
                  const std::vector<ITEM_INSTANCE>& items);
    void deleteItems(i32 container, const std::vector<i32>& slots, const std::vector<std::string>& uuids);
    /// Equipment and grocery only.
    void swapItems(i32 container, i32 slotA, i32 slotB);
    void setItem(i32 container, i32 slot, const ITEM_INSTANCE& item);

    ItemPtr getItem(i32 container, i32 slot) const;
    ItemPtr getEquip(i32 slot) const;
    ItemPtr getGrocery(i32 slot) const;
    /// Also finds what the server has replaced without deleting it.
    ItemPtr getItemByUuid(const std::string& uuid) const;

    ItemList getEquipedEquipList() const;
    ItemList getPackageEquipList() const;
    ItemList getGroceryItemList() const;
    ItemList getMeterialItemList() const;
    ItemList getTankSkinList() const;
    /// The bag of equipment, grocery, material or tank skins; nothing for any other container.
    std::optional<ItemList> getPackageItemList(i32 container) const;
    i32 getPackageItemNum(i32 container) const;
    /// Everything that the player can see in the bag, without empty slots: grocery, material, equipment.
    ItemList getAllItemWithoutEquipedEquip() const;
    /// Every record, also those that lie in no slot any more.
    ItemList getAllItem() const;
    ItemList getAllItemInSlots() const;
    /// Where in the container's bag an item lies, or -1.
    i32 getSlot(i32 container, const std::string& uuid) const;
    /// The closet's slots that hold a portrait.
    std::vector<i32> avatarSoltNoList() const;

    // A locked slot waits for the answer to a request. Materials and the closet have no locks.
    void setLock(i32 container, i32 slot);
    void unlock(i32 container, i32 slot);
    void unlockAll(i32 container);
    bool isLocked(i32 container, i32 slot) const;

    /// The bag can be tidied every 3.5 seconds: switched off, it comes back by itself.
    bool canTidy() const { return m_canTidy; }
    void setCanTidy(bool canTidy);

    // Design drawings that came in place of tanks, by tank; counted until the new-tank window has shown them.
    void storeTankDesign(u32 tankId, u32 count) { m_mapDesignStore[tankId] += count; }
    u32 getStoreTankDesginNum(u32 tankId) const;
    void clearStoreTankDesign() { m_mapDesignStore.clear(); }

    /// Tanks that wait for the new-tank window, none twice.
    std::deque<u32> arrTankIdForDisplay;
    /// What a used item gave, held back while that window is open.
    std::optional<NotifySettleAward> useItemNotify;

    /// The connection has closed: forgets what waits for a window.
    void reset();

private:
    struct Container {
        const struct ContainerKind* kind;
        std::map<i32, std::string> slots;  // uuids
        std::set<i32> locks;
    };

    PackageItemModel();
    void clear();
    void store(Container& container, const std::vector<ITEM_SLOT_UUID>& slots,
               const std::vector<ITEM_INSTANCE>& items);
    Container* find(i32 container);
    const Container* find(i32 container) const;
    ItemPtr itemIn(const Container& container, i32 slot) const;
    ItemList itemsIn(i32 container, i32 firstSlot, i32 count) const;
    void tellUpdate(const Container& container, std::vector<i32> slots);

    std::vector<Container> m_containers;
    std::unordered_map<std::string, ItemPtr> m_mapItem;
    std::map<u32, u32> m_mapDesignStore;
    bool m_canTidy = true;
    Subscription m_tidyTimer, m_anotherCharacter;
};

}  // namespace kv
