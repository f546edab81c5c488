#pragma once

#include "core/FontDefine.h"
#include "platform/display/Label.h"
#include "theme/Tone.h"

namespace kv {

/// How one kind of text looks, unless its layout says otherwise.
struct LabelLook {
    Colour colour;
    double size;
    bool isCentred = false;
    const char* text = "";
    double width = 0;  // 0: as wide as the text
    const char* font = FontDefine::FONT_COMMON;
    double outline = 0;  // the width of a dark line around the letters
};

/// A text in one of the styles of the game. Touches go through it to whatever lies beneath.
template <const LabelLook& LOOK>
class StyledLabel : public Label {
public:
    explicit StyledLabel(std::string text = LOOK.text) : Label(std::move(text)) {
        TextStyle style{.font = LOOK.font,
                        .size = LOOK.size,
                        .bold = true,
                        .colour = LOOK.colour,
                        .outline = 0x0a2234,
                        .outlineWidth = LOOK.outline};
        if (LOOK.isCentred) {
            style.align = TextAlign::CENTRE;
            style.verticalAlign = VerticalAlign::MIDDLE;
        }
        setStyle(style);
        setLinesEven(true);
        if (LOOK.width > 0) setWidth(LOOK.width);
    }
};

struct LabelLooks {
    static constexpr LabelLook BUTTON_1{.colour = 0xffffff, .size = 42, .text = "label"};
    static constexpr LabelLook BUTTON_24{.colour = 0x0057b6, .size = 24};
    static constexpr LabelLook BUTTON_NUM_1{.colour = 0xffffff, .size = 42, .font = FontDefine::FONT_NUMBER};
    static constexpr LabelLook LABEL_1{
        .colour = 0x00ffff, .size = 44, .isCentred = true, .text = "Label1", .outline = 3};
    static constexpr LabelLook LABEL_2{.colour = 0xffffff, .size = 24, .isCentred = true, .text = "Label2"};
    static constexpr LabelLook NUM{.colour = 0xffffff, .size = 26, .font = FontDefine::FONT_NUMBER};
    static constexpr LabelLook TABS_1{.colour = 0xffffff, .size = 44, .isCentred = true, .width = 180};
    static constexpr LabelLook TEXT{.colour = 0xffffff, .size = 36};
    static constexpr LabelLook TITLE{.colour = 0xc0f2ff, .size = 80, .outline = 5};
};

using ButtonLabel1 = StyledLabel<LabelLooks::BUTTON_1>;         // captions of buttons
using ButtonLabel_24 = StyledLabel<LabelLooks::BUTTON_24>;      // captions of small light buttons
using ButtonNumLabel1 = StyledLabel<LabelLooks::BUTTON_NUM_1>;  // prices and counts
using Label1 = StyledLabel<LabelLooks::LABEL_1>;                // captions and values of results
using Label2 = StyledLabel<LabelLooks::LABEL_2>;                // small hints
using NumLabel = StyledLabel<LabelLooks::NUM>;                  // counters and values
using NumLabel_s = StyledLabel<LabelLooks::NUM>;                // power and scores
using TabsLabel1 = StyledLabel<LabelLooks::TABS_1>;             // captions of large tabs
using TextLabel = StyledLabel<LabelLooks::TEXT>;                // names and texts of rows and panels
using wTitle = StyledLabel<LabelLooks::TITLE>;                  // the title of a full-screen window

}  // namespace kv
