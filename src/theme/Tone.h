#pragma once

#include "platform/display/Colour.h"

namespace kv {

/// The colours that most windows share, beside those of `FontDefine`.
struct Tone {
    static constexpr Colour QUIET = 0x8fb0c4;  // texts that matter less
    static constexpr Colour GOLD = 0xffd24c;   // headings, prices, what is won
    static constexpr Colour DARK = 0x04101a;   // outlines of letters
    /// Lies beneath letters, over a picture.
    static constexpr Colour shade(double opacity) { return {DARK.rgb(), opacity}; }
};

}  // namespace kv
