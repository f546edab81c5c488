/*
 * Asks a script on the region's server for the product templates of one store and passes the list
 * it reads to the model, which must outlive the query, being held by reference.
 */
#include "recharge/store/ProductQuery.h"

#include "core/CLog.h"
#include "core/GameDefine.h"
#include "player/QueryScript.h"

namespace kv {

ProductQuery::ProductQuery(ProductCatalogue& model, std::string_view className)
    : m_model(model), m_className(className) {
    m_complete = m_loader.complete.listen([this] { onAnswer(); });
}

void ProductQuery::ask(const std::string& store) {
    const std::string script = GameDefine::regionUrl + "/cJBChargeItems.php?os=" + store + "&" + noCache();
    const auto address = webAddress(script);
    // Without a usable address no request goes out, so this call brings no onAnswer.
    if (!address) return CLog::log("APP商品模板数据请求失败： " + script, m_className);
    m_loader.load({.address = *address, .longest = LONGEST_ANSWER});
}

void ProductQuery::onAnswer() {
    if (m_loader.data().empty()) return CLog::log("APP商品信息为空", m_className);
    if (auto products = InAppPayItemTemplate::readList(m_loader.data(), m_className))
        m_model.initProductTemp(std::move(*products));
}

}  // namespace kv
