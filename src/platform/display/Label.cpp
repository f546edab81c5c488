/*
 * Turns a text into a texture for the pixels it covers and draws that texture until something
 * about it changes. Setters that alter the shape drop the text layout and ask the tree for a new
 * one; those that alter only the look drop just the picture. The tree's layout calls measure and
 * arrange, and both make the TextLayout if it is missing. After that, paint works out the part
 * that is needed, keeps or renews the picture and draws it. Pictures also go into PaintedTexts,
 * where a label with an equal key finds them.
 */
#include "platform/display/Label.h"

#include <algorithm>
#include <utility>

#include "platform/base/Utf8.h"
#include "platform/display/Canvas.h"
#include "platform/display/FilterPixels.h"
#include "platform/display/PaintedTexts.h"

namespace kv {

namespace {

/// A text that covers more pixels than this in one direction is painted as far as it is seen.
constexpr double LARGE = 2048;
/// While a label grows or shrinks its picture is stretched, up to these factors.
constexpr double MOST_STRETCHED = 1.4, MOST_SQUEEZED = 0.5;

// The constructor, setText and setMarkup all pass their text through here, so no zero character
// gets into the layout. Markup is cleaned before it is parsed.
std::string cleaned(std::string text) {
    if (!isValidUtf8(text)) text = validUtf8(text);
    std::erase(text, '\0');
    return text;
}

}  // namespace

Label::Label(std::string text) : m_text{cleaned(std::move(text)), {}} {
    // hitTest gives up at once on a node with Touch::NONE, so a touch goes on to what lies
    // beneath.
    setTouch(Touch::NONE);
}

// The old layout was built from the old value and can't be kept. The picture is left alone here,
// because arrange drops it in the layout that follows.
template <class T>
void Label::changeShape(T& value, T next) {
    if (value == next) return;
    m_layout.reset();
    value = std::move(next);
    invalidateLayout();
}

template <class T>
void Label::changeLook(T& value, T next) {
    if (value == next) return;
    value = std::move(next);
    m_painted.reset();
    repaint();
}

void Label::setText(std::string text) {
    changeShape(m_text, {cleaned(std::move(text)), {}});
}

void Label::setMarkup(std::string_view markup) {
    changeShape(m_text, readMarkup(cleaned(std::string(markup))));
}

void Label::setStyle(TextStyle style) {
    changeShape(m_style, std::move(style));
}
void Label::setFont(std::string font) {
    changeShape(m_style.font, std::move(font));
}
void Label::setFontSize(double size) {
    changeShape(m_style.size, size);
}
void Label::setBold(bool bold) {
    changeShape(m_style.bold, bold);
}
void Label::setAlign(TextAlign align) {
    changeShape(m_style.align, align);
}
void Label::setVerticalAlign(VerticalAlign align) {
    changeShape(m_style.verticalAlign, align);
}
void Label::setLineGap(double gap) {
    changeShape(m_style.lineGap, gap);
}
void Label::setLetterGap(double gap) {
    changeShape(m_style.letterGap, gap);
}
void Label::setWrapping(bool wrapping) {
    changeShape(m_fit.wrapping, wrapping);
}
void Label::setEllipsis(bool ellipsis) {
    changeShape(m_fit.ellipsis, ellipsis);
}
void Label::setShrinking(bool shrinking) {
    changeShape(m_fit.shrinking, shrinking);
}
void Label::setLinesEven(bool even) {
    changeShape(m_fit.even, even);
}

void Label::setColour(Colour colour) {
    changeLook(m_style.colour, colour);
    // Ends a fade that setFadingColour may have left.
    changeLook(m_style.lowerColour, {});
}
void Label::setFadingColour(Colour top, Colour bottom) {
    changeLook(m_style.colour, top);
    changeLook(m_style.lowerColour, std::optional(bottom));
}
void Label::setOutline(Colour colour, double width) {
    changeLook(m_style.outline, colour);
    changeLook(m_style.outlineWidth, width);
}

TextLayout& Label::layout() const {
    if (!m_layout) m_layout = std::make_unique<TextLayout>(m_text, m_style, m_fit);
    return *m_layout;
}

const TextLayout& Label::lines() const {
    const Size size{width(), height()};     // lays out what has changed
    if (!m_layout) layout().arrange(size);  // but not what isn't present
    return *m_layout;
}

Size Label::measure(std::optional<double> width) {
    return layout().measure(width);
}

void Label::arrange() {
    layout().arrange({width(), height()});
    // The lines may stand elsewhere in the new size, even if the text is the same.
    m_painted.reset();
}

/// What the clips of the parents, and the window, leave to be seen.
Rect Label::seenPart() const {
    // Reaches from -1e6 to 1e6 both ways, which stands for no limit until a clip or the root's
    // size cuts it.
    Rect seen{-1e6, -1e6, 2e6, 2e6};
    Matrix toHere;
    for (const Node* node = this; node; node = node->parent()) {
        if (node->clip()) seen = seen.cutTo(toHere.bounds(*node->clip()));
        if (!node->parent()) seen = seen.cutTo(toHere.bounds({0, 0, node->width(), node->height()}));
        // Before this step toHere leads from the node's coordinates to the label's, after it from
        // those of the parent. Clips are therefore read before the step.
        toHere = toHere * node->matrix().inverse();
    }
    return seen;
}

// At scale 2 a text 300 units wide covers 600 pixels and is needed whole; one 3000 units high
// covers 6000 and is cut to what is seen. The result is empty if nothing of it can be seen.
Rect Label::neededPart(double scale) {
    const Rect all = layout().inked();
    if (std::max(all.width, all.height) * scale <= LARGE) return all;
    return all.cutTo(seenPart());
}

bool Label::isPainted(const Rect& part, double scale) {
    // At rest means that two checks in a row had the same scale. A picture made at scale 1 is
    // stretched when 1.3 comes up, and painted anew if the next check finds 1.3 again. A jump to
    // 1.5 exceeds the limit and is painted at once.
    const bool isResting = scale == std::exchange(m_lastScale, scale);
    if (!m_painted || m_painted->filters != filters() || m_painted->part.unitedWith(part) != m_painted->part)
        return false;
    const double stretched = scale / m_painted->scale;
    if (std::abs(stretched - 1) < 1e-6) return true;  // turning rounds a little
    if (isResting || stretched > MOST_STRETCHED || stretched < MOST_SQUEEZED) return false;
    repaint();  // look again: it may be at rest then
    return true;
}

void Label::paintPart(Rect part, double scale) {
    // Some more than is needed of a large text, or each frame of a scroll would paint it anew.
    const Rect all = layout().inked();
    // A seen part of 400 by 300 grows to 800 by 600, then is cut to what the text inks.
    const double moreX = part.width / 2, moreY = part.height / 2;
    part = all.cutTo({part.x - moreX, part.y - moreY, part.width + 2 * moreX, part.height + 2 * moreY});

    // Rounds outwards to whole pixels with one more as a rim, so the texture's pixels fall on the
    // grid: with x 10.3 and scale 2, 20.6 becomes 20, then 19, and the place begins at 9.5.
    const double left = std::floor(part.x * scale) - 1, top = std::floor(part.y * scale) - 1;
    const double right = std::ceil(part.right() * scale) + 1, bottom = std::ceil(part.bottom() * scale) + 1;
    Rect place{left / scale, top / scale, (right - left) / scale, (bottom - top) / scale};
    // Must hold all that the picture depends on, or a label would get the picture of another. Its
    // place is the one before filters widen it.
    PaintedTexts::Key key{m_text, m_style, m_fit, {width(), height()}, place, scale, filters()};
    auto& known = PaintedTexts::getInstance();
    if (const auto* painted = known.find(key)) {
        m_painted = {painted->texture, painted->place, part, scale, filters()};
        return;
    }
    Pixels pixels = layout().paint(place, scale);
    if (!filters().empty()) {
        Filtered filtered = applyFilters(pixels, filters(), scale);
        // The margins come in pixels and the place is in units, hence the division.
        const double marginX = filtered.marginX / scale, marginY = filtered.marginY / scale;
        place = {place.x - marginX, place.y - marginY, place.width + 2 * marginX, place.height + 2 * marginY};
        pixels = std::move(filtered.pixels);
    }
    m_painted = {std::make_shared<Texture>(std::move(pixels)), place, part, scale, filters()};
    known.add(std::move(key), {m_painted->texture, place});
}

void Label::paint(Canvas& canvas) {
    const double scale = canvas.matrix().scale();
    const Rect part = neededPart(scale);
    if (part.isEmpty() || scale <= 0) return;
    // isPainted has to run for each drawing, as it also records the scale. If the work isn't done
    // there may be no fitting picture, so nothing is drawn.
    if (!isPainted(part, scale) && !canvas.work([&] { paintPart(part, scale); })) return;
    canvas.draw(m_painted->texture, m_painted->place);
}

}  // namespace kv
