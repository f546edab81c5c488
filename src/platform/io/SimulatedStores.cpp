/*
 * Answers the calls of a shop from memory. The signals are queued for a later turn, with their
 * subscriptions in m_answers, so a caller has returned before its answer comes. The product store
 * holds each purchase until finish takes it out. The billing store keeps what is owned apart from
 * what restore has made visible: a new purchase shows up in purchase() only after another restore.
 */
#include "platform/io/SimulatedStores.h"

#include <fmt/format.h>

#include "platform/motion/Clock.h"

namespace kv {

namespace {
constexpr double PRICE = 6;
constexpr const char* REFUSED = "The simulated store refuses";

Subscription inNextTurn(Clock::Call answer) {
    return clock().after(0, std::move(answer));
}
}  // namespace

void SimulatedProductStore::requestDetails(const std::vector<std::string>& productIds) {
    std::vector<StoreProduct> products;
    for (const auto& id : productIds)
        products.push_back({id, PRICE});
    m_answers += inNextTurn([this, products = std::move(products)] { detailsSucceeded.send(products); });
}

void SimulatedProductStore::buy(const std::string& productId, int quantity) {
    const auto id = fmt::format("simulated-{}", ++m_transactions);
    const StoreTransaction transaction{id, productId, "receipt of " + id, fmt::format("{}", clock().date()),
                                       quantity};
    // The outcome is stored with the purchase, so a later change of `outcome` leaves this one
    // alone. Cancelled and failed ones also wait for finish.
    report(m_unfinished[id] = {transaction, outcome});
}

void SimulatedProductStore::report(const Unfinished& unfinished) {
    // Works on a copy, as finish may remove the map entry before this turn comes.
    m_answers += inNextTurn([this, unfinished] {
        const std::vector<StoreTransaction> transactions = {unfinished.transaction};
        switch (unfinished.outcome) {
            case PurchaseOutcome::PAID: return purchaseSucceeded.send(transactions);
            case PurchaseOutcome::CANCELLED: return purchaseCancelled.send(transactions);
            case PurchaseOutcome::FAILED: return purchaseFailed.send(transactions, REFUSED);
        }
    });
}

void SimulatedProductStore::reportUnfinished() {
    // report only queues, so a listener that calls finish can't change the map during this loop.
    for (const auto& [id, unfinished] : m_unfinished)
        report(unfinished);
}

void SimulatedProductStore::finish(const std::string& transactionId) {
    const auto found = m_unfinished.extract(transactionId);
    // An unknown id, or one finished before, gets no signal.
    if (found.empty()) return;
    m_answers +=
        inNextTurn([this, transaction = found.mapped().transaction] { finishSucceeded.send({transaction}); });
}

void SimulatedBillingStore::initialise(const std::string&) {
    m_answers += inNextTurn([this] { initialised.send(); });
}

void SimulatedBillingStore::restore(const std::vector<std::string>& productIds) {
    m_answers += inNextTurn([this, productIds] {
        for (const auto& id : productIds) {
            // From now on product() knows the id, owned or not.
            m_known.insert(id);
            if (const auto owned = m_owned.find(id); owned != m_owned.end()) m_restored.insert(*owned);
        }
        restored.send();
    });
}

std::optional<BillingProduct> SimulatedBillingStore::product(const std::string& productId) const {
    if (!m_known.contains(productId)) return {};
    return BillingProduct{productId, fmt::format("¥{:.2f}", PRICE)};
}

std::optional<BillingPurchase> SimulatedBillingStore::purchase(const std::string& productId) const {
    const auto found = m_restored.find(productId);
    if (found == m_restored.end()) return {};
    return found->second;
}

void SimulatedBillingStore::buy(const std::string& productId) {
    // Only the outcome is fixed now. Ownership is looked up when the turn comes, so of two calls
    // in a row for one product the second gets alreadyOwned if the first was paid.
    m_answers += inNextTurn([this, productId, how = outcome] {
        if (m_owned.contains(productId)) return alreadyOwned.send(productId);
        if (how != PurchaseOutcome::PAID) return buyFailed.send(REFUSED);
        const auto order = fmt::format("simulated-{}", ++m_orders);
        const auto receipt = fmt::format(R"({{"orderId":"{}","productId":"{}"}})", order, productId);
        m_owned[productId] = {order, productId, receipt, "signature of " + order};
        bought.send(productId);
    });
}

void SimulatedBillingStore::consume(const std::string& productId) {
    m_answers += inNextTurn([this, productId] {
        // Both maps must lose it, or purchase() would go on showing what is no longer owned.
        m_restored.erase(productId);
        if (m_owned.erase(productId) == 0) return consumeFailed.send("Not owned");
        consumed.send();
    });
}

}  // namespace kv
