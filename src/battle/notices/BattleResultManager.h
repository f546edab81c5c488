#pragma once

#include "platform/base/Subscription.h"

namespace kv {

struct NotifyBattleEnd;

/// Ends the battle that is shown: victory or defeat appears over it, and a little later its result.
class BattleResultManager {
public:
    BattleResultManager();

private:
    void onBattleEnd(const NotifyBattleEnd& notice);

    Subscription m_battleEnd, m_result;
};

}  // namespace kv
