/*
 * Works out a number from a designer's formula: it looks up the script by id, takes the first
 * statement with the asked name, puts numbers in place of the wildcards and leaves the arithmetic
 * to CCalculator. An unknown id is logged and gives 0; an unknown name gives 0 silently.
 */
#include "core/ExpressionTool.h"

#include "core/CCalculator.h"
#include "core/CLog.h"
#include "core/CStringUtility.h"
#include "core/tables/ExpressionData.h"

namespace kv {

f64 ExpressionTool::getResult(u32 formulaId, std::string_view name,
                              const std::vector<ExpressionReplaceStruct>& replacements) {
    const auto* formula = ExpressionData::getTemplet(formulaId);
    if (!formula) {
        CLog::log(fmt::format("无效的数学公式表ID：{}", formulaId), "ExpressionTool");
        return 0;
    }
    for (const std::string& statement : CStringUtility::parseSeparatorText(formula->szScript, ";")) {
        // "VAL1=A:VIP*2": anything after a second "=" doesn't count.
        const auto parts = CStringUtility::parseSeparatorText(CStringUtility::trimmed(statement), "=");
        if (parts[0] != name) continue;
        std::string expression = parts.size() > 1 ? parts[1] : "";
        // The replacements run in the given order, each on the result of the one before: with
        // A:VIP as 3, "A:VIP*2" becomes "3*2".
        for (const auto& replacement : replacements)
            expression = CStringUtility::replaceAll(expression, replacement.szWildcard, replacement.value);
        return CCalculator::getResult(expression);
    }
    return 0;
}

}  // namespace kv
