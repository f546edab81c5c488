/*
 * Draws a life bar as a background with a track over it, whose width follows the progress, and
 * picks the pictures for both by camp. ResTool chooses the pictures and builds the bar; the owner
 * then feeds it through setProgress.
 */
#include "battle/scene/CProgressBar.h"

#include <fmt/format.h>

#include "battle/model/BattleModel.h"
#include "core/CLog.h"
#include "core/ResPath.h"
#include "platform/display/Canvas.h"
#include "protocol/BattleCodes.h"
#include "resources/cache/ResourcesPools.h"

namespace kv {

namespace {

// The camp is first translated by colourCamp, so the colour follows the result of that and not the
// camp passed in.
Image pictureOf(i32 camp, const char* ofA, const char* ofB, const char* ofNobody) {
    const i32 colours = battle().colourCamp(camp);
    return ResourcesPools::instance().picture(ResPath::GAME_UI, colours == CAMP_TYPE::CAMP_A   ? ofA
                                                                : colours == CAMP_TYPE::CAMP_B ? ofB
                                                                                               : ofNobody);
}

}  // namespace

CProgressBar::CProgressBar(Image track, Image background)
    : m_track(std::move(track)), m_background(std::move(background)) {
    setTouch(Touch::NONE);
}

// 30 of 120 gives 0.25, 150 of 120 is held at 1, and a total of 0 gives an empty bar instead of a
// division by zero. It repaints only when the part has changed.
void CProgressBar::setProgress(i32 current, i32 total) {
    const f64 part = total <= 0 ? 0 : std::clamp(f64(current) / total, 0.0, 1.0);
    if (part != std::exchange(m_part, part)) repaint();
}

void CProgressBar::paint(Canvas& canvas) {
    const Size back = m_background.size(), track = m_track.size();
    canvas.draw(m_background, {0, 0, back.width, back.height});
    if (!m_track || m_part <= 0) return;
    constexpr f64 END = 4;  // what keeps its shape on each side
    const NineSlice slices{{END, END, track.width - 2 * END, track.height - 2 * END}};
    // Cutting off the fraction keeps the track on whole pixels: a track 60 wide on a background of
    // 65 starts at 2, not 2.5.
    const f64 x = std::trunc((back.width - track.width) / 2),
              y = std::trunc((back.height - track.height) / 2);
    // A track 80 wide at 0.25 is drawn 20 wide; the slices shrink its middle and leave the ends
    // undistorted.
    canvas.drawNineSlice(m_track, slices, {x, y, track.width * m_part, track.height});
}

Rect CProgressBar::paintedExtent() const {
    const Size back = m_background.size(), track = m_track.size();
    return {0, 0, std::max(back.width, track.width), std::max(back.height, track.height)};
}

i32 ResTool::getLifeCamp(i32 camp) {
    return BattleModel::getInstance().roomType == ROOM_TYPE::ROOM_TYRO_HAPPY ? CAMP_TYPE::CAMP_NONE : camp;
}

Image ResTool::getLifeBarBackground(i32 camp) {
    return pictureOf(camp, "blue_bg", "red_bg", "yellow_bg");
}
Image ResTool::getLifeTrack(i32 camp) {
    return pictureOf(camp, "blue_life", "red_life", "yellow_life");
}
Image ResTool::getHomeLifeTrack(i32 camp) {
    return pictureOf(camp, "jidixueliang01", "jidixueliang02", "");
}

// Gives null if either picture is missing, so callers have to check. Only a missing background is
// logged.
std::shared_ptr<CProgressBar> ResTool::makeLifeBar(i32 camp) {
    Image background = getLifeBarBackground(camp), track = getLifeTrack(camp);
    if (!background) CLog::log(fmt::format("找不到血条背景资源：{}", camp), "ResTool");
    if (!background || !track) return nullptr;
    return std::make_shared<CProgressBar>(std::move(track), std::move(background));
}

}  // namespace kv
