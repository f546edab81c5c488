#pragma once

#include <string>
#include <vector>

#include "platform/base/Types.h"

namespace kv {

struct SystemTipTool {
    /// Shows what the server says by number: see SystemTipData. The arguments take the places of "%s", from
    /// left to right.
    static void showSystemTip(i32 tipId, const std::vector<std::string>& arguments = {});
};

}  // namespace kv
