#pragma once

#include <any>
#include <optional>
#include <string>
#include <type_traits>

#include "platform/base/Types.h"

namespace kv {

/// What a window is opened with, as the type that it wants: any whole number will do for another one, and a
/// literal for a text. Nothing where it is something else.
template <class T>
std::optional<T> openData(const std::any& data) {
    if (const T* value = std::any_cast<T>(&data)) return *value;
    if constexpr (std::is_integral_v<T> || std::is_enum_v<T>) {
        if (const auto* number = std::any_cast<i32>(&data)) return static_cast<T>(*number);
        if (const auto* number = std::any_cast<u32>(&data)) return static_cast<T>(*number);
        if (const auto* number = std::any_cast<u8>(&data)) return static_cast<T>(*number);
        if (const auto* number = std::any_cast<bool>(&data)) return static_cast<T>(*number);
    }
    if constexpr (std::is_same_v<T, std::string>)
        if (const auto* text = std::any_cast<const char*>(&data)) return *text;
    return {};
}

}  // namespace kv
