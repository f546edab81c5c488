#pragma once

#include <array>

#include "platform/display/Geometry.h"

namespace kv {

/// How wide the edges of a view are within which its content fades into nothing.
struct SoftEdges {
    double left = 0, right = 0, top = 0, bottom = 0;
    bool isNone() const { return left <= 0 && right <= 0 && top <= 0 && bottom <= 0; }
    friend bool operator==(const SoftEdges&, const SoftEdges&) = default;
};

/// Such a view in the pixels that it is drawn in. Its pictures are cut where the fading begins: within each
/// piece the colours of the corners run evenly, so that it costs no more than a few triangles.
struct Fading {
    Rect view, whole;  // nothing is left at the edges of the first, all is there within the second

    Fading(const Matrix& matrix, const Rect& clip, const SoftEdges& edges);
    /// From 0 to 1.
    double alphaAt(Point point) const;

    struct Stretch {
        double begin, end;
    };
    /// Where a picture that reaches from `from` to `to` is cut, from 0 (its beginning) to 1 (its end). What
    /// lies beyond the view is left out.
    using Cuts = std::array<double, 4>;
    static Cuts cuts(double from, double to, Stretch view, Stretch whole);
};

}  // namespace kv
