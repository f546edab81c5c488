#pragma once

#include <array>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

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
    /// The catalogues of a language: what its folder in the package and on the server holds.
    static constexpr std::array<const char*, 6> MO_FILE_LIST{"data_a.mo", "data_b.mo", "data_c.mo",
                                                             "data_d.mo", "game.mo",   "ui.mo"};

    /// Adds all catalogues of a folder. What it returns is missing or damaged.
    static std::vector<std::string> readCatalogues(const std::string& folder);

    /// Adds a translation catalogue (GNU MO), and translates `GameText` again. False, and nothing is added,
    /// when the file is damaged.
    static bool readCatalogue(std::string_view file);

    /// Source texts and their translations.
    static const std::unordered_map<std::string, std::string>& g_dictionary();
};

}  // namespace kv
