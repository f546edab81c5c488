#pragma once

#include "core/LifeCycle.h"
#include "recharge/store/ProductQuery.h"
#include "recharge/store/PurchaseQueue.h"

namespace kv {

/// Buys diamonds in the store of an iPhone, for one session on the gate server.
///
/// The store reports a paid transaction again whenever it is opened, until it is finished. That is done when
/// the server has credited it.
class IOSIAPManager : public IRelease {
public:
    explicit IOSIAPManager(std::shared_ptr<ProductStore> store);
    void release() override;

private:
    void listenToStore();
    void buy(const std::string& productId);
    void onPaid(ProductStore::Transactions transactions);
    /// Cancelled or failed: nobody has paid.
    void onUnpaid(ProductStore::Transactions transactions);
    std::optional<PurchaseClaim> claimOf(const std::string& transactionId) const;
    void finish(const std::string& transactionId);

    std::shared_ptr<ProductStore> m_store;
    std::map<std::string, StoreTransaction> m_transactions;
    std::optional<ProductQuery> m_products;
    std::optional<PurchaseQueue> m_queue;
    Subscriptions m_listening;
};

}  // namespace kv
