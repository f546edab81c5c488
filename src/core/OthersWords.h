#pragma once

#include <string>
#include <string_view>

namespace kv {

/// What other people have written stands among the game's own words: it mustn't look like them, turn round
/// what stands beside it, or hold the game up.
struct OthersWords {
    static constexpr std::size_t LONGEST_LINE = 200;  ///< that a player can write, in 16-bit units

    /// Control characters, and signs that say which way the writing runs, are blanks. Line ends stay.
    static std::string text(std::string_view written);
    /// The same on one line, which is no longer than LONGEST_LINE: for names, and what is said in the chat.
    static std::string line(std::string_view written);
};

}  // namespace kv
