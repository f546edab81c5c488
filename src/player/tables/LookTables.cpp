/*
 * Lists the drawn parts of a look and cuts the suffixes off a bullet's picture names.
 */
#include "player/tables/LookTables.h"

#include "core/CLog.h"
#include "core/CStringUtility.h"

namespace kv {

std::vector<u32> TankComponentExhibitTool::getTankExhibitComponentIdList(u32 lookId) {
    const auto* look = TankExhibitData::getTemplet(lookId);
    if (!look) {
        CLog::log("无效的坦克外观ID:" + std::to_string(lookId), "TankComponentExhibitTool");
        return {};
    }
    std::vector<u32> parts{look->nCrenelId, look->nBodyId, look->nEngineId};
    // Parts 12, 0, 14 become 12, 14, so a place in the list doesn't tell which kind a part is.
    std::erase(parts, NO_EXTERNAL);
    return parts;
}

void BulletExhibitTemplete::loaded() {
    for (auto* name : {&szExplodeFileName, &szBulletImage, &szRedTails, &szBlueTails, &szNoneTails})
        *name = CStringUtility::deleteImageSuffix(*name);
}

}  // namespace kv
