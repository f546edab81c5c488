/*
 * Composes the backdrop of a battle result and lists the pictures it will need. The outcome and
 * the room left by the panel choose the land and the two things at its sides. Building and listing
 * draw on the same helpers for these, so a picture changed there changes in both. The burst is
 * shared by name, while title, rays and cup are only listed here and have to match the screens
 * that show them.
 */
#include "battle/result/ResultScene.h"

#include <cmath>

#include "battle/map/RoomKinds.h"
#include "platform/motion/Ambience.h"
#include "platform/motion/Motion.h"
#include "player/TankInstanceTool.h"
#include "shell/widgets/LargeTankFrame.h"
#include "theme/DialogBackground.h"
#include "theme/StageBackground.h"

namespace kv {

namespace {

constexpr const char* BURST = "result/burst.png";

std::string scenePicture(bool isWon, SceneRoom room) {
    if (room == SceneRoom::UPPER_HALF) return ui(isWon ? "result/won_high.png" : "result/lost_high.png");
    return ui(isWon ? "result/won.png" : "result/lost.png");
}

// The place is in layout units, and the scale applies to width and height alike.
struct Thing {
    std::string picture;
    Point place;
    f64 scale;
};
/// What stands on the land. That fills any screen, stretched; they keep their shape.
std::vector<Thing> things(bool isWon, SceneRoom room) {
    // Each outcome and room has its own places, since the pictures must stand on different land:
    // the upper half keeps them higher up, clear of the panel.
    const bool isHigh = room == SceneRoom::UPPER_HALF;
    const std::string left = ui(isWon ? "result/won_left.png" : "result/lost_left.png"),
                      right = ui(isWon ? "result/won_right.png" : "result/lost_right.png");
    if (isWon && isHigh) return {{left, {40, 208}, 1}, {right, {1460, 208}, 1}};
    if (isWon) return {{left, {120, 781}, 0.81}, {right, {1460, 781}, 0.81}};
    if (isHigh) return {{left, {60, 320}, 1}, {right, {1430, 150}, 1}};
    return {{left, {90, 820}, 1}, {right, {1451, 694}, 0.9}};
}

/// They open one after the other, for ever.
Part<Node> fireworks() {
    struct Firework {
        Point middle;
        f64 size;
        Colour colour;
    };
    // Middle, size and colour of each burst. Their order here is the order in which they open.
    constexpr Firework FIREWORKS[] = {{{270, 138}, 270, 0xffa068},
                                      {{1650, 130}, 280, 0xffd84e},
                                      {{560, 102}, 190, 0x74e4f6},
                                      {{1372, 96}, 190, 0xb6f26e}};
    // With four bursts a round lasts 4 * 0.8 = 3.2 seconds. Each is open for 1.6 of them, so
    // neighbours overlap by half. The pause below is the rest of the round and must not become
    // negative when these numbers change.
    constexpr f64 APART = 0.8, SECONDS = 1.6;
    auto sky = part<Node>().touch(Touch::NONE);
    f64 delay = 0;
    for (const auto& [middle, size, colour] : FIREWORKS) {
        const auto burst = part<C2DImage>(ui(BURST))
                               .at(middle.x, middle.y)
                               .sized(size, size)
                               .set(&Node::setPivot, Point{size / 2, size / 2})
                               .set(&Node::setVisible, false)
                               .set(&C2DImage::setTint, colour)
                               .node();
        // Age runs from 0 to 1. The square root makes the burst open fast and then slow down,
        // while the fourth power keeps it bright until late: at 0.81 the scale is 0.9 and the
        // alpha about 0.57. At 1 it is hidden for the pause. The plain pointer avoids a cycle, as
        // the burst itself keeps this motion.
        const auto open = [raw = burst.get()](f64 age) {
            raw->setVisible(age < 1);
            raw->setScale(std::sqrt(age));
            raw->setAlpha(1 - std::pow(age, 4));
        };
        const Motion once = inOrder(
            {change(0, 1, {SECONDS, Ease::LINEAR}, open), wait(f64(std::size(FIREWORKS)) * APART - SECONDS)});
        // The delay stands outside the repeat, so it shifts a burst once and the bursts stay in
        // step afterwards.
        burst->keep(play(inOrder({wait(delay), repeat(once)}), {}, ambience()));
        delay += APART;
        sky.node()->add(burst);
    }
    return sky;
}

}  // namespace

Part<Node> resultScene(bool isWon, SceneRoom room) {
    auto scene = part<Node>().filling().with({part<StageBackground>(scenePicture(isWon, room))});
    for (const auto& [picture, place, scale] : things(isWon, room))
        scene.with({part<C2DImage>(picture).at(place.x, place.y).scaled(scale).touch(Touch::NONE)});
    // Added last, after the land and the things on it.
    if (isWon) scene.with({fireworks()});
    return scene;
}

// The card starts at 562 and the band at 566, which leaves a strip of 4 above the band. The band
// ends at 690.
AnyPart resultPanel() {
    constexpr f64 BESIDE = -400;  // its edges are off the screen
    return part<Node>().filling().with({
        part<C2DImage>(ui("public/card.png"))
            .anchored({.left = BESIDE, .right = BESIDE, .top = 562, .bottom = BESIDE}),
        part<DialogBackground>(dialog2).anchored({.left = BESIDE, .right = BESIDE, .top = 566}).high(124),
    });
}

std::vector<std::string> resultPictures(i32 roomType, bool isWon) {
    std::vector<std::string> pictures;
    // Only a solo battle adds the large picture of the tank, and only if there is such a tank.
    if (const TankPtr tank =
            roomType == ROOM_TYPE::ROOM_SOLO ? TankInstanceTool::getSoloOnBattleTank() : nullptr)
        pictures = LargeTankFrame::picturesFor(TankInstanceTool::getTankAvatarByInstance(*tank));
    // Whatever is neither automatic nor PvE counts as a match and gets the whole screen. This has
    // to agree with the room that each result screen passes to resultScene.
    const bool isMatch = !isAutomatic(roomType) && !isPve(roomType);
    const SceneRoom room = isMatch ? SceneRoom::WHOLE_SCREEN : SceneRoom::UPPER_HALF;
    pictures.insert(pictures.end(), {scenePicture(isWon, room),
                                     ui(isWon ? "result/title_won.png" : "result/title_lost.png")});
    for (const Thing& thing : things(isWon, room))
        pictures.push_back(thing.picture);
    // The rest belongs to victories: the burst for all of them, the rays where a panel is shown,
    // the cup for automatic rooms.
    if (!isWon) return pictures;
    pictures.push_back(ui(BURST));
    if (!isMatch) pictures.push_back(ui("result/star_rays.png"));
    if (isAutomatic(roomType)) pictures.push_back(ui("result/cup.png"));
    return pictures;
}

}  // namespace kv
