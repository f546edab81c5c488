/*
 * Lays out a number as a row of pictures, once, in the constructor; doFly() then lifts the whole
 * node and tells when it has arrived. Painting and measuring walk the same list, so a negative
 * value, which leaves it empty, draws nothing.
 */
#include "battle/scene/FlyNumber.h"

#include <fmt/format.h>

#include "core/CLog.h"
#include "core/ResPath.h"
#include "platform/display/Canvas.h"
#include "platform/motion/Motion.h"
#include "resources/cache/ResourcesPools.h"
#include "shell/GameTool.h"

namespace kv {

FlyNumber::FlyNumber(i32 colourType, i32 value, i32 signType, bool isCritical) {
    setTouch(Touch::NONE);
    if (value < 0) {
        CLog::log(fmt::format("数字不应该小于0，当前为： {}", value), "FlyNumber");
        return;
    }
    if (colourType < NumberImageDefine::TYPE_RED || colourType > NumberImageDefine::TYPE_PURPLE) {
        CLog::log(fmt::format("未处理的颜色类型：{}", colourType), "FlyNumber");
        colourType = NumberImageDefine::TYPE_PURPLE;
    }
    const auto put = [&](const std::string& name, f64 x) {
        if (const Image picture = ResourcesPools::instance().picture(ResPath::GAME_UI, name))
            m_signs.push_back({picture, x});
    };
    // The types count from 1, the picture names from 0: TYPE_GREEN, 2, gives color_4_number_1_7
    // for the digit 7.
    const i32 colour = colourType - 1;
    put(isCritical ? "critical_-"
                   : fmt::format("inc_dec_{}_{}", colour, signType == NumberImageDefine::INC ? 0 : 1),
        isCritical ? -31 : -22);
    f64 x = 0;
    for (const i32 digit : GameTool::getNumberArray(value)) {
        put(isCritical ? fmt::format("critical_num_{}", digit)
                       : fmt::format("color_4_number_{}_{}", colour, digit),
            x);
        // The step is taken even when a digit's picture is missing, so a gap stays. The digits of
        // 305 stand at 0, 20 and 40, those of a critical one at 0, 41 and 82.
        x += isCritical ? 41 : 20;
    }
}

void FlyNumber::doFly() {
    constexpr f64 HEIGHT = 100;
    // The node needs its place first, since the goal is reckoned from the present y(), and a
    // shared_ptr has to own it for shared_from_this().
    m_rise = play(moveToY(shared_from_this(), y() - HEIGHT, {1, Ease::CUBIC_OUT}),
                  [this] { FLY_COMPLETE.send(); });
}

void FlyNumber::paint(Canvas& canvas) {
    for (const Sign& sign : m_signs)
        canvas.draw(sign.picture, {sign.x, 0, sign.picture.size().width, sign.picture.size().height});
}

Rect FlyNumber::paintedExtent() const {
    Rect all;
    for (const Sign& sign : m_signs)
        all = all.unitedWith({sign.x, 0, sign.picture.size().width, sign.picture.size().height});
    return all;
}

}  // namespace kv
