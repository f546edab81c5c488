/*
 * Keeps the players of both sides in two lists and finds, seats, moves and updates them. A search
 * by account id ends in a seat, which is a camp and an index into its list, and the changing
 * methods work on that place. A seat or a pointer from here therefore holds only until the list
 * changes. Nothing here sends a message: that is left to the derived class.
 */
#include "match/CampModel.h"

#include <algorithm>

#include "protocol/RoomMessages.h"

namespace kv {

using namespace CAMP_TYPE;

std::vector<CHAR_BRIEF> CampTool::filterCharByCmp(const std::vector<CHAR_BRIEF>& players, i32 camp) {
    std::vector<CHAR_BRIEF> side;
    std::ranges::copy_if(players, std::back_inserter(side),
                         [=](const CHAR_BRIEF& player) { return player.bCamp == camp; });
    return side;
}

const CHAR_BRIEF* CampModel::getPlayerInfo(u32 accountId) const {
    const Seat seat = seatOf(accountId);
    return seat ? getPlayerInfoByIndex(seat.camp, seat.index) : nullptr;
}

const CHAR_BRIEF* CampModel::getPlayerInfoByIndex(i32 camp, i32 seat) const {
    const Players& side = getPlayerList(camp);
    // The sign is tested before the cast, which would turn -1 into a huge index.
    return seat >= 0 && static_cast<std::size_t>(seat) < side.size() ? &side[seat] : nullptr;
}

i32 CampModel::getPlayerInfoIndex(i32 camp, u32 accountId) const {
    const Players& side = getPlayerList(camp);
    const auto found =
        std::ranges::find(side, accountId, [](const CHAR_BRIEF& player) { return player.charData.nAcctId; });
    return found == side.end() ? -1 : static_cast<i32>(found - side.begin());
}

CampModel::Seat CampModel::seatOf(u32 accountId) const {
    for (const i32 camp : {CAMP_A, CAMP_B})
        if (const i32 index = getPlayerInfoIndex(camp, accountId); index >= 0) return {camp, index};
    return {};
}

// Replaces both lists. A player whose bCamp is neither A nor B gets no seat.
void CampModel::seatPlayers(const Players& all) {
    for (const i32 camp : {CAMP_A, CAMP_B})
        players(camp) = CampTool::filterCharByCmp(all, camp);
}

i32 CampModel::append(const CHAR_BRIEF& player, i32 camp) {
    players(camp).push_back(player);
    return static_cast<i32>(players(camp).size()) - 1;
}

// The seat must exist, as no check is made here. The player is moved out before erase closes the
// gap: taking seat 1 of three puts the player of seat 2 into seat 1.
CHAR_BRIEF CampModel::take(Seat seat) {
    const auto place = players(seat.camp).begin() + seat.index;
    CHAR_BRIEF player = std::move(*place);
    players(seat.camp).erase(place);
    return player;
}

// The old record is copied before it is overwritten, so that the caller can compare the two. The
// camp and the seat stay.
std::optional<CHAR_BRIEF> CampModel::update(const NotifyRoomCharChange& notice) {
    const Seat seat = seatOf(notice.m_charData.nAcctId);
    if (!seat) return std::nullopt;
    CHAR_BRIEF& player = players(seat.camp)[seat.index];
    const CHAR_BRIEF before = player;
    player.charData = notice.m_charData;
    player.otherData = notice.m_otherData;
    player.isOpenMic = notice.m_isOpenMic;
    return before;
}

}  // namespace kv
