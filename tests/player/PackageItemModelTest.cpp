/*
 * Checks how PackageItemModel keeps items in containers and slots and what it tells about changes.
 * An item can be reached by container and slot or by its uuid, and the two can differ: a record
 * may outlive its slot, and a slot may be sent without a record. The tests drive the one shared
 * instance directly, without a server, and a Heard writes its events down in order. Every take()
 * empties that record, so setup events have to be taken before the step under test.
 */
#include <gtest/gtest.h>

#include "platform/motion/Clock.h"
#include "player/CharModel.h"
#include "player/Heard.h"
#include "protocol/EconomyCodes.h"

namespace kv {
namespace {

using namespace CONTAINER_TYPE;

struct PackageItemModelTest : testing::Test {
    PackageItemModelTest() {
        heard.listenTo(model, PackageItemEvent::EQUIP_INIT, PackageItemEvent::EQUIP_UPDATE,
                       PackageItemEvent::EQUIP_LOCK, PackageItemEvent::EQUIP_UNLOCK,
                       PackageItemEvent::EQUIP_UNLOCK_ALL, PackageItemEvent::GROCERY_INIT,
                       PackageItemEvent::GROCERY_UPDATE, PackageItemEvent::GROCERY_UNLOCK,
                       PackageItemEvent::METERIAL_UPDATE, PackageItemEvent::CLOSET_UPDATE,
                       PackageItemEvent::BOOSTER_UNLOCK, PackageItemEvent::TANK_SKIN_UPDATE,
                       PackageItemEvent::TANK_SKIN_UNLOCK, PackageItemEvent::CAN_TIDY_CHANGE);
    }

    static ITEM_INSTANCE item(const std::string& uuid, i32 count = 1) {
        return {.m_itemUuid = uuid, .m_templateId = 7, .m_count = count};
    }
    /// Items with these uuids, one after another from a slot on.
    void add(i32 container, i32 firstSlot, const std::vector<std::string>& uuids) {
        // The model gets two lists, one saying which uuid lies in which slot and one with the
        // records; the uuid joins them.
        std::vector<ITEM_SLOT_UUID> slots;
        std::vector<ITEM_INSTANCE> items;
        for (const std::string& uuid : uuids) {
            slots.push_back({firstSlot++, uuid});
            items.push_back(item(uuid));
        }
        model.addItems(container, slots, items);
    }
    // An empty slot gives an empty text, so callers can compare without testing for null.
    std::string uuidIn(i32 container, i32 slot) {
        const ItemPtr found = model.getItem(container, slot);
        return found ? found->m_itemUuid : "";
    }

