#pragma once

#include <memory>

namespace kv {

// One turn of the main loop: input, network, timers, drawing. Handlers close and release what they run in all
// day long; whatever is handed in here lives on until the turn is over.

void keepForThisTurn(std::shared_ptr<const void> object);
/// Called by the main loop (and by tests) between two turns.
void endTurn();

}  // namespace kv
