#pragma once

#include <string>
#include <vector>

#include "net/NetMessage.h"
#include "protocol/CharRecords.h"
#include "protocol/MessageType.h"

// The character: picking and creating it, its data at world entry, and every single value that changes
// afterwards.

namespace kv {

/// A character that the player can pick.
struct CharPickInfo {
    CHAR_BASIC m_basic;
    std::string m_charUuid;  // picking names this one, not the one in the basic record

    void fields(auto& wire) { wire(m_basic, m_charUuid); }
};

/// The characters of the account, to pick one.
struct NotifyCharList : NetMessage<MSG_NOTIFY_CHAR_LIST> {
    std::vector<CharPickInfo> m_list;

    void fields(auto& wire) { wire(m_list); }
};

/// The picked character may enter the world.
struct CharPickApprovedMessage : NetMessage<MSG_CHAR_PICKAPPROVED> {
    std::string m_charUuid;

    void fields(auto& wire) { wire(m_charUuid); }
};

/// The account has no character yet.
struct NotifyCreateNewChar : NetMessage<MSG_NOTIFY_CHAR_CREATE> {
    void fields(auto&) {}
};

/// Creates the account's character.
struct RequestCharCreate : NetMessage<MSG_CHARCREATE_REQUEST> {
    i32 m_sexes{};  // SEX_TYPE
    std::string m_name, m_token;

    void fields(auto& wire) { wire(m_sexes, m_name, m_token); }
};

/// The character exists and is picked.
struct CharCreateOk : NetMessage<MSG_CHARCREATE_APPROVED> {
    std::string m_charUuid;

    void fields(auto& wire) { wire(m_charUuid); }
};

/// Why a name was refused. Renaming answers with the same codes.
struct CharCreateFail : NetMessage<MSG_CHARCREATE_REJECTED> {
    static constexpr i32 ERR_CHARNAME_INVALID = 0;
    static constexpr i32 ERR_CHARNAME_EXIST = 1;
    static constexpr i32 ERR_WRONG_POSITION = 2;
    static constexpr i32 ERR_CHARNAME_SENSE = 3;
    static constexpr i32 ERR_CHARNAME_LENGTH = 4;
    static constexpr i32 ERR_TEMP_SVR_ERROR = 5;
    static constexpr i32 ERROR_NO_ERROR = 6;  // renamed
    static constexpr i32 ERR_INIT_OK = 7;     // named for the first time
    static constexpr i32 ERR_SYS_DISABLE = 8;

    u32 m_reason{};

    void fields(auto& wire) { wire(m_reason); }
};

/// Everything about the character, at world entry. With it the game begins.
struct NotifyCharData : NetMessage<MSG_NOTIFY_CHAR_DATA> {
    CHAR_BASIC m_charData;
    CHAR_CURRENCY m_currency;
    std::string m_queryUrl;        // where the HTTP queries of the rankings and the mall go
    std::vector<i32> m_technoVec;  // indexed by GAME_COUNT_TYPE, and may be short

    void fields(auto& wire) { wire(m_charData, m_currency, m_queryUrl, m_technoVec); }
};

/// A character has reached a level or a rank, not always the own one.
struct NotifyAddLevel : NetMessage<MSG_NOTIFY_ADD_LEVEL> {
    u32 m_nChar{}, m_nLevel{};
    u8 m_type{};  // LEVEL_TYPE

    void fields(auto& wire) { wire(m_nChar, m_nLevel, m_type); }
};

/// Experience that the character has now.
struct NotifyCharExp : NetMessage<MSG_NOTIFY_CHAR_EXP> {
    u32 m_nExp{};  // the new total
    i32 m_iAddExp{};
    u8 m_type{};  // LEVEL_TYPE

    void fields(auto& wire) { wire(m_nExp, m_iAddExp, m_type); }
};

/// Stamina that the character has now.
struct NotifyThew : NetMessage<MSG_NOTIFY_THEW> {
    i32 m_thew{}, m_thewVip{};
    u32 m_nRefreshTime{};

    void fields(auto& wire) { wire(m_thew, m_thewVip, m_nRefreshTime); }
};

/// Buys stamina for diamonds. The price grows with each purchase of the day.
struct RequestBuyThew : NetMessage<MSG_REQUEST_BUY_THEW> {
    void fields(auto&) {}
};

/// Points to raise tank skills with, and when they are filled up next.
struct NotifySkillPoints : NetMessage<MSG_NOTIFY_SKILL_POINTS> {
    u32 m_skillPoints{};
    u32 m_nRefreshTime{};  // UTC second of the next free points

    void fields(auto& wire) { wire(m_skillPoints, m_nRefreshTime); }
};

/// Buys a set of skill points for diamonds.
struct RequestBuySkillPoints : NetMessage<MSG_REQUEST_BUY_SKILL_POINTS> {
    void fields(auto&) {}
};

/// Counters of limited actions. Those that are not listed stay as they are.
struct NotifyLimitInfo : NetMessage<MSG_NOTIFY_LIMIT_INFO> {
    std::vector<LimitInfo> m_infos;

