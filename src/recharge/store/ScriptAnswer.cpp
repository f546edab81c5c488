/*
 * Parses a script's answer once and reads its fields whether a number came as a number or as text:
 * number goes through text, so 5 and "5" are read alike.
 */
#include "recharge/store/ScriptAnswer.h"

#include "core/tables/Columns.h"

namespace kv {

// Unreadable text leaves m_json a JSON null, neither list nor record, and the parser's reason in
// m_error.
ScriptAnswer::ScriptAnswer(const std::string& text) : m_json(std::make_shared<nlohmann::json>()) {
    try {
        m_json = std::make_shared<nlohmann::json>(nlohmann::json::parse(text));
    } catch (const nlohmann::json::exception& exception) {
        m_error = exception.what();
    }
}

std::vector<ScriptAnswer> ScriptAnswer::items() const {
    std::vector<ScriptAnswer> all;
    // Each part points at its item but shares ownership of the whole document, so it may outlive
    // this answer.
    for (const auto& item : *m_json)
        all.push_back(ScriptAnswer(Json(m_json, &item)));
    return all;
}

std::string ScriptAnswer::text(const char* field) const {
    if (!isRecord() || !m_json->contains(field)) return "";
    const auto& value = m_json->at(field);
    if (value.is_number()) return value.dump();
    return value.is_string() ? value.get<std::string>() : "";
}

f64 ScriptAnswer::number(const char* field) const {
    f64 value = 0;
    readColumn(text(field).c_str(), value);
    return value;
}

}  // namespace kv
