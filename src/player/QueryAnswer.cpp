/*
 * Takes single values out of a JSON object and falls back to 0 or an empty text where the field
 * has an unfit type, so callers need no checks of their own.
 */
#include "player/QueryAnswer.h"

#include <nlohmann/json.hpp>

#include "core/OthersWords.h"
#include "core/tables/Columns.h"
#include "platform/base/Whole.h"

namespace kv {

namespace {

// A number passes through f64, which holds every 32-bit whole number exactly, so 4294967295
// survives. True, null, arrays and objects give 0.
template <class Number>
Number numberOf(const nlohmann::json& object, const char* key) {
    const auto found = object.find(key);
    if (found == object.end()) return 0;
    if (found->is_number()) return whole<Number>(found->get<f64>());
    Number number = 0;
    if (const auto* text = found->get_ptr<const std::string*>()) readColumn(text->c_str(), number);
    return number;
}

}  // namespace

i32 wholeNumber(const nlohmann::json& object, const char* key) {
    return numberOf<i32>(object, key);
}

u32 wholeCount(const nlohmann::json& object, const char* key) {
    return numberOf<u32>(object, key);
}

std::string textField(const nlohmann::json& object, const char* key) {
    const auto found = object.find(key);
    return found != object.end() && found->is_string()
               ? OthersWords::line(found->get_ref<const std::string&>())
               : "";
}

}  // namespace kv
