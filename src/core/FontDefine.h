/*
 * Holds the theme's colours, font names, glows and shadows as constants that are fixed at compile
 * time, so nothing here runs in an order or keeps state. Colours are written as red, green and
 * blue bytes: 0xff7a00 is red 255, green 122, blue 0. Plain texts take a Colour, marked-up ones a
 * string with the same digits. The two sets of colours overlap only in part, and a name may stand
 * for different values in them, so compare the values before swapping one for the other.
 */
#pragma once

#include "platform/display/Colour.h"
#include "platform/display/Filter.h"

namespace kv {

/// The colours and fonts of the theme. The HTML colours are for marked-up texts.
struct FontDefine {
    // A warm white. Full white is FONT_COLOR_ROW_SELECTED, or WRITE_COLOR in FontStyleGlobe.
    static constexpr Colour FONT_COLOR_WHITE = 0xfff1d9;
    static constexpr Colour FONT_COLOR_GRAY = 0xd9d5bb;
    static constexpr Colour FONT_COLOR_BLACK = 0x000000;
    static constexpr Colour FONT_COLOR_RED = 0xff0000;
    static constexpr Colour FONT_COLOR_PURRED = 0xff0066;
    static constexpr Colour FONT_COLOR_GREEN = 0x00ff00;
    // Green and blue at full, which shows as cyan. BLUE_COLOR in FontStyleGlobe has the same
    // value.
    static constexpr Colour FONT_COLOR_BLUE = 0x00ffff;
    static constexpr Colour FONT_COLOR_YELLOW = 0xffff00;
    static constexpr Colour FONT_COLOR_PURPLE = 0xff00ff;
    static constexpr Colour FONT_COLOR_ORANGE = 0xff7a00;
    // This colour and the two for rows have no HTML twin below.
    static constexpr Colour FONT_COLOR_DARKRED = 0xe93b3b;
    static constexpr Colour FONT_COLOR_ROW_NORMAL = 0x2ccad6;
    static constexpr Colour FONT_COLOR_ROW_SELECTED = 0xffffff;

    // These ten repeat the values of the first ten colours above. Nothing ties the pairs together,
    // so a change to one has to be made to the other, or plain and marked-up texts drift apart.
    static constexpr const char* HTML_FONT_COLOR_WHITE = "#fff1d9";
    static constexpr const char* HTML_FONT_COLOR_GRAY = "#d9d5bb";
    static constexpr const char* HTML_FONT_COLOR_BLACK = "#000000";
    static constexpr const char* HTML_FONT_COLOR_RED = "#ff0000";
    static constexpr const char* HTML_FONT_COLOR_PURRED = "#ff0066";
    static constexpr const char* HTML_FONT_COLOR_GREEN = "#00ff00";
    static constexpr const char* HTML_FONT_COLOR_BLUE = "#00ffff";
    static constexpr const char* HTML_FONT_COLOR_YELLOW = "#ffff00";
    static constexpr const char* HTML_FONT_COLOR_PURPLE = "#ff00ff";
    static constexpr const char* HTML_FONT_COLOR_ORANGE = "#ff7a00";

    // The English name of the font whose Chinese name is in MICROSOFT_YAHEI_STYLE; a search for
    // one name doesn't find the uses of the other.
    static constexpr const char* FONT_COMMON = "Microsoft YaHei";
    static constexpr const char* FONTNAME_VERDANA = "Verdana";  // over the battlefield
    static constexpr const char* FONT_NUMBER = "KV_Xolonium";
    static constexpr const char* FONT_NUMBER_S = "KV_POWER_NUM";
};

/// Soft edges that lift a text off what lies behind it, and more colours.
struct FontStyleGlobe {
    static constexpr const char* STANDARD_CHINESE_TYPE_STYLE = "宋体";
    static constexpr const char* MICROSOFT_YAHEI_STYLE = "微软雅黑";

