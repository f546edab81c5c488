#include "shell/widgets/ScreenHeader.h"

namespace kv {

ScreenHeader::ScreenHeader(const std::string& title) : Layout(1920, 120) {
    setTouch(Touch::CHILDREN);
    build({
        part<C2DImage>(ui("main/m0_0.png")),
        part<C2DImage>(ui("main/m0_2.png")),
        part<wTitle>(title)
            .at(292, 14)
            .sized(600, 64)
            .set(&Label::setFontSize, 52)
            .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE)
            .set(&Label::setShrinking, true),
        part<C2DButton>(ButtonSkin_back).as(NAMED(btnBack)),
    });
}

}  // namespace kv
