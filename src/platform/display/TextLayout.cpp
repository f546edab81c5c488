#include "platform/display/TextLayout.h"

#include <algorithm>
#include <cctype>
#include <pango/pangocairo.h>

#include "platform/base/Utf8.h"
#include "platform/display/Font.h"

namespace kv {

namespace {

constexpr double SMALL_LETTERS = 20;  // pixels
constexpr double LINE_HEIGHT = 1.2;
/// Instead of a height: each paragraph is cut by itself.
constexpr double EACH_PARAGRAPH_A_LINE = -1;
/// How far the middle of capitals, digits and Chinese characters lies above the baseline.
constexpr double LETTER_MIDDLE = 0.37;
/// Texts don't shrink further, in the units of their node: nobody could read them.
constexpr double SMALLEST_READABLE = 24;
/// But half a number would be a wrong one.
constexpr double SMALLEST_NUMBER = 0.3;  // of its size
/// How much wider bold letters may be than measured, for a size of 1.
constexpr double THICKENED = 1.0 / 22;

/// Breaking a word takes the square of its length: a "word" longer than this is broken wherever a line ends.
constexpr std::size_t LONGEST_WORD = 200;  // bytes

bool hasEndlessWord(std::string_view text) {
    std::size_t length = 0;
    for (const char c : text) {
        const bool isChinese = u8(c) >= 0xe2 && u8(c) <= 0xed;  // the first byte of what may break anywhere
        length = isChinese || u8(c) <= ' ' ? 0 : length + 1;
        if (length > LONGEST_WORD) return true;
    }
    return false;
}

/// Where a speaker would pause.
bool endsWithPause(std::string_view line) {
    while (line.ends_with(' '))
        line.remove_suffix(1);
    constexpr std::string_view PAUSES[] = {",", ".", ":", ";", "!", "?", "，", "。", "：", "；", "！", "？"};
    return std::ranges::any_of(PAUSES, [&](std::string_view pause) { return line.ends_with(pause); });
}

bool hasLetters(std::string_view text) {
    return std::ranges::any_of(text, [](char c) { return u8(c) >= 0x80 || std::isalpha(u8(c)); });
}

int toPango(double units) {
    return int(std::lround(std::clamp(units, 0.0, 1e6) * PANGO_SCALE));
}
double fromPango(int units) {
    return double(units) / PANGO_SCALE;
}

void setColour(cairo_t* cairo, Colour colour) {
    cairo_set_source_rgba(cairo, colour.red / 255.0, colour.green / 255.0, colour.blue / 255.0,
                          colour.alpha / 255.0);
}

/// Cairo's pixels hold colours multiplied by their alpha. Where nothing was painted they become `around`, so
/// that no dark fringe appears when the picture is drawn stretched.
Pixels separateAlpha(const std::vector<u32>& painted, int width, int height, Colour around) {
    Pixels pixels{width, height, std::vector<u8>(painted.size() * 4)};
    u8* to = pixels.data.data();
    for (const u32 pixel : painted) {
        const u32 alpha = pixel >> 24, red = pixel >> 16 & 255, green = pixel >> 8 & 255, blue = pixel & 255;
        to[0] = alpha ? u8((red * 255 + alpha / 2) / alpha) : around.red;
        to[1] = alpha ? u8((green * 255 + alpha / 2) / alpha) : around.green;
        to[2] = alpha ? u8((blue * 255 + alpha / 2) / alpha) : around.blue;
        to[3] = u8(alpha);
        to += 4;
    }
    return pixels;
}

}  // namespace

TextLayout::TextLayout(const ColouredText& text, const TextStyle& style, TextFit fit)
    : m_pango(pango_layout_new(fontContext())), m_text(text), m_style(style), m_fit(fit) {
    PangoFontDescription* font = pango_font_description_new();
    pango_font_description_set_family_static(font, fontFamilies(style.font));
    pango_font_description_set_absolute_size(font, toPango(style.size));
    pango_font_description_set_weight(font, style.bold ? PANGO_WEIGHT_BOLD : PANGO_WEIGHT_NORMAL);
    pango_layout_set_font_description(m_pango, font);
    pango_font_description_free(font);

    // The colours cut the text into runs; they are painted by `paint`.
    PangoAttrList* attributes = pango_attr_list_new();
    pango_attr_list_insert(attributes, pango_attr_line_height_new_absolute(toPango(lineHeight())));
    if (style.letterGap != 0)
        pango_attr_list_insert(attributes, pango_attr_letter_spacing_new(int(style.letterGap * PANGO_SCALE)));
    for (const auto& part : text.parts) {
        PangoAttribute* colour = pango_attr_foreground_new(
            u16(part.colour.red * 257), u16(part.colour.green * 257), u16(part.colour.blue * 257));
        colour->start_index = guint(part.begin);
        colour->end_index = guint(part.end);
        pango_attr_list_insert(attributes, colour);
    }
    pango_layout_set_attributes(m_pango, attributes);
    pango_attr_list_unref(attributes);

    pango_layout_set_wrap(m_pango, hasEndlessWord(text.text) ? PANGO_WRAP_CHAR : PANGO_WRAP_WORD_CHAR);
    pango_layout_set_text(m_pango, text.text.data(), int(text.text.size()));
}

TextLayout::~TextLayout() {
    g_object_unref(m_pango);
}

double TextLayout::lineHeight() const {
    return m_style.size * LINE_HEIGHT;
}

/// With a height, what doesn't fit into it ends with "…".
void TextLayout::breakAt(std::optional<double> width, std::optional<double> height) {
    if (std::exchange(m_isCut, false))
        pango_layout_set_text(m_pango, m_text.text.data(), int(m_text.text.size()));
    pango_layout_set_width(m_pango, width ? toPango(*width) : -1);
    pango_layout_set_ellipsize(m_pango, height ? PANGO_ELLIPSIZE_END : PANGO_ELLIPSIZE_NONE);
    const double limit = height.value_or(EACH_PARAGRAPH_A_LINE);
    pango_layout_set_height(m_pango, limit == EACH_PARAGRAPH_A_LINE ? -1 : toPango(limit));
}

Size TextLayout::brokenSize() const {
    Size size;
    for (const GSList* each = pango_layout_get_lines_readonly(m_pango); each; each = each->next) {
        PangoRectangle line;
        pango_layout_line_get_extents(static_cast<PangoLayoutLine*>(each->data), nullptr, &line);
        size.width = std::max(size.width, fromPango(line.width));
        size.height += lineHeight() + (size.height > 0 ? m_style.lineGap : 0);
    }
    return size;
}

Size TextLayout::measure(std::optional<double> width) {
    if (!m_fit.wrapping) width.reset();
    for (const Measured& known : m_measured)
        if (known.forWidth == width) return known.size;
    breakAt(width, std::nullopt);
    if (width) evenOut(*width);
    const Size exact = brokenSize(), size{std::ceil(exact.width), std::ceil(exact.height)};
    if (m_measured.size() == 4) m_measured.clear();
    m_measured.push_back({width, size});
    if (m_box) arrange(*m_box);  // the lines that stood there are gone
    return size;
}

void TextLayout::shrinkInto(Size box) {
    Size size = brokenSize();
    if (size.width <= 0) return;
    const auto fitting = [&] {
        return std::min({(box.width + 1) / size.width, (box.height + 1) / size.height, 1.0});
    };
    const bool isNumber = !hasLetters(m_text.text);
    const double smallest = isNumber ? SMALLEST_NUMBER : std::min(SMALLEST_READABLE / m_style.size, 1.0);
    if (!m_fit.wrapping) {
        m_shrunk = std::max(fitting(), smallest);
        if (isNumber || fitting() >= smallest) return;
        m_shrunk = 1;  // as several lines, then
        breakAt(box.width, std::nullopt);
        size = brokenSize();
    }
    // Smaller letters break differently. Those of half the size take a quarter of the room: what can't fit is
    // not even tried.
    constexpr double STEP = 0.05;
    const double room = box.width * box.height / (size.width * std::max(size.height, 1.0));
    const double mostThatFits = std::sqrt(room) * 1.2;
    while (m_shrunk > smallest && m_shrunk > fitting()) {
        m_shrunk = std::max(m_shrunk - STEP, smallest);
        if (m_shrunk > mostThatFits && m_shrunk > smallest) continue;
        breakAt(box.width / m_shrunk, std::nullopt);
        size = brokenSize();
    }
    if (m_shrunk > fitting() && !isNumber) breakAt(box.width / m_shrunk, box.height / m_shrunk);
}

/// Each try of Pango's shapes all letters anew: where lines could end is found once.
void TextLayout::findGaps() {
    breakAt(std::nullopt, std::nullopt);
    const bool isAnywhere = pango_layout_get_wrap(m_pango) == PANGO_WRAP_CHAR;
    const PangoLogAttr* letter = pango_layout_get_log_attrs_readonly(m_pango, nullptr);
    PangoLayoutIter* each = pango_layout_get_iter(m_pango);
    int seen = 0;
    do {
        PangoRectangle place;
        pango_layout_iter_get_char_extents(each, &place);
        if (isAnywhere ? letter->is_char_break : letter->is_line_break)
            m_gaps.push_back({seen, place.x, std::size_t(pango_layout_iter_get_index(each))});
        if (!letter->is_white) seen = place.x + place.width;
        ++letter;
    } while (pango_layout_iter_next_char(each));
    pango_layout_iter_free(each);
    m_gaps.push_back({seen, seen, m_text.text.size()});
}

TextLayout::Broken TextLayout::brokenAt(int width) const {
    Broken broken;
    const Gap* last = nullptr;
    int start = 0;
    for (const Gap& gap : m_gaps) {
        if (last && gap.end - start > width) {
            if (++broken.lines == 1) broken.first = last->position;
            start = last->next;
        }
        if (gap.end - start > width) return {};
        last = &gap;
    }
    ++broken.lines;
    broken.last = last->end - start;
    return broken;
}

/// A few lines, broken at that width, share their text where little of it is left for the last one.
void TextLayout::evenOut(double width) {
    constexpr int MOST_LINES = 3;
    constexpr double LITTLE = 0.5, SHORTEST = 0.4, EXACT = 0.02;  // of the width
    const int count = pango_layout_get_line_count(m_pango);
    if (!m_fit.even || count < 2 || count > MOST_LINES || pango_layout_is_ellipsized(m_pango)) return;
    if (m_text.text.find('\n') != std::string::npos) return;
    PangoRectangle last;
    pango_layout_line_get_extents(pango_layout_get_line_readonly(m_pango, count - 1), nullptr, &last);
    if (fromPango(last.width) > width * LITTLE) return;
    if (m_gaps.empty()) findGaps();
    double tooNarrow = width / count / 2, enough = width;
    while (enough - tooNarrow > width * EXACT) {
        const double tried = (tooNarrow + enough) / 2;
        (brokenAt(toPango(tried)).lines == count ? enough : tooNarrow) = tried;
    }
    // A little wider, the first line may end where a speaker would pause.
    double best = enough;
    for (double wider = enough; wider < width; wider += m_style.size / 2) {
        const Broken broken = brokenAt(toPango(wider));
        if (fromPango(broken.last) < wider * SHORTEST) break;
        if (!endsWithPause(std::string_view(m_text.text).substr(0, broken.first))) continue;
        best = wider;
        break;
    }
    breakAt(best, std::nullopt);
    // Letters that stand apart may be wider than side by side.
    if (pango_layout_get_line_count(m_pango) != count) breakAt(width, std::nullopt);
}

/// Pango leaves out paragraphs without a word where the last one that fits ends with its line.
void TextLayout::markCut() {
    if (pango_layout_is_ellipsized(m_pango)) return;
    const auto* last = pango_layout_get_line_readonly(m_pango, pango_layout_get_line_count(m_pango) - 1);
    const auto end = std::size_t(last->start_index) + std::size_t(last->length);
    if (m_text.text.find_first_not_of(" \r\n", end) == std::string::npos) return;
    const std::string shown = m_text.text.substr(0, end) + "…";
    pango_layout_set_text(m_pango, shown.data(), int(shown.size()));
    m_isCut = true;
}

void TextLayout::arrange(Size box) {
    m_box = box;
    const std::optional<double> noLimit;
    const double cutAt = m_fit.wrapping ? box.height : EACH_PARAGRAPH_A_LINE;
    breakAt(m_fit.wrapping || m_fit.ellipsis ? box.width : noLimit, m_fit.ellipsis ? cutAt : noLimit);
    m_shrunk = 1;
    if (m_fit.shrinking) shrinkInto(box);
    evenOut(box.width / m_shrunk);
    markCut();
    const Size size = brokenSize();

    m_lines.clear();
    double y = alignedIn(box.height, size.height * m_shrunk, m_style.verticalAlign);
    for (GSList* each = pango_layout_get_lines_readonly(m_pango); each; each = each->next) {
        auto* line = static_cast<PangoLayoutLine*>(each->data);
        PangoRectangle extents;
        pango_layout_line_get_extents(line, nullptr, &extents);
        const double width = fromPango(extents.width) * m_shrunk, height = lineHeight() * m_shrunk;
        m_lines.push_back({line, {alignedIn(box.width, width, m_style.align), y, width, height}});
        y += height + m_style.lineGap * m_shrunk;
    }
    m_letters = measureLetters();
}

double TextLayout::baselineOf(const Line& line) const {
    return line.place.y + line.place.height / 2 + m_style.size * LETTER_MIDDLE * m_shrunk;
}

Rect TextLayout::inked() const {
    const double thickened = m_style.bold ? m_style.size * THICKENED / 2 : 0;
    const double around = (m_style.outlineWidth + thickened) * m_shrunk;
    if (m_letters.isEmpty()) return {};
    return {m_letters.x - around, m_letters.y - around, m_letters.width + 2 * around,
            m_letters.height + 2 * around};
}

Rect TextLayout::measureLetters() const {
    Rect all;
    for (const Line& line : m_lines) {
        PangoRectangle ink;
        pango_layout_line_get_extents(line.line, &ink, nullptr);
        const Rect place{line.place.x + fromPango(ink.x) * m_shrunk,
                         baselineOf(line) + fromPango(ink.y) * m_shrunk, fromPango(ink.width) * m_shrunk,
                         fromPango(ink.height) * m_shrunk};
        all = all.unitedWith(place);
    }
    return all;
}

void TextLayout::eachRun(const Rect& area, const std::function<void(const Run&)>& visit) const {
    for (const Line& line : m_lines) {
        const double overhang = line.place.height;  // outlines, and letters with much above them
        if (line.place.bottom() + overhang < area.y || line.place.y - overhang > area.bottom()) continue;
        double x = line.place.x;
        for (const GSList* each = line.line->runs; each; each = each->next) {
            const auto* run = static_cast<const PangoLayoutRun*>(each->data);
            visit({line, run, x});
            x += fromPango(pango_glyph_string_get_width(run->glyphs)) * m_shrunk;
        }
    }
}

/// The colour of a run's letters, for coordinates that begin at its baseline.
void TextLayout::setSource(cairo_t* cairo, const Run& run) const {
    const auto position = std::size_t(run.glyphs->item->offset);
    for (const auto& part : m_text.parts)
        if (position >= part.begin && position < part.end) return setColour(cairo, part.colour);
    if (!m_style.lowerColour) return setColour(cairo, m_style.colour);

    const double middle = -m_style.size * LETTER_MIDDLE, half = m_style.size / 2;
    cairo_pattern_t* fading = cairo_pattern_create_linear(0, middle - half, 0, middle + half);
    const auto addStop = [&](double at, Colour colour) {
        cairo_pattern_add_color_stop_rgba(fading, at, colour.red / 255.0, colour.green / 255.0,
                                          colour.blue / 255.0, colour.alpha / 255.0);
    };
    addStop(0, m_style.colour);
    addStop(1, *m_style.lowerColour);
    cairo_set_source(cairo, fading);
    cairo_pattern_destroy(fading);
}

void TextLayout::paintOn(cairo_t* cairo, const Rect& area, double scale) const {
    const double letterScale = scale * m_shrunk;
    const auto goTo = [&](const Run& run, double aside) {
        // Lines stand on whole pixels, so that a text looks the same in each row of a list.
        const double baseline = std::round((baselineOf(run.line) - area.y) * scale);
        cairo_identity_matrix(cairo);
        cairo_translate(cairo, (run.x - area.x) * scale + aside, baseline);
        cairo_scale(cairo, letterScale, letterScale);
        cairo_move_to(cairo, 0, 0);
    };
    // Cairo keeps pictures of letters, which are fast but stand on whole pixels: outlines would not fit them,
    // and small letters would stand unevenly.
    const bool isSmall = m_style.size * letterScale < SMALL_LETTERS;
    const bool isDrawnAsPath = m_style.outlineWidth > 0 || isSmall;

    // Letters that have no bold are drawn twice, side by side. Thickened in all directions, Chinese ones
    // would fill in.
    const auto eachLetter = [&](const Run& run, const auto& draw) {
        PangoFont* font = run.glyphs->item->analysis.font;
        PangoGlyphString& all = *run.glyphs->glyphs;
        if (!m_style.bold || isBold(font) || hasPictures(font)) {
            goTo(run, 0);
            return draw(cairo, font, &all);
        }
        double x = 0;
        for (int i = 0; i < all.num_glyphs; ++i) {
            PangoGlyphString letter{1, all.glyphs + i, all.log_clusters + i};
            double apart = boldness(font, all.glyphs[i].glyph) * m_style.size * letterScale;
            if (!isDrawnAsPath) apart = std::max(1.0, std::round(apart));
            for (const double aside : {-apart / 2, apart / 2}) {
                goTo(run, x + aside);
                draw(cairo, font, &letter);
            }
            x += fromPango(all.glyphs[i].geometry.width) * letterScale;
        }
    };

    if (!isDrawnAsPath)
        return eachRun(area, [&](const Run& run) {
            goTo(run, 0);
            setSource(cairo, run);
            eachLetter(run, pango_cairo_show_glyph_string);
        });
    const auto isPicture = [](const Run& run) { return hasPictures(run.glyphs->item->analysis.font); };
    const auto addPath = [&](const Run& run) {
        if (!isPicture(run)) eachLetter(run, pango_cairo_glyph_string_path);
    };
    if (m_style.outlineWidth > 0) {
        eachRun(area, addPath);
        cairo_set_line_join(cairo, CAIRO_LINE_JOIN_ROUND);
        cairo_set_line_width(cairo, m_style.outlineWidth * 2);
        setColour(cairo, m_style.outline);
        cairo_stroke(cairo);
    }
    eachRun(area, [&](const Run& run) {
        if (isPicture(run)) return eachLetter(run, pango_cairo_show_glyph_string);
        addPath(run);
        setSource(cairo, run);
        cairo_fill(cairo);
    });
}

Pixels TextLayout::paint(const Rect& area, double scale) const {
    const int width = int(std::lround(area.width * scale)), height = int(std::lround(area.height * scale));
    if (width <= 0 || height <= 0) return {};
    std::vector<u32> painted(std::size_t(width) * std::size_t(height));
    cairo_surface_t* surface = cairo_image_surface_create_for_data(
        reinterpret_cast<u8*>(painted.data()), CAIRO_FORMAT_ARGB32, width, height, width * 4);
    cairo_t* cairo = cairo_create(surface);
    paintOn(cairo, area, scale);
    cairo_destroy(cairo);
    cairo_surface_destroy(surface);
    return separateAlpha(painted, width, height, m_style.outlineWidth > 0 ? m_style.outline : m_style.colour);
}

// ---- for those who edit

const TextLayout::Line& TextLayout::lineAt(std::size_t position) const {
    std::size_t last = 0;
    for (std::size_t i = 1; i < m_lines.size(); ++i)
        if (std::size_t(m_lines[i].line->start_index) <= position) last = i;
    return m_lines[last];
}

double TextLayout::xOf(const Line& line, std::size_t position) const {
    const auto begin = std::size_t(line.line->start_index), end = begin + std::size_t(line.line->length);
    int x = 0;
    pango_layout_line_index_to_x(line.line, int(std::clamp(position, begin, end)), FALSE, &x);
    return line.place.x + fromPango(x) * m_shrunk;
}

std::size_t TextLayout::positionAt(Point point) const {
    const Line* line = &m_lines.front();
    for (const Line& each : m_lines)
        if (each.place.y <= point.y) line = &each;
    int index = 0, charactersAfter = 0;
    pango_layout_line_x_to_index(line->line, int((point.x - line->place.x) / m_shrunk * PANGO_SCALE), &index,
                                 &charactersAfter);
    auto position = std::size_t(index);
    for (; charactersAfter > 0; --charactersAfter)
        position += firstCharacter(std::string_view(m_text.text).substr(position)).bytes;
    // Behind the last character of a broken line is the beginning of the next one.
    return &lineAt(position) == line ? position : stepFrom(position, -1, false);
}

Rect TextLayout::caretAt(std::size_t position) const {
    const Line& line = lineAt(position);
    return {xOf(line, position), line.place.y, 0, line.place.height};
}

std::size_t TextLayout::stepFrom(std::size_t position, int way, bool byWord) const {
    const char* text = m_text.text.c_str();
    int places = 0;
    const PangoLogAttr* place = pango_layout_get_log_attrs_readonly(m_pango, &places);
    const auto isStop = [&](const PangoLogAttr& at) {
        if (!byWord) return at.is_cursor_position;
        return way > 0 ? at.is_word_end : at.is_word_start;
    };
    long at = g_utf8_pointer_to_offset(text, text + position);
    do
        at += way;
    while (at > 0 && at < places - 1 && !isStop(place[at]));
    return std::size_t(g_utf8_offset_to_pointer(text, std::clamp<long>(at, 0, places - 1)) - text);
}

std::vector<Rect> TextLayout::covered(std::size_t begin, std::size_t end) const {
    std::vector<Rect> all;
    for (const Line& line : m_lines) {
        const auto first = std::size_t(line.line->start_index), last = first + std::size_t(line.line->length);
        if (last < begin || first >= end) continue;
        const double from = xOf(line, begin);
        // A line feed in the selection is seen as a small blank.
        const double to = xOf(line, end) + (end > last ? line.place.height / 4 : 0);
        if (to > from) all.push_back({from, line.place.y, to - from, line.place.height});
    }
    return all;
}

}  // namespace kv
