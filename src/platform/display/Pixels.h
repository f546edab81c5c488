#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/base/Types.h"
#include "platform/display/Geometry.h"

namespace kv {

/// How a picture takes another size than its own: corners keep theirs, edges and middle stretch.
struct NineSlice {
    Rect middle{};         // in units of the picture; empty where all of it stretches
    bool repeats = false;  // from left to right the middle is a pattern, which goes on and isn't stretched

    bool isEmpty() const { return middle.isEmpty(); }
    friend bool operator==(const NineSlice&, const NineSlice&) = default;
};

/// Pixels in memory: red, green, blue, alpha, a byte each, not premultiplied, rows without gaps.
struct Pixels {
    int width = 0, height = 0;
    std::vector<u8> data;
    NineSlice slices{};
    double density = 1;  // pixels for each unit: what is shown enlarged has more than one

    bool isEmpty() const { return width <= 0 || height <= 0; }
};

/// What a file says about its density; 1 if that makes no sense.
double sensibleDensity(double density);
/// Reads a PNG or JPEG. Empty when it is damaged or needs more memory than a picture is worth. A PNG may hold
/// a text named "stretch": the widths of the left, top, right and bottom edge that keep their size, and
/// perhaps "repeat"; and one named "density".
Pixels decodePicture(std::string_view bytes);
/// The same without the pixels themselves, which takes no time: its size, and how it stretches.
Pixels describePicture(std::string_view bytes);
/// Writes a PNG; false when the file can't be written.
bool savePicture(const Pixels& pixels, const std::string& path);
/// What stands in for a picture that is missing or damaged: small, and impossible to overlook.
Pixels placeholderPixels();

}  // namespace kv
