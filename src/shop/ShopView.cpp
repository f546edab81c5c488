/*
 * Runs the window of one store. requestGoods asks the server, the notice that answers goes into
 * ShopModel, and the model's PAGE_INIT brings showGoods, which fills the list and lets
 * showNextUpdate set a timer for the next request. A paid refresh goes from askToRefresh through a
 * question to STORE_REFRESH, and its answer takes the same way through the model. m_isAsking keeps
 * purchases from causing a second request while one is under way.
 */
#include "shop/ShopView.h"

#include "core/CLog.h"
#include "core/CTime.h"
#include "core/CWindowManager.h"
#include "core/GameText.h"
#include "core/MessageBoxes.h"
#include "core/Send.h"
#include "net/NetMsg.h"
#include "platform/motion/Clock.h"
#include "platform/motion/SmallMotions.h"
#include "player/CharModel.h"
#include "player/CharTool.h"
#include "player/CurrencyTool.h"
#include "player/ItemTool.h"
#include "protocol/EconomyCodes.h"

namespace kv {

using namespace COIN_TYPE;

/// What differs from store to store, by STORE_TYPE. Some have a currency of their own, which they show.
struct ShopView::Store {
    const std::string& title;
    i32 refreshCoin;
    const char* ownCurrency = nullptr;  // a state of IconLabelFrame
    // Needed wherever ownCurrency is set: showBalance calls it without a check.
    i32 (*balance)() = nullptr;
};
// The place in this table is the store type: type 3 finds SHOP_TITLE4 and the "Expedition"
// currency. A new row must go where its type points, and the size in the header must grow with it.
const ShopView::Store ShopView::STORES[] = {
    {GameText::SHOP_TITLE1, COIN_CASH},
    {GameText::SHOP_TITLE2, COIN_CASH},
    {GameText::SHOP_TITLE3, COIN_CASH},
    {GameText::SHOP_TITLE4, COIN_EXPEDITION, "Expedition",
     []() -> i32 { return CharModel::getInstance().expeditionCoin; }},
    {GameText::SHOP_TITLE5, COIN_CHALLENGE, "Challenge",
     []() -> i32 { return CharModel::getInstance().challengeCoin; }},
    {GameText::SHOP_TITLE6, COIN_CRYSTAL, "Pvp", []() -> i32 { return CharModel::getInstance().crystal; }},
};

ShopView::ShopView(i32 storeType)
    : CModalWindow(false),
      m_shopType(storeType),
      m_store(storeType >= 0 && storeType < i32(std::size(STORES)) ? &STORES[storeType] : nullptr) {
    showInMiddle(m_frmShop);
    unroll(m_frmShop->imgAwning);
    showTopBar();
    keep(m_frmShop->btnBack->on(EventType::TAP, [this] { closeSelf(); }));
    keep(m_frmShop->btnRefresh->on(EventType::TAP, [this] { askToRefresh(); }));
    keep(ShopModel::getInstance().getMessage(ShopEvent::PAGE_INIT, [this] { showGoods(); }));
    keep(NetMsg::on<NotifyStoreMerchandise>([this](const NotifyStoreMerchandise& store) {
        // The notice may be meant for a store other than this one.
        if (store.m_storeType != m_shopType) return;
        // Cleared before the model is filled, because setGoodsInfo dispatches PAGE_INIT before it
        // returns.
        m_isAsking = false;
        ShopModel::getInstance().setGoodsInfo(store, m_askedAt);
    }));
    // Goods that are still to come know of what was bought before. Or it is they that were refused.
    keep(Send::getMessage(MsgType::REFRESH_PAGE_GOODS, [this] {
        if (!m_isAsking) requestGoods();
    }));
    keep(Send::getMessage(MsgType::OPEN_ITEM_BUY_VIEW, [](const GoodsStruct& goods) {
        CWindowManager::getInstance().openWindow(WindowId::UI_BUY_ITEM, goods);
    }));
    keep(Send::getMessage(MsgType::STORE_REFRESH, [this] {
        // Answered by the same notice as opening the store, so the handler above takes the new
        // goods.
        sendAndWait(RequestRefreshStore{.m_storeType = u16(m_shopType)},
                    {MSG_NOTIFY_STORE_MERCHANDISE, MSG_NOTIFY_STORE_ERROR});
    }));
    m_frmShop->btnRefresh->setVisible(false);  // until its price is known
    // Comes last, when the handlers for the answer are in place.
    requestGoods();
}

void ShopView::release() {
    // Ended first, so that it can't ask for goods on behalf of a window that is being released.
    m_timer.end();
    // Null for an unknown store. The exchange also makes sure that a second call doesn't release
    // the proxy again.
    if (m_proxyTop) std::exchange(m_proxyTop, nullptr)->release();
    CModalWindow::release();
}

void ShopView::onOpen() {
    ItemTool::trySellGoldItem();
    ItemTool::trySellDiamondItem();
}

// One bar at most is shown: the currency bar for a store with its own currency, the usual menu for
// other known stores, and neither for an unknown one.
void ShopView::showTopBar() {
    const bool hasOwnCurrency = m_store && m_store->ownCurrency;
    m_frmShop->frmTopMenu->setVisible(m_store && !hasOwnCurrency);
    m_frmShop->ownCurrencyBar->setVisible(hasOwnCurrency);
    if (!m_store) return CLog::log("未处理的商店类型：" + std::to_string(m_shopType), className());
    m_frmShop->lblShopTitle->setText(m_store->title);
    if (!hasOwnCurrency) {
        m_proxyTop = std::make_shared<TopMenuProxy>(m_frmShop->frmTopMenu);
        return;
    }
    m_proxyTop = std::make_shared<MainMenuProxy>(m_frmShop->frmMenu);
    m_frmShop->frmCoin->btnAddCash->setVisible(false);
    m_frmShop->frmCoin->setState(m_store->ownCurrency);
    // Listens to all three currencies, whichever the store uses; the store's balance function
    // picks the right number, so a change in another one just writes the same text again.
    for (const auto& change :
         {CharEvent::EXPEDITIONCOIN_CHANGE, CharEvent::CHALLENGECOIN_CHANGE, CharEvent::CRYSTAL_CHANGE})
        keep(CharModel::getInstance().getMessage(change, [this] { showBalance(); }));
    showBalance();
}

void ShopView::showBalance() {
    m_frmShop->frmCoin->lblNum->setText(fmt::to_string(m_store->balance()));
}

void ShopView::requestGoods() {
    m_isAsking = true;
    // Kept for the model, which compares it with the refresh time that the server names.
    m_askedAt = CTime::getTimestamp();
    m_opening.emplace();
    m_opening->ask(RequestOpenStore{.m_storeType = u32(m_shopType)},
                   {MSG_NOTIFY_STORE_MERCHANDISE, MSG_NOTIFY_STORE_ERROR}, [this] {
                       m_isAsking = false;
                       // showGoods hides biLoading, so if it is still visible no goods have come
                       // yet and the window closes. When a later request fails, the goods already
                       // on the screen stay.
                       if (m_frmShop->biLoading->isVisible()) closeSelf();  // it has nothing to show
                   });
}

void ShopView::showGoods() {
    m_frmShop->biLoading->setVisible(false);
    m_frmShop->btnRefresh->setVisible(true);
    std::vector<GoodsPage> pages;
    for (const GoodsStruct& goods : ShopModel::getInstance().goodsList()) {
        // Eight goods make a page of six and one of two; no goods make no page. The test for empty
        // must come first, since back() needs an element.
        if (pages.empty() || pages.back().size() == ShopItemRender::ITEM_PAGE_NUM) pages.emplace_back();
        pages.back().push_back(goods);
    }
    m_frmShop->lsItem->list()->setItems(pages);
    showNextUpdate();
}

void ShopView::showNextUpdate() {
    constexpr i64 SECOND = 1000;
    const u32 next = ShopModel::getInstance().nextUpdate(), now = CTime::getTimestamp();
    const std::string& day = CTime::isTheSameDate(next, now) ? GameText::TIME_TEXT3 : GameText::TIME_TEXT14;
    m_frmShop->lblRefreshTime->setText(
        GameText::SHOP_TIP3 + day +
        fill(GameText::TIME_TEXT15, {{GameText::WILDCARD_HOUR, CTime::utc2Date(next, "H")}}));
    // With 90 seconds left the model says 91, and the timer waits 91000 milliseconds. If the time
    // named was over before the request, say 1000 when asked at 1003, there is no value and no
    // timer; otherwise the window would go on asking about once a second.
    if (const auto left = ShopModel::getInstance().secondsToNextGoods())
        m_timer = clock().after(*left * SECOND, [this] { requestGoods(); });
}

void ShopView::askToRefresh() const {
    if (!m_store) return;
    const u32 price = ShopModel::getInstance().nextPurchase();
    // Too little money ends here, before any question is asked.
    if (!CharTool::checkCurrencyEnough(m_store->refreshCoin, price))
        return CharTool::dealCashNotEnough(u32(m_store->refreshCoin));
    const std::string question = fill(
        GameText::SHOP_TIP1, {{GameText::WILDCARD_MONEY, price},
                              {GameText::WILDCARD_COIN_TYPE, CurrencyTool::getCoinName(m_store->refreshCoin)},
                              {GameText::WILDCARD_NUM_1, ShopModel::getInstance().purchaseTimes()}});
    Send::sendMessage(MsgType::SHOW_ASK_BOX,
                      {question, [price] {
                           // The price may have changed while the question was open, so the one
                           // the player agreed to is compared with the present one before anything
                           // is sent.
                           if (CharTool::checkPriceIsSame(price, ShopModel::getInstance().nextPurchase()))
                               Send::sendMessage(MsgType::STORE_REFRESH);
                       }});
}

}  // namespace kv
