#pragma once

namespace kv {

/// Fills the slots in which the lower rooms have declared what they need from the higher ones.
void fillNeeds();

}  // namespace kv