    // These three differ only in the last number, which is also the one in the name. Further down
    // that doesn't hold: YELLOW_LIGHT_1 and Brown_GLOW_1 both end in 4.
    static constexpr Glow YELLOW_GLOW_1{0x8d4f10, 2, 2, 1};
    static constexpr Glow YELLOW_GLOW_2{0x8d4f10, 2, 2, 2};
    static constexpr Glow YELLOW_GLOW_4{0x8d4f10, 2, 2, 4};
    // The inner braces give the colour a second number, here 0.7; the other black glows pass the
    // colour alone.
    static constexpr Glow BLACK_GLOW_8{{0x000000, 0.7}, 6, 6, 6};
    static constexpr Glow BLACK_GLOW_4{0x000000, 2, 2, 4};
    static constexpr Glow BLACK_GLOW_2{0x000000, 2, 2, 2};
    static constexpr Glow BLACK_GLOW_1{0x000000, 2, 2, 1};
    static constexpr Glow YELLOW_LIGHT_1{0x78410c, 2, 2, 4};
    // The four browns are four different colours, not one colour in four strengths, so exchanging
    // them also changes the tint.
    static constexpr Glow Brown_GLOW_1{0x773e00, 2, 2, 4};
    static constexpr Glow Brown_GLOW_2{0x6c400b, 2, 2, 4};
    static constexpr Glow Brown_GLOW_4{0x75400c, 2, 2, 4};
    static constexpr Glow Brown_GLOW_8{0x7d3509, 4, 4, 8};
    // Shares its colour with BLUE_GLOW_4; BLUE_GLOW_8 has a brighter one of its own.
    static constexpr Glow BLUE_GLOW_2{0x0d5c7b, 2, 2, 4};
    static constexpr Glow BLUE_GLOW_4{0x0d5c7b, 4, 4, 6};
    static constexpr Glow BLUE_GLOW_8{{0x0080ff, 0.8}, 8, 8, 6};
    static constexpr Glow LIGHT_BLUE_GLOW_2{0x4d9eaf, 2, 2, 2};
    static constexpr Glow LIGHT_BLUE_GLOW_3{0x0a5c72, 2, 2, 2};
    static constexpr Glow LIGHT_BLUE_GLOW_4{0x0c3745, 2, 2, 4};
    static constexpr Glow LIGHT_WHITE_GLOW_2{0x502e89, 2, 2, 2};
    static constexpr Glow LIGHT_PUPLE_GLOW_3{0x360080, 2, 2, 4};
    static constexpr Glow WHITE_GLOW_2{0xffffff, 2, 2, 2};
    static constexpr Glow WHITE_GLOW_4{0xffffff, 2, 2, 4};
    static constexpr Glow LIGHT_BLUE_GLOW_5{0x043f47, 2, 2, 4};
    static constexpr Glow GREEN_GLOW_4{0x98b870, 2, 2, 4};
    static constexpr Glow Red_GLOW_2{0x4a0202, 2, 2, 2};
    static constexpr Glow DIALOG_TEXT_GLOW_4{0xb19e5e, 2, 2, 4};
    // In this and the next glow the name's number is the pair in the middle, while the last number
    // stays 3.
    static constexpr Glow PUPPLE_GLOW_16{0xff00ff, 16, 16, 3};
    static constexpr Glow PUPPLE_GLOW_8{0xff00ff, 8, 8, 3};
    static constexpr Glow RED_GLOW_8{0xff0000, 8, 8, 3};
    static constexpr Glow GREEN_GLOW_8{0x00ffff, 8, 8, 3};

    // Red, green, blue, yellow and orange are the same here as in FontDefine. Purple and gray are
    // not: gray is 0x8f8f8f here and 0xd9d5bb there.
    static constexpr Colour WRITE_COLOR = 0xffffff;
    static constexpr Colour CREAMY_WHITE_COLOR = 0xf5f5c5;
    static constexpr Colour YELLOW_COLOR = 0xffff00;
    static constexpr Colour LIGHT_YELLOW_COLOR = 0xffff50;
    static constexpr Colour DARK_YELLOW_COLOR = 0xffdc00;
    static constexpr Colour GREEN_COLOR = 0x00ff00;
    static constexpr Colour BLUE_COLOR = 0x00ffff;
    static constexpr Colour LIGHT_BLUE_COLOR = 0x16b0ff;
    static constexpr Colour PURPLE_COLOR = 0xd87dd2;
    static constexpr Colour ORANGE_COLOR = 0xff7a00;
    static constexpr Colour GRAY_COLOR = 0x8f8f8f;
    static constexpr Colour RED_COLOR = 0xff0000;
};

/// Edges of pictures and buttons.
struct FilterDefine {
    /// Lies on a button or picture while it is pressed.
    static constexpr Glow getButtonGlowFilter() { return {0xffcc00, 8, 8, 4}; }

    static constexpr Glow DARK_BLUE{0x0000ff, 8, 8, 4};
    static constexpr Shadow DARK_BLUE_SHADOW_BIG{0x00487a, 0, 45, 4, 4, 10};
    static constexpr Shadow DARK_BLACK_SHADOW_BIG{{0x000000, 0.75}, 0, 45, 4, 4, 10};
    // Has 16, 16 where the two shadows above have 4, 4; the other numbers after the colour are the
    // same.
    static constexpr Shadow BLUE_SHADOW_BIG{{0x0b4cd2, 0.75}, 0, 45, 16, 16, 10};

    /// Added to the red, green and blue of whoever has just been hit.
    static constexpr float HIGH_LIGHT_INDENCITY = 100;
};

}  // namespace kv
