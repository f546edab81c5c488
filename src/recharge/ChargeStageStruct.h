#pragma once

#include "recharge/tables/ChargeTemplateData.h"

namespace kv {

/// A recharge tier as this character sees it now.
struct ChargeStageStruct {
    u32 m_stage = 0;
    u32 m_request = 0;             ///< diamonds bought
    u32 m_first = 0, m_extra = 0;  ///< bonus of the first payment, and of later ones
    bool m_monthcard = false;      ///< the month card comes with it
    u32 m_mcardday = 0;            ///< days that are left of the running one
    bool m_isfirst = false;        ///< the bonus of the first payment is still to be had
    std::string m_szIcon, m_szOff;

    static ChargeStageStruct fillChargeStageStruct(const ChargeTemplate& tier);
};

}  // namespace kv
