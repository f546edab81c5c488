#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "match/CampModel.h"
#include "protocol/MatchMessages.h"
#include "protocol/RoomMessages.h"

namespace kv {

/// A player has changed sides.
struct SiteChangeStruct {
    i32 oldSiteNo = 0, oldCamp = 0, newSiteNo = 0;
};
/// A player has left the room.
struct RoomPlayerRemoveStruct {
    i32 campType = 0;
    std::string playerName;
    i32 siteNo = 0;
};

/// What `RoomModel` tells. A number is the player's account id, where nothing else is said.
struct RoomEvent {
    static constexpr Message<> MAP_CHANGE{"mapChange"};
    static constexpr Message<> ROOM_LIST_INIT{"roomListInit"};
    static constexpr Message<i32> PLAYER_ADD{"playerAdd"};  // the player's camp
    static constexpr Message<RoomPlayerRemoveStruct> PLAYER_REMOVE{"playerRemove"};
    static constexpr Message<u32> SITE_READY_UPDATE{"siteReadyUpdate"};
    static constexpr Message<> ROOM_MASTER_CHANGE{"roomMasterChange"};
    static constexpr Message<SiteChangeStruct> SITE_CHANGE{"siteChange"};
    static constexpr Message<u32> TANK_EXTERNAL_CHANGE{"tankExternalChange"};
    static constexpr Message<> MAX_NUM_CHANGE{"maxNumChange"};
    static constexpr Message<> ROOM_STATE_CHANGE{"roomStateChange"};
    static constexpr Message<> PASSWORD_CHANGE{"passwordChange"};
    static constexpr Message<NotifyLoadedRate> LOAD_AND_DELAY_CHANGE{"loadAndDelayChange"};
    static constexpr Message<u32> CHAR_LEVEL_CHANGE{"charLevelChange"};
    static constexpr Message<u32> CHAR_AVATAR_CHANGE{"charAvatarChange"};
    static constexpr Message<u32> CHAR_VIP_CHANGE{"charVipChange"};
    static constexpr Message<u32> CHAR_MIC_CHANGE{"charMicChange"};
};

/// One line of the hall: a room, or a battle that is running.
struct HallRoomStruct {
    u32 id = 0;
    bool isIdScene = false;  // a running battle
    std::string roomName;
    u32 curNum = 0, maxNum = 0, mapId = 0;
    i32 roomType = 0, battleMode = 0, roomState = 0;
    u32 clanId = 0;
    bool isValidate = false;  // it has a password
    bool isLookMax = false;   // nobody more may watch
    i32 score = 0;

    static HallRoomStruct createRoomStructFromRoomInfo(const RoomInfo& room);
    /// A running battle shows as full.
    static HallRoomStruct createRoomStructFromSceneInfo(const SceneInfo& scene);
};

/// The room as the server has described it; all 0 and empty without one.
struct RoomFacts {
    i32 roomType = 0, modeType = 0;  // ROOM_TYPE, BATTLE_MODE
    u32 roomId = 0;
    u32 creatorId = 0;           // the master's account id
    u32 minNum = 0, maxNum = 0;  // players that a battle needs, and open seats of both camps
    std::string roomTitle;
};

/// The room in which the player sits, with everybody in it, and the page of the hall that is on the screen.
///
/// Only notices change it. Whoever leaves the room keeps its facts until the next one: `isSelfInRoom` tells
/// whether they still mean anything.
class RoomModel : public CampModel, public RoomFacts {
public:
    static constexpr u32 NO_CHAR = 0, NO_PASSWORD = 0;

    static RoomModel& getInstance();

    // The room
    void initRoom(const EnterRoomOk& room);
    void setNoRoomInfo();
    Value<u32> roomState{*this, RoomEvent::ROOM_STATE_CHANGE};  // ROOM_STATE_TYPE
    Value<u32> password{*this, RoomEvent::PASSWORD_CHANGE};
    /// 0 is a random map. The seats follow the map: they may become fewer, never more.
    u32 roomMapId() const { return m_mapId; }
    void setRoomMapId(u32 mapId);
    void replaceMaster(u32 accountId);
    void openSite(u32 count);
    void closeSite(u32 count);

    // The players
    bool isSelfInRoom() const;
    std::vector<CHAR_BRIEF> getAllPlayerInfoList() const;
    const CHAR_BRIEF* getPlayerInfoByUuid(const std::string& uuid) const;
    i32 getPlayerCampType(u32 accountId) const { return seatOf(accountId).camp; }
    i32 getPlayerSiteNo(u32 accountId) const { return seatOf(accountId).index; }  // -1: not here
    void addPlayer(const CHAR_BRIEF& player);
    void removeRoomPlayer(u32 accountId);
    void changeCamp(u32 accountId);
    void updateCharBrief(const NotifyRoomCharChange& notice);
    void updateCharElo(const std::string& uuid, u32 elo);

    // Who is ready
    void setReadyState(u32 accountId, bool isReady);
    void clearAllReadyState();
    bool isPlayerReady(u32 accountId) const { return m_ready.contains(accountId); }
    /// The master needn't say so.
    bool isAllPlayerReady() const;

    // How far each player has loaded the battle, by account id
    void setPlayerLoadAndDelay(const NotifyLoadedRate& rate);
    const NotifyLoadedRate* getPlayerLoadAndDelay(u32 accountId) const;
    void clearPlayerLoadAndDelay() { m_loaded.clear(); }

    // The hall
    void initHallRoomList(std::vector<HallRoomStruct> rooms, i32 site);
    const std::vector<HallRoomStruct>& getRoomList() const { return m_hall; }
    i32 curPageSite() const { return m_curPageSite; }

private:
    RoomModel() = default;

    u32 m_mapId = 0;
    std::set<u32> m_ready;
    std::map<u32, NotifyLoadedRate> m_loaded;
    std::vector<HallRoomStruct> m_hall;
    i32 m_curPageSite = 0;
};

/// The room that the player is in.
inline RoomModel& room() {
    return RoomModel::getInstance();
}

}  // namespace kv
