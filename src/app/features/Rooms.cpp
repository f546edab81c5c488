/*
 * Brings in the rooms where players gather before a match: the list, ladder and free rooms, the
 * choice of tank, and the dialogs around them. Two resets take the player out of the room and out
 * of pairing, and a slot passes new ratings from the player layer to the room model.
 */
#include "app/features/Features.h"
#include "core/GameModel.h"
#include "match/RoomModel.h"
#include "player/PlayerNeeds.h"
#include "rooms/PvpPairView.h"
#include "rooms/PvpReadyWindow.h"
#include "rooms/PvpRoomListView.h"
#include "rooms/PvpSelectMapView.h"
#include "rooms/RoomDialogs.h"
#include "rooms/RoomInstanceView.h"
#include "rooms/RoomManager.h"
#include "rooms/RoomViews.h"

namespace kv {

void plugInRooms(Feature& feature) {
    feature.manager<RoomManager>();
    feature.screen<PvpRoomListView>(GameState::PVP_ROOM_LIST);
    feature.screen<LadderRoomView>(GameState::LADDER_ROOM);
    feature.screen<FreeRoomView>(GameState::FREE_ROOM);
    feature.screen<PvpReadyWindow>(GameState::PVP_CHOISE_TANK);
    feature.window<PvpPairView>(WindowId::UI_PVP_PAIR);
    feature.window<CreatePvpRoomView>(WindowId::UI_PVP_CREATE_ROOM);
    feature.window<SetRoomPasswordView>(WindowId::UI_SET_ROOM_PASSWORD);
    feature.window<EnterRoomPasswordView>(WindowId::UI_ENTER_ROOM_PASSWORD);
    feature.window<PvpSelectMapView>(WindowId::UI_PVP_SELECT_MAP);
    feature.window<FindRoomView>(WindowId::UI_FIND_ROOM);
    feature.window<RoomInstanceView>(WindowId::UI_SELECT_MAP, FILLS_SCREEN);

    feature.onReset([] { RoomModel::getInstance().setNoRoomInfo(); });
    // The pairing flag lives in the shared GameModel and not in RoomModel, so clearing the room
    // above doesn't touch it.
    feature.onReset([] { GameModel::getInstance().setPairing(false); });
    // The player layer can't include the room model, so the rating comes through this slot, with
    // the uuid telling whose it is.
    playerNeeds().updateCharElo = [](const std::string& uuid, u32 elo) {
        RoomModel::getInstance().updateCharElo(uuid, elo);
    };
}

}  // namespace kv
