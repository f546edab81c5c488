/*
 * Answers the player when the server has accepted or refused a purchase. The constructor
 * subscribes to four notices; refusals are looked up in one of two tables, and confirmations go to
 * a function for the store or for the mall. Where the goods on the screen may have changed,
 * REFRESH_PAGE_GOODS is sent, which an open store takes as a reason to ask again. After buying a
 * pack in the mall, UseBuyItemView offers to use it.
 */
#include "shop/ShopManager.h"

#include "core/CWindowManager.h"
#include "core/GameText.h"
#include "core/ResPath.h"
#include "core/Send.h"
#include "core/Tip.h"
#include "net/NetMsg.h"
#include "player/ItemTool.h"
#include "player/tables/ItemTables.h"
#include "shell/SoundTool.h"
#include "shop/ShopModel.h"

namespace kv {

namespace {

/// What the player is told when nothing was bought. `isOutdated`: the goods on the screen aren't there any
/// more.
struct Refusal {
    i32 reason;
    // A reference, so it reads what the string holds at the time of the refusal.
    const std::string& tip;
    bool isOutdated;
};
const Refusal STORE_REFUSALS[] = {
    {NotifyStoreError::ITEM_SOLDOUT, GameText::TIP_55, true},
    {NotifyStoreError::NO_ENOUGH_COIN, GameText::TIP_106, false},
};
using namespace GOODS_REJECT_TYPE;
const Refusal MALL_REFUSALS[] = {
    {GBRT_GOODS_NULL, GameText::TIP_55, true},        {GBRT_SOLD_OUT, GameText::TIP_55, true},
    {GBRT_SOLD_OUT_TODAY, GameText::TIP_215, true},   {GBRT_LACK_COUNT, GameText::TIP_214, true},
    {GBRT_PRICE_CHANGE, GameText::TIP_77, true},      {GBRT_LEVEL_LIMIT, GameText::TIP_95, false},
    {GBRT_LACK_COIN, GameText::TIP_106, false},       {GBRT_LACK_TOKEN, GameText::TIP_107, false},
    {GBRT_LIMIT_BUY_COUNT, GameText::TIP_277, false}, {GBRT_LIMIT_PRE_COUNT, GameText::TIP_278, false},
};

/// `count` is how many the player may still have, where that was the reason.
void refuse(std::span<const Refusal> refusals, i32 reason, i32 count = 0) {
    // With GBRT_LIMIT_BUY_COUNT and a count of 3, the player reads TIP_277 with 3 filled in and
    // the goods stay as they are. A reason missing from the table gives TIP_108.
    const auto known = std::ranges::find(refusals, reason, &Refusal::reason);
    const bool isKnown = known != refusals.end();
    tellPlayer(isKnown ? fill(known->tip, {{GameText::WILDCARD_NUM_1, count}}) : GameText::TIP_108);
    // An unknown reason says nothing about whether the goods are still there, so they are fetched
    // again, too.
    if (!isKnown || known->isOutdated) Send::sendMessage(MsgType::REFRESH_PAGE_GOODS);
}

void confirmStorePurchase() {
    Send::sendMessage(MsgType::REFRESH_PAGE_GOODS);
    tellPlayer(GameText::TIP_19);
    SoundTool::playUISoundEffect(ResPath::MP3_SHOP_BUY);
}

void confirmMallPurchase() {
    // Sent before the item is looked up, so the goods are renewed even if the tables don't know
    // it.
    Send::sendMessage(MsgType::REFRESH_PAGE_GOODS);
    // Takes the id and leaves 0 in its place, so that a later confirmation can't take this
    // purchase for its own.
    const auto* item = ItemTempletData::getTemplet(std::exchange(ShopModel::getInstance().lastBuyItemId, 0));
    if (!item) return;
    // Stays null for anything but a pack, and for a pack that isn't found among the player's
    // items; both end in the plain tip.
    const ItemPtr bought =
        item->isPack() ? ItemTool::getFirstItemInstanceById(item->nItemId, i32(item->nContType)) : nullptr;
    if (bought)
        CWindowManager::getInstance().openWindow(WindowId::USE_BUY_ITEM_ASK, bought);
    else
        tellPlayer(GameText::TIP_19);
}

}  // namespace

ShopManager::ShopManager() {
    m_handlers += NetMsg::registMessage(MSG_CONFIRM_STORE_PURCHASE, confirmStorePurchase);
    m_handlers += NetMsg::registMessage(MSG_BUY_GOODS_OK_NOTIFY, confirmMallPurchase);
    m_handlers += NetMsg::on<NotifyStoreError>(
        [](const NotifyStoreError& notice) { refuse(STORE_REFUSALS, i32(notice.m_errorNo)); });
    m_handlers += NetMsg::on<RejectGoodsBuy>(
        [](const RejectGoodsBuy& notice) { refuse(MALL_REFUSALS, notice.m_type, notice.m_iCount); });
}

UseBuyItemView::UseBuyItemView(const ItemPtr& item) : m_item(item) {
    setConfirmButtonLabel(GameText::UI_TEXT_101);
    // Without an item or its row in the tables the question stays empty instead of dereferencing
    // null.
    const auto* row = item ? ItemTempletData::getTemplet(item->m_templateId) : nullptr;
    setContent(row ? fill(GameText::TIP_6, {{GameText::WILDCARD_NAME, row->szName}}) : "");
}

void UseBuyItemView::onConfirmClick() {
    CWindowManager::getInstance().openWindow(WindowId::USE_ITEM, m_item);
    closeSelf();
}

}  // namespace kv
