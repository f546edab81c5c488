/*
 * Holds the state of the player's room and tells listeners what has changed in it. Most changes
 * are written first and sent afterwards, so a handler that asks the model gets the new state.
 * Seats come from the two camp lists, while readiness and loading progress are kept apart under
 * ids, so that they don't depend on where somebody sits. Entering a room replaces the facts, the
 * seats and the ready set in one go. The hall page is independent of all this.
 */
#include "match/RoomModel.h"

#include <algorithm>

#include "core/OthersWords.h"
#include "player/CharModel.h"
#include "player/tables/MapTables.h"

namespace kv {

using namespace CAMP_TYPE;
using namespace ROOM_TYPE;

HallRoomStruct HallRoomStruct::createRoomStructFromRoomInfo(const RoomInfo& room) {
    return {.id = room.m_nRoomId,
            .roomName = OthersWords::line(room.m_szName),
            .curNum = room.m_nNum,
            .maxNum = room.m_nMax,
            .mapId = room.m_mapId,
            .roomType = room.m_type,
            .battleMode = room.m_mode,
            .roomState = room.m_state,
            .clanId = room.m_nTeamId,
            .isValidate = room.m_isValidate == 1,
            .score = room.m_iElo};
}

// The clan, the password mark and the score keep their defaults. Both numbers come from the same
// field, so a battle of 6 reads 6 of 6.
HallRoomStruct HallRoomStruct::createRoomStructFromSceneInfo(const SceneInfo& scene) {
    return {.id = scene.m_nSceneId,
            .isIdScene = true,
            .roomName = OthersWords::line(scene.m_szName),
            .curNum = scene.m_nNum,
            .maxNum = scene.m_nNum,
            .mapId = scene.m_mapId,
            .roomType = scene.m_roomType,
            .battleMode = BATTLE_MODE::MODE_RANDOM,
            .roomState = ROOM_STATE_TYPE::RST_BATTLE,
            .isLookMax = scene.m_isLookerMax == 1};
}

RoomModel& RoomModel::getInstance() {
    static RoomModel model;
    return model;
}

// ---- the room

void RoomModel::initRoom(const EnterRoomOk& room) {
    // Assigns the whole base part at once, so no fact of the room before can survive. This method
    // dispatches nothing itself, so whoever shows the room has to read it afresh.
    static_cast<RoomFacts&>(*this) = {.roomType = room.m_bType,
                                      .modeType = room.m_mode,
                                      .roomId = room.m_nRoomId,
                                      .creatorId = room.m_nCreateId,
                                      .minNum = room.m_nMin,
                                      .maxNum = room.m_nMax,
                                      .roomTitle = OthersWords::line(room.m_szName)};
    m_mapId = room.m_nMapId;
    roomState.setSilently(room.m_state);
    password.setSilently(room.m_nPassword);
    seatPlayers(room.m_charVec);
    m_ready = {room.m_readyVec.begin(), room.m_readyVec.end()};
}

// An empty record takes the same way as a real one and so clears facts, seats and ready set.
// Loading progress and the hall list stay.
void RoomModel::setNoRoomInfo() {
    initRoom({});
}

// The same map again does nothing. MAP_CHANGE goes out before the numbers are adapted, so its
// listeners still see the old ones; MAX_NUM_CHANGE follows when they are set. An id without a
// templet changes only the map.
void RoomModel::setRoomMapId(u32 mapId) {
    if (mapId == m_mapId) return;
    m_mapId = mapId;
    dispatchMsg(RoomEvent::MAP_CHANGE);
    if (mapId == 0) {
        // The random map sets fixed numbers, whatever was open before: 2 to 6 players in a free
        // room, exactly 3 in a team match, otherwise 1 to 3.
        maxNum = roomType == ROOM_FREELY ? 6 : 3;
        minNum = roomType == ROOM_FREELY ? 2 : roomType == ROOM_TEAM_MATCH ? 3 : 1;
    } else if (const MapTemplet* map = MapTempletData::getTemplet(mapId)) {
        // Seats that were closed stay closed: 4 open seats on a map for 3 + 3 remain 4, while 6 on
        // a map for 2 + 2 become 4.
        maxNum = std::min(maxNum, map->nRedNum + map->nBlueNum);
        minNum = map->nMinNum;
    } else {
        return;
    }
    dispatchMsg(RoomEvent::MAX_NUM_CHANGE);
}

void RoomModel::replaceMaster(u32 accountId) {
    creatorId = accountId;
    dispatchMsg(RoomEvent::ROOM_MASTER_CHANGE);
}

void RoomModel::openSite(u32 count) {
    maxNum += count;
    dispatchMsg(RoomEvent::MAX_NUM_CHANGE);
}

void RoomModel::closeSite(u32 count) {
    // The numbers are unsigned: closing 3 of 2 seats has to give 0 and not wrap round.
    maxNum -= std::min(count, maxNum);
    dispatchMsg(RoomEvent::MAX_NUM_CHANGE);
}

// ---- the players

bool RoomModel::isSelfInRoom() const {
    return static_cast<bool>(seatOf(CharModel::getInstance().charOid));
}

// A copy, camp A before camp B. Later changes of the room don't reach it.
std::vector<CHAR_BRIEF> RoomModel::getAllPlayerInfoList() const {
    Players all = getPlayerList(CAMP_A);
    const Players& others = getPlayerList(CAMP_B);
    all.insert(all.end(), others.begin(), others.end());
    return all;
}

// The pointer leads into the camp's list, so it mustn't be kept across a change of the seats.
const CHAR_BRIEF* RoomModel::getPlayerInfoByUuid(const std::string& uuid) const {
    for (const i32 camp : {CAMP_A, CAMP_B})
        for (const CHAR_BRIEF& player : getPlayerList(camp))
            if (player.charData.szCharUuid == uuid) return &player;
    return nullptr;
}

// The message names only the camp. The new player is the last one in its list.
void RoomModel::addPlayer(const CHAR_BRIEF& player) {
    append(player, player.bCamp);
    dispatchMsg(RoomEvent::PLAYER_ADD, i32(player.bCamp));
}

/// The seat shows first that its player isn't ready any more.
void RoomModel::removeRoomPlayer(u32 accountId) {
    // The id leaves the ready set even if nobody with it has a seat.
    setReadyState(accountId, false);
    const Seat seat = seatOf(accountId);
    if (!seat) return;
    const CHAR_BRIEF player = take(seat);
    // The index is the seat that was left. Those behind it have already moved up when the
    // listeners hear of it.
    dispatchMsg(RoomEvent::PLAYER_REMOVE,
                RoomPlayerRemoveStruct{seat.camp, player.charData.szName, seat.index});
}

// With p, q, r in A and s in B, moving q reports old seat 1 and new seat 1, and r now has seat 1
// in A. The ready mark goes along, as it hangs on the account id.
void RoomModel::changeCamp(u32 accountId) {
    const Seat seat = seatOf(accountId);
    if (!seat) return;
    const i32 newSite = append(take(seat), seat.camp == CAMP_A ? CAMP_B : CAMP_A);
    dispatchMsg(RoomEvent::SITE_CHANGE, SiteChangeStruct{seat.index, seat.camp, newSite});
}

// One notice may send several messages, one for each kind of difference, or none. The new record
// is in its seat before the first of them.
void RoomModel::updateCharBrief(const NotifyRoomCharChange& notice) {
    const auto before = update(notice);
    if (!before) return;
    // These refer to the copy of the old record and to the notice, not to the seat, so a handler
    // that changes the lists can't disturb the comparisons.
    const auto &oldChar = before->charData, &newChar = notice.m_charData;
    const auto &oldTank = before->otherData, &newTank = notice.m_otherData;
    const u32 id = newChar.nAcctId;

    // Only camp A shows another look of the same tank.
    const bool hasNewLook = getPlayerCampType(id) == CAMP_A && oldTank.tankExternal != newTank.tankExternal;
    if (oldTank.tankId != newTank.tankId || oldTank.tankLevel != newTank.tankLevel || hasNewLook)
        dispatchMsg(RoomEvent::TANK_EXTERNAL_CHANGE, id);
    if (oldChar.bLevel != newChar.bLevel) dispatchMsg(RoomEvent::CHAR_LEVEL_CHANGE, id);
    if (oldChar.nAvatar != newChar.nAvatar) dispatchMsg(RoomEvent::CHAR_AVATAR_CHANGE, id);
    if (before->isOpenMic != notice.m_isOpenMic) dispatchMsg(RoomEvent::CHAR_MIC_CHANGE, id);
    if (oldChar.nVipLevel != newChar.nVipLevel) dispatchMsg(RoomEvent::CHAR_VIP_CHANGE, id);
}

// No message is sent for this, and an unknown uuid changes nothing.
void RoomModel::updateCharElo(const std::string& uuid, u32 elo) {
    for (const i32 camp : {CAMP_A, CAMP_B})
        for (CHAR_BRIEF& player : players(camp))
            if (player.charData.szCharUuid == uuid) {
                player.otherData.nElo = elo;
                return;
            }
}

// ---- who is ready

void RoomModel::setReadyState(u32 accountId, bool isReady) {
    if (isReady)
        m_ready.insert(accountId);
    else
        m_ready.erase(accountId);
    // Sent even if the player was in that state already.
    dispatchMsg(RoomEvent::SITE_READY_UPDATE, accountId);
}

void RoomModel::clearAllReadyState() {
    // The set is emptied before the first message. Every listener then finds nobody ready, and one
    // that changes the set doesn't upset this loop.
    for (const u32 accountId : std::exchange(m_ready, {}))
        dispatchMsg(RoomEvent::SITE_READY_UPDATE, accountId);
}

// A room with only the master in it counts as ready, and so does an empty one.
bool RoomModel::isAllPlayerReady() const {
    return std::ranges::all_of(getAllPlayerInfoList(), [this](const CHAR_BRIEF& player) {
        const u32 id = player.charData.nAcctId;
        return id == creatorId || isPlayerReady(id);
    });
}

// ---- loading

void RoomModel::setPlayerLoadAndDelay(const NotifyLoadedRate& rate) {
    // A later notice replaces the earlier one. The key is m_nTankId, and getPlayerLoadAndDelay
    // searches with an account id, so the lookup relies on that field holding one.
    m_loaded[rate.m_nTankId] = rate;
    dispatchMsg(RoomEvent::LOAD_AND_DELAY_CHANGE, rate);
}

// Null until the first notice for this id. The pointer survives notices for others, but not
// clearPlayerLoadAndDelay().
const NotifyLoadedRate* RoomModel::getPlayerLoadAndDelay(u32 accountId) const {
    const auto found = m_loaded.find(accountId);
    return found == m_loaded.end() ? nullptr : &found->second;
}

// ---- the hall

void RoomModel::initHallRoomList(std::vector<HallRoomStruct> rooms, i32 site) {
    m_curPageSite = site;
    m_hall = std::move(rooms);
    dispatchMsg(RoomEvent::ROOM_LIST_INIT);
}

}  // namespace kv
