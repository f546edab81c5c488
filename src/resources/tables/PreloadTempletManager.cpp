/*
 * Picks one of two loaders when it is constructed and passes their signals on as its own. isUseDAT
 * and dataName must therefore be set before that.
 */
#include "resources/tables/PreloadTempletManager.h"

#include "core/GlobalData.h"
#include "resources/ResourceNeeds.h"

namespace kv {

PreloadTempletManager::PreloadTempletManager() {
    const bool isPacked = GlobalData::isUseDAT && !ResPath::dataName.empty();
    resLoadType = isPacked ? TempletLoadType::FROM_DAT : TempletLoadType::FROM_XML;
}

void PreloadTempletManager::loadAll() {
    loadNum = static_cast<u32>(resourceNeeds().gameTables.size());
    if (resLoadType == TempletLoadType::FROM_DAT)
        loadPacked();
    else
        loadSeparate();
}

void PreloadTempletManager::loadPacked() {
    m_subscriptions += m_packed.loadComplete.listen([this] { loadComplete.send(); });
    m_subscriptions += m_packed.loadFail.listen([this] { fail(); });
    m_packed.loadAll();
}

void PreloadTempletManager::loadSeparate() {
    m_subscriptions += m_separate.loadSingleComplete.listen([this] {
        loadProgress.send(1);
        // A table that fails is not counted, so the sum then stays below loadNum and loadComplete
        // is not sent.
        if (++m_filled == loadNum) loadComplete.send();
    });
    m_subscriptions += m_separate.loadFail.listen([this] { fail(); });
    m_separate.loadAll();
}

void PreloadTempletManager::fail() {
    // If three files fail, the first finds false and sends; the other two find true.
    if (!std::exchange(m_hasFailed, true)) loadFail.send();
}

}  // namespace kv
