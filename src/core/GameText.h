#pragma once

#include <concepts>
#include <fmt/format.h>
#include <string>
#include <string_view>
#include <vector>

namespace kv {

/// Every text that the game itself says, in the player's language: GameText::SYS_8. They are written in
/// assets/texts.
///
/// The language is known once the start-up has read its catalogues. Tables that are made earlier (those
/// outside of functions) keep `&GameText::SYS_8` instead of a copy.
struct GameText {
    // What stands in texts for a value: see `fill`.
    static constexpr const char* WILDCARD_KILLER = "@killer@";
    static constexpr const char* WILDCARD_ITEM = "@item@";
    static constexpr const char* WILDCARD_DECEDENT = "@decedent@";
    static constexpr const char* WILDCARD_MONEY = "@money@";
    static constexpr const char* WILDCARD_NAME = "@name@";
    static constexpr const char* WILDCARD_PEOPLE = "@people@";
    static constexpr const char* WILDCARD_RELATION = "@relation@";
    static constexpr const char* WILDCARD_DAY = "@day@";
    static constexpr const char* WILDCARD_HOUR = "@hour@";
    static constexpr const char* WILDCARD_TIME = "@time@";
    static constexpr const char* WILDCARD_WIN = "@win@";
    static constexpr const char* WILDCARD_LOSE = "@lose@";
    static constexpr const char* WILDCARD_CLAN_NAME = "@clanName@";
    static constexpr const char* WILDCARD_NUM_1 = "@num1@";
    static constexpr const char* WILDCARD_NUM_2 = "@num2@";
    static constexpr const char* WILDCARD_NUM_3 = "@num3@";
    static constexpr const char* WILDCARD_NUM_4 = "@num4@";
    static constexpr const char* WILDCARD_COIN_TYPE = "@coinType@";
    static constexpr const char* WILDCARD_KILL_TYPE = "@killType@";
    static constexpr const char* WILDCARD_MAP = "@map@";

    /// Stands for a new line in the texts of game tables.
    static constexpr const char* SYMBOL_ENTER = "#ENTER#";
    static constexpr const char* SYMBOL_ENTER_REPLACE = "\n";

    // The same in every language.
    static inline const std::string CONTROL_TEXT176 = "@money@ @coinType@";
    static inline const std::string CONTROL_TEXT189 = "∞";

#define TEXT_NAME(name) static const std::string& name;
#include "core/TextNames.inc"
#undef TEXT_NAME

    /// Puts all texts into the language of the catalogues that have been read.
    static void translate();
};

/// What comes in the place of a wildcard: a text or a whole number.
struct Filling {
    Filling(std::string_view inPlaceOf, std::string text) : wildcard(inPlaceOf), value(std::move(text)) {}
    Filling(std::string_view inPlaceOf, std::integral auto number)
        : wildcard(inPlaceOf), value(fmt::to_string(number)) {}

    std::string_view wildcard;
    std::string value;
};

/// The text with its wildcards filled, each filling once:
///
///     fill(GameText::TIP_78, {{GameText::WILDCARD_NUM_1, 5}, {GameText::WILDCARD_COIN_TYPE, coin}})
///
/// A wildcard in the filled-in text (the name of a player, say) means nothing.
std::string fill(std::string_view text, const std::vector<Filling>& fillings);

}  // namespace kv
