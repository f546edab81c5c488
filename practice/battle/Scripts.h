#pragma once

#include "practice/battle/World.h"

// What the map's scripts do on the server. What they show is the client's affair.

namespace kv {

void runScripts(World& world, const std::vector<ScriptStruct>& scripts);
/// Runs the scripts of zones that a player's tank has entered, each once.
void enterZones(World& world);

}  // namespace kv
