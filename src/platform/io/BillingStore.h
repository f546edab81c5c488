#pragma once

#include <optional>
#include <string>
#include <vector>

#include "platform/base/Signal.h"

namespace kv {

struct BillingProduct {
    std::string id;
    std::string price;  ///< as the store writes it, with its currency
};

struct BillingPurchase {
    std::string orderId;
    std::string productId;
    std::string json;  ///< what the store has signed
    std::string signature;
};

/// The shop of an Android phone, where diamonds are bought. Answers come as signals, never inside the call
/// that asked. What was bought stays owned until it is consumed.
class BillingStore {
public:
    virtual ~BillingStore() = default;

    virtual void initialise(const std::string& publicKey) = 0;
    Signal<> initialised;
    Signal<const std::string&> initialiseFailed;

    /// Asks for these products and for what is owned of them. Then the two questions below have their
    /// answers.
    virtual void restore(const std::vector<std::string>& productIds) = 0;
    Signal<> restored;
    Signal<const std::string&> restoreFailed;
    virtual std::optional<BillingProduct> product(const std::string& productId) const = 0;
    virtual std::optional<BillingPurchase> purchase(const std::string& productId) const = 0;

    virtual void buy(const std::string& productId) = 0;
    Signal<const std::string&> bought;        ///< with the product's id
    Signal<const std::string&> alreadyOwned;  ///< with the product's id
    Signal<const std::string&> buyFailed;

    virtual void consume(const std::string& productId) = 0;
    Signal<> consumed;
    Signal<const std::string&> consumeFailed;
};

}  // namespace kv
