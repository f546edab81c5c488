#pragma once

#include <concepts>
#include <limits>

#include "platform/base/Types.h"

namespace kv {

/// The whole part of a real number: `whole<i32>(-2.7)` is -2. What is too large or too small gives the
/// largest or smallest number of the type, and what is no number 0.
template <std::integral T>
constexpr T whole(f64 number) {
    static_assert(sizeof(T) <= 4, "a larger type has no exact limits as real numbers");
    if (number != number) return 0;
    if (number <= f64{std::numeric_limits<T>::min()}) return std::numeric_limits<T>::min();
    if (number >= f64{std::numeric_limits<T>::max()}) return std::numeric_limits<T>::max();
    return static_cast<T>(number);
}

}  // namespace kv
