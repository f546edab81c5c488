#include "platform/base/Turn.h"

#include <utility>
#include <vector>

namespace kv {

namespace {
std::vector<std::shared_ptr<const void>>& kept() {
    static std::vector<std::shared_ptr<const void>> objects;
    return objects;
}
}  // namespace

void keepForThisTurn(std::shared_ptr<const void> object) {
    kept().push_back(std::move(object));
}

void endTurn() {
    // What dies here may let go of more: that belongs to the next turn.
    const auto ending = std::exchange(kept(), {});
}

}  // namespace kv
