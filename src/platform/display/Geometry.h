#pragma once

#include <algorithm>
#include <cmath>

namespace kv {

struct Point {
    double x = 0, y = 0;
    friend Point operator+(Point a, Point b) { return {a.x + b.x, a.y + b.y}; }
    friend Point operator-(Point a, Point b) { return {a.x - b.x, a.y - b.y}; }
    friend bool operator==(Point, Point) = default;
};

struct Size {
    double width = 0, height = 0;
    friend bool operator==(Size, Size) = default;
};

struct Rect {
    double x = 0, y = 0, width = 0, height = 0;

    double right() const { return x + width; }
    double bottom() const { return y + height; }
    bool isEmpty() const { return width <= 0 || height <= 0; }
    bool contains(Point p) const { return p.x >= x && p.y >= y && p.x < right() && p.y < bottom(); }
    Rect unitedWith(const Rect& other) const {
        if (isEmpty()) return other;
        if (other.isEmpty()) return *this;
        const double left = std::min(x, other.x), top = std::min(y, other.y);
        return {left, top, std::max(right(), other.right()) - left, std::max(bottom(), other.bottom()) - top};
    }
    Rect cutTo(const Rect& other) const {
        const double left = std::max(x, other.x), top = std::max(y, other.y);
        return {left, top, std::max(0.0, std::min(right(), other.right()) - left),
                std::max(0.0, std::min(bottom(), other.bottom()) - top)};
    }
    friend bool operator==(const Rect&, const Rect&) = default;
};

/// Where something begins in its room when it is aligned there: at the start, in the middle or at the end, as
/// the alignment's class lists them.
template <class Align>
double alignedIn(double room, double size, Align align) {
    return (room - size) * static_cast<int>(align) / 2;
}

/// Maps a node's own coordinates to those of its parent, or of the stage: x' = a x + c y + tx, y' = b x + d y
/// + ty.
struct Matrix {
    double a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

    Point apply(Point p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
    /// First `inner`, then this one.
    Matrix operator*(const Matrix& inner) const {
        return {a * inner.a + c * inner.b,        b * inner.a + d * inner.b,
                a * inner.c + c * inner.d,        b * inner.c + d * inner.d,
                a * inner.tx + c * inner.ty + tx, b * inner.tx + d * inner.ty + ty};
    }
    /// All zero where there is no way back (a scale of 0).
    Matrix inverse() const {
        const double det = a * d - b * c;
        if (det == 0) return {0, 0, 0, 0, 0, 0};
        return {d / det, -b / det, -c / det, a / det, (c * ty - d * tx) / det, (b * tx - a * ty) / det};
    }
    /// The smallest upright rectangle around the mapped one.
    Rect bounds(const Rect& r) const {
        const Point corners[] = {apply({r.x, r.y}), apply({r.right(), r.y}), apply({r.x, r.bottom()}),
                                 apply({r.right(), r.bottom()})};
        Point low = corners[0], high = corners[0];
        for (const Point p : corners) {
            low = {std::min(low.x, p.x), std::min(low.y, p.y)};
            high = {std::max(high.x, p.x), std::max(high.y, p.y)};
        }
        return {low.x, low.y, high.x - low.x, high.y - low.y};
    }
    /// How much larger things get, on the whole.
    double scale() const { return std::sqrt(std::abs(a * d - b * c)); }
};

}  // namespace kv
