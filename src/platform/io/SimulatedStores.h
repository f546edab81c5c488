#pragma once

#include <map>
#include <set>

#include "platform/io/BillingStore.h"
#include "platform/io/ProductStore.h"

namespace kv {

/// How the next purchases in a simulated store end.
enum class PurchaseOutcome { PAID, CANCELLED, FAILED };

/// Stands in for the shop of an iPhone: every product exists, nobody pays.
class SimulatedProductStore : public ProductStore {
public:
    PurchaseOutcome outcome = PurchaseOutcome::PAID;

    bool isAvailable() const override { return true; }
    void requestDetails(const std::vector<std::string>& productIds) override;
    void buy(const std::string& productId, int quantity) override;
    void finish(const std::string& transactionId) override;
    /// As the real one does when the game comes back to it.
    void reportUnfinished();

private:
    struct Unfinished {
        StoreTransaction transaction;
        PurchaseOutcome outcome;
    };
    void report(const Unfinished& unfinished);

    Subscriptions m_answers;
    std::map<std::string, Unfinished> m_unfinished;
    int m_transactions = 0;
};

/// Stands in for the shop of an Android phone.
class SimulatedBillingStore : public BillingStore {
public:
    PurchaseOutcome outcome = PurchaseOutcome::PAID;

    void initialise(const std::string& publicKey) override;
    void restore(const std::vector<std::string>& productIds) override;
    std::optional<BillingProduct> product(const std::string& productId) const override;
    std::optional<BillingPurchase> purchase(const std::string& productId) const override;
    void buy(const std::string& productId) override;
    void consume(const std::string& productId) override;

private:
    Subscriptions m_answers;
    std::set<std::string> m_known;                      ///< restored at least once
    std::map<std::string, BillingPurchase> m_owned;     ///< by product
    std::map<std::string, BillingPurchase> m_restored;  ///< of these, what the game has asked for
    int m_orders = 0;
};

}  // namespace kv
