#pragma once

#include "practice/battle/World.h"
#include "protocol/SceneMessages.h"

// How vehicles move: step by step on the grid, each as long as the speed wants it.

namespace kv::field {

constexpr i64 TICK = 1000 / 24;

/// A player's tank begins a step. The client doesn't wait for an answer: it is only corrected when the step
/// isn't possible, begins somewhere else, or comes much too early.
void requestStep(World& world, Vehicle& vehicle, const RequestMoveForward& request);

/// The computer drives a vehicle one step further, when the running one is about to end. False when there is
/// no room.
bool stepOn(World& world, Vehicle& vehicle, i32 direction);

/// Stands still at once, wherever it is.
void halt(World& world, Vehicle& vehicle);

/// Brings everybody to where they are now.
void driveOn(World& world);

}  // namespace kv::field
