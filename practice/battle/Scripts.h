#pragma once

#include "practice/battle/World.h"

// What the map's scripts do on the server. What they show is the client's affair.

namespace kv::field {

/// The map's table may name dialogs that none of its scripts shows: they are said from the beginning on, one
/// after the other.
class Speaker {
public:
    explicit Speaker(const World& world);
    void speak(World& world);

private:
    std::vector<u32> m_dialogs;
    std::size_t m_next = 0;
    i64 m_nextAt = 1000;
};

void runScripts(World& world, const std::vector<ScriptStruct>& scripts);
/// Runs the scripts of zones that a player's tank has entered, each once.
void enterZones(World& world);

}  // namespace kv::field
