#pragma once

#include <string>
#include <vector>

#include "net/NetMessage.h"
#include "protocol/CharRecords.h"
#include "protocol/MessageType.h"

// The PvP hall and its rooms: finding, creating and joining one, and everything that happens inside until a
// battle.

namespace kv {

namespace ROOM_STATE_TYPE {
inline constexpr i32 RST_WAIT = 1;
inline constexpr i32 RST_PAIR = 2;
inline constexpr i32 RST_BATTLE = 3;
}  // namespace ROOM_STATE_TYPE

/// What members do in a room. Some codes mean one thing as a request and another as a notice.
namespace ROOM_OP_TYPE {
inline constexpr i32 ROPT_LEAVE = 1;
inline constexpr i32 ROPT_MEMBER_READY = 2;
inline constexpr i32 ROPT_MEMBER_CANCEL = 3;
inline constexpr i32 ROPT_CHANGE_CAMP = 4;
inline constexpr i32 ROPT_IN_OUT_YY = 5;
inline constexpr i32 ROPT_LOOK_SCENE = 6;
inline constexpr i32 ROPT_KICKOUT = 20;
inline constexpr i32 ROPT_CLOSE = 21;  // closes a place
inline constexpr i32 ROPT_OPEN = 22;
inline constexpr i32 ROPT_PASSWORD = 23;     // the target is the new password, 0 for none
inline constexpr i32 ROPT_ENTER_SCENE = 24;  // the master starts the battle
inline constexpr i32 ROPT_BAN_YY_SWAITCH = 25;
inline constexpr i32 ROPT_SVR_REPLEADER = 100;   // the target is the new master
inline constexpr i32 ROPT_SVR_PASSWORD = 101;    // what the others hear of ROPT_PASSWORD
inline constexpr i32 ROPT_SVR_ALL_CANCEL = 102;  // nobody is ready any more
}  // namespace ROOM_OP_TYPE

/// A room of the hall's list.
struct RoomInfo {
    u32 m_nRoomId{}, m_nNum{}, m_nMax{};
    u32 m_mapId{};  // 0 is a random map
    u8 m_mode{}, m_state{};
    u8 m_isValidate{};  // 1: it has a password
    u8 m_type{};
    std::string m_szName;
    u32 m_nTeamId{};
    i32 m_iElo{};

    void fields(auto& wire) {
        wire(m_nRoomId, m_nNum, m_nMax, m_mapId, m_mode, m_state, m_isValidate, m_type, m_szName, m_nTeamId,
             m_iElo);
    }
};

/// A running battle of the hall's list.
struct SceneInfo {
    u32 m_nSceneId{}, m_nNum{}, m_nAllNum{}, m_mapId{};
    u8 m_inBattle{}, m_roomType{}, m_isLookerMax{};
    u32 m_startTime{};
    std::string m_szName;

    void fields(auto& wire) {
        wire(m_nSceneId, m_nNum, m_nAllNum, m_mapId, m_inBattle, m_roomType, m_isLookerMax, m_startTime,
             m_szName);
    }
};

/// Asks for one page of the hall.
struct RequestInHall : NetMessage<MSG_REQUEST_IN_HALL> {
    u8 m_bType{};
    i32 m_iSite{};  // place of the page's first entry

    void fields(auto& wire) { wire(m_bType, m_iSite); }
};

/// One page of the hall: rooms, then running battles.
struct NotifyHallDisplayList : NetMessage<MSG_NOTIFY_HALL_DISPLAY_LIST> {
    std::vector<RoomInfo> m_roomList;
    std::vector<SceneInfo> m_sceneList;
    i32 m_iSite{};
    u8 m_bType{};

    void fields(auto& wire) { wire(m_roomList, m_sceneList, m_iSite, m_bType); }
};

/// Opens a room, with the sender as its master.
struct RequestCreateRoom : NetMessage<MSG_REQUEST_CREATE_ROOM> {
    u8 m_bType{}, m_bMode{};
    u32 m_mapId{}, m_passWord{};
    std::string m_szName;

    void fields(auto& wire) { wire(m_bType, m_bMode, m_mapId, m_passWord, m_szName); }
};

/// Joins a room that was picked in the hall or looked up by its number.
struct RequestJoinRoom : NetMessage<MSG_REQUEST_JOIN_ROOM> {
    u32 m_nRoomId{};
    u8 m_bType{}, m_bMode{};
    u32 m_mapId{};
    u32 m_nPassword{};  // 0 for a room without one

