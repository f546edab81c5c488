#include "resources/update/CheckResSizeProxy.h"

#include "platform/motion/Clock.h"
#include "resources/update/ResourceCheckDefine.h"

namespace kv {

void CheckResSizeProxy::checkSize(std::vector<std::string> packs) {
    m_packs = std::move(packs);
    m_errors.clear();
    m_index = 0;
    m_totalSize = 0;
    m_next = clock().after(0, [this] { checkNext(); });
}

void CheckResSizeProxy::release() {
    m_next.end();
}

void CheckResSizeProxy::checkNext() {
    if (m_serverPath.empty())
        while (m_index < m_packs.size())
            add(ResourceCheckDefine::getPackSize(m_packs[m_index]));
    if (m_index == m_packs.size()) {
        m_next.end();  // it has only begun to bring the last pack
        return complete.send();
    }

    const auto answer = [this](i64 size) {
        add(size);
        checkNext();
    };
    m_next = fetch(
        {.address = m_serverPath + m_packs[m_index]}, [answer](const FetchResult&) { answer(0); },
        [answer](const FetchProgress& news) { answer(news.total); });
}

void CheckResSizeProxy::add(i64 size) {
    if (size == 0) m_errors.push_back(m_packs[m_index]);
    m_totalSize += size;
    ++m_index;
}

}  // namespace kv
