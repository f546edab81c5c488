#pragma once

#include <deque>
#include <functional>
#include <optional>

#include "recharge/store/PurchaseClaim.h"
#include "resources/load/CUrlLoader.h"

namespace kv {

/// Paid purchases on their way to their diamonds.
///
/// The server hands the diamonds out and notes the purchase; only then it is closed in the store. So whatever
/// breaks in between, the store still knows the purchase, it is claimed again, and the server gives nothing
/// twice. One purchase is claimed at a time, and nothing before the character is in the game.
class PurchaseQueue {
public:
    struct Store {
        std::string_view className;  ///< for the log
        const char* noAnswer;        ///< for the log
        /// Nothing as long as too little is known of the product.
        std::function<std::optional<PurchaseClaim>(const std::string& purchaseId)> claim;
        std::function<void(const std::string& purchaseId)> close;
    };
    explicit PurchaseQueue(Store store);

    /// At the end, where it stands once.
    void put(const std::string& purchaseId);
    void remove(const std::string& purchaseId);
    void clear();

    /// Claims the first one, unless one is being claimed: then it follows.
    void claimNext();
    void enterGame();
    /// More is known of the products: what could not be claimed goes on.
    void productsHaveCome();

private:
    void send(const PurchaseClaim& claim);
    void onAnswer();
    /// The server has not answered. The purchase waits for the next occasion.
    void tryLater();

    Store m_store;
    CUrlLoader m_loader;
    Subscriptions m_listening;
    std::deque<std::string> m_waiting, m_unknown;
    std::string m_claimed;  ///< waits for its answer
    bool m_isInGame = false, m_isNextDue = false;
};

}  // namespace kv
