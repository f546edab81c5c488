#pragma once

#include <memory>
#include <string>

#include "platform/display/Node.h"
#include "platform/display/Text.h"
#include "platform/display/TextLayout.h"
#include "platform/display/Texture.h"

namespace kv {

/// A text. Without a size of its own it is as large as its text; touches go through it.
///
/// Line feeds begin a new line, and all blanks are kept. The text is painted for the pixels that it covers,
/// and again only when it, its look or its place in the window's pixels changes.
class Label : public Node {
public:
    explicit Label(std::string text = "");

    /// Plain text, whatever it holds: names and texts of players belong here.
    void setText(std::string text);
    /// Text in several colours, see `readMarkup`.
    void setMarkup(std::string_view markup);
    /// What is shown, without any markup.
    const std::string& text() const { return m_text.text; }

    const TextStyle& style() const { return m_style; }
    void setStyle(TextStyle style);
    /// One of the game's font names.
    void setFont(std::string font);
    void setFontSize(double size);
    void setBold(bool bold);
    void setColour(Colour colour);
    /// Letters fade from the first colour at their top to the second.
    void setFadingColour(Colour top, Colour bottom);
    /// A line around each letter that sticks out by `width`; 0 takes it away.
    void setOutline(Colour colour, double width);
    void setAlign(TextAlign align);
    void setVerticalAlign(VerticalAlign align);
    void setLineGap(double gap);
    void setLetterGap(double gap);

    /// Breaks lines at the width that the label is given.
    void setWrapping(bool wrapping);
    /// Cuts what is too long for the label's size, and ends it with "…".
    void setEllipsis(bool ellipsis);
    /// Draws a text that is too large for the label smaller, then breaks it, then ends it with "…".
    void setShrinking(bool shrinking);
    /// Two or three lines share the text when else a word would stand alone in the last one.
    void setLinesEven(bool even);

    /// The lines as they stand: for those who edit.
    const TextLayout& lines() const;

protected:
    void paint(Canvas& canvas) override;
    Size measure(std::optional<double> width) override;
    void arrange() override;
    Rect paintedExtent() const override { return box(); }
    bool hits(Point point) const override { return paintedExtent().contains(point); }
    bool filtersItself() const override { return true; }

private:
    template <class T>
    void changeShape(T& value, T next);
    template <class T>
    void changeLook(T& value, T next);
    TextLayout& layout() const;
    Rect seenPart() const;
    Rect neededPart(double scale);
    bool isPainted(const Rect& part, double scale);
    void paintPart(Rect part, double scale);

    ColouredText m_text;
    TextStyle m_style;
    TextFit m_fit;
    mutable std::unique_ptr<TextLayout> m_layout;  // made when it is needed

    /// The text as it was painted last, or the part of it that could be seen.
    struct Painted {
        std::shared_ptr<Texture> texture;
        Rect place;  // of the texture, which is larger than the part by glows and shadows
        Rect part;
        double scale = 0;
        Filters filters;
    };
    std::optional<Painted> m_painted;
    double m_lastScale = 0;
};

}  // namespace kv
