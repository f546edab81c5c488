// Writes the Vietnamese translation catalogues (GNU MO) from the texts in assets/texts and those of the
// tables.
//   write_catalogues FOLDER assets/tables/vietnamese.txt

#include <cstdint>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <map>
#include <string>
#include <string_view>

namespace {

struct Text {
    std::string_view name, chinese, vietnamese;
};

/// What the game says itself, and what its tables hold.
constexpr Text TEXTS[] = {
#define TEXT(name, chinese, vietnamese) {#name, chinese, vietnamese},
#include "../assets/texts/texts.inc"
#undef TEXT
};

/// By source text, in the order that the format wants.
using Catalogue = std::map<std::string, std::string>;

std::string catalogueOf(const Text& text) {
    const bool isLabel = text.name.starts_with("CONTROL_TEXT") || text.name.starts_with("UI_");
    return isLabel ? "ui" : "game";
}

/// The texts of the tables, "Chinese = Vietnamese" in each line, spread over the four catalogues of data.
void addTableTexts(std::map<std::string, Catalogue>& catalogues, std::istream& lines) {
    char last = 'd';
    for (std::string line; std::getline(lines, line);) {
        const auto equals = line.find(" = ");
        if (line.starts_with('#') || equals == std::string::npos) continue;
        last = last == 'd' ? 'a' : static_cast<char>(last + 1);
        catalogues[std::string("data_") + last][line.substr(0, equals)] = line.substr(equals + 3);
    }
}

/// Head, table of sources, table of translations, texts. Each text ends with a zero that its length leaves
/// out.
std::string moFile(const Catalogue& catalogue) {
    constexpr std::uint32_t HEAD = 7 * 4;
    const auto count = static_cast<std::uint32_t>(catalogue.size());
    std::string sources, translations, texts;
    const auto put = [](std::string& to, std::uint32_t number) {
        for (int i = 0; i < 4; ++i)
            to += static_cast<char>(number >> (8 * i));
    };
    const auto add = [&](std::string& table, const std::string& text) {
        put(table, static_cast<std::uint32_t>(text.size()));
        put(table, HEAD + 16 * count + static_cast<std::uint32_t>(texts.size()));
        texts.append(text).push_back('\0');
    };
    for (const auto& [source, translation] : catalogue) {
        add(sources, source);
        add(translations, translation);
    }

    std::string head;
    for (const std::uint32_t number : {0x950412deu, 0u, count, HEAD, HEAD + 8 * count, 0u, HEAD + 16 * count})
        put(head, number);
    return head + sources + translations + texts;
}

}  // namespace

int main(int argc, char** argv) {
    std::ifstream tableTexts(argc == 3 ? argv[2] : "");
    if (!tableTexts) {
        std::cerr << "write_catalogues FOLDER TABLE_TEXTS\n";
        return 1;
    }
    const std::string notes = "Content-Type: text/plain; charset=UTF-8\nLanguage: vi_VN\n";
    std::map<std::string, Catalogue> catalogues;
    for (const char* name : {"data_a", "data_b", "data_c", "data_d", "game", "ui"})
        catalogues[name][""] = notes;
    for (const Text& text : TEXTS)
        if (!text.vietnamese.empty()) catalogues[catalogueOf(text)].emplace(text.chinese, text.vietnamese);
    addTableTexts(catalogues, tableTexts);

    const std::filesystem::path folder = argv[1];
    std::filesystem::create_directories(folder);
    for (const auto& [name, catalogue] : catalogues)
        if (!(std::ofstream(folder / (name + ".mo"), std::ios::binary) << moFile(catalogue))) {
            std::cerr << "can't write " << folder / (name + ".mo") << "\n";
            return 1;
        }
}
