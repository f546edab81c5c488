#pragma once

#include "platform/base/Types.h"

namespace kv {

/// How far a loader has come: so many of so many.
struct LoadProgressStruct {
    i32 curLoadedNum = 0;
    i32 totalLoadNum = 0;
};

}  // namespace kv
