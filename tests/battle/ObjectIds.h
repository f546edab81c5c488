#pragma once

#include "battle/model/BattleObjectTool.h"

namespace kv {

/// Of the thing of this type with this number.
constexpr UINT64 idOf(i32 type, u32 number) {
    return BattleObjectTool::getObjectId(type, number);
}

}  // namespace kv
