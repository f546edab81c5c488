/*
 * Joins a recharge tier's fixed data with the character's own state: payment flags and month card
 * days.
 */
#include "recharge/ChargeStageStruct.h"

#include "player/CharTool.h"
#include "player/VipTool.h"
#include "protocol/EconomyCodes.h"

namespace kv {

namespace {

/// A tier beyond the flags forgets its payments: its first one is always to come.
bool isFirstPaymentMade(u32 stage) {
    constexpr u32 FLAGS = 10;
    // Tier 3 tests COF_CHARGE_1 shifted by 2. The lower bound matters too: for tier 0, stage - 1
    // would wrap round to a huge shift.
    return stage >= 1 && stage <= FLAGS &&
           CharTool::isOpVisible(u32{CHAR_OP_FLAG_BIT::COF_CHARGE_1} << (stage - 1));
}

}  // namespace

ChargeStageStruct ChargeStageStruct::fillChargeStageStruct(const ChargeTemplate& tier) {
    const bool hasMonthCard = tier.nMonthCard == 1;
    return {.m_stage = tier.nStage,
            .m_request = tier.nRequest,
            .m_first = tier.nFirst,
            .m_extra = tier.nExtra,
            .m_monthcard = hasMonthCard,
            .m_mcardday = hasMonthCard ? VipTool::getMonthCardLeftDay() : 0,
            .m_isfirst = tier.nFirst != 0 && !isFirstPaymentMade(tier.nStage),
            .m_szIcon = tier.szIcon,
            .m_szOff = tier.szOff};
}

}  // namespace kv
