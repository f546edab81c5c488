/*
 * Shows the diamond mall page by page, beside a panel in which the chosen goods are viewed,
 * counted and bought. The view asks for a page through its manager; the answer goes into
 * HttpShopModel, whose PAGE_INIT message leads to showPage, which fills the list and hands the
 * first goods to the panel. A tap in the list hands over others. The panel keeps its own copy of
 * the goods and works out price, contents and purchase from it.
 */
#include "shop/DiamondShopView.h"

#include <fmt/format.h>

#include "core/CLog.h"
#include "platform/motion/SmallMotions.h"
#include "player/CharModel.h"
#include "player/CharTool.h"
#include "player/CurrencyTool.h"
#include "player/ItemTool.h"
#include "player/PendingAnswer.h"
#include "player/tables/ItemTables.h"
#include "protocol/EconomyCodes.h"
#include "protocol/StoreMessages.h"
#include "shop/ShopModel.h"

namespace kv {

// ---- the chosen goods

DiamondShopGoodsInfoProxy::DiamondShopGoodsInfoProxy(std::shared_ptr<DiamondShopGoodsInfoFrame> frame)
    : m_frmInfo(std::move(frame)), m_proxyItem(m_frmInfo->csvItem) {
    m_handlers += m_frmInfo->stpCount->on(EventType::CHANGE, [this] { showTotal(); });
    m_handlers += m_frmInfo->btnConfirm->on(EventType::TAP, [this] { buy(); });
    // Ties the button to the same pending purchase that ShopTool::buyOneItem asks through; the
    // message type links the two.
    PendingAnswer::of<BuyGoodsMessage>().rest(m_frmInfo->btnConfirm);
    m_handlers += PackageItemModel::getInstance().getMessage(
        PackageItemEvent::GROCERY_UPDATE, [this](const PackageItemUpdate& update) { onBagChange(update); });
}

void DiamondShopGoodsInfoProxy::release() {
    // The handlers capture this, so they are ended before the rest is let go.
    m_handlers.endAll();
    m_contents.clear();
    m_proxyItem.release();
}

void DiamondShopGoodsInfoProxy::setGoods(const HttpGoodsStruct& goods) {
    // A copy, because the argument may lie in the model's list, which is cleared when the next
    // page comes.
    m_goods = goods;
    // Set before the checks, so that both early returns below leave it so.
    m_frmInfo->setState(DiamondShopGoodsInfoFrame::NONE);
    const auto* item = ItemTempletData::getTemplet(goods.templetId);
    if (!item)
        return CLog::log("未知的物品模板ID：" + std::to_string(goods.templetId), "DiamondShopGoodsInfoProxy");
    const bool isPresent = item->nType == ITEM_TYPE::ITEM_T_PRESENT;
    if (!item->isPack())
        return CLog::log("未处理的物品类型：" + std::to_string(item->nType), "DiamondShopGoodsInfoProxy");

    m_frmInfo->setState(isPresent ? DiamondShopGoodsInfoFrame::GIFTBAG : DiamondShopGoodsInfoFrame::EGG);
    m_proxyItem.setItem(item->nItemId);
    land(m_frmInfo->csvItem);
    m_frmInfo->lblGoodsName->setText(item->szName);
    m_frmInfo->lblGoodsName->setColour(ItemTool::getQualityColor(item->iQuality));
    m_frmInfo->lblHaveNum->setText(fmt::to_string(ItemTool::getItemNum(item->nItemId)));
    m_frmInfo->cvsPrice->imgCoinType->setSource(CurrencyTool::getCoinTypeImagePath(goods.coinType));
    // showTotal is called outright and not left to CHANGE, so the price is right even if the count
    // was 1 already and just the goods differ.
    m_frmInfo->stpCount->setCount(1);
    showTotal();
    if (isPresent)
        showContents(item->nItemId);
    else
        m_frmInfo->txtDesc->setText(item->szDesc);
}

void DiamondShopGoodsInfoProxy::showContents(u32 presentId) {
    const auto present = ItemTool::getItemListByPresentId(presentId);
    if (!present) return CLog::log("无效的礼包ID:" + std::to_string(presentId), "DiamondShopGoodsInfoProxy");
    m_contents.clear();
    // Fills the cells from the front. An amount of 0 takes no cell, and whatever comes after the
    // last cell is left out. With 50 cash, no gold, one item three times and one tank, the cells
    // read X50, X3 and X1, without a gap for the gold.
    const auto show = [&](i32 count, auto fill) {
        const std::size_t cell = m_contents.size();
        if (count == 0 || cell == DiamondShopGoodsInfoFrame::CONTENTS) return;
        fill(m_contents.emplace_back(m_frmInfo->bagItem[cell]));
        m_frmInfo->lblBagItemNum[cell]->setText("X" + std::to_string(count));
    };
    using Cell = BagItemFrameProxy;
    show(present->m_cash, [](Cell& cell) { cell.setCurrency(COIN_TYPE::COIN_CASH); });
    show(present->m_gold, [](Cell& cell) { cell.setCurrency(COIN_TYPE::COIN_GOLDEN); });
    // The counts are read at the index of the item, so m_arrItemCount must be at least as long as
    // m_arrItemId.
    for (std::size_t i = 0; i < present->m_arrItemId.size(); ++i)
        show(present->m_arrItemCount[i], [&](Cell& cell) { cell.setItem(present->m_arrItemId[i]); });
    for (const u32 tankId : present->m_arrTankId)
        show(1, [&](Cell& cell) { cell.setItem(tankId); });
    // An earlier pack may have used more cells, so those beyond the present contents are hidden
    // again.
    for (std::size_t i = 0; i < DiamondShopGoodsInfoFrame::CONTENTS; ++i) {
        m_frmInfo->bagItem[i]->setVisible(i < m_contents.size());
        m_frmInfo->lblBagItemNum[i]->setVisible(i < m_contents.size());
    }
}

void DiamondShopGoodsInfoProxy::showTotal() const {
    m_frmInfo->cvsPrice->lblPrice->setText(fmt::to_string(total()));
}

void DiamondShopGoodsInfoProxy::buy() {
    if (m_goods.coinType != COIN_TYPE::COIN_CASH)
        return CLog::log("未处理的货币类型：" + std::to_string(m_goods.coinType),
                         "DiamondShopGoodsInfoProxy");
    // Exactly the total is enough. With 100 in cash and four at 30 the total is 120, and
    // dealCashNotEnough takes over instead of a purchase.
    if (CharModel::getInstance().cash < total()) return CharTool::dealCashNotEnough(COIN_TYPE::COIN_CASH);
    ShopTool::buyOneItem(m_goods, m_frmInfo->stpCount->count());
}

void DiamondShopGoodsInfoProxy::onBagChange(const PackageItemUpdate& update) {
    m_frmInfo->lblHaveNum->setText(fmt::to_string(ItemTool::getItemNum(m_goods.templetId)));
    // A change elsewhere in the bag leaves the count the player has set; a slot that gives no item
    // is passed over.
    for (const i32 slot : update.slotList) {
        const ItemPtr item = PackageItemModel::getInstance().getGrocery(slot);
        if (!item || item->m_templateId != m_goods.templetId) continue;
        m_frmInfo->stpCount->setCount(1);  // what was bought has come
        showTotal();
    }
}

// ---- the mall

DiamondShopView::DiamondShopView() {
    showInMiddle(m_frmShop);
    unroll(m_frmShop->imgAwning);
    comeIn({m_frmShop->csvGoodsInfo}, FROM_THE_RIGHT);
    keep(m_frmShop->btnBack->on(EventType::TAP, [this] { closeSelf(); }));
    keep(m_frmShop->btnPre->on(EventType::TAP, [this] {
        if (m_page > 0) requestPage(m_page - 1);
    }));
    keep(m_frmShop->btnNext->on(EventType::TAP, [this] {
        if (m_page + 1 < m_pageCount) requestPage(m_page + 1);
    }));
    keep(m_frmShop->lstGoods->on(DiamondShopRender::DIAMOND_GOODS_CLICK, [this](Event& event) {
        event.stop();
        // The event must carry an HttpGoodsStruct by value; with another type any_cast throws.
        m_proxyGoodsInfo.setGoods(std::any_cast<HttpGoodsStruct>(event.content));
    }));
    // Subscribed before the first request below, so that its answer finds a listener.
    keep(HttpShopModel::getInstance().getMessage(HttpShopEvent::PAGE_INIT, [this] { showPage(); }));
    requestPage(0);
}

void DiamondShopView::release() {
    // Goes first, so that a late answer can't bring up a page while the proxies are being
    // released.
    m_manager.release();
    m_proxyGoodsInfo.release();
    m_proxyTopMenu.release();
    CModalWindow::release();
}

void DiamondShopView::onOpen() {
    ItemTool::trySellGoldItem();
    ItemTool::trySellDiamondItem();
}

namespace {
// Both the number asked for and the divisor of the page count, which would be wrong if the two
// differed.
constexpr i32 ITEM_PAGE_NUM = 6;
}

void DiamondShopView::requestPage(i32 page) {
    constexpr i32 HTTP_GOODS_FLABEL = 0, HTTP_GOODS_SLABEL = 0;  // goods of all kinds
    // Just noted here. m_page follows in showPage, so a later answer that can't be read leaves the
    // number of the page still on the shelves.
    m_askedPage = page;
    m_manager.requestShopTank(HTTP_GOODS_FLABEL, HTTP_GOODS_SLABEL, page, ITEM_PAGE_NUM);
}

void DiamondShopView::showPage() {
    const HttpShopModel& model = HttpShopModel::getInstance();
    m_page = m_askedPage;
    // Rounds up: 13 goods make (13 + 5) / 6 = 3 pages. The sum is done in i64, as a large u32
    // could wrap. The page being shown counts in any case, so an empty mall reads 1/1.
    m_pageCount = std::max(i32((i64{model.allGoodsNum()} + ITEM_PAGE_NUM - 1) / ITEM_PAGE_NUM), m_page + 1);
    m_frmShop->lstGoods->setItems(model.goodsList());
    m_frmShop->lblPage->setText(fmt::format("{}/{}", m_page + 1, m_pageCount));
    m_frmShop->csvGoodsInfo->setVisible(!model.goodsList().empty());
    if (model.goodsList().empty()) return;
    m_frmShop->lstGoods->select(0);
    m_proxyGoodsInfo.setGoods(model.goodsList().front());
}

}  // namespace kv
