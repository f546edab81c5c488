#pragma once

#include <random>

#include "platform/base/Types.h"

namespace kv {

/// The same for a player each time, so that what a test has seen comes again.
struct Luck {
    std::minstd_rand dice;
    bool comes(f64 chance) { return std::uniform_real_distribution(0.0, 1.0)(dice) < chance; }
};

}  // namespace kv
