#pragma once

#include "core/tables/GameTable.h"

namespace kv {

/// An amount of diamonds that can be bought at once, and what comes on top.
struct ChargeTemplate {
    u32 nStage{};            ///< tier; 1 to 10 remember whether their first payment was made
    u32 nRequest{};          ///< diamonds bought
    u32 nFirst{}, nExtra{};  ///< bonus of the first payment, and of later ones
    u32 nMonthCard{};        ///< 1: the month card comes with it
    std::string szIcon;
    std::string szOff;  ///< not empty: the first bonus carries the double mark

    KV_COLUMNS(nStage, nRequest, nFirst, nExtra, nMonthCard, szIcon, szOff)
    u32 key() const { return nStage; }
};
class ChargeTemplateData : public KeyedTable<ChargeTemplate> {
public:
    /// All tiers by rising amount.
    static std::vector<const ChargeTemplate*> getTempletList() {
        auto tiers = getAllTemplet();
        std::ranges::stable_sort(tiers, {}, &ChargeTemplate::nRequest);
        return tiers;
    }
};

}  // namespace kv
