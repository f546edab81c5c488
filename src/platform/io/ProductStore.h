#pragma once

#include <string>
#include <vector>

#include "platform/base/Signal.h"

namespace kv {

struct StoreProduct {
    std::string id;
    double price;
};

struct StoreTransaction {
    std::string id;
    std::string productId;
    std::string receipt;
    std::string date;
    int quantity;
};

/// The shop of an iPhone, where diamonds are bought. Answers come as signals, never inside the call that
/// asked. A paid transaction is reported again in each run until it is finished.
class ProductStore {
public:
    using Transactions = const std::vector<StoreTransaction>&;

    virtual ~ProductStore() = default;
    virtual bool isAvailable() const = 0;

    virtual void requestDetails(const std::vector<std::string>& productIds) = 0;
    Signal<const std::vector<StoreProduct>&> detailsSucceeded;
    Signal<const std::vector<std::string>&> detailsFailed;  ///< the ids that the store doesn't know

    virtual void buy(const std::string& productId, int quantity) = 0;
    Signal<Transactions> purchaseSucceeded;
    Signal<Transactions> purchaseCancelled;
    Signal<Transactions, const std::string&> purchaseFailed;  ///< with the store's own words

    virtual void finish(const std::string& transactionId) = 0;
    Signal<Transactions> finishSucceeded;
};

}  // namespace kv
