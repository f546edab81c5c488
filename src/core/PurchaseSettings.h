#pragma once

#include <string>

namespace kv {

/// What the application package knows about buying in the stores of phones.
struct PurchaseSettings {
    /// The server knows it too: it ends the text that is signed when a purchase is claimed.
    static inline std::string purchaseCode;
    /// By it the store of Android phones knows the game.
    static inline std::string storeKey;
};

}  // namespace kv
