/*
 * Ties a player's hall and room requests to the Rooms that the whole server shares, after taking
 * the player out of any earlier room. The handlers hold link, player and rooms by reference, so
 * all three must outlive them. Stopping a search goes straight to Matches, while starting one
 * passes through Rooms, which knows the player's room.
 */
#include "practice/Answers.h"
#include "practice/answers/Rooms.h"

namespace kv {

/// The hall, its rooms, and the search for opponents.
void answerRooms(PracticeLink& link, PracticePlayer& player) {
    Rooms& rooms = link.server().part<Rooms>();
    rooms.leave(player.accountId);  // who comes anew begins at home
    link.on<RequestInHall>([&](const RequestInHall& request) { rooms.showPage(player, request.m_iSite); });
    link.on<RequestCreateRoom>([&](const RequestCreateRoom& request) { rooms.open(player, request); });
    link.on<RequestJoinRoom>([&](const RequestJoinRoom& request) { rooms.join(player, request); });
    link.on<RequestRoomOp>([&](const RequestRoomOp& request) { rooms.operate(player, request); });
    link.on<RequestSetMap>([&](const RequestSetMap& request) { rooms.chooseMap(player, request.m_nMapId); });
    link.on<RequestStartMatch>([&](const RequestStartMatch&) { rooms.searchMatch(player); });
    link.on<RequestStopMatch>(
        [&link, &player](const RequestStopMatch&) { link.server().part<Matches>().cancel(player); });
}

}  // namespace kv
