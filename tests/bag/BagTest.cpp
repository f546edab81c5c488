/*
 * Tests the bag and the windows for selling and opening things by tapping them as a player does
 * and then comparing gold and item counts. The fixture registers its windows before it enters the
 * world; open() shows the bag and choose() selects an item on the page that is showing. After
 * btnConfirm the tests call settle() so that the server's answer is in before they look at gold
 * and counts, and turn() or step() where the widgets have to follow.
 */
#include <gmock/gmock.h>

#include "bag/BagGame.h"
#include "bag/BagView.h"
#include "bag/ItemCountView.h"
#include "bag/SellCoinItemView.h"
#include "core/GameText.h"

namespace kv {
namespace {

constexpr u32 LOOT = 54003, WATCH = 56001, TICKET = 40100, COLLECTORS_COAT = 99999;

struct Bag : BagGame {
    Bag() {
        window<BagView>(WindowId::UI_BAG);
        window<SellItemView>(WindowId::SELL_ITEM);
        window<UseItemView>(WindowId::USE_ITEM);
        window<SellGoldItemView>(WindowId::SELL_GOLD_ITEM);
        window<SellDiamondItemView>(WindowId::SELL_DIAMOND_ITEM);
        enterWorld();
    }
    void open() {
        windows.openWindow(WindowId::UI_BAG);
        drive.step(500);
    }
    // Looked up on each call, because tests close the bag and open it again, and a kept pointer
    // would belong to the old window.
    std::shared_ptr<List> list() { return drive.find<List>("lstItem"); }
    ItemList shown() {
        ItemList all;
        // any_cast throws if an entry holds anything other than exactly an ItemPtr.
        for (int i = 0; i < list()->itemCount(); ++i)
            all.push_back(std::any_cast<ItemPtr>(list()->item(i)));
        return all;
    }
    void choose(u32 templateId) {
        const ItemList all = shown();
        const auto item =
            std::ranges::find_if(all, [=](const ItemPtr& one) { return one->m_templateId == templateId; });
        // Guards the index below, but leaves only choose(): the calling test goes on with nothing
        // newly chosen.
        ASSERT_NE(item, all.end());
        const int index = int(item - all.begin());
        // An item far down the list has to be scrolled into view and given a moment before its row
        // can be tapped.
        list()->revealItem(index);
        drive.step(50);
        drive.tap(*list()->row(index));
        drive.step(300);
    }
};

TEST_F(Bag, PagesShowWhatBelongsThereInTheOrderOfTheTable) {
    open();
    // Turns to a page and gives the kinds of items on it, each once. On the way it checks that the
    // sort numbers never fall; equal neighbours are fine.
    const auto typesOn = [&](const char* page) {
        drive.tap(page);
        drive.turn();
        std::set<u32> types;
        u32 before = 0;
        for (const ItemPtr& item : shown()) {
            const ItemTemplet* row = ItemTempletData::getTemplet(item->m_templateId);
            EXPECT_GE(row->nSortId, before);
            before = row->nSortId;
            types.insert(row->nType);
        }
        return types;
    };
    // The first two pages must hold exactly these kinds, in rising order because a set is sorted.
    // The other two are only asked for some, so that more sample items don't break them.
    EXPECT_THAT(typesOn("btnDesignMap"), testing::ElementsAre(8));
    EXPECT_THAT(typesOn("btnEquip"), testing::ElementsAre(26, 30, 44));
    EXPECT_THAT(typesOn("btnItem"),
                testing::AllOf(testing::Contains(20), testing::Not(testing::Contains(8))));
    EXPECT_THAT(typesOn("btnAll"), testing::AllOf(testing::Contains(8), testing::Contains(44)));
}

TEST_F(Bag, SellingSomeOfAnItemBringsItsPrice) {
    open();
    EXPECT_TRUE(drive.shows("txtTip"));
    choose(ALLOY);
    EXPECT_FALSE(drive.shows("txtTip"));
    const u32 owned = ItemTool::getItemNum(ALLOY);
    const i32 gold = character.gold;
    drive.tap("btnSell");
    drive.step(300);
    drive.tap("btnReduce");
    drive.tap("btnAdd");
    drive.tap("btnAdd");
    // btnReduce leaves the count at one and two taps on btnAdd make it three, the number that is
    // missing from the bag afterwards; 180 is therefore 60 apiece.
    EXPECT_EQ(drive.text("frmGetCoin"), "180");
    drive.tap("btnConfirm");
    EXPECT_FALSE(windows.isWindowOpened(WindowId::SELL_ITEM));
    settle();
    EXPECT_EQ(character.gold, gold + 180);
    EXPECT_EQ(ItemTool::getItemNum(ALLOY), owned - 3);
    drive.turn();
    EXPECT_EQ(drive.text("lblNum"), fmt::format("拥有 {} 件", owned - 3)) << "the panel follows";

    drive.step(3000);  // the notice of the gain goes
    drive.tap("btnSell");
    drive.step(300);
    drive.tap("btnMax");
    drive.tap("btnConfirm");
    settle();
    drive.turn();
    EXPECT_EQ(ItemTool::getItemNum(ALLOY), 0u);
    EXPECT_FALSE(drive.shows("frmItemInfo")) << "nothing is left to tell about";
}

TEST_F(Bag, WhatHasGoneIsNotSold) {
    const ItemPtr alloy = itemOf(ALLOY);
    windows.openWindow(WindowId::SELL_ITEM, alloy);
    drive.step(300);
    // Only the client's model loses the item, and only after the window has opened on it. The slot
    // is worked out before the call, while the item is still there.
    PackageItemModel::getInstance().deleteItems(
        CONTAINER_TYPE::CT_EQUIP, {ItemTool::getSlot(CONTAINER_TYPE::CT_EQUIP, alloy->m_itemUuid)},
        {alloy->m_itemUuid});
    const i32 gold = character.gold;
    drive.tap("btnConfirm");
    settle();
    // The window staying open and the unchanged gold together show that the sale was refused.
    EXPECT_TRUE(windows.isWindowOpened(WindowId::SELL_ITEM));
    EXPECT_EQ(character.gold, gold);
    windows.openWindow(WindowId::SELL_ITEM,
                       std::make_shared<ITEM_INSTANCE>(ITEM_INSTANCE{.m_templateId = COLLECTORS_COAT}));
    drive.tap("btnConfirm");
    EXPECT_TRUE(windows.isWindowOpened(WindowId::SELL_ITEM)) << "an item that nobody knows";
}

TEST_F(Bag, PacksAreOpenedAndPricelessThingsStay) {
    open();
    choose(TICKET);
    EXPECT_FALSE(drive.shows("gpSalePrice"));
    // The ticket has no price, so the button brings a message instead of the window for selling.
    drive.tap("btnSell");
    EXPECT_EQ(drive.text("txtContent"), GameText::UI_TEXT_14);
    drive.step(3000);

    choose(LOOT);
    EXPECT_EQ(drive.text("btnSell"), GameText::UI_TEXT_101);
    EXPECT_FALSE(drive.shows("gpSalePrice")) << "it has a price, but is there to be opened";
    const i32 gold = character.gold;
    // The same button now opens the window for using things, whose btnMax takes the whole pile;
    // the 6000 below is what all of it brings.
    drive.tap("btnSell");
    drive.step(300);
    drive.tap("btnMax");
    drive.tap("btnConfirm");
    settle();
    EXPECT_EQ(ItemTool::getItemNum(LOOT), 0u);
    EXPECT_EQ(character.gold, gold + 6000);
}

TEST_F(Bag, TidyingRestsForAWhile) {
    open();
    drive.tap("btnSort");
    EXPECT_FALSE(drive.find<Button>("btnSort")->isEnabled());
    settle();
    // Closing and opening makes a new button, so the rest can't be kept in the button itself.
    windows.closeWindow(WindowId::UI_BAG);
    open();
    EXPECT_FALSE(drive.find<Button>("btnSort")->isEnabled()) << "also for a new window";
    // Together with the 500 in open(), at least four seconds have passed since the button was
    // tapped.
    drive.step(3500);
    EXPECT_TRUE(drive.find<Button>("btnSort")->isEnabled());
}

TEST_F(Bag, StoresBuyEverythingThatIsOnlyThereToBeSold) {
    ItemTool::trySellGoldItem();
    drive.step(300);
    EXPECT_EQ(drive.text("lblSellDesc"), "自动出售获得金币：10000");
    const i32 gold = character.gold;
    drive.tap("btnConfirm");
    settle();
    EXPECT_EQ(character.gold, gold + 10000);
    // The watch is one of the things that make up the 10000.
    EXPECT_EQ(ItemTool::getItemNum(WATCH), 0u);
    // With nothing left to sell, the second try opens no window at all.
    ItemTool::trySellGoldItem();
    EXPECT_FALSE(windows.isWindowOpened(WindowId::SELL_GOLD_ITEM));
}

TEST_F(Bag, IsAPictureInBothLanguages) {
    // Naming the type std::string turns the literals into strings, which the additions below need.
    // Nothing is confirmed in this loop, so both languages show the same things.
    for (const std::string language : {"zh_CN", "vi_VN"}) {
        // Comes before the windows open, and all of them are closed at the end of a round, so that
        // each language gets windows made with its own words.
        speak(language);
        open();
        drive.picture("bag-first-" + language);
        choose(51302);
        drive.picture("bag-" + language);
        windows.openWindow(WindowId::SELL_ITEM, itemOf(ALLOY));
        drive.step(300);
        drive.picture("bag-sell-" + language);
        windows.closeWindow(WindowId::SELL_ITEM);
        windows.openWindow(WindowId::USE_ITEM, itemOf(LOOT));
        drive.step(300);
        drive.picture("bag-use-" + language);
        windows.closeWindow(WindowId::USE_ITEM);
        windows.closeWindow(WindowId::UI_BAG);
        ItemTool::trySellGoldItem();
        drive.step(800);
        drive.picture("bag-sell-all-" + language);
        windows.closeWindow(WindowId::SELL_GOLD_ITEM);
    }
}

}  // namespace
}  // namespace kv
