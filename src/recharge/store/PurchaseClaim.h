#pragma once

#include <string>

#include "platform/io/Fetch.h"

namespace kv {

/// A paid purchase, as the server wants to know it before it hands out the diamonds.
struct PurchaseClaim {
    std::string id;  ///< the store's number of the purchase
    f64 money = 0;
    u32 cash = 0;  ///< diamonds
    std::string receipt;
    std::string os = {};  ///< named by Android phones only

    /// For the character that is playing now.
    FetchRequest::Fields form() const;
};

/// What proves that a form comes from the game. The server makes it in the same way, with the same code.
std::string signatureOf(const FetchRequest::Fields& form, const std::string& purchaseCode);
std::string inBase64(const std::string& text);

}  // namespace kv
