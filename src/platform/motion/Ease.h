#pragma once

#include "platform/base/Types.h"

namespace kv {

/// How a change spreads over its time. IN starts slowly, OUT ends slowly.
enum class Ease : u8 {
    LINEAR,
    QUAD_IN,
    QUAD_OUT,
    QUAD_IN_OUT,
    CUBIC_OUT,
    QUINT_IN,
    QUINT_OUT,
    BOUNCE_IN,
    BOUNCE_OUT,
    BOUNCE_IN_OUT,
};

/// How much of the change is done when `part` (0 to 1) of the time is over.
double ease(Ease curve, double part);

}  // namespace kv
