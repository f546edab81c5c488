/*
 * Places views on a stage of changing size, and supplies colour matrices and picture cells. Except
 * for bgStandardScale, the placing methods hand keepPlaced a function that works out the place
 * afresh from marginBesideDesign and growth. Two units meet here: margins are in stage pixels,
 * while nodes inside a view placed by windowScale count in design pixels, hence the divisions by
 * Define::scale. The examples below take a stage of 2400 x 1080 at scale 1: the margin is 240, 0
 * and the growth 1.25, 1.
 */
#include "core/GUITools.h"

#include <algorithm>
#include <cmath>
#include <functional>

#include "core/GameDefine.h"
#include "core/GlobalData.h"

namespace kv {

namespace {

/// Between the edges of the stage and the design area in its middle, in pixels.
Point marginBesideDesign() {
    return {(GlobalData::stageWidth - Define::scale * GameDefine::GAME_WIDTH) / 2,
            (GlobalData::stageHeight - Define::scale * GameDefine::GAME_HEIGHT) / 2};
}

// Places the node at once and again after each resize. The node itself keeps the subscription,
// because the listener holds only a reference to it. What `place` captures is copied and has to
// stay valid as long.
void keepPlaced(Node& node, const std::function<void(Node&)>& place) {
    place(node);
    node.keep(Define::resized.listen([&node, place] { place(node); }));
}

/// How much larger the stage is than the design area.
Point growth() {
    return {GlobalData::stageWidth / Define::scale / GameDefine::GAME_WIDTH,
            GlobalData::stageHeight / Define::scale / GameDefine::GAME_HEIGHT};
}

}  // namespace

void GUITools::releaseChild(const std::shared_ptr<Node>& view) {
    if (!view) return;
    view->removeFromParent();
    view->release();
    view->removeAll();
}

// Unlike releaseChild it doesn't call release() on the container.
void GUITools::removeAllChildren(const std::shared_ptr<Node>& container) {
    if (!container) return;
    container->removeAll();
    container->removeFromParent();
}

void GUITools::windowScale(Node& view) {
    keepPlaced(view, [](Node& placed) {
        placed.setScale(Define::scale);
        const Point margin = marginBesideDesign();
        placed.setPosition(margin.x, margin.y);
    });
}

void GUITools::windowCenter(Node& view) {
    keepPlaced(view, [](Node& placed) {
        // Truncated to whole pixels: 460.5 becomes 460. The scale is only reckoned with here, not
        // set.
        placed.setPosition(std::trunc((GlobalData::stageWidth - Define::scale * placed.width()) / 2),
                           std::trunc((GlobalData::stageHeight - Define::scale * placed.height()) / 2));
    });
}

void GUITools::bgScale(Node& image) {
    keepPlaced(image, [](Node& placed) {
        const Point margin = marginBesideDesign();
        placed.setScale(growth().x, growth().y);
        // Undoes the parent's margin, so that the picture begins at the edge of the stage: at x =
        // -240 in the example.
        placed.setPosition(-margin.x / Define::scale, -margin.y / Define::scale);
    });
}

void GUITools::bgCover(Node& image, Point middle) {
    keepPlaced(image, [middle](Node& placed) {
        const f64 scale = std::max(growth().x, growth().y);
        const auto begin = [scale](f64 fixed, f64 size, f64 margin) {
            // The inner value keeps `fixed` in place; max then holds the far edge of the picture
            // at or beyond the stage's, and min the near one. In the example a middle of x = 0
            // would give 0 and leave 240 pixels bare on the left, so min makes it -240. A middle
            // of y = 540 gives -135, and 540 * 1.25 - 135 is 540 again.
            return std::min(std::max(fixed * (1 - scale), size + margin - size * scale), -margin);
        };
        const Point margin = marginBesideDesign();
        placed.setScale(scale);
        placed.setPosition(begin(middle.x, GameDefine::GAME_WIDTH, margin.x / Define::scale),
                           begin(middle.y, GameDefine::GAME_HEIGHT, margin.y / Define::scale));
    });
}

void GUITools::bgPlace(Node& node, Point place) {
    keepPlaced(node, [place](Node& placed) {
        // Stretches the point like the picture, then takes off the margin: x = 0 lands at -240,
        // and 960 stays at 960.
        const Point margin = marginBesideDesign();
        placed.setPosition(place.x * growth().x - margin.x / Define::scale,
                           place.y * growth().y - margin.y / Define::scale);
    });
}

void GUITools::stageSize(Node& layout) {
    keepPlaced(layout, [](Node& placed) {
        const Point margin = marginBesideDesign();
        placed.setSize(GlobalData::stageWidth / Define::scale, GlobalData::stageHeight / Define::scale);
        placed.setPosition(-margin.x / Define::scale, -margin.y / Define::scale);
    });
}

void GUITools::sceneSize(Node& scene) {
    keepPlaced(scene, [](Node& placed) {
        const Point margin = marginBesideDesign();
        placed.setScale(growth().y);
        // The width is divided by the vertical growth because the scale multiplies it again. On a
        // stage of 1920 x 1440 at scale 1 the size is 1440 x 1080, and scaled by 4/3 it fills the
        // stage.
        placed.setSize(GameDefine::GAME_WIDTH * growth().x / growth().y, GameDefine::GAME_HEIGHT);
        placed.setPosition(-margin.x / Define::scale, -margin.y / Define::scale);
    });
}

void GUITools::bgStandardScale(Node& image) {
    const f64 width = image.width(), height = image.height();
    // One side that already reaches the design area is enough to leave the picture alone. An empty
    // picture is left too, which keeps zero out of the divisions.
    if (width >= GameDefine::GAME_WIDTH || height >= GameDefine::GAME_HEIGHT || width <= 0 || height <= 0)
        return;
    // The larger ratio covers both sides: 960 x 720 gives 2 and 1.5, so it becomes 1920 x 1440.
    // This is done once and doesn't follow a resize.
    image.setScale(std::max(GameDefine::GAME_WIDTH / width, GameDefine::GAME_HEIGHT / height));
}

ColourMatrix GUITools::getGrayFilter() {
    // Four rows of five: what red, green, blue and alpha become, each from the old four and a
    // constant. A colour of 200, 50, 10 turns into 200, 200, 200.
    return {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 0, 0, 1, 0};
}

ColourMatrix GUITools::getGpuGrayFilter() {
    return GpuStageTool::getSaturationMatrix(-0.9);
}

ColourMatrix GUITools::getRemoveColorFiler() {
    // The weights add up to 1, so white stays white.
    constexpr float RED = 0.3086f, GREEN = 0.6094f, BLUE = 0.082f;
    return {RED, GREEN, BLUE, 0, 0, RED, GREEN, BLUE, 0, 0, RED, GREEN, BLUE, 0, 0, 0, 0, 0, 1, 0};
}

ColourMatrix GpuStageTool::getSaturationMatrix(f64 level) {
    // Mixes a colour with its gray. The two shares add up to 1, so grays don't change: -0.9 keeps
    // 0.1 and takes 0.9 of gray, and red's weight in itself is 0.299 * 0.9 + 0.1 = 0.3691.
    const auto kept = static_cast<float>(level + 1), gray = 1 - kept;
    const float red = 0.299f * gray, green = 0.587f * gray, blue = 0.114f * gray;
    return {red + kept, green, blue, 0, 0, red, green + kept, blue, 0, 0, red, green, blue + kept, 0,
            0,          0,     0,    0, 1, 0};
}

std::vector<Image> CBitmapUtil::splitBitmap(const std::shared_ptr<Texture>& picture, int width, int height) {
    std::vector<Image> cells;
    if (!picture || width <= 0 || height <= 0) return cells;
    // Only whole cells count: a width of 100 with cells of 30 gives x = 0, 30 and 60.
    for (int y = 0; y + height <= picture->height(); y += height)
        for (int x = 0; x + width <= picture->width(); x += width)
            cells.emplace_back(picture, Rect{double(x), double(y), double(width), double(height)});
    return cells;
}

}  // namespace kv
