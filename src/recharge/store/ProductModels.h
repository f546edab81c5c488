#pragma once

#include <map>

#include "platform/io/BillingStore.h"
#include "platform/io/ProductStore.h"
#include "recharge/store/IiapAssist.h"

namespace kv {

/// The server's list of products. It stays until another one comes.
class ProductCatalogue : public ModelBase, public IiapAssist {
public:
    void initProductTemp(std::vector<InAppPayItemTemplate> products);
    const InAppPayItemTemplate* getProductTemplate(const std::string& productId) const override;
    /// In the order of the server's list.
    std::vector<std::string> vecProductId() const;

private:
    std::vector<InAppPayItemTemplate> m_products;
};

/// iPhones: only what the store has described is sold, and prices are numbers.
class IOSIAPModel : public ProductCatalogue {
public:
    static IOSIAPModel& instance();

    void initProductInfo(const std::vector<StoreProduct>& products);
    const StoreProduct* getProduct(const std::string& productId) const;

    std::vector<std::string> arrProductId() const override;
    std::string getProductPriceDec(const std::string& productId) const override;

private:
    std::map<std::string, StoreProduct> m_details;
};

/// Android phones: the whole list is sold, and the store writes the prices.
class AndroidIABModel : public ProductCatalogue {
public:
    static AndroidIABModel& instance();

    void updateProduct(const BillingProduct& product) { m_prices[product.id] = product.price; }

    std::vector<std::string> arrProductId() const override;
    std::string getProductPriceDec(const std::string& productId) const override;

private:
    std::map<std::string, std::string> m_prices;
};

}  // namespace kv
