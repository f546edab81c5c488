#pragma once

#include <string>
#include <string_view>

namespace kv {

// Texts are UTF-8. What comes from outside may be anything: `validUtf8` makes a text of it. Limits of the
// servers count 16-bit units.

struct Character {
    char32_t code = 0;
    std::size_t bytes = 0;
};
/// The first character of a text that isn't empty. A byte that begins no character counts as U+FFFD.
Character firstCharacter(std::string_view text);

bool isValidUtf8(std::string_view text);
/// The text with U+FFFD in place of each byte that doesn't belong to a character.
std::string validUtf8(std::string_view text);

std::size_t utf16Length(std::string_view text);
/// As many whole characters from the front as fit into `units` 16-bit units.
std::string_view cutToUtf16Length(std::string_view text, std::size_t units);

}  // namespace kv
