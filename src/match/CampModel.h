#pragma once

#include <array>
#include <optional>
#include <vector>

#include "core/ValueModel.h"
#include "protocol/BattleCodes.h"
#include "protocol/CharRecords.h"

namespace kv {

struct NotifyRoomCharChange;

struct CampTool {
    /// Those who stand on this side, in their order.
    static std::vector<CHAR_BRIEF> filterCharByCmp(const std::vector<CHAR_BRIEF>& players, i32 camp);
};

/// Players on two sides, CAMP_A and CAMP_B: those of a room, or of a battle.
///
/// A player's seat is the place in the list of the side: when somebody leaves, those behind move up. Players
/// are known by their account ids.
class CampModel : public ValueModel {
public:
    using Players = std::vector<CHAR_BRIEF>;

    /// Every other camp than A gives B.
    const Players& getPlayerList(i32 camp) const { return m_camps[indexOf(camp)]; }
    const CHAR_BRIEF* getPlayerInfo(u32 accountId) const;
    const CHAR_BRIEF* getPlayerInfoByIndex(i32 camp, i32 seat) const;
    i32 getPlayerInfoIndex(i32 camp, u32 accountId) const;  // -1: not on that side

protected:
    struct Seat {
        i32 camp = CAMP_TYPE::CAMP_NONE, index = -1;
        explicit operator bool() const { return index >= 0; }
    };

    /// Camp A is searched first.
    Seat seatOf(u32 accountId) const;
    void seatPlayers(const Players& players);
    /// Gives the seat that the player takes, at the end of the side.
    i32 append(const CHAR_BRIEF& player, i32 camp);
    CHAR_BRIEF take(Seat seat);
    /// Puts the new data into the player's seat. Gives what was there; nothing when the player isn't known.
    std::optional<CHAR_BRIEF> update(const NotifyRoomCharChange& notice);
    Players& players(i32 camp) { return m_camps[indexOf(camp)]; }

private:
    static std::size_t indexOf(i32 camp) { return camp == CAMP_TYPE::CAMP_A ? 0 : 1; }

    std::array<Players, 2> m_camps;
};

}  // namespace kv
