#pragma once

#include <string>
#include <vector>

#include "net/NetMessage.h"
#include "protocol/MessageType.h"

// How the client logs in and stays logged in: account and region on the login link, session and world on the
// gate link, the session again on the chat link.

namespace kv {

/// The versions that the client names to a server. The gate version carries the game's constant, the game
/// version the management one.
namespace PROTOCOL_VERSION {
inline constexpr i32 QR_AUTH_NET_VERSION = 1;
inline constexpr i32 QR_GAME_NET_VERSION = 1;
inline constexpr i32 QR_MGMT_NET_VERSION = 96;
}  // namespace PROTOCOL_VERSION

/// Why an account login failed.
namespace AUTH_RESULT {
inline constexpr i32 AUTH_RESULT_UNKNOWN = 0;  // the server may have sent a text of its own
inline constexpr i32 AUTH_RESULT_OK = 1;
inline constexpr i32 AUTH_RESULT_SVRCONNECT = 2;
inline constexpr i32 AUTH_RESULT_HTTPERROR = 3;
inline constexpr i32 AUTH_RESULT_SVRFULL = 4;
inline constexpr i32 AUTH_RESULT_WALLOW_TIME = 5;  // the player's compulsory rest is not over
inline constexpr i32 AUTH_PEX_TOKEN_NONE = 6;
inline constexpr i32 AUTH_PEX_TOKEN_TIMEOUT = 7;
inline constexpr i32 AUTH_RESULT_FAILD = 8;
inline constexpr i32 AUTH_RESULT_ACCOUNT_CLOSED = 9;
inline constexpr i32 AUTH_RESULT_MAINTENANCE = 10;
inline constexpr i32 AUTH_RESULT_BAN_IP = 11;
inline constexpr i32 AUTH_RESULT_PARAM_LACK = 100;
inline constexpr i32 AUTH_RESULT_NAME_PASSWORD_ERROR = 101;
inline constexpr i32 AUTH_RESULT_GAME_ID_NO_EXIST = 102;
inline constexpr i32 AUTH_RESULT_SERVER_NAME_NO_EXIST = 103;
inline constexpr i32 AUTH_RESULT_USER_ID_NO_EXIST = 104;
inline constexpr i32 AUTH_RESULT_CREATE_ERR = 105;
}  // namespace AUTH_RESULT

/// Why the gate server ended a session.
namespace AUTH_SESSION_RESULT {
inline constexpr i32 SR_CONFIRMED = 0;
inline constexpr i32 SR_EXPIRED = 1;
inline constexpr i32 SR_WRONGSESSION = 2;
inline constexpr i32 SR_LOGGEDALREADY = 3;
inline constexpr i32 SR_SVCUNAVAILABLE = 4;
inline constexpr i32 SR_LOSTCONNECTION = 5;
inline constexpr i32 SR_BEINGKICED = 6;
inline constexpr i32 SR_PASSWORD_OK = 7;
inline constexpr i32 SR_PASSWORD_FAIL = 8;
inline constexpr i32 SR_PUT_INLINE = 9;
inline constexpr i32 SR_ANOTHER_LOGIN = 10;
inline constexpr i32 SR_LOST_IN_RESYNC = 11;
}  // namespace AUTH_SESSION_RESULT

/// One server region, and where its gate and chat servers are.
struct REGION_INFO {
    u32 region_id{};
    std::string region_name, gate_realm;
    u16 gate_port{};
    std::string comm_realm;
    u16 comm_port{};
    i8 cur_load{}, is_pvp{};
    u32 open_time{};

    void fields(auto& wire) {
        wire(region_id, region_name, gate_realm, gate_port, comm_realm, comm_port, cur_load, is_pvp,
             open_time);
    }
};

/// Opens the conversation on the login link and on the gate link. A fitting version is answered without a
/// body.
struct RequestProtocolVersion : NetMessage<MSG_AUTH_REQUEST_PROTOCOL_VERSION> {
    u32 m_auth_ver{}, m_gate_ver{}, m_game_ver{};
    std::string m_client_ver;

    void fields(auto& wire) { wire(m_auth_ver, m_gate_ver, m_game_ver, m_client_ver); }
};

/// The server does not speak this client's version.
struct VersionFail : NetMessage<MSG_AUTH_VESION_FAILED> {
    i32 m_reason{};

    void fields(auto& wire) { wire(m_reason); }
};

/// Logs in with an account, or as a guest.
struct RequestAuthLogin : NetMessage<MSG_AUTH_REQUEST_AUTH_LOGIN> {
    static constexpr u8 GUEST = 3;

    u8 m_microclient{};  // GUEST, or 0
    std::string m_name, m_passwd, m_adult;
    std::string m_time;  // local time, 14 digits from year to second
    std::string m_channel, m_token, m_passport;
    std::string m_clientOS;  // "ios" or "android"
    u32 m_clientSid{};

