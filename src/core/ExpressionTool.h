#pragma once

#include <concepts>
#include <fmt/format.h>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/Types.h"

namespace kv {

/// The wildcards in formulas.
struct ExpressionDefine {
    static constexpr const char* CRANK = "A:CRANK";
    static constexpr const char* TRANK = "A:TRANK";
    static constexpr const char* THEWBUY = "A:THEWBUY";
    static constexpr const char* SKILLCOUNT = "A:SKILLCOUNT";
    static constexpr const char* SKILL_LEVEL = "A:SKILLLV";
};

struct ExpressionReplaceStruct {
    ExpressionReplaceStruct(std::string wildcard, std::integral auto number)
        : szWildcard(std::move(wildcard)), value(fmt::to_string(number)) {}

    std::string szWildcard;
    std::string value;
};

/// Numbers that designers write as formulas: see ExpressionData.
struct ExpressionTool {
    /// The result of the formula's first expression of that name; 0 when there is none. It may be infinite or
    /// not a number.
    static f64 getResult(u32 formulaId, std::string_view name,
                         const std::vector<ExpressionReplaceStruct>& replacements = {});
};

}  // namespace kv
