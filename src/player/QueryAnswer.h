#pragma once

#include <nlohmann/json_fwd.hpp>
#include <string>

#include "platform/base/Types.h"

namespace kv {

// What query scripts answer, read tolerantly: a missing field is 0 or empty.

/// A whole number, however the server writes it: 5, 5.0 or "5".
i32 wholeNumber(const nlohmann::json& object, const char* key);
/// The same for counts, which go up to 4294967295.
u32 wholeCount(const nlohmann::json& object, const char* key);
/// One line: these are names, and other people's words.
std::string textField(const nlohmann::json& object, const char* key);

}  // namespace kv
