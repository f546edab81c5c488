/*
 * Takes purchases in the Android store from the request to the point where they are consumed. Once
 * the store is initialised, the product list is asked for; its arrival starts a restore, and the
 * restored signal refills the orders and the queue that claims them. A purchase just made, or one
 * already owned, goes through the same restore. Requests to buy and to finish old transactions
 * arrive as messages.
 */
#include "recharge/store/AndroidIABManager.h"

#include "core/CLog.h"
#include "core/PurchaseSettings.h"
#include "core/Send.h"

namespace kv {

namespace {

constexpr std::string_view ANDROID_IAB_MANAGER = "AndroidIABManager";

AndroidIABModel& androidModel() {
    return AndroidIABModel::instance();
}

}  // namespace

AndroidIABManager::AndroidIABManager(std::shared_ptr<BillingStore> store) : m_store(std::move(store)) {
    m_products.emplace(androidModel(), ANDROID_IAB_MANAGER);
    // The queue handles bare order ids and comes back here for the claim and for closing. Both
    // callbacks capture this, so the queue must not outlive the manager.
    m_queue.emplace(PurchaseQueue::Store{.className = ANDROID_IAB_MANAGER,
                                         .noAnswer = "IAB订单验证结果为空",
                                         .claim = [this](const auto& id) { return claimOf(id); },
                                         .close = [this](const auto& id) { consume(id); }});
    listenToStore();
    m_listening += androidModel().getMessage(PayInGameEvent::PRODUCT_TEMPLATE_INIT,
                                             [this] { restore(androidModel().arrProductId()); });
    m_listening += Send::getMessage(MsgType::REQUEST_BUY_PRODUCT,
                                    [this](const std::string& productId) { buy(productId); });
    m_listening +=
        Send::getMessage(MsgType::REQUEST_FINISH_OLD_TRANSACTION, [this] { m_queue->enterGame(); });
    // Comes last, so that every listener is in place even if the store answers at once.
    m_store->initialise(PurchaseSettings::storeKey);
}

void AndroidIABManager::release() {
    // The handlers use the query and the queue, so listening ends before these two are destroyed.
    m_listening.endAll();
    m_products.reset();
    m_queue.reset();
}

void AndroidIABManager::listenToStore() {
    const auto logs = [this](Signal<const std::string&>& signal, const char* text) {
        m_listening +=
            signal.listen([text](const std::string& why) { CLog::log(text + why, ANDROID_IAB_MANAGER); });
    };
    logs(m_store->initialiseFailed, "ERROR: init IAB failed ");
    logs(m_store->restoreFailed, "重置失败：");
    logs(m_store->buyFailed, "购买失败：");
    logs(m_store->consumeFailed, "Consume Fail：");
    m_listening += m_store->consumed.listen([] { CLog::log("Consume Success", ANDROID_IAB_MANAGER); });
    m_listening += m_store->initialised.listen([this] {
        m_isAvailable = true;
        m_products->ask("android");
    });
    m_listening += m_store->restored.listen([this] { onRestored(); });
    // Both signals carry just a product id. The order and its receipt are read from the store
    // after the restore.
    for (auto* signal : {&m_store->bought, &m_store->alreadyOwned})
        m_listening += signal->listen([this](const std::string& productId) { restore({productId}); });
}

/// What the server's list doesn't have would be paid for nothing: it can't be credited.
void AndroidIABManager::buy(const std::string& productId) {
    CLog::log("req Buy Products [ " + productId + " ]", ANDROID_IAB_MANAGER);
    // Before the store is initialised, a request is logged and then dropped.
    if (m_isAvailable && androidModel().getProductTemplate(productId)) m_store->buy(productId);
}

void AndroidIABManager::restore(const std::vector<std::string>& productIds) {
    if (m_isAvailable) m_store->restore(productIds);
}

void AndroidIABManager::onRestored() {
    // Both are rebuilt from scratch. The loop covers the whole product list, not just the ids last
    // restored, so the orders of other products that the store still holds are put in again.
    m_queue->clear();
    m_orders.clear();
    for (const std::string& productId : androidModel().arrProductId()) {
        if (const auto product = m_store->product(productId)) androidModel().updateProduct(*product);
        if (const auto purchase = m_store->purchase(productId)) {
            m_orders[purchase->orderId] = productId;
            m_queue->put(purchase->orderId);
        }
    }
    // Claiming waits until the loop is through, because claimOf finds the product of an order in
    // m_orders.
    m_queue->claimNext();
}

std::optional<BillingPurchase> AndroidIABManager::purchaseOf(const std::string& orderId) const {
    const auto order = m_orders.find(orderId);
    auto purchase = order == m_orders.end() ? std::nullopt : m_store->purchase(order->second);
    // The store is asked by product, not by order. If order A was replaced by order B for the same
    // product, A still leads to the product but the store returns B. Comparing the ids keeps B
    // from being claimed or consumed in A's name.
    return purchase && purchase->orderId == orderId ? purchase : std::nullopt;
}

std::optional<PurchaseClaim> AndroidIABManager::claimOf(const std::string& orderId) const {
    const auto purchase = purchaseOf(orderId);
    const auto* item = purchase ? androidModel().getProductTemplate(purchase->productId) : nullptr;
    // This one test covers both cases, as item is also null when there is no purchase.
    if (!item) return {};
    // Price and diamonds come from the server's list. The receipt is the store's JSON and its
    // signature, joined by two bars.
    return PurchaseClaim{.id = orderId,
                         .money = item->price,
                         .cash = item->itemGameCash,
                         .receipt = purchase->json + "||" + purchase->signature,
                         .os = "android"};
}

void AndroidIABManager::consume(const std::string& orderId) {
    const auto purchase = purchaseOf(orderId);
    // The store consumes by product, so purchaseOf must first confirm that the product's purchase
    // is still this order.
    if (m_isAvailable && purchase) m_store->consume(purchase->productId);
}

}  // namespace kv
