#pragma once

#include <array>
#include <nlohmann/json_fwd.hpp>
#include <string>

#include "platform/base/Types.h"

// The rows of the leaderboards, as the query scripts answer them.

namespace kv {

/// A commander in the ranking by power, who may hand out research material to those who help.
struct CharRankStruct {
    i32 rank = 0;
    std::string charName, value, charUuid;  // the value is the power
    u32 totalWorship = 0;                   // how often somebody has helped
    u32 giveNum = 0, leftNum = 0;           // what each helper gets, and what is left of it

    static CharRankStruct fillData(const nlohmann::json& row);
};

/// A player in the ranking of the competition, with the five best tanks. A tank without an id is none.
struct PvpRankStruct {
    struct Tank {
        u32 id = 0, level = 0, star = 0, grade = 0, power = 0;
    };

    i32 rank = 0;
    std::string charName, value;  // the value is the points
    u32 charLevel = 0, winmatch = 0;
    i32 avatarId = 0;
    std::array<Tank, 5> tanks;

    static PvpRankStruct fillData(const nlohmann::json& row);
};

/// The best tank of a player.
struct FirstTankRankStruct {
    std::string charUuid, name;
    u32 charWorship = 0;  // how often the player was worshipped
    u32 tankId = 0, tankLevel = 0, tankStar = 0, tankGrade = 0, tankPower = 0;

    static FirstTankRankStruct fillData(const nlohmann::json& row);
};

/// One of the players who were worshipped most.
struct CharPopularStruct {
    i32 rank = 0;
    std::string charName;
    u32 charWorship = 0, charAvatar = 0, charPower = 0;

    static CharPopularStruct fillData(const nlohmann::json& row);
};

}  // namespace kv