    PackageItemModel& model = PackageItemModel::getInstance();
    Heard heard;
};

TEST_F(PackageItemModelTest, SwapsSlotsAndThenReleasesThem) {
    add(CT_EQUIP, 50, {"a"});
    EXPECT_EQ(heard.take(), "equipUpdate 50");
    model.setLock(CT_EQUIP, 50);
    EXPECT_TRUE(model.isLocked(CT_EQUIP, 50));
    model.swapItems(CT_EQUIP, 50, 51);
    // The move is one update with both slots, followed by a release for each, even for 51, which
    // was not locked.
    EXPECT_EQ(heard.take(), "equipLock 50, equipUpdate 50 51, equipUnlock 50, equipUnlock 51");
    EXPECT_EQ(uuidIn(CT_EQUIP, 50), "");
    EXPECT_EQ(uuidIn(CT_EQUIP, 51), "a");
    EXPECT_FALSE(model.isLocked(CT_EQUIP, 50));

    // Slot 3 is a worn slot, so this swap takes "b" off and puts "a" on.
    add(CT_EQUIP, 3, {"b"});
    model.swapItems(CT_EQUIP, 3, 51);
    EXPECT_EQ(uuidIn(CT_EQUIP, 3), "a");
    EXPECT_EQ(uuidIn(CT_EQUIP, 51), "b");
    // Swapping a slot with itself must not lose the item.
    model.swapItems(CT_EQUIP, 3, 3);
    EXPECT_EQ(uuidIn(CT_EQUIP, 3), "a");
    EXPECT_EQ(model.getSlot(CT_EQUIP, "a"), -1) << "worn, so not in the bag";
    EXPECT_EQ(model.getSlot(CT_EQUIP, "b"), 51);
}

TEST_F(PackageItemModelTest, ContainersDifferInWhatTheyTell) {
    add(CT_GROCERY, 7, {"g"});
    add(CT_MATERIAL, 7, {"m"});
    heard.take();
    model.deleteItems(CT_GROCERY, {7}, {"g"});
    // The grocery releases the slot before it tells the update; materials tell the update alone.
    EXPECT_EQ(heard.take(), "groceryUnlock 7, groceryUpdate 7");
    model.deleteItems(CT_MATERIAL, {7}, {"m"});
    EXPECT_EQ(heard.take(), "meterialUpdate 7");

    const struct {
        i32 container;
        std::string told;
    } SETS[] = {{CT_EQUIP, "equipUpdate 2"},
                {CT_CLOSET, "closetUpdate 2"},
                {CT_TANK_SKIN, ""},
                {CT_BOOSTER, ""},
                {9, ""}};
    // The skin is stored although no event is heard for it. Container 9 is unknown and stays
    // silent.
    for (const auto& [container, told] : SETS) {
        model.setItem(container, 2, item("x"));
        EXPECT_EQ(heard.take(), told) << container;
    }
    EXPECT_EQ(uuidIn(CT_TANK_SKIN, 2), "x");
    EXPECT_EQ(uuidIn(CT_BOOSTER, 2), "") << "boosters are not kept";
    // Lists the closet slots that are filled.
    EXPECT_EQ(model.avatarSoltNoList(), std::vector<i32>{2});

    model.setLock(CT_EQUIP, 60);
    model.setLock(CT_EQUIP, 55);
    heard.take();
    model.unlockAll(CT_EQUIP);
    // Locked as 60 and then 55, told in rising order. Nothing lies in either slot, so a lock needs
    // no item.
    EXPECT_EQ(heard.take(), "equipUnlockAll 55 60");
    model.unlock(CT_MATERIAL, 1);
    EXPECT_EQ(heard.take(), "") << "materials have no locks";
}

TEST_F(PackageItemModelTest, AContainerThatIsSentAnewForgetsItsSlots) {
    add(CT_GROCERY, 0, {"old", "kept"});
    const ItemPtr held = model.getItemByUuid("kept");
    // The new list names only slot 0, so "kept" moves there from slot 1, and slot 1 becomes empty.
    model.initItems(CT_GROCERY, {{0, "kept"}}, {item("kept", 5)});
    EXPECT_EQ(uuidIn(CT_GROCERY, 1), "");
    EXPECT_EQ(model.getItemByUuid("kept")->m_count, 5);
    // The new list puts another record in place and does not write into the old one, which the
    // pointer still holds.
    EXPECT_EQ(held->m_count, 1) << "who holds an item keeps it as it was";
    // "old" has lost its slot but can still be found by uuid, hence two items in all and one in
    // slots.
    EXPECT_NE(model.getItemByUuid("old"), nullptr);
    EXPECT_EQ(model.getAllItem().size(), 2u);
    EXPECT_EQ(model.getAllItemInSlots().size(), 1u);

    model.initItems(CT_GROCERY, {{0, "x"}, {1, "y"}}, {item("x")});
    EXPECT_EQ(uuidIn(CT_GROCERY, 0), "x");
    EXPECT_EQ(uuidIn(CT_GROCERY, 1), "") << "a slot without its record";
}

TEST_F(PackageItemModelTest, ListsHaveOneEntryForEachSlot) {
    add(CT_EQUIP, 0, {"worn"});
    add(CT_EQUIP, 10, {"between"});
    // 299 is the last slot of the bag, so "beyond" lands in 300, outside it.
    add(CT_EQUIP, 299, {"last", "beyond"});
    add(CT_MATERIAL, 134, {"m"});
    add(CT_GROCERY, 3, {"g"});
    EXPECT_EQ(model.getEquipedEquipList().size(), 10u);
    // The bag runs from slot 50 to 299, which makes 250 entries, empty ones included. Worn pieces
    // take slots 0 to 9.
    EXPECT_EQ(model.getPackageEquipList().size(), 250u);
    // Only "last" counts: "worn" is at 0, "between" at 10 and "beyond" at 300.
    EXPECT_EQ(model.getPackageItemNum(CT_EQUIP), 1);
    EXPECT_EQ(model.getMeterialItemList().back()->m_itemUuid, "m");
    EXPECT_FALSE(model.getPackageItemList(CT_CLOSET));
    EXPECT_EQ(model.getPackageItemNum(CT_CLOSET), 0);

    std::string order;
    for (const ItemPtr& one : model.getAllItemWithoutEquipedEquip())
        order += one->m_itemUuid + " ";
    // Groceries come first, then materials, then equipment from the bag.
    EXPECT_EQ(order, "g m last ");
}

TEST_F(PackageItemModelTest, TheBagIsTidiedOnceInAWhile) {
    model.setCanTidy(false);
    // Setting the same value again tells nothing.
    model.setCanTidy(false);
    EXPECT_EQ(heard.take(), "canTidyChange");
    // The bag opens again by itself somewhere between 3400 and 3600 on the clock, and this is told
    // like any other change.
    clock().play(3400);
    EXPECT_FALSE(model.canTidy());
    clock().play(200);
    EXPECT_TRUE(model.canTidy());
    EXPECT_EQ(heard.take(), "canTidyChange");
}

TEST_F(PackageItemModelTest, KeepsTheBagButNotWhatWaitedForAWindow) {
    add(CT_GROCERY, 0, {"g"});
    // Drawings of the same tank add up: 3 + 4 = 7.
    model.storeTankDesign(5, 3);
    model.storeTankDesign(5, 4);
    EXPECT_EQ(model.getStoreTankDesginNum(5), 7u);
    model.arrTankIdForDisplay = {5};
    model.useItemNotify.emplace();
    // Clears the stored drawings, the queue of tanks and the held award, but no container.
    model.reset();
    EXPECT_EQ(model.getStoreTankDesginNum(5), 0u);
    EXPECT_TRUE(model.arrTankIdForDisplay.empty());
    EXPECT_FALSE(model.useItemNotify);
    EXPECT_EQ(uuidIn(CT_GROCERY, 0), "g");

    // Another character's uuid empties the items as well, both by uuid and by slot.
    CharModel::getInstance().setCharUuid("another");
    EXPECT_TRUE(model.getAllItem().empty());
    EXPECT_EQ(uuidIn(CT_GROCERY, 0), "");
}

}  // namespace
}  // namespace kv
