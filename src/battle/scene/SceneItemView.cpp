/*
 * Shows an item on the map as a centred picture with an optional animation over it, both read from
 * the item's row when the view is made. The picture of a flag is swapped where the viewer sees the
 * camps in other colours. Afterwards updateVisible() hides the item outside the visible part of
 * the map and starts the animation again when it comes back.
 */
#include "battle/scene/SceneItemView.h"

#include <cmath>
#include <fmt/format.h>

#include "battle/map/ScrollTool.h"
#include "battle/model/BattleModel.h"
#include "core/CLog.h"
#include "core/CStringUtility.h"
#include "core/ResPath.h"
#include "platform/base/Whole.h"
#include "platform/display/Shapes.h"
#include "player/tables/MapTables.h"
#include "resources/cache/ResourcesPools.h"

namespace kv {

namespace {

/// A flag of the first camp is "..._blue", one of the second "..._red".
std::string inColoursOfSide(const std::string& name) {
    // Empty means that this ending asks for no change. When colourCamp() gives another camp for
    // CAMP_A, "flag_blue" becomes "flag_red"; a name with neither ending stays as it is.
    const auto take = [&](const std::string& end, const std::string& other, i32 camp) {
        const bool isOther = name.ends_with(end) && battle().colourCamp(camp) != camp;
        return isOther ? name.substr(0, name.size() - end.size()) + other : "";
    };
    const std::string red = take("_blue", "_red", CAMP_TYPE::CAMP_A),
                      blue = take("_red", "_blue", CAMP_TYPE::CAMP_B);
    return !red.empty() ? red : !blue.empty() ? blue : name;
}

}  // namespace

SceneItemView::SceneItemView(u32 templetId) {
    setTouch(Touch::NONE);
    addPictures(templetId);
}

void SceneItemView::addPictures(u32 templetId) {
    const auto* templet = SceneItemTempletData::getTemplet(templetId);
    if (!templet) return CLog::log(fmt::format("无效的场景道具ID:{}", templetId), "SceneItemView");
    const auto& pools = ResourcesPools::instance();
    const std::string name = CStringUtility::deleteImageSuffix(templet->szFileName);
    // Without a picture nothing is added, but the animation below is still tried.
    if (const Image image = pools.picture(ResPath::IMG_SCENE_ITEM, inColoursOfSide(name))) {
        add(std::make_shared<Picture>(image));
        children().back()->setPosition(-std::trunc(image.size().width / 2),
                                       -std::trunc(image.size().height / 2));
    }
    if (templet->szCoverAnim.empty()) return;
    const auto animation = pools.getSkeletonFactory(ResPath::ANIM_SCENE_ITEM_PATH + templet->szCoverAnim);
    if (!animation)
        return CLog::log(fmt::format("找不到对应的场景道具覆盖动画，ID：{}", templetId), "SceneItemView");
    // A play time of 0 stands for an endless loop; with another value it runs once each time the
    // item comes into view.
    m_coverLoops = templet->nCoverAnimPlayTime == 0;
    m_cover = std::make_shared<Skeleton>(animation);
    m_cover->play(m_coverLoops);
    add(m_cover);
}

void SceneItemView::updateVisible() {
    constexpr i32 HALF_ITEM_EDGE = 32;
    const bool isSeen =
        ScrollTool::isInScroll(whole<i32>(x()), whole<i32>(y()), HALF_ITEM_EDGE, HALF_ITEM_EDGE);
    // Goes on only when the item enters or leaves the view. Otherwise each call would start the
    // animation from here again.
    if (isSeen == isVisible()) return;
    setVisible(isSeen);
    if (isSeen && m_cover) m_cover->play(m_coverLoops);
}

}  // namespace kv
