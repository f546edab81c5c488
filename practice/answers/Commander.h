#pragma once

#include "practice/PracticePlayer.h"
#include "protocol/CharMessages.h"
#include "protocol/ItemMessages.h"
#include "protocol/TankMessages.h"

namespace kv {

/// A player's commander with everything that belongs to it. Other features change it and tell the client.
struct Commander {
    CHAR_BASIC character;  // without a name there is none yet
    CHAR_CURRENCY currency;
    std::vector<TankInstance> tanks;
    std::map<i32, std::vector<ITEM_INSTANCE>> items;  // by CONTAINER_TYPE

    bool exists() const { return !character.name.empty(); }
    /// Names the player, and hands out what a commander begins with. An account named "rich" begins with a
    /// great deal.
    void create(const PracticePlayer& player, i32 sex, const std::string& name);
};

}  // namespace kv
