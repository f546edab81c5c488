/*
 * Turns marked-up text into plain text and a list of coloured byte ranges, in one pass from left
 * to right. At each step the reader tries an escape or line break, then an opening colour tag,
 * then a closing one; what is none of these is copied a byte at a time. Open colours form a stack,
 * and each push or pop first closes the range that ran up to it.
 */
#include "platform/display/Text.h"

#include <algorithm>
#include <charconv>
#include <utility>

namespace kv {

namespace {

constexpr std::pair<std::string_view, std::string_view> SIGNS[] = {
    {"&lt;", "<"},  {"&gt;", ">"},   {"&amp;", "&"},  {"&quot;", "\""},
    {"<br>", "\n"}, {"<br/>", "\n"}, {"<br />", "\n"}};
constexpr std::string_view FONT_BEGINS = "<font color=", FONT_ENDS = "</font>";

/// Tag names are known in either case.
bool beginsWith(std::string_view text, std::string_view lowerCase) {
    return text.size() >= lowerCase.size() &&
           std::equal(lowerCase.begin(), lowerCase.end(), text.begin(), [](char wanted, char given) {
               return wanted == (given >= 'A' && given <= 'Z' ? char(given + 'a' - 'A') : given);
           });
}

/// `"#rrggbb"`, in either kind of quotes.
std::optional<Colour> readColour(std::string_view text) {
    if (text.size() < 9 || (text[0] != '"' && text[0] != '\'') || text[1] != '#' || text[8] != text[0])
        return {};
    u32 rgb = 0;
    const auto [end, error] = std::from_chars(text.data() + 2, text.data() + 8, rgb, 16);
    // Parsing stops at the first character that is no hex digit, so "#12g456" ends early and is
    // refused here.
    if (error != std::errc{} || end != text.data() + 8) return {};
    return Colour{rgb};
}

class MarkupReader {
public:
    ColouredText read(std::string_view markup) {
        for (m_rest = markup; !m_rest.empty();)
            if (!takeSign() && !takeFontBegin() && !takeFontEnd()) take(m_rest.substr(0, 1), 1);
        closePart();
        return std::move(m_read);
    }

private:
    void take(std::string_view text, std::size_t fromMarkup) {
        m_read.text += text;
        m_rest.remove_prefix(fromMarkup);
    }

    bool takeSign() {
        if (m_rest[0] != '<' && m_rest[0] != '&') return false;
        // What a sign yields is not read again: "&amp;lt;" comes out as the text "&lt;", not as
        // "<".
        for (const auto& [sign, text] : SIGNS)
            if (beginsWith(m_rest, sign)) return take(text, sign.size()), true;
        return false;
    }

    bool takeFontBegin() {
        if (!beginsWith(m_rest, FONT_BEGINS)) return false;
        const auto colour = readColour(m_rest.substr(FONT_BEGINS.size()));
        const auto end = m_rest.find('>');
        if (!colour || end == std::string_view::npos) return false;
        closePart();
        m_colours.push_back(*colour);
        take("", end + 1);
        return true;
    }

    bool takeFontEnd() {
        // Without an open colour the closing tag is left to be copied as text.
        if (m_colours.empty() || !beginsWith(m_rest, FONT_ENDS)) return false;
        closePart();
        m_colours.pop_back();
        take("", FONT_ENDS.size());
        return true;
    }

    /// What came since the last change of colour becomes a part.
    void closePart() {
        const std::size_t end = m_read.text.size();
        // Nested tags give neighbouring parts: b in red, then c in blue inside it, then d in red
        // again become [0,1), [1,2) and [2,3). Empty stretches and text outside all tags get no
        // part.
        if (!m_colours.empty() && end > m_partBegin)
            m_read.parts.push_back({m_partBegin, end, m_colours.back()});
        m_partBegin = end;
    }

    std::string_view m_rest;
    ColouredText m_read;
    std::vector<Colour> m_colours;  // from the outermost tag inwards
    std::size_t m_partBegin = 0;
};

}  // namespace

ColouredText readMarkup(std::string_view markup) {
    return MarkupReader{}.read(markup);
}

}  // namespace kv
