#pragma once

#include <string>

#include "platform/display/Node.h"
#include "platform/display/Texture.h"

namespace kv {

/// The part of a picture that the hand of a clock has passed, or has still to pass: rings that fill, and
/// shades on skills that can't be used yet. The picture is as wide as high; touches go through it.
class ProgressArc : public Node {
public:
    explicit ProgressArc(const std::string& path = "") { setSource(path); }
    void setSource(const std::string& path);
    /// Black and half transparent, any picture becomes a shade of its own shape.
    void setTint(Colour tint);
    /// Shows this part of it, from the top on: 0 nothing, 1 all.
    void setValue(double value) { setSector(0, value); }
    /// Shows what is left of it, and less and less.
    void setRest(double rest) { setSector(1 - rest, 1); }

protected:
    void paint(Canvas& canvas) override;
    Size measure(std::optional<double>) override { return m_image.size(); }
    Rect paintedExtent() const override { return box(); }

private:
    void setSector(double from, double to);

    Image m_image;
    Colour m_tint{0xffffff};
    double m_from = 0, m_to = 0;
};

}  // namespace kv
