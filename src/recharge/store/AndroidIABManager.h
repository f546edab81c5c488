#pragma once

#include "core/LifeCycle.h"
#include "recharge/store/ProductQuery.h"
#include "recharge/store/PurchaseQueue.h"

namespace kv {

/// Buys diamonds in the store of an Android phone, for one session on the gate server.
///
/// What was paid stays owned until it is consumed. That is done when the server has credited it. Until then
/// each look at what is owned (a "restore") finds it again.
class AndroidIABManager : public IRelease {
public:
    explicit AndroidIABManager(std::shared_ptr<BillingStore> store);
    void release() override;

private:
    void listenToStore();
    void buy(const std::string& productId);
    void restore(const std::vector<std::string>& productIds);
    void onRestored();
    /// Nothing when another purchase of the same product has taken its place.
    std::optional<BillingPurchase> purchaseOf(const std::string& orderId) const;
    std::optional<PurchaseClaim> claimOf(const std::string& orderId) const;
    void consume(const std::string& orderId);

    std::shared_ptr<BillingStore> m_store;
    bool m_isAvailable = false;
    std::map<std::string, std::string> m_orders;  ///< their products
    std::optional<ProductQuery> m_products;
    std::optional<PurchaseQueue> m_queue;
    Subscriptions m_listening;
};

}  // namespace kv
