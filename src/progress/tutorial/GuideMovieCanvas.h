#pragma once

#include <functional>

#include "theme/Pictures.h"

namespace kv {

/// Darkens the whole stage, but for the place that a guide points at. It is hit where it is dark, and where
/// `isBeside` says so: any other touch in the hole reaches what lies beneath.
class GuideMovieCanvas : public Node {
public:
    static constexpr f64 BACKGROUND_ALPHA = 0.4;

    GuideMovieCanvas();

    /// A hole without any area leaves everything dark.
    void setGuideHitArea(const Rect& hole);
    void clean();

    std::function<bool(Point)> isBeside = [](Point) { return false; };

protected:
    bool hits(Point point) const override;
    void paint(Canvas& canvas) override;
    Rect paintedExtent() const override;

private:
    std::vector<Rect> strips() const;

    bool m_isDark = false;
    Rect m_hole;
};

/// The light around that place. It breathes.
class GuideBoundingBox : public Node {
public:
    GuideBoundingBox();
    void drawBoundingBox(f64 width, f64 height);

private:
    std::shared_ptr<C2DImage> m_light = std::make_shared<C2DImage>(ui("guide/frame.png"));
};

}  // namespace kv
