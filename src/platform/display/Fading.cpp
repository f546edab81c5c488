/*
 * Tells how much of a picture shows at a point of a clipped view with soft edges, and where a
 * picture is to be cut along one axis so that the fading begins and ends at a cut.
 */
#include "platform/display/Fading.h"

#include <algorithm>

namespace kv {

Fading::Fading(const Matrix& matrix, const Rect& clip, const SoftEdges& edges)
    : view(matrix.bounds(clip)),
      whole(matrix.bounds({clip.x + edges.left, clip.y + edges.top,
                           std::max(0.0, clip.width - edges.left - edges.right),
                           std::max(0.0, clip.height - edges.top - edges.bottom)})) {}

double Fading::alphaAt(Point point) const {
    const auto share = [](double way, double length) {
        // An edge without width has nothing to fade, and would divide by zero.
        return length > 0 ? std::clamp(way / length, 0.0, 1.0) : 1.0;
    };
    return share(point.x - view.x, whole.x - view.x) *
           share(view.right() - point.x, view.right() - whole.right()) *
           share(point.y - view.y, whole.y - view.y) *
           share(view.bottom() - point.y, view.bottom() - whole.bottom());
}

Fading::Cuts Fading::cuts(double from, double to, Stretch view, Stretch whole) {
    if (from == to) return {0, 0, 1, 1};
    const auto place = [&](double at) { return std::clamp((at - from) / (to - from), 0.0, 1.0); };
    // A picture from 0 to 100, a view of 10 to 90 and a whole of 30 to 70 give 0.1, 0.3, 0.7, 0.9.
    // From 100 to 0 they come out falling, hence the reversal.
    Cuts cuts{place(view.begin), place(whole.begin), place(whole.end), place(view.end)};
    if (from > to) std::ranges::reverse(cuts);  // the picture is mirrored
    return cuts;
}

}  // namespace kv
