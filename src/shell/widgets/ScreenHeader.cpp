/*
 * Lays out the band with title and back button; the window that uses it must listen to btnBack
 * itself.
 */
#include "shell/widgets/ScreenHeader.h"

#include "theme/TextLine.h"
#include "theme/TopBand.h"

namespace kv {

ScreenHeader::ScreenHeader(const std::string& title) : Layout(1920, 120) {
    setTouch(Touch::CHILDREN);
    build({windowEdges({
        topBand(),
        part<C2DImage>(ui("main/m0_2.png")),
        textLine<wTitle>({292, 14, 600, 64}, 52, 0xc0f2ff, title),
        part<C2DButton>(ButtonSkin_back).as(NAMED(btnBack)),
    })});
}

}  // namespace kv
