#include "platform/display/Label.h"

#include <pango/pangocairo.h>

#include "platform/display/Canvas.h"

namespace kv {

struct Label::Layout {
    PangoLayout* pango = nullptr;

    explicit Layout(const Label& label) {
        static PangoContext* const context =
            pango_font_map_create_context(pango_cairo_font_map_get_default());
        pango = pango_layout_new(context);
        const TextStyle& style = label.m_style;
        PangoFontDescription* font = pango_font_description_new();
        pango_font_description_set_family(font, style.font.c_str());
        pango_font_description_set_absolute_size(font, style.size * PANGO_SCALE);
        pango_font_description_set_weight(font, style.bold ? PANGO_WEIGHT_BOLD : PANGO_WEIGHT_NORMAL);
        pango_layout_set_font_description(pango, font);
        pango_font_description_free(font);
        pango_layout_set_text(pango, label.m_text.c_str(), int(label.m_text.size()));
        pango_layout_set_spacing(pango, int(style.lineGap * PANGO_SCALE));
        pango_layout_set_alignment(pango, style.align == TextAlign::LEFT     ? PANGO_ALIGN_LEFT
                                          : style.align == TextAlign::CENTRE ? PANGO_ALIGN_CENTER
                                                                             : PANGO_ALIGN_RIGHT);
        pango_layout_set_wrap(pango, PANGO_WRAP_WORD_CHAR);
    }
    ~Layout() { g_object_unref(pango); }
    Layout(const Layout&) = delete;

    Size size() const {
        int width = 0, height = 0;
        pango_layout_get_size(pango, &width, &height);
        return {std::ceil(double(width) / PANGO_SCALE), std::ceil(double(height) / PANGO_SCALE)};
    }
};

Label::Label(std::string text) : m_text(std::move(text)) {
    setTouch(Touch::NONE);
}

Label::~Label() = default;

template <class T>
void Label::change(T& value, T next) {
    if (value == next) return;
    value = std::move(next);
    textChanged();
}

void Label::textChanged() {
    m_layout.reset();
    m_textureScale = 0;
    invalidateLayout();
}

void Label::setText(std::string text) {
    change(m_text, std::move(text));
}
void Label::setStyle(TextStyle style) {
    change(m_style, std::move(style));
}
void Label::setFont(std::string family) {
    change(m_style.font, std::move(family));
}
void Label::setFontSize(double size) {
    change(m_style.size, size);
}
void Label::setBold(bool bold) {
    change(m_style.bold, bold);
}
void Label::setColour(Colour colour) {
    change(m_style.colour, colour);
}
void Label::setAlign(TextAlign align) {
    change(m_style.align, align);
}
void Label::setVerticalAlign(VerticalAlign align) {
    change(m_style.verticalAlign, align);
}
void Label::setLineGap(double gap) {
    change(m_style.lineGap, gap);
}
void Label::setLetterGap(double gap) {
    change(m_style.letterGap, gap);
}
void Label::setOutline(Colour colour, double width) {
    change(m_style.outline, colour);
    change(m_style.outlineWidth, width);
}
void Label::setWrapping(bool wrapping) {
    change(m_wrapping, wrapping);
}
void Label::setEllipsis(bool ellipsis) {
    change(m_ellipsis, ellipsis);
}
void Label::setShrinking(bool shrinking) {
    change(m_shrinking, shrinking);
}

Size Label::measure(std::optional<double> width) {
    if (!m_layout) m_layout = std::make_unique<Layout>(*this);
    pango_layout_set_width(m_layout->pango, m_wrapping && width ? int(*width * PANGO_SCALE) : -1);
    return m_layout->size();
}

void Label::paint(Canvas& canvas) {
    if (m_text.empty()) return;
    const double scale = canvas.matrix().scale();
    if (scale <= 0) return;
    if (!m_layout) m_layout = std::make_unique<Layout>(*this);
    if (m_textureScale != scale) {
        m_textureScale = scale;
        if (m_wrapping) pango_layout_set_width(m_layout->pango, int(width() * PANGO_SCALE));
        const Size size = m_layout->size();
        Pixels pixels{int(std::ceil(size.width * scale)), int(std::ceil(size.height * scale)), {}};
        std::vector<u32> premultiplied(std::size_t(pixels.width) * std::size_t(pixels.height));
        cairo_surface_t* surface = cairo_image_surface_create_for_data(
            reinterpret_cast<u8*>(premultiplied.data()), CAIRO_FORMAT_ARGB32, pixels.width, pixels.height,
            pixels.width * 4);
        cairo_t* cairo = cairo_create(surface);
        cairo_scale(cairo, scale, scale);
        pango_cairo_show_layout(cairo, m_layout->pango);
        cairo_destroy(cairo);
        cairo_surface_destroy(surface);
        const Colour colour = m_style.colour;
        for (const u32 pixel : premultiplied)
            pixels.data.insert(pixels.data.end(), {colour.red, colour.green, colour.blue, u8(pixel >> 24)});
        m_texture = std::make_shared<Texture>(std::move(pixels));
    }
    const double w = m_texture->width() / scale, h = m_texture->height() / scale;
    const double spareX = width() - w, spareY = height() - h;
    const double x = m_style.align == TextAlign::LEFT     ? 0
                     : m_style.align == TextAlign::CENTRE ? spareX / 2
                                                          : spareX;
    const double y = m_style.verticalAlign == VerticalAlign::TOP      ? 0
                     : m_style.verticalAlign == VerticalAlign::MIDDLE ? spareY / 2
                                                                      : spareY;
    canvas.draw(m_texture, {x, y, w, h});
}

}  // namespace kv
