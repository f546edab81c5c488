#pragma once

#include <string>

#include "platform/base/Types.h"

namespace kv {

/// What the currencies (see COIN_TYPE) are called, and look like. An unknown one has neither.
struct CurrencyTool {
    static std::string getCoinName(i32 coinType);
    /// The path of a picture. Medals have none.
    static std::string getCoinTypeImagePath(i32 coinType);
};

}  // namespace kv
