#include "battle/result/ResultScene.h"

#include "battle/map/RoomKinds.h"
#include "theme/DialogBackground.h"
#include "theme/StageBackground.h"

namespace kv {

AnyPart resultScene(bool isWon) {
    if (isWon) return part<StageBackground>(ui("result/won.jpg"));
    constexpr f64 HIGHER = -330;
    return part<Node>().at(0, HIGHER).with({part<StageBackground>(ui("public/scene_lost.png"))});
}

AnyPart resultPanel() {
    constexpr f64 BESIDE = -400;  // its edges are off the screen
    return part<Node>().filling().with({
        part<C2DImage>(ui("public/card.png"))
            .anchored({.left = BESIDE, .right = BESIDE, .top = 562, .bottom = BESIDE}),
        part<DialogBackground>(dialog2).anchored({.left = BESIDE, .right = BESIDE, .top = 566}).high(124),
    });
}

std::vector<std::string> resultPictures(i32 roomType, bool isWon) {
    if (!isWon) return {ui("public/scene_lost.png"), ui("result/title_lost.png")};
    const bool isMatch = !isAutomatic(roomType) && !isPve(roomType);
    return {ui(isMatch ? "public/scene_won.png" : "result/won.jpg"), ui("result/star_rays.png"),
            ui("result/title_won.png")};
}

}  // namespace kv
