/*
 * Shared pieces of the leaderboard screens are built here as parts, which the caller can still
 * name, move or add to its own layout.
 */
#include "social/rank/RankParts.h"

#include "core/GUITools.h"
#include "platform/motion/SmallMotions.h"
#include "theme/Lights.h"

namespace kv {

Part<Node> rankStadium() {
    const auto veil = part<Box>(Tone::shade(0.28)).sized(1920, 1080).touch(Touch::NONE);
    GUITools::bgScale(*veil.node());
    return part<Node>().sized(1920, 1080).with({part<StageBackground>(ui("public/room_stadium.png")), veil});
}

// The dark filling is inset by 8 on each side to stay within the frame around it: a plate of 1620
// by 620 gets a filling of 1604 by 604.
Part<Node> rankPlate(const Rect& place) {
    return part<Node>()
        .at(place.x, place.y)
        .sized(place.width, place.height)
        .with({
            part<Box>(Colour(0x071624, 0.72)).anchored({.left = 8, .right = 8, .top = 8, .bottom = 8}),
            part<DialogBackground>(dialog9).filling(),
        });
}

// Both lights are placed relative to the picture's corner, so moving the picture moves them along.
Part<Node> rankFires(Point picture) {
    return part<Node>()
        .at(picture.x, picture.y)
        .touch(Touch::NONE)
        .with({lampLight({73, 296}, 130, 0.7), lampLight({226, 370}, 130, 0.9)});
}

Part<C2DImage> rankArrow(bool isRight) {
    constexpr f64 LEFT = 20, RIGHT = 1800, TOP = 420, WAY = 6;
    auto arrow =
        part<C2DImage>(ui(isRight ? "public/Right.png" : "public/Left.png")).at(isRight ? RIGHT : LEFT, TOP);
    hover(arrow.node(), {isRight ? WAY : -WAY, 0}, 0.6);
    return arrow;
}

}  // namespace kv
