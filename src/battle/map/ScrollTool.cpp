/*
 * Converts between the camera, which counts in screen pixels, and the map, which is drawn enlarged
 * or shrunk by the battle scale.
 */
#include "battle/map/ScrollTool.h"

#include <cmath>

#include "battle/model/MapModel.h"
#include "core/GlobalData.h"
#include "platform/base/Whole.h"

namespace kv {

MapArea ScrollTool::getVisibleArea(i32 cameraX, i32 cameraY) {
    const f64 scale = GlobalData::scaleInBattle;
    // Rounding goes outwards, so that map pixels cut by the screen's edge are included: camera 100
    // at scale 1.5 gives 66 on the left, not 67.
    return {whole<i32>(std::floor(cameraX / scale)), whole<i32>(std::floor(cameraY / scale)),
            whole<i32>(std::ceil((cameraX + GlobalData::stageWidth) / scale)),
            whole<i32>(std::ceil((cameraY + GlobalData::stageHeight) / scale))};
}

MapArea ScrollTool::getVisibleArea() {
    const CPoint& camera = MapModel::getInstance().curBattleFiledPos();
    return getVisibleArea(camera.x, camera.y);
}

bool ScrollTool::isInScroll(i32 x, i32 y, i32 halfWidth, i32 halfHeight) {
    const MapArea seen = getVisibleArea();
    // A box that just meets the edge of the area is out of view.
    return x + halfWidth > seen.left && x - halfWidth < seen.right && y + halfHeight > seen.top &&
           y - halfHeight < seen.bottom;
}

}  // namespace kv
