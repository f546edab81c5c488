/*
 * Runs the bag window: fills the list for the chosen page, shows a tapped item in the side panel
 * and opens the window for selling or using it. Changes in PackageItemModel come back through
 * subscriptions, which refill the list and then look the chosen item up again. The panel's
 * visibility is shared state: it tells whether an item is chosen, and so whether the hint shows
 * and how the panel comes in.
 */
#include "bag/BagView.h"

#include <algorithm>

#include "bag/BagChanges.h"
#include "core/CWindowManager.h"
#include "core/GUITools.h"
#include "core/GameText.h"
#include "core/Tip.h"
#include "platform/motion/SmallMotions.h"
#include "player/CurrencyTool.h"
#include "player/ItemTool.h"
#include "player/PendingAnswer.h"
#include "player/tables/ItemTables.h"
#include "protocol/EconomyCodes.h"

namespace kv {

namespace {

using namespace ITEM_TYPE;

}  // namespace

// ---- the chosen item

BagItemInfoProxy::BagItemInfoProxy(std::shared_ptr<BagItemInfoFrame> frame)
    : m_frmInfo(std::move(frame)),
      m_proxyItemInfo(m_frmInfo->frmItemInfo),
      m_taps(m_frmInfo->btnSell->on(EventType::TAP, [this] { act(); })) {
    // Hidden until the first choice; BagView::choose takes a hidden panel as the sign to slide it
    // in.
    m_frmInfo->setVisible(false);
}

void BagItemInfoProxy::release() {
    m_taps.end();
    m_proxyItemInfo.release();
}

void BagItemInfoProxy::setItem(const ItemPtr& item) {
    // Kept for act() and update(), which work on the item chosen last.
    m_itemInst = item;
    m_frmInfo->setVisible(item != nullptr);
    const ItemTemplet* row = item ? ItemTempletData::getTemplet(item->m_templateId) : nullptr;
    if (!row) return;
    m_proxyItemInfo.setItem(item->m_templateId, item->m_count);
    // A pack shows no price even if its row has one. Other items need a price above 0, but the
    // button keeps its sale caption at price 0, and act() then answers with a message.
    const bool isForSale = !row->isPack() && row->iSalePrice > 0;
    m_frmInfo->gpSalePrice->setVisible(isForSale);
    m_frmInfo->lblSaleTitle->setVisible(isForSale);
    m_frmInfo->lblPrice->setText(fmt::to_string(row->iSalePrice));
    m_frmInfo->imgCoinType->setSource(
        CurrencyTool::getCoinTypeImagePath(ItemTool::getItemSellCoinType(static_cast<i32>(row->nType))));
    m_frmInfo->lblButton->setText(row->isPack() ? GameText::UI_TEXT_101 : GameText::UI_TEXT_102);
}

// Finds the item by its uuid and not by pointer or slot, so a changed count or a move to another
// slot still leads to the current instance. If the uuid is gone, the null passed on hides the
// panel and clears the choice.
void BagItemInfoProxy::update() {
    if (!m_itemInst) return;
    const ItemList items = PackageItemModel::getInstance().getAllItemInSlots();
    const auto now = std::ranges::find(items, m_itemInst->m_itemUuid, &ITEM_INSTANCE::m_itemUuid);
    setItem(now == items.end() ? nullptr : *now);
}

void BagItemInfoProxy::act() {
    const ItemTemplet* row = m_itemInst ? ItemTempletData::getTemplet(m_itemInst->m_templateId) : nullptr;
    if (!row) return;
    // Packs are tested first, so one with a sale price is still opened for use and not for sale.
    if (row->isPack())
        CWindowManager::getInstance().openWindow(WindowId::USE_ITEM, m_itemInst);
    else if (row->iSalePrice > 0)
        CWindowManager::getInstance().openWindow(WindowId::SELL_ITEM, m_itemInst);
    else
        tellPlayer(GameText::UI_TEXT_14);
}

// ---- the bag

BagView::BagView() : CModalWindow(false) {
    showInMiddle(m_frmBag);
    GUITools::bgScale(*m_frmBag->imgBackground);
    m_breathing = breathe(m_frmBag->imgRucksack, 1.015);
    const std::pair<std::shared_ptr<C2DRadioButton>, Page> PAGES[] = {
        {m_frmBag->btnAll, Page::ALL},
        {m_frmBag->btnEquip, Page::EQUIP},
        {m_frmBag->btnDesignMap, Page::DESIGN_MAP},
        {m_frmBag->btnItem, Page::ITEM}};
    // The page is copied into the handler, since PAGES ends with the constructor.
    for (const auto& [button, page] : PAGES)
        keep(button->on(EventType::TAP, [this, page = page] { setPage(page); }));
    keep(m_frmBag->frmHeader->btnBack->on(EventType::TAP, [this] { closeSelf(); }));
    keep(m_frmBag->btnSort->on(EventType::TAP, [this] { tidy(); }));
    keep(m_frmBag->lstItem->on(BagItemRenderer::RENDER_CLICK, [this](Event& event) {
        event.stop();
        choose(std::any_cast<ItemPtr>(event.content));
    }));
    keep(PackageItemModel::getInstance().getMessage(PackageItemEvent::CAN_TIDY_CHANGE,
                                                    [this] { showCanTidy(); }));
    // The order matters: update() may hide the panel, and the hint is set from the result. When
    // the last of a stack is sold, the panel goes and the hint returns.
    m_changes = onBagChange([this] {
        refreshItemList();
        m_proxyItemInfo.update();
        m_frmBag->txtTip->setVisible(!m_frmBag->frmItemInfo->isVisible());
    });
    // The subscriptions answer later changes, so the first list and the state of the sort button
    // are set by hand.
    refreshItemList();
    showCanTidy();
}

void BagView::setPage(Page page) {
    // A tap on the open page keeps the scroll position; another page starts at the top. Changes in
    // the bag go straight to refreshItemList(), which doesn't reset the position.
    if (page == m_curPageType) return;
    m_curPageType = page;
    m_frmBag->lstItem->setScrollPosition({});
    refreshItemList();
}

void BagView::refreshItemList() {
    ItemList items = itemsOf(m_curPageType);
    // What the table doesn't know comes last.
    std::ranges::stable_sort(items, {}, [](const ItemPtr& item) {
        // False sorts before true, so known rows lead. Sort ids 30 and 10 and an unknown item give
        // (false, 10), (false, 30), (true, 0). Equal keys keep the order of the bag, as the sort
        // is stable.
        const ItemTemplet* row = ItemTempletData::getTemplet(item->m_templateId);
        return std::pair(!row, row ? row->nSortId : 0);
    });
    m_frmBag->lstItem->setItems(items);
}

// The item page leaves out the type that the design map page shows and both equipment types. The
// default, Page::ALL, leaves out equipment that is being worn.
ItemList BagView::itemsOf(Page page) {
    const PackageItemModel& bag = PackageItemModel::getInstance();
    switch (page) {
        case Page::EQUIP: return ItemTool::getItemListWithoutNull(CONTAINER_TYPE::CT_EQUIP);
        case Page::DESIGN_MAP: return ItemTool::getItemByItemType(bag.getMeterialItemList(), ITEM_T_ENGINE);
        case Page::ITEM:
            return ItemTool::getItemListNoInTypeList({ITEM_T_ENGINE, ITEM_T_EQUIP, ITEM_T_CHAR_EQUIP});
        default: return bag.getAllItemWithoutEquipedEquip();
    }
}

void BagView::choose(const ItemPtr& item) {
    constexpr f64 WIDE = 500;
    const auto& panel = m_frmBag->frmItemInfo;
    // Must be read before setItem(), which makes the panel visible. The first choice slides the
    // whole panel in; later ones only move the item's picture.
    const bool isFirst = !panel->isVisible();
    m_proxyItemInfo.setItem(item);
    m_frmBag->txtTip->setVisible(false);
    m_breathing.end();  // the panel hides the rucksack
    isFirst ? comeIn({panel}, {WIDE, 0}) : land(panel->frmItemInfo->frmBagItem, 1.1);
}

void BagView::tidy() {
    sendAndWait(RequestCleanUpCont(), {MSG_NOTIFY_ITEM_LIST});  // all of the bag
    // Marks the bag as tidy without waiting for the answer. The button follows through
    // showCanTidy(), which listens for CAN_TIDY_CHANGE.
    PackageItemModel::getInstance().setCanTidy(false);
}

void BagView::showCanTidy() {
    m_frmBag->btnSort->setEnabled(PackageItemModel::getInstance().canTidy());
}

}  // namespace kv
