#pragma once

#include <memory>
#include <nlohmann/json.hpp>
#include <string>
#include <vector>

#include "platform/base/Types.h"

namespace kv {

/// What a script has answered, as JSON. Scripts write numbers as texts now and then, and the other way round.
class ScriptAnswer {
public:
    explicit ScriptAnswer(const std::string& text);

    bool isList() const { return m_json->is_array(); }
    bool isRecord() const { return m_json->is_object(); }
    /// Why it is neither.
    const std::string& error() const { return m_error; }

    std::vector<ScriptAnswer> items() const;
    /// "" and 0 where there is no such field.
    std::string text(const char* field) const;
    f64 number(const char* field) const;

private:
    using Json = std::shared_ptr<const nlohmann::json>;
    explicit ScriptAnswer(Json part) : m_json(std::move(part)) {}

    Json m_json;  ///< its parts share it: copies of what is nested deeply would take the whole stack
    std::string m_error = "Not what was asked for";
};

}  // namespace kv
