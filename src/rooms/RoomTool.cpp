/*
 * Turns wishes of the hall and the rooms into messages to the server, and answers small questions
 * about the current room and its maps. Some requests are first checked against RoomModel or
 * GameModel and dropped, with or without a tip, when they can't succeed. No method changes the
 * room itself.
 */
#include "rooms/RoomTool.h"

#include <algorithm>

#include "core/GameModel.h"
#include "core/GameText.h"
#include "core/Tip.h"
#include "match/RoomModel.h"
#include "net/NetMsg.h"
#include "player/CharModel.h"
#include "player/PendingAnswer.h"
#include "player/tables/MapTables.h"

namespace kv {

namespace {

using namespace CAMP_TYPE;

// A ladder room with five places lets one be closed only while at most three players are in: with
// 3 it may, with 4 it may not. Other kinds of room allow it as long as maxNum differs from minNum.
bool canCloseSite() {
    constexpr u32 LADDER_SEATS = 5;
    constexpr i32 LADDER_TEAM = 3;
    if (room().roomType == ROOM_TYPE::ROOM_PVP)
        return room().maxNum != LADDER_SEATS || RoomTool::getPlayerNum() <= LADDER_TEAM;
    return room().maxNum != room().minNum;
}

}  // namespace

void RoomTool::notifyInHall(i32 roomType, i32 site) {
    NetMsg::send(RequestInHall{.m_bType = u8(roomType), .m_iSite = site});
}

void RoomTool::reqCreateRoom(u32 mapId, i32 roomType, const std::string& name) {
    sendAndWait(RequestCreateRoom{.m_bType = u8(roomType), .m_mapId = mapId, .m_szName = name},
                {MSG_ENTER_ROOM_OK});
}

void RoomTool::reqJoinRoom(u32 roomId, i32 roomType, i32 mode, u32 password) {
    sendAndWait(
        RequestJoinRoom{
            .m_nRoomId = roomId, .m_bType = u8(roomType), .m_bMode = u8(mode), .m_nPassword = password},
        {MSG_ENTER_ROOM_OK});
}

// Only closing is checked beforehand, and a refusal is silent: no message goes out and no tip
// appears.
void RoomTool::sendTeamOptionRequest(i32 operation, u32 target) {
    if (operation == ROOM_OP_TYPE::ROPT_CLOSE && !canCloseSite()) return;
    NetMsg::send(RequestRoomOp{.m_roomOp = u8(operation), .m_nTarget = target});
}

void RoomTool::selfChangeCampHandle() {
    const u32 self = CharModel::getInstance().charOid;
    // A member who is ready has to cancel that first; the master is exempt.
    if (!isSelfRoomMaster() && room().isPlayerReady(self)) return tellPlayer(GameText::TIP_61);
    const bool isBlue = room().getPlayerCampType(self) == CAMP_A;
    const auto& others = room().getPlayerList(isBlue ? CAMP_B : CAMP_A);
    // Each side holds half of the places. With maxNum 6, three players over there make 2 * 3 == 6,
    // and the side is full.
    if (2 * others.size() == room().maxNum) return tellPlayer(isBlue ? GameText::TIP_60 : GameText::TIP_59);
    // A second tap before the answer would lead back again.
    sendAndWait(RequestRoomOp{.m_roomOp = ROOM_OP_TYPE::ROPT_CHANGE_CAMP, .m_nTarget = SELF},
                {MSG_NOTIFY_ROOM_OP});
}

void RoomTool::requestSetMap(u32 mapId) {
    NetMsg::send(RequestSetMap{.m_nMapId = mapId});
}

void RoomTool::requestStarMatch(i32 roomType) {
    if (GameModel::getInstance().isPairing()) return tellPlayer(GameText::TIP_132);
    NetMsg::send(RequestStartMatch{.m_bType = u8(roomType)});
}

void RoomTool::reqStopMatch() {
    NetMsg::send(RequestStopMatch());
}

i32 RoomTool::getPlayerNum() {
    return i32(room().getPlayerList(CAMP_A).size() + room().getPlayerList(CAMP_B).size());
}

bool RoomTool::isSelfRoomMaster() {
    return room().creatorId == CharModel::getInstance().charOid;
}

std::string RoomTool::getMapname(u32 mapId) {
    if (mapId == MapTempletData::RANDOM_MAP_ID) return GameText::CONTROL_TEXT122;
    const auto* map = MapTempletData::getTemplet(mapId);
    return map ? map->szMapName : "";
}

std::vector<u32> RoomTool::getMapList() {
    std::vector<u32> maps{MapTempletData::RANDOM_MAP_ID};
    for (const MapTemplet* map : MapTempletData::getPVPTempletList(BATTLE_MODE::MODE_RANDOM))
        maps.push_back(map->nMapId);
    // The sort decides the final order, so the random entry stays in front only while its id is
    // the smallest.
    std::ranges::sort(maps);
    return maps;
}

}  // namespace kv
