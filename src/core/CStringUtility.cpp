/*
 * Text helpers that keep no state: they group, pad, replace and split text and build the font
 * markup. Reading numbers builds on splitting, and escaping builds on the general replacement. Bad
 * input raises no error: text that lacks what is searched stays as it is, and a piece that can't
 * be read as a number counts as 0.
 */
#include "core/CStringUtility.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <fmt/format.h>

#include "platform/base/Utf8.h"

namespace kv {

std::string CStringUtility::getCommaString(std::string_view digits) {
    std::string text(digits);
    // `from` counts from the end by the original length, so no comma shifts a place still to come:
    // "1234567" gets one at 4, then at 1.
    for (std::size_t from = 3; from < digits.size(); from += 3)
        text.insert(digits.size() - from, ",");
    return text;
}

std::string CStringUtility::getTwoDecimals(f64 number) {
    // Formatting alone would turn 0.125 into "0.12", the even neighbour; rounding 12.5 to 13 first
    // gives "0.13".
    return fmt::format("{:.2f}", std::round(number * 100) / 100);
}

std::string CStringUtility::replaceAll(std::string text, std::string_view searched,
                                       std::string_view replacement) {
    if (searched.empty()) return text;
    const bool isKept = replacement.find(searched) != std::string_view::npos;
    for (auto at = text.find(searched); at != std::string::npos; at = text.find(searched, at)) {
        text.replace(at, searched.size(), replacement);
        // A replacement that contains `searched` is skipped, or it would be replaced without end.
        // Otherwise the search steps back for a match formed anew: "aabb" without "ab" becomes
        // "ab", found by going from 1 to 0.
        if (isKept)
            at += replacement.size();
        else
            at -= std::min(at, searched.size() - 1);
    }
    return text;
}

std::string CStringUtility::getFixLengthString(std::string text, std::size_t length, std::string_view fill) {
    for (auto missing = utf16Length(text); missing < length; ++missing)
        text.insert(0, fill);
    return text;
}

std::vector<std::string> CStringUtility::parseSeparatorText(std::string_view text,
                                                            std::string_view separator) {
    std::vector<std::string> pieces;
    for (auto end = text.find(separator); end != std::string_view::npos; end = text.find(separator)) {
        pieces.emplace_back(text.substr(0, end));
        text.remove_prefix(end + separator.size());
    }
    pieces.emplace_back(text);
    return pieces;
}

std::vector<i32> CStringUtility::parseSeparatorNumbers(std::string_view text, std::string_view separator) {
    std::vector<i32> numbers;
    for (const std::string& piece : parseSeparatorText(text, separator)) {
        // `from_chars` skips no blanks itself. A piece of nothing but blanks starts at its end, so
        // the 0 stays.
        const auto start = std::min(piece.find_first_not_of(" \t\r\n"), piece.size());
        i32 number = 0;
        std::from_chars(piece.data() + start, piece.data() + piece.size(), number);
        numbers.push_back(number);
    }
    return numbers;
}

std::string_view CStringUtility::trimmed(std::string_view text) {
    constexpr const char* BLANKS = " \t\r\n\f";
    text.remove_prefix(std::min(text.find_first_not_of(BLANKS), text.size()));
    return text.substr(0, text.find_last_not_of(BLANKS) + 1);
}

std::string CStringUtility::deleteImageSuffix(std::string text) {
    for (const std::string_view suffix : {".png", ".jpg"})
        if (const auto at = text.find(suffix); at != std::string::npos) return text.erase(at, suffix.size());
    return text;
}

std::string CStringUtility::basename(std::string_view path) {
    // Without a slash, npos + 1 wraps to 0 and the whole path is taken.
    return std::string(path.substr(path.find_last_of("/\\") + 1));
}

std::string CHtml::generateColorText(std::string_view text, std::string_view colour) {
    return fmt::format("<font color=\"{}\">{}</font>", colour, text);
}

std::string CHtml::replaceLessThan(std::string text) {
    return CStringUtility::replaceAll(std::move(text), "<", "&lt;");
}

}  // namespace kv
