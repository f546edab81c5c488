#pragma once

#include <string>
#include <vector>

#include "practice/answers/Commander.h"

namespace kv {

/// Somebody to meet, in the leaderboards and in the chat: a player, or one whom the server plays.
struct Townsperson {
    std::string uuid, name;
    u32 oid = 0, level = 0, vipLevel = 0, avatar = 0;
    i32 power = 0;
    std::vector<TankInstance> tanks;  // the best first
    u32 points = 0, wins = 0;         // of the competition
    u32 helps = 0, worships = 0;      // favours of others so far
    u32 gives = 0, left = 0;          // research material: for each helper, and in all
};

/// Whom the server plays. They outlast the players.
class Townspeople {
public:
    explicit Townspeople(const PracticeServer& server);

    std::vector<Townsperson> people;
    Townsperson* find(const std::string& uuid);
    /// Together with the players, the strongest first.
    std::vector<Townsperson> everybody() const;

private:
    const PracticeServer& m_server;
};

}  // namespace kv
