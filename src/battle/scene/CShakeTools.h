#pragma once

#include "core/CPoint.h"
#include "platform/base/Subscription.h"
#include "platform/display/Node.h"

namespace kv {

/// How things tremble when something large is hit.
struct CShakeTools {
    // The kinds that the tables name.
    static constexpr u32 NO_SHAKE = 0;
    static constexpr u32 SMALL_RANGE = 1;  // 0.36 seconds
    static constexpr u32 BIG_RANGE = 2;    // 1.11 seconds

    /// Shakes the node around a point, on which it comes to rest. Any kind but BIG_RANGE is a small one.
    static Subscription shake(const std::shared_ptr<Node>& node, u32 kind, CPoint rest = {});

    /// Where something is thrown that is hit from there: straight away from the hunter.
    static CPoint pushedAway(CPoint place, CPoint hunter, i32 range);
};

}  // namespace kv
