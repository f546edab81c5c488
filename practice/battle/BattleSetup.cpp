/*
 * Reads the deaths of an account's first tank that isn't an assistant.
 */
#include "practice/battle/BattleSetup.h"

namespace kv {

i32 BattleOutcome::deathsOf(u32 accountId) const {
    for (const TankOutcome& tank : tanks)
        if (tank.accountId == accountId && !tank.isAssistant) return tank.stats[DATA_STAT_TYPE::STAT_DEAD];
    return 0;
}

}  // namespace kv
