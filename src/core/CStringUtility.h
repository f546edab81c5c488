#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/base/Types.h"

namespace kv {

struct CStringUtility {
    /// "1000000" becomes "1,000,000".
    static std::string getCommaString(std::string_view digits);
    /// "12.50": always both, and a half goes up.
    static std::string getTwoDecimals(f64 number);
    /// Nothing of `searched` is left in the result, even where a replacement forms it anew with its
    /// neighbours; unless the replacement itself contains it, which then stays.
    static std::string replaceAll(std::string text, std::string_view searched, std::string_view replacement);
    /// Puts `fill` in front until the text is as long as `length`. Longer ones stay as they are.
    static std::string getFixLengthString(std::string text, std::size_t length, std::string_view fill = " ");
    /// The pieces between the separators, empty ones included.
    static std::vector<std::string> parseSeparatorText(std::string_view text,
                                                       std::string_view separator = "|");
    /// The pieces as whole numbers, each read from its start; 0 where there is none.
    static std::vector<i32> parseSeparatorNumbers(std::string_view text, std::string_view separator = "|");
    /// Without the blanks and line ends around it.
    static std::string_view trimmed(std::string_view text);
    /// Takes out the first ".png", or else the first ".jpg".
    static std::string deleteImageSuffix(std::string text);
    /// What follows the last slash of either kind.
    static std::string basename(std::string_view path);
};

/// The markup that labels understand.
struct CHtml {
    /// The text in a colour like "#ff0000". Markup in the text counts: escape what a player wrote.
    static std::string generateColorText(std::string_view text, std::string_view colour);
    /// The text of a player, which then opens no markup.
    static std::string replaceLessThan(std::string text);
};

}  // namespace kv
