#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "platform/base/Types.h"

namespace kv {

/// What a whole zlib stream was made from. Nothing when the stream is damaged, cut short, or holds more than
/// `longest` bytes.
std::optional<std::string> inflateWhole(std::string_view stream, i64 longest = 256 << 20);

}  // namespace kv
