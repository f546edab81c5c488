#pragma once

#include <vector>

#include "platform/base/Types.h"
#include "player/AwardStructs.h"

namespace kv {

struct QuestTemplet;

/// What a quest gives, in the order in which it is shown. One quest gives sweep tickets by VIP level.
std::vector<AwardItemStruct> rewardsOf(const QuestTemplet& quest, u32 vipLevel);

}  // namespace kv
