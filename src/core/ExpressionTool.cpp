#include "core/ExpressionTool.h"

#include <algorithm>

#include "core/CCalculator.h"
#include "core/CLog.h"
#include "core/CStringUtility.h"
#include "core/tables/ExpressionData.h"

namespace kv {

namespace {
std::string_view trimmed(std::string_view text) {
    constexpr const char* BLANKS = " \t\r\n\f";
    text.remove_prefix(std::min(text.find_first_not_of(BLANKS), text.size()));
    return text.substr(0, text.find_last_not_of(BLANKS) + 1);
}
}  // namespace

f64 ExpressionTool::getResult(u32 formulaId, std::string_view name,
                              const std::vector<ExpressionReplaceStruct>& replacements) {
    const auto* formula = ExpressionData::getTemplet(formulaId);
    if (!formula) {
        CLog::log(fmt::format("无效的数学公式表ID：{}", formulaId), "ExpressionTool");
        return 0;
    }
    for (const std::string& statement : CStringUtility::parseSeparatorText(formula->szScript, ";")) {
        // "VAL1=A:VIP*2": anything after a second "=" doesn't count.
        const auto parts = CStringUtility::parseSeparatorText(trimmed(statement), "=");
        if (parts[0] != name) continue;
        std::string expression = parts.size() > 1 ? parts[1] : "";
        for (const auto& replacement : replacements)
            expression = CStringUtility::replaceAll(expression, replacement.szWildcard, replacement.value);
        return CCalculator::getResult(expression);
    }
    return 0;
}

}  // namespace kv
