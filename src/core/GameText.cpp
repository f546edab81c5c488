#include "core/GameText.h"

#include <algorithm>

#include "core/Language.h"

namespace kv {

namespace {
struct Texts {
#define TEXT(name, chinese, vietnamese) std::string name = _(chinese);
#include "../../assets/texts/texts.inc"
#undef TEXT
};
Texts texts;
}  // namespace

#define TEXT(name, chinese, vietnamese) const std::string& GameText::name = texts.name;
#include "../../assets/texts/texts.inc"
#undef TEXT

void GameText::translate() {
    texts = Texts();
}

std::string fill(std::string_view text, const std::vector<Filling>& fillings) {
    std::vector<const Filling*> left;
    for (const Filling& filling : fillings)
        left.push_back(&filling);

    std::string filled;
    while (!left.empty()) {
        const auto next = std::ranges::min_element(
            left, {}, [text](const Filling* filling) { return text.find(filling->wildcard); });
        const auto place = text.find((*next)->wildcard);
        if (place == std::string_view::npos) break;
        filled.append(text.substr(0, place)).append((*next)->value);
        text.remove_prefix(place + (*next)->wildcard.size());
        left.erase(next);
    }
    return filled.append(text);
}

}  // namespace kv
