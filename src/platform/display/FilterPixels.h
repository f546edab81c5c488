#pragma once

#include <vector>

#include "platform/display/Filter.h"
#include "platform/display/Texture.h"

namespace kv {

// What filters do to pixels. The canvas calls it for pictures and groups, labels for their texts.

/// How dense the paint is at each pixel, from 0 to 1.
struct Density {
    int width = 0, height = 0;
    std::vector<float> values;

    static Density ofAlpha(const Pixels& pixels);
    /// Spreads the paint so that it fades out over that many pixels.
    void blur(double blurX, double blurY);
};

/// How far filters paint beyond the edges of what they are put on, on each side.
Size reachOf(const Filters& filters);

struct Filtered {
    Pixels pixels;
    int marginX = 0, marginY = 0;  // how far the picture has grown on each side
};
/// `scale` says how many pixels one unit of the filters' blur and distance has.
Filtered applyFilters(const Pixels& pixels, const Filters& filters, double scale = 1);

// Colour matrices.

/// On every pixel, in place.
void applyMatrix(Pixels& pixels, const ColourMatrix& matrix);
Colour applyMatrix(Colour colour, const ColourMatrix& matrix);
/// First `inner`, then `outer`.
ColourMatrix combined(const ColourMatrix& outer, const ColourMatrix& inner);
/// Does the filter give the same picture on the parts of a group as on the whole of it? A colour matrix that
/// leaves alpha alone does, since blending only mixes colours.
bool worksOnParts(const Filter& filter);

}  // namespace kv
