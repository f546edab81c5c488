#pragma once

#include <functional>
#include <vector>

#include "platform/display/Geometry.h"
#include "platform/display/Text.h"
#include "platform/display/Texture.h"

typedef struct _cairo cairo_t;
typedef struct _PangoLayout PangoLayout;
typedef struct _PangoLayoutLine PangoLayoutLine;
typedef struct _PangoGlyphItem PangoGlyphItem;

namespace kv {

/// What happens to a text that is too large for its box. Without any of these it sticks out.
struct TextFit {
    bool wrapping = false;   // lines break at the box's width
    bool ellipsis = false;   // what is too long ends with "…"
    bool shrinking = false;  // all is drawn smaller while it can be read, then broken, then cut
    bool even = false;       // the last of a few lines doesn't hold a word alone
    friend bool operator==(const TextFit&, const TextFit&) = default;
};

/// A text broken into lines, in the units of the node that shows it.
///
/// Each line is 1.2 times as high as the font's size, and letters sit in its middle, whichever fonts they
/// come from: a name that begins with a Chinese character stands no higher than its neighbour.
class TextLayout {
public:
    TextLayout(const ColouredText& text, const TextStyle& style, TextFit fit);
    ~TextLayout();
    TextLayout(const TextLayout&) = delete;
    TextLayout& operator=(const TextLayout&) = delete;

    /// What the text takes up, broken at `width` where it wraps.
    Size measure(std::optional<double> width);
    /// Places the lines in a box. What follows speaks of this box.
    void arrange(Size box);

    /// All that is painted, outline included; it may stick out of the box.
    Rect inked() const;
    /// Paints the part `area` of the box with `scale` pixels for each unit.
    Pixels paint(const Rect& area, double scale) const;

    // For those who edit. Positions are bytes of the text, between two characters.
    std::size_t positionAt(Point point) const;
    /// A place of no width, as high as the line.
    Rect caretAt(std::size_t position) const;
    /// Where the caret goes from there, by one character or word. `way` is 1 or -1.
    std::size_t stepFrom(std::size_t position, int way, bool byWord) const;
    /// What a selection covers, a rectangle for each line.
    std::vector<Rect> covered(std::size_t begin, std::size_t end) const;

private:
    struct Line {
        PangoLayoutLine* line;
        Rect place;
    };
    struct Measured {
        std::optional<double> forWidth;
        Size size;
    };
    /// Where a line may end: what is seen of it does there, and the next one begins. In Pango's units.
    struct Gap {
        int end, next;
        std::size_t position;
    };
    /// How many lines a width makes, where the first one ends, and how long the last one is. None when a word
    /// is longer.
    struct Broken {
        int lines = 0;
        std::size_t first = 0;
        int last = 0;
    };
    /// Letters of one font and colour.
    struct Run {
        const Line& line;
        const PangoGlyphItem* glyphs;
        double x;
    };

    double lineHeight() const;
    double baselineOf(const Line& line) const;
    void eachRun(const Rect& area, const std::function<void(const Run&)>& visit) const;
    void breakAt(std::optional<double> width, std::optional<double> height);
    Size brokenSize() const;
    void shrinkInto(Size box);
    void evenOut(double width);
    void findGaps();
    Broken brokenAt(int width) const;
    void markCut();
    Rect measureLetters() const;
    void setSource(cairo_t* cairo, const Run& run) const;
    void paintOn(cairo_t* cairo, const Rect& area, double scale) const;
    const Line& lineAt(std::size_t position) const;
    double xOf(const Line& line, std::size_t position) const;

    PangoLayout* m_pango;
    const ColouredText& m_text;
    const TextStyle& m_style;
    TextFit m_fit;
    std::vector<Measured> m_measured;  // containers ask again and again
    std::vector<Gap> m_gaps;           // once somebody needs them
    std::optional<Size> m_box;
    std::vector<Line> m_lines;
    Rect m_letters;        // their ink
    double m_shrunk = 1;   // how much smaller than asked for the text is drawn
    bool m_isCut = false;  // Pango has only the beginning of the text, and "…"
};

}  // namespace kv
