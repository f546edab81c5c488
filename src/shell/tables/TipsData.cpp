#include "shell/tables/TipsData.h"

#include <cmath>
#include <random>

namespace kv {

std::string TipsData::getRundomTipByCondation(u32 charLevel, u32 vipLevel) {
    std::vector<const std::string*> fitting;
    for (const auto& tip : s_rows)
        if (tip.nMinCharLevel <= charLevel && charLevel < tip.nMaxCharLevel && tip.nMinVipLevel <= vipLevel &&
            vipLevel < tip.nMaxVipLevel)
            fitting.push_back(&tip.szTip);
    if (fitting.empty()) return {};

    // Rounding makes the first and the last tip come up half as often as the others.
    static std::minstd_rand random{std::random_device()()};
    const f64 place = std::uniform_real_distribution<f64>(0, static_cast<f64>(fitting.size() - 1))(random);
    return *fitting[static_cast<std::size_t>(std::floor(place + 0.5))];
}

}  // namespace kv
