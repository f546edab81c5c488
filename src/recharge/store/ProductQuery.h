#pragma once

#include "recharge/store/ProductModels.h"
#include "resources/load/CUrlLoader.h"

namespace kv {

/// Asks the server what the store of this device sells. Without an answer the model keeps what it has.
class ProductQuery {
public:
    ProductQuery(ProductCatalogue& model, std::string_view className);
    /// The store is "ios" or "android".
    void ask(const std::string& store);

private:
    void onAnswer();

    ProductCatalogue& m_model;
    std::string_view m_className;
    CUrlLoader m_loader;
    Subscription m_complete;
};

}  // namespace kv
