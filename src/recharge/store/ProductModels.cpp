/*
 * Reads the server's product list and keeps it, along with what the device's store says about the
 * products, in one shared model for each kind of store. A list that has been read goes into the
 * catalogue, which announces it with PRODUCT_TEMPLATE_INIT. The purchase window gets its model
 * through IapAssistProxy: the iOS one offers what the store has described, the Android one offers
 * the server's whole list.
 */
#include "recharge/store/ProductModels.h"

#include <algorithm>
#include <fmt/format.h>

#include "core/CLog.h"
#include "core/CStringUtility.h"
#include "core/GameDefine.h"
#include "core/GameText.h"
#include "core/GlobalData.h"
#include "platform/base/Whole.h"
#include "recharge/store/ScriptAnswer.h"
#include "shell/GameTool.h"

namespace kv {

namespace {

/// The icon becomes part of a path: it may not lead anywhere else.
std::string fileName(const std::string& name) {
    // A name with a folder in it differs from its own basename: "a/b.png" becomes "b.png", so the
    // result is empty, while "b.png" is kept.
    return CStringUtility::basename(name) == name ? name : "";
}

}  // namespace

std::optional<std::vector<InAppPayItemTemplate>> InAppPayItemTemplate::readList(const std::string& json,
                                                                                std::string_view reader) {
    const ScriptAnswer answer(json);
    // Unreadable text gives no value, whereas a valid list without entries gives an empty vector.
    // Callers can tell the two apart.
    if (!answer.isList()) {
        CLog::log(answer.error(), reader);
        return {};
    }
    std::vector<InAppPayItemTemplate> products;
    for (const ScriptAnswer& product : answer.items())
        products.push_back({.productID = product.text("item_code"),
                            .itemIcon = fileName(product.text("item_title")),
                            .itemGameCash = whole<u32>(product.number("item_game_cash")),
                            .price = product.number("item_jb_price")});
    return products;
}

const IiapAssist* IapAssistProxy::iapAssist() {
    // The lambda runs at the first call, and its result stays for the life of the program, even
    // when it is nullptr. The capabilities must therefore be settled before anyone asks.
    static const IiapAssist* const assist = []() -> const IiapAssist* {
        // An iOS device without in-app purchases falls through both tests and gets no store.
        if (GameTool::iosAppInPurchase() && CCapabilities::isIos()) return &IOSIAPModel::instance();
        if (CCapabilities::isAndroid()) return &AndroidIABModel::instance();
        return nullptr;
    }();
    return assist;
}

// ---- the server's list

void ProductCatalogue::initProductTemp(std::vector<InAppPayItemTemplate> products) {
    // The list is replaced before the message goes out, because listeners read the new products at
    // once. Pointers obtained from getProductTemplate earlier are no longer valid after this.
    m_products = std::move(products);
    dispatchMsg(PayInGameEvent::PRODUCT_TEMPLATE_INIT);
}

// Searches from the front, so the first entry wins if an id occurs twice. The pointer leads into
// the catalogue itself and must not be kept beyond the next list.
const InAppPayItemTemplate* ProductCatalogue::getProductTemplate(const std::string& productId) const {
    const auto found = std::ranges::find(m_products, productId, &InAppPayItemTemplate::productID);
    return found == m_products.end() ? nullptr : &*found;
}

std::vector<std::string> ProductCatalogue::vecProductId() const {
    std::vector<std::string> ids;
    for (const auto& product : m_products)
        ids.push_back(product.productID);
    return ids;
}

// ---- the stores

IOSIAPModel& IOSIAPModel::instance() {
    static IOSIAPModel model;
    return model;
}

void IOSIAPModel::initProductInfo(const std::vector<StoreProduct>& products) {
    // Descriptions are added or overwritten by id. Products that this answer doesn't mention keep
    // what was known about them.
    for (const StoreProduct& product : products)
        m_details.insert_or_assign(product.id, product);
}

const StoreProduct* IOSIAPModel::getProduct(const std::string& productId) const {
    const auto found = m_details.find(productId);
    return found == m_details.end() ? nullptr : &found->second;
}

// The ids come from the store's descriptions, not from the server's list, so a product is offered
// only after the store has described it.
std::vector<std::string> IOSIAPModel::arrProductId() const {
    std::vector<std::string> ids;
    for (const auto& [id, product] : m_details)
        ids.push_back(id);
    return ids;
}

std::string IOSIAPModel::getProductPriceDec(const std::string& productId) const {
    const StoreProduct* product = getProduct(productId);
    if (!product) return "";
    return fill(GameText::CONTROL_TEXT408,
                {{GameText::WILDCARD_NUM_1, CStringUtility::getTwoDecimals(product->price)}});
}

AndroidIABModel& AndroidIABModel::instance() {
    static AndroidIABModel model;
    return model;
}

std::vector<std::string> AndroidIABModel::arrProductId() const {
    // This is a copy, so sorting it leaves the catalogue in the server's order. The ids are
    // compared as text, which puts "p10" before "p2".
    auto ids = vecProductId();
    std::ranges::sort(ids);
    return ids;
}

std::string AndroidIABModel::getProductPriceDec(const std::string& productId) const {
    // The price is kept as finished text here, whereas the iOS model formats it from a number.
    const auto found = m_prices.find(productId);
    return found == m_prices.end() ? "" : found->second;
}

}  // namespace kv
