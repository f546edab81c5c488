#pragma once

#include <string>

#include "platform/base/Types.h"

namespace kv {

/// What differs between the chests.
struct ChestKind {
    i32 coinType;                          // COIN_TYPE of its prices
    const std::string &title, *batchDesc;  // the VIP chest opens one at a time
    const char* niche;                     // what it stands in
    bool (*isOpen)();
    u32 (*singlePrice)();
    u32 (*batchPrice)();

    /// Of a CHEST_TYPE; nothing for another one.
    static const ChestKind* of(u32 chestType);
};

}  // namespace kv
