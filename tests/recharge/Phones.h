/*
 * Puts two simulated stores behind one interface, so that a test can end the game and start it
 * again while the store lives on. A Phone keeps its store for life but its purchase manager only
 * between beginSession and endSession. The stores override a few calls of the simulated ones, to
 * ignore the closing of purchases and to derive prices from product names. Each phone listens to
 * its store in order to report payments and count closings, and PhoneDevice offers both stores as
 * a Device.
 */
#pragma once

#include <cstdlib>
#include <fmt/format.h>

#include "platform/io/Device.h"
#include "platform/io/SimulatedStores.h"
#include "platform/motion/Clock.h"
#include "recharge/store/AndroidIABManager.h"
#include "recharge/store/IOSIAPManager.h"

namespace kv {

/// A phone with its store. The store outlives the game: what was paid stays paid.
class Phone {
public:
    virtual ~Phone() = default;
    virtual const char* name() const = 0;
    virtual ProductCatalogue& catalogue() = 0;

    virtual void beginSession() = 0;
    // May be called when the session has already ended, since resetting an empty pointer does
    // nothing.
    void endSession() { m_manager.reset(); }
    /// How many purchases the store has closed for good.
    virtual int closed() const = 0;

    /// As soon as the store has the money.
    std::function<void()> paid = [] {};
    /// The store doesn't hear that a purchase can be closed.
    bool isDeaf = false;

protected:
    std::shared_ptr<IRelease> m_manager;
    Subscriptions m_heard;
};

/// The more diamonds, the dearer: products are named after them.
inline f64 priceOf(const std::string& productId) {
    // Reads the number behind the last dot: "korvenhale.diamonds.00060" gives 60 / 10 = 6. Without
    // a dot rfind returns npos, npos + 1 is 0, and the whole name is read. What doesn't begin with
    // a number costs 0.
    return std::atof(productId.c_str() + productId.rfind('.') + 1) / 10;
}

class IPhone : public Phone {
    struct Store : SimulatedProductStore {
        explicit Store(const IPhone& of) : phone(of) {}
        void finish(const std::string& id) override {
            if (!phone.isDeaf) SimulatedProductStore::finish(id);
        }
        void requestDetails(const std::vector<std::string>& ids) override {
            std::vector<StoreProduct> products;
            for (const auto& id : ids)
                products.push_back({id, priceOf(id)});
            // Answers by the clock and not inside the call. The subscription is kept in a member,
            // and a new request replaces it.
            answer = clock().after(0, [this, products] { detailsSucceeded.send(products); });
        }
        const IPhone& phone;
        Subscription answer;
    };

public:
    IPhone() {
        // The store exists already, because member initializers run before this body. The listener
        // looks paid up at each purchase, so a test can exchange it at any time.
        m_heard += store->purchaseSucceeded.listen([this](auto&) { paid(); });
        m_heard += store->finishSucceeded.listen([this](auto&) { ++m_closed; });
    }
    const char* name() const override { return "iPhone"; }
    ProductCatalogue& catalogue() override { return IOSIAPModel::instance(); }
    void beginSession() override {
        // Comes before the manager is made, the same order as in openProductStore.
        store->reportUnfinished();
        m_manager = std::make_shared<IOSIAPManager>(store);
    }
    int closed() const override { return m_closed; }

    // The store refers back to this phone to read isDeaf and so must not be used after the phone
    // is gone.
    std::shared_ptr<SimulatedProductStore> store = std::make_shared<Store>(*this);

private:
    int m_closed = 0;
};

class AndroidPhone : public Phone {
    struct Store : SimulatedBillingStore {
        explicit Store(const AndroidPhone& of) : phone(of) {}
        void consume(const std::string& id) override {
            if (!phone.isDeaf) SimulatedBillingStore::consume(id);
        }
        std::optional<BillingProduct> product(const std::string& id) const override {
            auto product = SimulatedBillingStore::product(id);
            // The price is a ready text here, while the iPhone's store gives a number. A product
            // that the simulated store doesn't know stays unknown.
            if (product) product->price = fmt::format("{}.000 ₫", 3 * priceOf(id));
            return product;
        }
        const AndroidPhone& phone;
    };

public:
    AndroidPhone() {
        m_heard += store->bought.listen([this](const std::string&) { paid(); });
        m_heard += store->consumed.listen([this] { ++m_closed; });
    }
    const char* name() const override { return "Android"; }
    ProductCatalogue& catalogue() override { return AndroidIABModel::instance(); }
    void beginSession() override { m_manager = std::make_shared<AndroidIABManager>(store); }
    int closed() const override { return m_closed; }

    std::shared_ptr<SimulatedBillingStore> store = std::make_shared<Store>(*this);

private:
    int m_closed = 0;
};

/// A device with both stores: which one it is, its facts say.
struct PhoneDevice : Device {
    std::shared_ptr<ProductStore> openProductStore() override {
        iPhone.store->reportUnfinished();
        return iPhone.store;
    }
    std::shared_ptr<BillingStore> openBillingStore() override { return android.store; }

    IPhone iPhone;
    AndroidPhone android;
};

}  // namespace kv
