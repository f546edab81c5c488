#pragma once

#include <string>
#include <vector>

#include "core/ModelBase.h"
#include "platform/base/Types.h"

namespace kv {

/// Diamonds that the device's store sells.
struct InAppPayItemTemplate {
    std::string productID;  ///< the store knows it by this
    std::string itemIcon;   ///< a file in the folder of the charge icons
    u32 itemGameCash = 0;   ///< diamonds
    f64 price = 0;

    /// The server's list, in its order. Nothing when the text is no list; the log then says why.
    static std::optional<std::vector<InAppPayItemTemplate>> readList(const std::string& json,
                                                                     std::string_view reader);
};

struct PayInGameEvent {
    static constexpr Message<> PRODUCT_TEMPLATE_INIT{"product_template_init"};
};

/// What the purchase window needs to know, whichever store sells.
class IiapAssist {
public:
    virtual ~IiapAssist() = default;
    /// The products to show, sorted as text.
    virtual std::vector<std::string> arrProductId() const = 0;
    /// "" for a product that the store hasn't described.
    virtual std::string getProductPriceDec(const std::string& productId) const = 0;
    virtual const InAppPayItemTemplate* getProductTemplate(const std::string& productId) const = 0;
};

/// The store of this device: nothing where there is none. It is chosen once, when it is first asked for.
struct IapAssistProxy {
    static const IiapAssist* iapAssist();
};

}  // namespace kv
