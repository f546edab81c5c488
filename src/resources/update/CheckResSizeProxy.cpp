/*
 * Loads the server's list of pack sizes and measures the wanted packs by it.
 */
#include "resources/update/CheckResSizeProxy.h"

#include "core/GlobalData.h"
#include "resources/update/ResourceCheckDefine.h"

namespace kv {

void CheckResSizeProxy::checkSize(std::vector<std::string> packs) {
    m_packs = std::move(packs);
    m_list.load(GlobalData::serverInstallPackerPath + ResourceCheckDefine::PACK_SIZE_INFO, [this] {
        const auto list = m_list.content();
        if (!list) return fail.send();
        // The list has to be in place first: keepExisting() then shortens m_packs itself and
        // returns the total.
        ResourceCheckDefine::initPackSize(list);
        m_totalSize = ResourceCheckDefine::keepExisting(m_packs);
        complete.send();
    });
}

}  // namespace kv
