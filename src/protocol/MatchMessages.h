#pragma once

#include <vector>

#include "net/NetMessage.h"
#include "protocol/CharRecords.h"
#include "protocol/MessageType.h"

// From the search for opponents to the first picture of the battle, and the choice on the result screen.

namespace kv {

/// How the player comes into a battle.
namespace ENTER_SCENE_TYPE {
inline constexpr i32 EST_NATURAL = 0;
inline constexpr i32 EST_MIDWAY = 1;  // it has begun already
inline constexpr i32 EST_LOOKER = 2;  // only to watch
}  // namespace ENTER_SCENE_TYPE

/// How busy one kind of matches is. Nothing in the client shows it.
struct PvpPairInfo {
    u8 m_type{};
    u32 m_nAvgTime{}, m_nCount{};

    void fields(auto& wire) { wire(m_type, m_nAvgTime, m_nCount); }
};

/// Begins to search for opponents, alone or with the members of the room.
struct RequestStartMatch : NetMessage<MSG_REQUEST_START_MATCH> {
    u8 m_bType{};

    void fields(auto& wire) { wire(m_bType); }
};

/// Ends the search.
struct RequestStopMatch : NetMessage<MSG_REQUEST_STOP_MATCH> {
    void fields(auto&) {}
};

/// The search is on.
struct NotifyStartMatch : NetMessage<MSG_NOTIFY_START_MATCH> {
    u32 m_nPairTime{};
    PvpPairInfo m_pairInfo;

    void fields(auto& wire) { wire(m_nPairTime, m_pairInfo); }
};

/// The search has ended without a match.
struct NotifyStopMatch : NetMessage<MSG_NOTIFY_STOP_MATCH> {
    void fields(auto&) {}
};

/// Opponents are found: everybody now picks a tank.
struct NotifyPairSceneStart : NetMessage<MSG_NOTIFY_PAIR_SCENE> {
    u32 m_nSceneId{}, m_nMapId{};
    u8 m_type{};
    std::vector<CHAR_BRIEF> m_charData;
    u32 m_nTime{};  // seconds to choose

    void fields(auto& wire) { wire(m_nSceneId, m_nMapId, m_type, m_charData, m_nTime); }
};

/// The battle of a room or match begins to load.
struct NotifyStartGame : NetMessage<MSG_NOTIFY_START_GAME> {
    u32 m_nSceneId{}, m_nMapId{};
    u8 m_type{};                         // ROOM_TYPE
    std::vector<CHAR_BRIEF> m_charData;  // the fighters of both sides
    std::vector<CHAR_BRIEF> m_backData;  // players whose tanks are loaded as well
    u8 m_bEnterType{};                   // ENTER_SCENE_TYPE

    void fields(auto& wire) { wire(m_nSceneId, m_nMapId, m_type, m_charData, m_backData, m_bEnterType); }
};

/// Another player joins the running battle.
struct NotifyMidwayJoin : NetMessage<MSG_NOTIFY_MIDWAY_JOIN> {
    CHAR_BRIEF m_charBrief;

    void fields(auto& wire) { wire(m_charBrief); }
};

/// Tells the others how far this client has loaded.
struct SyncLoadAndDelay : NetMessage<MSG_SYNC_LOAD_DELAY> {
    u32 m_nSceneId{};
    u32 m_nTankId{};  // the sender's character id, not a tank
    u32 m_nDelay{};   // ping in milliseconds
    u32 m_nLoaded{};  // percent

    void fields(auto& wire) { wire(m_nSceneId, m_nTankId, m_nDelay, m_nLoaded); }
};

/// How far another player has loaded.
struct NotifyLoadedRate : NetMessage<MSG_NOTIFY_LOADED_RATE> {
    u32 m_nTankId{};  // a character id, not a tank
    u32 m_nDelay{}, m_nLoaded{};

    void fields(auto& wire) { wire(m_nTankId, m_nDelay, m_nLoaded); }
};

/// The player leaves the PvP result screen, or wants another match.
struct RequestExitBattleEnd : NetMessage<MSG_REQUEST_EXIT_BATTLEEND> {
    u8 m_type{};  // BATTLEEND_EXIT_TYPE

    void fields(auto& wire) { wire(m_type); }
};

/// Comes on the chat link.
struct SyncPvpPairInfo : NetMessage<MSG_SYNC_PVP_PAIR_INFO> {
    std::vector<PvpPairInfo> m_infoVec;

    void fields(auto& wire) { wire(m_infoVec); }
};

}  // namespace kv