    void fields(auto& wire) {
        wire(m_microclient, m_name, m_passwd, m_adult, m_time, m_channel, m_token, m_passport, m_clientOS,
             m_clientSid);
    }
};

/// Registers a new account; the answers are those of a login.
struct RequestCreateAcct : NetMessage<MSG_AUTH_REQUEST_CREATE_ACCT> {
    std::string m_name, m_passwd, m_time, m_clientOS, m_channel;

    void fields(auto& wire) { wire(m_name, m_passwd, m_time, m_clientOS, m_channel); }
};

/// The account is good. The list of regions follows.
struct LoginOk : NetMessage<MSG_AUTH_LOGIN_OK> {
    u32 m_sessionkey{}, m_expire_time{}, m_has_char{}, m_nAcctId{};
    std::string m_token;

    void fields(auto& wire) { wire(m_sessionkey, m_expire_time, m_has_char, m_nAcctId, m_token); }
};

/// The login server refuses the account. The link ends.
struct LoginFail : NetMessage<MSG_AUTH_LOGIN_FAIL> {
    i32 m_reason{};     // AUTH_RESULT
    u32 m_uOpenTime{};  // when maintenance is expected to end, in UTC seconds
    std::string m_errMsg;

    void fields(auto& wire) { wire(m_reason, m_uOpenTime, m_errMsg); }
};

/// Ends the login link: the player goes on to the gate of the first region.
struct RegionServerList : NetMessage<MSG_AUTH_SERVER_LIST> {
    std::vector<REGION_INFO> m_regions;

    void fields(auto& wire) { wire(m_regions); }
};

/// Proves on the gate link, and on each new chat link, who the login server let in.
struct RequestServerLogin : NetMessage<MSG_AUTH_REQUEST_SERVER_LOGIN> {
    u32 m_session{}, m_nAcctId{};

    void fields(auto& wire) { wire(m_session, m_nAcctId); }
};

/// The gate server ends the session. The link closes right after it.
struct CloseSessionConfirm : NetMessage<MSG_AUTH_SESSION_CLOSECONFIRM> {
    u32 m_reason{};  // AUTH_SESSION_RESULT

    void fields(auto& wire) { wire(m_reason); }
};

/// Takes the picked character into the world, once everything for it is loaded.
struct WorldEnterMessage : NetMessage<MSG_AUTH_REQUEST_WORLD_ENTER> {
    std::string m_char_uuid, m_loginId;
    u32 m_accountId{}, m_enter_key{};
    i16 m_bIsFirstLogin{};

    void fields(auto& wire) { wire(m_char_uuid, m_loginId, m_accountId, m_enter_key, m_bIsFirstLogin); }
};

/// The character is in the world. Battles and chat name it by this id from now on.
struct WorldEnterConfirm : NetMessage<MSG_WORLD_ENTER_CONFIRM> {
    u32 m_account_oid{}, m_game_token{};

    void fields(auto& wire) { wire(m_account_oid, m_game_token); }
};

/// The character cannot enter the world.
struct WorldEnterRejected : NetMessage<MSG_WORLD_ENTER_REJECTED> {
    static constexpr i32 CHAR_NOTEXISTS = 0;
    static constexpr i32 WORLD_NOTEXISTS = 1;

    u32 m_accountId{}, m_reason{};

    void fields(auto& wire) { wire(m_accountId, m_reason); }
};

/// The chat server knows the player now, so the chat link can be opened.
struct WorldEnterTrackConfirm : NetMessage<MSG_WORLD_ENTER_TRACK_CONFIRM> {
    void fields(auto&) {}
};

/// The server sends the player back to the home screen.
struct NotifyBackToMain : NetMessage<MSG_NOTIFY_BACK_TO_MAIN> {
    void fields(auto&) {}
};

/// Asks for a sign of life and the server's clock, every ten seconds.
struct RequestPing : NetMessage<MSG_REQUEST_PING> {
    void fields(auto&) {}
};

/// Answers a ping and sets the server clock.
struct NotifyPingGateSvr : NetMessage<MSG_GATE_NOTIFY_PING> {
    UINT64 m_recvTime;  // the low half is the server's millisecond clock
    u32 m_time{};       // UTC seconds

    void fields(auto& wire) { wire(m_recvTime, m_time); }
};

/// Something went wrong on the server that the player should read.
struct SystemErrorMessage : NetMessage<MSG_SYSTEM_ERRORMESSAGE> {
    u32 m_MsgID{};
    i32 m_ErrNo{};                           // the system tip to show
    std::vector<std::string> m_errParamVec;  // fill the tip's "%s" in order

    void fields(auto& wire) { wire(m_MsgID, m_ErrNo, m_errParamVec); }
};

/// A line typed into the debug console.
struct GmCommand : NetMessage<MSG_GM_COMMAND> {
    std::string m_command, m_gmName;

    void fields(auto& wire) { wire(m_command, m_gmName); }
};

}  // namespace kv
