/*
 * Puts a blank in place of each unwanted character of players' text and copies the rest byte for
 * byte. The two public methods differ in what is unwanted and in the length they let through.
 */
#include "core/OthersWords.h"

#include "platform/base/Utf8.h"

namespace kv {

namespace {

constexpr char32_t LINE_SEPARATOR = 0x2028, PARAGRAPH_SEPARATOR = 0x2029;

// '\r' isn't among them, so text() turns "\r\n" into " \n".
bool endsLine(char32_t code) {
    return code == '\n' || code == LINE_SEPARATOR || code == PARAGRAPH_SEPARATOR;
}

/// Of the characters that nobody sees, these do something to their neighbours.
bool isControl(char32_t code) {
    return code < ' ' || (code >= 0x7f && code < 0xa0) || (code >= 0x202a && code <= 0x202e) ||
           (code >= 0x2066 && code <= 0x2069);
}

std::string without(std::string_view written, const auto& isUnwanted) {
    std::string text;
    text.reserve(written.size());
    while (!written.empty()) {
        const Character next = firstCharacter(written);
        // One blank per character, however many bytes it had: U+202E takes three in UTF-8 and
        // leaves one.
        text += isUnwanted(next.code) ? std::string_view(" ") : written.substr(0, next.bytes);
        written.remove_prefix(next.bytes);
    }
    return text;
}

}  // namespace

std::string OthersWords::text(std::string_view written) {
    return without(written, [](char32_t code) { return isControl(code) && !endsLine(code); });
}

std::string OthersWords::line(std::string_view written) {
    return without(cutToUtf16Length(written, LONGEST_LINE),
                   [](char32_t code) { return isControl(code) || endsLine(code); });
}

}  // namespace kv
