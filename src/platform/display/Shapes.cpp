/*
 * Draws a picture, plain or as a nine-slice, and a rectangle of one colour. The setters store and
 * ask for a repaint; a new image asks for layout instead, because it may have another size.
 * Painting and hit testing both go by paintedExtent().
 */
#include "platform/display/Shapes.h"

#include "platform/display/Canvas.h"

namespace kv {

void Picture::setSource(const std::string& path) {
    // A path that gave no image is tried again when it is set once more.
    if (path == m_source && (m_image || path.empty())) return;
    setImage(path.empty() ? Image{} : Image{loadTexture(path)});
    // Comes last because setImage() clears the source.
    m_source = path;
}

void Picture::setImage(Image image) {
    m_source.clear();
    m_image = std::move(image);
    invalidateLayout();
}

void Picture::setNineSlice(std::optional<Rect> middle) {
    m_middle = middle;
    repaint();
}

void Picture::setTint(Colour tint) {
    m_tint = tint;
    repaint();
}

void Picture::setSmooth(bool smooth) {
    m_smooth = smooth;
    repaint();
}

bool Picture::hits(Point point) const {
    if (!m_image || !paintedExtent().contains(point)) return false;
    if (!m_hitShape) return true;
    const Pixels& pixels = m_image.texture->pixels();
    if (pixels.data.empty()) return true;
    // From the node's size to the texture's pixels: at x 100 of a node 200 wide, a region 64 wide
    // gives 32, counted from the region's left edge.
    const auto x = std::size_t(m_image.region.x + point.x * m_image.region.width / width());
    const auto y = std::size_t(m_image.region.y + point.y * m_image.region.height / height());
    constexpr u8 SEEN = 32;  // less is a shadow
    return pixels.data[(y * std::size_t(pixels.width) + x) * 4 + 3] >= SEEN;
}

Size Picture::measure(std::optional<double>) {
    return m_image.size();
}

NineSlice Picture::nineSlice() const {
    // This wins even when it is empty, which switches off the stretching that the file asks for.
    // The file's slices are measured on the whole texture, so they don't suit a region cut from
    // it.
    if (m_middle) return {*m_middle};
    return m_image.isWhole() ? m_image.texture->slices() : NineSlice{};
}

void Picture::paint(Canvas& canvas) {
    if (!m_image) return;
    canvas.setSmooth(m_smooth);
    const Rect target = paintedExtent();
    if (const NineSlice slices = nineSlice(); !slices.isEmpty())
        canvas.drawNineSlice(m_image, slices, target, m_tint);
    else
        canvas.draw(m_image, target, m_tint);
}

void Box::setColour(Colour colour) {
    if (colour == m_colour) return;
    m_colour = colour;
    repaint();
}

void Box::paint(Canvas& canvas) {
    if (m_colour.alpha > 0) canvas.fill(paintedExtent(), m_colour);
}

}  // namespace kv
