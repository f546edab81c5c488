#pragma once

#include <map>

#include "practice/PracticeServer.h"
#include "protocol/ActivityMessages.h"

namespace kv {

/// The activities of this server's first weeks. They begin and end by their times; then the players hear of
/// it, and a ranking that ends pays who stands on it.
class OpenActivities {
public:
    explicit OpenActivities(PracticeServer& server);

    struct Place {
        std::string uuid, name;
        u32 level = 0, avatar = 0;
        i32 power = 0;
        u32 progress = 0;  // what the ranking counts; for stages the map of the farthest one
    };
    using Ranking = std::vector<Place>;

    /// Times may be changed: the states follow within a second.
    std::vector<ActivityInfo> list;
    /// Who leads the ranking of this OPEN_SERVICE_ACTIVITY_TYPE now.
    Ranking leaders(i32 type, std::size_t count) const;
    /// Who did so when it ended; before that it is the same.
    Ranking settled(i32 type, std::size_t count);

private:
    void follow();
    void settle(u32 activityId);
    bool isOver(i32 type) const;

    PracticeServer& m_server;
    std::map<i32, Ranking> m_settled;
    Subscription m_clock;
};

}  // namespace kv
