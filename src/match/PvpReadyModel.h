#pragma once

#include <string>
#include <vector>

#include "core/ModelBase.h"
#include "protocol/CharRecords.h"

namespace kv {

struct NotifyPairSceneStart;
struct NotifyRoomCharChange;

struct PvpReadyEvent {
    static constexpr Message<u32> CHARINFO_UPDATE{"charinfoUpdate"};  // the player's place in the team
};

/// The match that the server has found: the player's own team, while everybody chooses a tank. It stays
/// until the next match.
class PvpReadyModel : public ModelBase {
public:
    static PvpReadyModel& getInstance();

    void initTeamInfo(const NotifyPairSceneStart& match);
    void updateCharInfo(const NotifyRoomCharChange& notice);

    u32 teamMateCount() const { return static_cast<u32>(m_team.size()); }  // with the player
    const CHAR_BRIEF* getCharInfoByIndex(u32 index) const {
        return index < m_team.size() ? &m_team[index] : nullptr;
    }
    i32 battleType() const { return m_type; }  // ROOM_TYPE
    u32 m_starSecond = 0;                      // for the choice

private:
    PvpReadyModel() = default;

    i32 m_type = 0;
    std::vector<CHAR_BRIEF> m_team;
};

}  // namespace kv
