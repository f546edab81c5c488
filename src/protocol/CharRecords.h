#pragma once

#include <string>
#include <vector>

#include "platform/base/Types.h"

// The player's own character, and other players as rooms and battles list them.

namespace kv {

/// The player's own character, whole.
struct CHAR_BASIC {
    u32 account_oid{}, sexes{}, level{}, gmLevel{};
    i32 exp{};  // gathered within the current level
    u32 expTime{};
    u32 milLevel{};  // military rank
    i32 milExp{};    // the character's power, which decides the rank
    u32 sprayId{}, vipPoints{}, avatarId{};
    i32 iFizz{};    // activity points from daily quests
    u32 tryTank{};  // template id of the tank on trial
    u32 opFlag{}, actionFlag{};
    i32 thew{};  // stamina
    u32 skill_points{}, create_time{}, online_time{}, honor_id{}, rlteCount{};
    u32 rlteStageCount{}, setting_flag{};
    u32 cashback_time{};  // end of the month card, in server seconds
    u32 prentice_cashback{}, graduate_count{};
    u32 sign_in{};         // low half: sign-ins of this month; high half not 0: signed in today
    u32 investTime{};      // 0 = no investment
    u32 investmentFlag{};  // bit n: return n was collected
    std::string name, charUuid;

    void fields(auto& wire) {
        wire(account_oid, sexes, level, gmLevel, exp, expTime, milLevel, milExp, sprayId, vipPoints, avatarId,
             iFizz, tryTank, opFlag, actionFlag, thew, skill_points, create_time, online_time, honor_id,
             rlteCount, rlteStageCount, setting_flag, cashback_time, prentice_cashback, graduate_count,
             sign_in, investTime, investmentFlag, name, charUuid);
    }
};

/// All balances after a change, never a difference. The members stand in the order of `COIN_TYPE`.
struct CHAR_CURRENCY {
    i32 m_iCash{}, m_iGolden{};
    i32 m_iSilver{};  // gift vouchers, despite the name
    i32 m_iHonor{}, m_icrystal{}, m_iChallenge{}, m_iExpedition{};

    void fields(auto& wire) {
        wire(m_iCash, m_iGolden, m_iSilver, m_iHonor, m_icrystal, m_iChallenge, m_iExpedition);
    }
};

/// How often the character has done something that is limited, in the current period.
struct LimitInfo {
    u32 m_nLimitId{};
    i32 m_iCount{};

    void fields(auto& wire) { wire(m_nLimitId, m_iCount); }
};

/// A player, as rooms and battles list them.
struct PLAYER_BRIEF {
    u32 nAcctId{};
    std::string szCharUuid, szName;
    u8 bLevel{}, bSex{}, nVipLevel{};
    u32 nAvatar{}, nGraduate{}, nHonorId{}, nBoosterAttack{}, nTeamPlace{};
    std::string szTeamName;

    void fields(auto& wire) {
        wire(nAcctId, szCharUuid, szName, bLevel, bSex, nVipLevel, nAvatar, nGraduate, nHonorId,
             nBoosterAttack, nTeamPlace, szTeamName);
    }
};

/// The tank that a player brings into a room.
struct OTHER_BRIEF {
    u32 tankId{}, tankLevel{}, tankStar{}, tankGrade{};
    u8 tryTank{};  // only a flag here, not the id that CHAR_BASIC has
    u32 honorId{};
    u32 tankExternal{};  // look
    u32 nElo{}, nPower{};

    void fields(auto& wire) {
        wire(tankId, tankLevel, tankStar, tankGrade, tryTank, honorId, tankExternal, nElo, nPower);
    }
};

/// One player of a room or battle.
struct CHAR_BRIEF {
    PLAYER_BRIEF charData;
    OTHER_BRIEF otherData;
    u32 regionUid{};
    u8 isYYUser{}, isOpenMic{}, bCamp{};

    void fields(auto& wire) { wire(charData, otherData, regionUid, isYYUser, isOpenMic, bCamp); }
};

}  // namespace kv