    void fields(auto& wire) { wire(m_nRoomId, m_bType, m_bMode, m_mapId, m_nPassword); }
};

/// The player is in a room now.
struct EnterRoomOk : NetMessage<MSG_ENTER_ROOM_OK> {
    u32 m_nRoomId{};
    u32 m_nCreateId{};  // the master
    u32 m_nMapId{}, m_nMax{};
    u32 m_nMin{};  // members needed to start
    u32 m_nPassword{};
    std::string m_szName;
    u8 m_state{}, m_bType{}, m_mode{};
    std::vector<u32> m_readyVec;  // character ids
    std::vector<CHAR_BRIEF> m_charVec;
    std::vector<u32> m_banYYVec, m_outYYVec;

    void fields(auto& wire) {
        wire(m_nRoomId, m_nCreateId, m_nMapId, m_nMax, m_nMin, m_nPassword, m_szName, m_state, m_bType,
             m_mode, m_readyVec, m_charVec, m_banYYVec, m_outYYVec);
    }
};

/// Asks for one of the room's operations.
struct RequestRoomOp : NetMessage<MSG_REQUEST_ROOM_OP> {
    u8 m_roomOp{};
    u32 m_nTarget{};  // all bits set: the sender itself

    void fields(auto& wire) { wire(m_roomOp, m_nTarget); }
};

/// One of the room's operations has happened.
struct NotifyRoomOp : NetMessage<MSG_NOTIFY_ROOM_OP> {
    u8 m_roomOp{};
    u32 m_nStartOid{}, m_nTarget{};

    void fields(auto& wire) { wire(m_roomOp, m_nStartOid, m_nTarget); }
};

/// Somebody joined the room.
struct NotifyRoomAdd : NetMessage<MSG_NOTIFY_ROOM_ADD> {
    CHAR_BRIEF m_charData;

    void fields(auto& wire) { wire(m_charData); }
};

/// A member has another tank, or other data.
struct NotifyRoomCharChange : NetMessage<MSG_NOTIFY_ROOM_CHAR_CHANGE> {
    PLAYER_BRIEF m_charData;
    OTHER_BRIEF m_otherData;
    u8 m_isOpenMic{};

    void fields(auto& wire) { wire(m_charData, m_otherData, m_isOpenMic); }
};

/// The master picks the room's map.
struct RequestSetMap : NetMessage<MSG_SET_ROOM_MAP> {
    u32 m_nMapId{};

    void fields(auto& wire) { wire(m_nMapId); }
};

/// The room has another map.
struct NotifyRoomMap : NetMessage<MSG_NOTIFY_ROOM_MAP> {
    u32 m_nMapId{};  // 0 is a random map

    void fields(auto& wire) { wire(m_nMapId); }
};

/// A member who isn't ready will be sent away after so many seconds.
struct NotifyKickoutCountdown : NetMessage<MSG_NOTIFY_KICKOUT_COUNTDOWN> {
    u32 m_charId{}, m_nCount{};

    void fields(auto& wire) { wire(m_charId, m_nCount); }
};

/// The member may stay.
struct ClearKickoutCountdown : NetMessage<MSG_CLEAR_KICKOUT_COUNTDOWN> {
    u32 m_charId{};

    void fields(auto& wire) { wire(m_charId); }
};

// Nothing in the client uses what follows.

/// Somebody invites the player into a room.
struct NotifyRoomInvite : NetMessage<MSG_NOTIFY_ROOM_INVITE> {
    std::string m_start;
    u32 m_nRoomId{};
    u8 m_bType{};
    u32 m_nPassword{}, m_nStartId{}, m_nMapId{};

    void fields(auto& wire) { wire(m_start, m_nRoomId, m_bType, m_nPassword, m_nStartId, m_nMapId); }
};

/// Another player came into the hall.
struct AddPlayerList : NetMessage<MSG_ADD_PLAYER_LIST> {
    PLAYER_BRIEF m_playerInfo;

    void fields(auto& wire) { wire(m_playerInfo); }
};

/// Another player left the hall.
struct DelPlayerList : NetMessage<MSG_DEL_PLAYER_LIST> {
    u32 m_acctId{};

    void fields(auto& wire) { wire(m_acctId); }
};

/// Another player of the hall has changed.
struct UpdatePlayerList : NetMessage<MSG_UPDATE_PLAYER_LIST> {
    u32 m_acctId{};
    i32 m_elo{};
    u8 m_vipLevel{};

    void fields(auto& wire) { wire(m_acctId, m_elo, m_vipLevel); }
};

}  // namespace kv
