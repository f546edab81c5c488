#pragma once

#include "platform/display/Node.h"
#include "platform/display/Texture.h"

namespace kv {

/// A picture, at its own size or stretched to the size that it is given.
class Picture : public Node {
public:
    Picture() = default;
    explicit Picture(Image image) { setImage(std::move(image)); }
    explicit Picture(const std::string& path) { setSource(path); }

    /// A file below the picture folders; an empty path shows nothing.
    void setSource(const std::string& path);
    const std::string& source() const { return m_source; }
    void setImage(Image image);
    const Image& image() const { return m_image; }
    /// Stretches only the middle (in pixels of the picture), so that corners keep their shape. Without it,
    /// the picture stretches as its file says.
    void setNineSlice(std::optional<Rect> middle);
    /// How it stretches now, whoever said so.
    NineSlice nineSlice() const;
    void setTint(Colour tint);
    void setSmooth(bool smooth);
    /// Touches beside the painted shape go through to what lies beneath. Otherwise the whole rectangle
    /// counts.
    void setHitShape(bool shape) { m_hitShape = shape; }

protected:
    void paint(Canvas& canvas) override;
    bool hits(Point point) const override;
    Size measure(std::optional<double> width) override;
    Rect paintedExtent() const override { return box(); }

private:
    std::string m_source;
    Image m_image;
    std::optional<Rect> m_middle;
    Colour m_tint{0xffffff};
    bool m_smooth = true, m_hitShape = false;
};

/// A rectangle of one colour. Fully transparent, it is a place that can be touched.
class Box : public Node {
public:
    Box() = default;
    explicit Box(Colour colour) : m_colour(colour) {}
    void setColour(Colour colour);
    Colour colour() const { return m_colour; }

protected:
    void paint(Canvas& canvas) override;
    bool hits(Point point) const override { return paintedExtent().contains(point); }
    Rect paintedExtent() const override { return box(); }

private:
    Colour m_colour{0x000000};
};

}  // namespace kv
