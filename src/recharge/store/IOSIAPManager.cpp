/*
 * Takes purchases in the iOS store from the request to the finished transaction. The constructor
 * asks for the product list; when it arrives, the store is asked to describe those products. Paid
 * transactions are kept by id and queued for claiming, while cancelled or failed ones are finished
 * without a claim. A transaction leaves the map when the store confirms that it is finished.
 */
#include "recharge/store/IOSIAPManager.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include "core/CLog.h"
#include "core/Send.h"

namespace kv {

namespace {

constexpr std::string_view IOSIAP_MANAGER = "IOSIAPManager";

IOSIAPModel& iosModel() {
    return IOSIAPModel::instance();
}

std::string describe(const StoreTransaction& transaction) {
    constexpr std::size_t SHOWN = 32;  // of the receipt
    // A receipt shorter than 32 characters, even an empty one, is printed whole, since substr
    // stops at the end of the text.
    return fmt::format(
        "Transaction Details \nID : {}\ndate : {}\nreceipt : {}略.....\nproductID : {}\n"
        "productCount : {}\n",
        transaction.id, transaction.date, transaction.receipt.substr(0, SHOWN), transaction.productId,
        transaction.quantity);
}

}  // namespace

IOSIAPManager::IOSIAPManager(std::shared_ptr<ProductStore> store) : m_store(std::move(store)) {
    m_products.emplace(iosModel(), IOSIAP_MANAGER);
    // The queue knows transactions by id alone. It gets the claim from claimOf and closes through
    // finish, and both callbacks need the manager to be alive.
    m_queue.emplace(PurchaseQueue::Store{.className = IOSIAP_MANAGER,
                                         .noAnswer = "APP订单验证结果为空",
                                         .claim = [this](const auto& id) { return claimOf(id); },
                                         .close = [this](const auto& id) { finish(id); }});
    listenToStore();
    m_listening += iosModel().getMessage(PayInGameEvent::PRODUCT_TEMPLATE_INIT, [this] {
        if (m_store->isAvailable()) m_store->requestDetails(iosModel().vecProductId());
        // A claim needs the server's template and the store's description. The model is shared and
        // outlives this manager, so descriptions from an earlier session may already be there, and
        // the queue can try now.
        m_queue->productsHaveCome();
    });
    m_listening += Send::getMessage(MsgType::REQUEST_BUY_PRODUCT,
                                    [this](const std::string& productId) { buy(productId); });
    m_listening +=
        Send::getMessage(MsgType::REQUEST_FINISH_OLD_TRANSACTION, [this] { m_queue->enterGame(); });
    CLog::log("开始请求商品模板数据： ", IOSIAP_MANAGER);
    // The list is asked for last, when the listener for its arrival is already in place.
    m_products->ask("ios");
}

void IOSIAPManager::release() {
    // Listening ends first, because the handlers reach into the queue that is destroyed below.
    m_listening.endAll();
    m_products.reset();
    m_queue.reset();
}

void IOSIAPManager::listenToStore() {
    m_listening += m_store->detailsSucceeded.listen([this](const std::vector<StoreProduct>& products) {
        iosModel().initProductInfo(products);
        // Transactions that were paid before their product was described may have a complete claim
        // from here on.
        m_queue->productsHaveCome();
    });
    m_listening += m_store->detailsFailed.listen([](const std::vector<std::string>& unknown) {
        CLog::log(fmt::format("Type::detailsFailed Data: {}", fmt::join(unknown, ",")), IOSIAP_MANAGER);
    });
    m_listening +=
        m_store->purchaseSucceeded.listen([this](ProductStore::Transactions paid) { onPaid(paid); });
    m_listening += m_store->purchaseCancelled.listen([this](ProductStore::Transactions unpaid) {
        CLog::log("Purchase Transaction Be Cancelled.");
        onUnpaid(unpaid);
    });
    m_listening +=
        m_store->purchaseFailed.listen([this](ProductStore::Transactions unpaid, const std::string& why) {
            CLog::log("Purchase Transaction Fail. [ERROE : " + why + " ]");
            onUnpaid(unpaid);
        });
    m_listening += m_store->finishSucceeded.listen([this](ProductStore::Transactions finished) {
        for (const StoreTransaction& transaction : finished) {
            CLog::log("Finish Transactions Success. ID [ " + transaction.id + " ]");
            // A finish is only a request, so the transaction is forgotten here, on the store's
            // confirmation, and not in finish.
            m_transactions.erase(transaction.id);
            m_queue->remove(transaction.id);
        }
    });
}

/// What the server's list doesn't have would be paid for nothing: it can't be credited.
void IOSIAPManager::buy(const std::string& productId) {
    constexpr int ONE = 1;
    CLog::log(fmt::format("req Buy Products [ {} ] with count [ {} ]", productId, ONE), IOSIAP_MANAGER);
    // The count is fixed at one, so a single request never buys several. Without an available
    // store the request is only logged.
    if (m_store->isAvailable() && iosModel().getProductTemplate(productId)) m_store->buy(productId, ONE);
}

void IOSIAPManager::onPaid(ProductStore::Transactions transactions) {
    CLog::log("Purchase Transaction Success. Please waiting for the transaction verify ]");
    for (const StoreTransaction& transaction : transactions) {
        CLog::log(describe(transaction));
        // A transaction that is reported again replaces its entry under the same id instead of
        // adding a second one.
        m_transactions[transaction.id] = transaction;
        m_queue->put(transaction.id);
    }
    // Called once after the loop, when claimOf can find every transaction of this batch.
    m_queue->claimNext();
}

void IOSIAPManager::onUnpaid(ProductStore::Transactions transactions) {
    for (const StoreTransaction& transaction : transactions) {
        m_transactions[transaction.id] = transaction;
        // Leaves the queue before it is finished, so that no claim is made for something unpaid.
        m_queue->remove(transaction.id);
        finish(transaction.id);
    }
}

std::optional<PurchaseClaim> IOSIAPManager::claimOf(const std::string& transactionId) const {
    const auto found = m_transactions.find(transactionId);
    if (found == m_transactions.end()) return {};
    const StoreTransaction& transaction = found->second;
    const StoreProduct* product = iosModel().getProduct(transaction.productId);
    const InAppPayItemTemplate* item = iosModel().getProductTemplate(transaction.productId);
    // Without the store's description or the server's template there is no claim yet. The queue is
    // told through productsHaveCome whenever either list arrives.
    if (!product || !item) return {};
    // The money is the price that the store reports, while the diamonds come from the server's
    // list. The receipt is sent as Base64, and the system's name keeps its default.
    return PurchaseClaim{.id = transactionId,
                         .money = product->price,
                         .cash = item->itemGameCash,
                         .receipt = inBase64(transaction.receipt)};
}

void IOSIAPManager::finish(const std::string& transactionId) {
    CLog::log("req Finish Transaction. the ID : " + transactionId);
    // When the store is unavailable nothing is requested, and the transaction stays in the map.
    if (m_store->isAvailable()) m_store->finish(transactionId);
}

}  // namespace kv
