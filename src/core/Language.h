#pragma once

#include <string>
#include <string_view>
#include <unordered_map>

namespace kv {

/// The translation of a Chinese text, or the text itself where there is none. All texts of the game tables
/// come through here when they are read; those of the code stand translated in `GameText`.
std::string _(std::string_view text);

/// The languages that something depends on besides its texts.
struct LOCALE_DEF {
    static constexpr const char* VI_VN = "vi_VN";
    static constexpr const char* ZH_CN = "zh_CN";
};

struct Language {
    /// Adds a translation catalogue (GNU MO), and translates `GameText` again. False, and nothing is added,
    /// when the file is damaged.
    static bool readCatalogue(std::string_view file);

    /// Source texts and their translations.
    static const std::unordered_map<std::string, std::string>& g_dictionary();
};

}  // namespace kv
