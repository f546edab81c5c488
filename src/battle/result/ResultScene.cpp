#include "battle/result/ResultScene.h"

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

}  // namespace kv
