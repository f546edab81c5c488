#pragma once

#include <string_view>

#include "platform/base/Types.h"

namespace kv {

/// Works out expressions like "2*(3+4)^2" from the game tables.
///
/// There are no signs: "-" always subtracts, and a missing operand is 0. So "-5+3" is -2, but "2*-3" is
/// 2*0-3. Equal operators work from left to right, "^" too. What can't be read gives not-a-number.
struct CCalculator {
    static f64 getResult(std::string_view expression);
};

}  // namespace kv
