/*
 * Keeps a translated string for each source text, and fills wildcards in texts. The names index
 * the strings by their place, so TextNames.inc and texts.inc have to list the texts in the same
 * order. GameText's members are references to these strings: translating again overwrites them in
 * place, and the references stay valid.
 */
#include "core/GameText.h"

#include <algorithm>

#include "core/Language.h"

namespace kv {

namespace {
constexpr std::string_view SOURCES[] = {
#define TEXT(name, chinese) chinese,
#include "../../assets/texts/texts.inc"
#undef TEXT
};

namespace place {
enum : std::size_t {
#define TEXT_NAME(name) name,
#include "core/TextNames.inc"
#undef TEXT_NAME
};
}  // namespace place

struct Texts {
    std::string translated[std::size(SOURCES)];

    Texts() { translate(); }
    void translate() { std::ranges::transform(SOURCES, translated, _); }
} texts;

}  // namespace

// Has to stay below `texts`, which must be constructed before the references are bound to its
// strings.
#define TEXT_NAME(name) const std::string& GameText::name = texts.translated[place::name];
#include "core/TextNames.inc"
#undef TEXT_NAME

void GameText::translate() {
    texts.translate();
}

std::string fill(std::string_view text, const std::vector<Filling>& fillings) {
    std::vector<const Filling*> left;
    for (const Filling& filling : fillings)
        left.push_back(&filling);

    std::string filled;
    while (!left.empty()) {
        // Takes the wildcard that comes first in the text. One that isn't found gives npos, the
        // largest value, so it wins only when none is left to fill.
        const auto next = std::ranges::min_element(
            left, {}, [text](const Filling* filling) { return text.find(filling->wildcard); });
        const auto place = text.find((*next)->wildcard);
        if (place == std::string_view::npos) break;
        filled.append(text.substr(0, place)).append((*next)->value);
        // Goes on behind the wildcard, so inserted values aren't searched: "A and B" with A as "B"
        // and B as "2" gives "B and 2".
        text.remove_prefix(place + (*next)->wildcard.size());
        // Each filling serves once; a wildcard that occurs twice needs two, used in the given
        // order.
        left.erase(next);
    }
    return filled.append(text);
}

}  // namespace kv
