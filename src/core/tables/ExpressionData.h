/*
 * Keeps formula scripts as unparsed text by nId; of two rows with one id the later stays.
 */
#pragma once

#include "core/tables/GameTable.h"

namespace kv {

/// Named formulas: "VAL1=A:SKILLLV*10+5;VAL2=7".
struct ExpressionTemplet {
    u32 nId{};
    std::string szScript;

    KV_COLUMNS(nId, szScript)
    u32 key() const { return nId; }
};
using ExpressionData = KeyedTable<ExpressionTemplet>;

}  // namespace kv
