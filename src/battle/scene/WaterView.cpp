/*
 * Strews waves over the map's blocks of type THROUGH_ABLE once, in the constructor, and then draws
 * those near the camera, each at its own point of a shared cycle. advance only moves the common
 * clock and asks for a repaint; paint derives drift and opacity from that clock and the wave's
 * phase.
 */
#include "battle/scene/WaterView.h"

#include <cmath>
#include <random>

#include "battle/map/ScrollTool.h"
#include "battle/model/MapModel.h"
#include "core/ResPath.h"
#include "platform/display/Canvas.h"
#include "resources/cache/ResourcesPools.h"

namespace kv {

/// Shots fly over water, and over nothing else that stops tanks.
WaterView::WaterView() {
    setTouch(Touch::NONE);
    m_pictures = ResourcesPools::instance().pictures(ResPath::IMG_BATTLE_TRACES, "wave");
    if (m_pictures.empty()) return;

    constexpr i32 SPACING = 48;
    std::minstd_rand random;  // every map has its own waves, and always the same
    const auto chance = [&] { return std::uniform_real_distribution<f64>(0, 1)(random); };
    for (const BlockStruct& block : MapModel::getInstance().ground().blocks) {
        if (block.blockType != BlockType::THROUGH_ABLE) continue;
        // The grid starts half a step in: a block 100 wide gets waves at 24 and 72, one of 24 or
        // less gets none. Each is then shifted by up to 4 across and 12 down or up.
        for (i32 x = SPACING / 2; x < block.width; x += SPACING)
            for (i32 y = SPACING / 2; y < block.height; y += SPACING)
                m_waves.push_back(
                    {{block.beginX + x + 8 * chance() - 4, block.beginY + y + 24 * chance() - 12},
                     chance(),
                     random() % m_pictures.size()});
    }
}

void WaterView::advance(f64 seconds) {
    if (m_waves.empty()) return;
    m_time += seconds;
    repaint();
}

void WaterView::paint(Canvas& canvas) {
    constexpr f64 SECONDS = 4, DRIFT = 8;
    const Rect seen = paintedExtent();
    for (const Wave& wave : m_waves) {
        if (!seen.contains(wave.place)) continue;
        // At 3 seconds with phase 0.5 this is 1.25, so the wave is at 0.25 of its time: 2 pixels
        // left of its place and half opaque.
        const f64 part = std::fmod(m_time / SECONDS + wave.phase, 1);
        // The strength is zero at both ends, which hides the jump back from the end of the drift
        // to its start.
        const f64 strength = std::sin(part * std::numbers::pi);
        const Image& picture = m_pictures[wave.picture];
        const auto [width, height] = picture.size();
        canvas.draw(
            picture,
            {wave.place.x - width / 2 + DRIFT * (part - 0.5), wave.place.y - height / 2, width, height},
            Colour(0xffffff, strength * strength));
    }
}

Rect WaterView::paintedExtent() const {
    // paint tests only a wave's centre, so the margin keeps those whose centre is just off the
    // screen but whose picture reaches into it.
    constexpr f64 MARGIN = 40;
    const MapArea seen = ScrollTool::getVisibleArea();
    return {seen.left - MARGIN, seen.top - MARGIN, seen.right - seen.left + 2 * MARGIN,
            seen.bottom - seen.top + 2 * MARGIN};
}

}  // namespace kv