    void fields(auto& wire) { wire(m_infos); }
};

/// A single value that changed, carried as decimal text.
struct NotifyUpdateCharData : NetMessage<MSG_NOTIFY_UPDATE_CHAR_DATA> {
    static constexpr i32 CHAR_UPDATE_SIGN_IN = 1;
    static constexpr i32 CHAR_UPDATE_POWER = 2;  // the only signed one
    static constexpr i32 CHAR_UPDATE_INVESTMENT = 3;
    static constexpr i32 CHAR_UPDATE_INVESTMENT_BACK = 4;

    u8 m_bType{};
    std::string m_upData;

    void fields(auto& wire) { wire(m_bType, m_upData); }
};

/// Battles won, lost and escaped, after a battle of any character.
struct UpdateBattleTechno : NetMessage<MSG_UPDATE_BATTLE_TECHNO> {
    std::string m_szUuid;
    std::vector<i32> m_technoVec;  // indexed by GAME_COUNT_TYPE, and may be short
    i32 m_enemyElo{}, m_battleResult{};

    void fields(auto& wire) { wire(m_szUuid, m_technoVec, m_enemyElo, m_battleResult); }
};

/// How a change of the character's name went.
struct NotifyRenameResult : NetMessage<MSG_NOTIFY_RENAME_RET> {
    u8 m_result{};  // a code of CharCreateFail
    std::string m_uuid, m_name;
    i32 m_sexes{};  // SEX_NONE leaves it as it is

    void fields(auto& wire) { wire(m_result, m_uuid, m_name, m_sexes); }
};

/// The character has another portrait.
struct NotifyUseAvatar : NetMessage<MSG_NOTIFY_USE_AVATAR> {
    u32 m_avatarId{};

    void fields(auto& wire) { wire(m_avatarId); }
};

/// The character has another spray, the picture left on the battlefield.
struct NotifyChangeSpray : NetMessage<MSG_NOTIFY_USE_SPRAY> {
    u32 m_sprayId{};

    void fields(auto& wire) { wire(m_sprayId); }
};

/// Activity points that the character has now.
struct NotifyFizz : NetMessage<MSG_NOTIFY_FIZZ> {
    i32 m_iFizz{};

    void fields(auto& wire) { wire(m_iFizz); }
};

/// The character bears another title.
struct NotifyHonor : NetMessage<MSG_NOTIFY_HONOR> {
    u32 m_honorID{};

    void fields(auto& wire) { wire(m_honorID); }
};

/// How often the character has turned the roulette.
struct NotifyRouletteCount : NetMessage<MSG_NOTIFY_ROULETTE_COUNT> {
    u32 m_nRlteCount{}, m_nRlteStageCount{};

    void fields(auto& wire) { wire(m_nRlteCount, m_nRlteStageCount); }
};

/// What the character has done or opened for good.
struct NotifyCharOpFlag : NetMessage<MSG_NOTIFY_CHAR_OP_FLAG> {
    u32 m_nOpFlag{};  // replaces the whole word of CHAR_OP_FLAG_BIT

    void fields(auto& wire) { wire(m_nOpFlag); }
};

/// Actions that the server has noted or switched on for the character.
struct NotifyActionFlag : NetMessage<MSG_NOTIFY_ACTION_FLAG> {
    u32 m_nActionFlag{};  // replaces the whole word of CHAR_ACTION_FLAG_BIT

    void fields(auto& wire) { wire(m_nActionFlag); }
};

/// Stores the character's settings; always the whole word.
struct RequestChangeSetting : NetMessage<MSG_REQUEST_CHANGE_SETTING> {
    u32 m_setting{};

    void fields(auto& wire) { wire(m_setting); }
};

/// Admires a character of the rankings.
struct RequestAdoredChar : NetMessage<MSG_REQUEST_ADORED_CHAR> {
    u8 m_isCash{};
    std::string m_targetUuid;

    void fields(auto& wire) { wire(m_isCash, m_targetUuid); }
};

/// Where another character is. Nothing in the client uses it.
struct NotifyCharState : NetMessage<MSG_NOTIFY_CHAR_STATE> {
    u32 m_nTargetOid{};
    std::string m_szTargetUuid;
    u8 m_nState{};
    u32 m_nRoomId{}, m_nSceneId{}, m_nGuildId{};
    u8 m_nGuildLevel{};
    std::string m_szGuildName;
    u32 m_nTeamId{};
    u8 m_nTeamLevel{};
    std::string m_szTeamName;

    void fields(auto& wire) {
        wire(m_nTargetOid, m_szTargetUuid, m_nState, m_nRoomId, m_nSceneId, m_nGuildId, m_nGuildLevel,
             m_szGuildName, m_nTeamId, m_nTeamLevel, m_szTeamName);
    }
};

/// Nothing in the client uses it.
struct NotifyCharOptionTime : NetMessage<MSG_NOTIFY_OPTION_TIME> {
    u32 m_nTime{}, m_nAddTime{};
    u8 m_type{};

    void fields(auto& wire) { wire(m_nTime, m_nAddTime, m_type); }
};

}  // namespace kv
