/*
 * Decodes UTF-8 one character at a time, and checks, repairs, measures and cuts texts with that.
 * Each loop asks firstCharacter for the next character and moves on by its bytes. A fault counts
 * as one byte, so the loops always advance and pick up again right behind it.
 */
#include "platform/base/Utf8.h"

#include "platform/base/Types.h"

namespace kv {

namespace {

constexpr std::string_view REPLACEMENT = "\xEF\xBF\xBD";
constexpr Character BAD_BYTE{0xFFFD, 1};

std::size_t unitsOf(const Character& character) {
    return character.code > 0xFFFF ? 2 : 1;
}

// A genuine U+FFFD in a text takes three bytes, so the length tells it from a fault.
bool isBad(const Character& character) {
    return character.code == BAD_BYTE.code && character.bytes == BAD_BYTE.bytes;
}

}  // namespace

Character firstCharacter(std::string_view text) {
    const u8 first = u8(text[0]);
    if (first < 0x80) return {first, 1};
    const std::size_t bytes = first >= 0xF0 ? 4 : first >= 0xE0 ? 3 : 2;
    // 0x80 to 0xC1 can't begin a valid character, and above 0xF4 all lie beyond U+10FFFF. The size
    // test keeps the loop below inside the text.
    if (first < 0xC2 || first > 0xF4 || text.size() < bytes) return BAD_BYTE;
    // Keeps the payload bits of the first byte. E2 82 AC: 0xE2 & 0x0F is 2, then 0x82, then
    // 0x20AC.
    char32_t code = first & (0x7F >> bytes);
    for (std::size_t i = 1; i < bytes; ++i) {
        const u8 next = u8(text[i]);
        if ((next & 0xC0) != 0x80) return BAD_BYTE;
        code = code << 6 | (next & 0x3F);
    }
    // The long way round to a short code, half of a pair, and beyond the last plane.
    const bool isOverlong = code < (bytes == 3 ? 0x800u : bytes == 4 ? 0x10000u : 0x80u);
    if (isOverlong || (code >= 0xD800 && code <= 0xDFFF) || code > 0x10FFFF) return BAD_BYTE;
    return {code, bytes};
}

bool isValidUtf8(std::string_view text) {
    while (!text.empty()) {
        const Character next = firstCharacter(text);
        if (isBad(next)) return false;
        text.remove_prefix(next.bytes);
    }
    return true;
}

std::string validUtf8(std::string_view text) {
    std::string valid;
    valid.reserve(text.size());
    while (!text.empty()) {
        const Character next = firstCharacter(text);
        valid += isBad(next) ? REPLACEMENT : text.substr(0, next.bytes);
        text.remove_prefix(next.bytes);
    }
    return valid;
}

std::size_t utf16Length(std::string_view text) {
    std::size_t units = 0;
    while (!text.empty()) {
        const Character next = firstCharacter(text);
        units += unitsOf(next);
        text.remove_prefix(next.bytes);
    }
    return units;
}

std::string_view cutToUtf16Length(std::string_view text, std::size_t units) {
    std::size_t end = 0;
    while (end < text.size()) {
        const Character next = firstCharacter(text.substr(end));
        // Tested before the subtraction, so `units` can't wrap below 0. With one unit left, a
        // character that needs a pair ends the text, even if a narrower one follows.
        if (unitsOf(next) > units) break;
        units -= unitsOf(next);
        end += next.bytes;
    }
    return text.substr(0, end);
}

}  // namespace kv
