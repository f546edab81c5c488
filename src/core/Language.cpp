#include "core/Language.h"

#include <cstring>
#include <optional>

#include "core/GameText.h"
#include "platform/base/Log.h"
#include "platform/base/Types.h"
#include "platform/base/Utf8.h"
#include "platform/io/Files.h"

namespace kv {

namespace {

/// A catalogue is a table of source texts and one of translations. Each row holds the length and the place of
/// a text in the file. Numbers are in the byte order of the machine that made it.
class Catalogue {
public:
    explicit Catalogue(std::string_view file) : m_file(file) { m_isSwapped = number(0) == 0xde120495; }

    bool isOne() const { return number(0) == 0x950412de; }
    u32 count() const { return number(8).value_or(0); }
    std::optional<std::string_view> source(u32 index) const { return text(number(12), index); }
    std::optional<std::string_view> translation(u32 index) const { return text(number(16), index); }

private:
    std::optional<u32> number(u64 place) const {
        if (place + 4 > m_file.size()) return {};
        u32 value = 0;
        std::memcpy(&value, m_file.data() + place, 4);
        return m_isSwapped ? __builtin_bswap32(value) : value;
    }
    std::optional<std::string_view> text(std::optional<u32> table, u32 index) const {
        if (!table) return {};
        const auto length = number(*table + u64(8) * index), place = number(*table + u64(8) * index + 4);
        if (!length || !place || u64(*place) + *length > m_file.size()) return {};
        const std::string_view whole = m_file.substr(*place, *length);
        return whole.substr(0, whole.find('\0'));  // plural forms follow
    }

    std::string_view m_file;
    bool m_isSwapped = false;
};

/// Made at its first use: GameText asks for translations before `main` begins.
std::unordered_map<std::string, std::string>& dictionary() {
    static std::unordered_map<std::string, std::string> translations;
    return translations;
}

}  // namespace

std::string _(std::string_view text) {
    std::string source(text);
    // A line that the table's editor broke.
    for (auto at = source.find("\\\n"); at != std::string::npos; at = source.find("\\\n", at))
        source.erase(at, 1);
    const auto found = dictionary().find(source);
    return found == dictionary().end() ? source : found->second;
}

const std::unordered_map<std::string, std::string>& Language::g_dictionary() {
    return dictionary();
}

std::vector<std::string> Language::readCatalogues(const std::string& folder) {
    std::vector<std::string> lost;
    for (const char* name : MO_FILE_LIST) {
        const auto file = readFile(folder + "/" + name);
        if (!file || !readCatalogue(*file)) lost.emplace_back(name);
    }
    return lost;
}

bool Language::readCatalogue(std::string_view file) {
    const Catalogue catalogue(file);
    std::unordered_map<std::string, std::string> read;
    bool isWhole = catalogue.isOne();
    std::size_t length = 0;  // of all texts: a damaged catalogue may name the same long one in each row
    for (u32 i = 0; isWhole && i < catalogue.count(); ++i) {
        const auto source = catalogue.source(i), translation = catalogue.translation(i);
        isWhole = source && translation && (length += source->size() + translation->size()) <= file.size();
        // The empty source text holds the notes of the translators.
        if (isWhole && !source->empty()) read.insert_or_assign(validUtf8(*source), validUtf8(*translation));
    }
    if (!isWhole) {
        logLine("A translation catalogue of {} bytes is damaged", file.size());
        return false;
    }
    for (auto& [source, translation] : read)
        dictionary().insert_or_assign(source, std::move(translation));
    GameText::translate();
    return true;
}

}  // namespace kv
