/*
 * Builds a row of a 64 by 64 picture and a number label, 10 apart, and takes no touches itself.
 */
#include "theme/PriceFrame.h"

namespace kv {

PriceFrame::PriceFrame() {
    constexpr double SIZE = 64, GAP = 10;
    setTouch(Touch::NONE);
    build({
        part<Row>(GAP).with({
            part<C2DBitmapImage>(ui("icon/i0_gold.png")).as(NAMED(imgCoinType)).sized(SIZE, SIZE),
            part<ButtonNumLabel1>().as(NAMED(lblPrice)),
        }),
    });
}

}  // namespace kv
