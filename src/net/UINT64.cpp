/*
 * Prints the two halves as separate decimal numbers, not as one 64-bit value.
 */
#include "net/UINT64.h"

namespace kv {

std::string UINT64::toString() const {
    return " low:" + std::to_string(lowpart) + " high:" + std::to_string(hipart);
}

}  // namespace kv
