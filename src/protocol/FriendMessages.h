#pragma once

#include <string>
#include <vector>

#include "net/NetMessage.h"
#include "protocol/MessageType.h"

// Friends, blacklist and enemies. The lists hold uuids; who these players are comes in briefs.

namespace kv {

/// Bits: the first of friend, blacklist and enemy that is set decides.
namespace RELATION_TYPE {
inline constexpr i32 RELATION_TYPE_NONE = 0;
inline constexpr i32 RELATION_TYPE_FRIEND = 1 << 0;
inline constexpr i32 RELATION_TYPE_BLACK = 1 << 1;
inline constexpr i32 RELATION_TYPE_ENEMY = 1 << 2;
inline constexpr i32 RELATION_TYPE_FACEBOOK = 1 << 3;
}  // namespace RELATION_TYPE

/// Where another player belongs.
struct BUDDY_GUILD_BRIEF {
    u32 m_guildId{}, m_teamId{};

    void fields(auto& wire) { wire(m_guildId, m_teamId); }
};

/// Another player, as the lists show them.
struct BUDDY_BRIEF {
    u32 m_accountId{};
    std::string m_charUuid, m_name;
    u8 m_level{}, m_sex{}, m_online{};
    u32 m_lastLoginTime{};
    u8 m_vipLevel{}, m_gmLevel{};
    u32 m_avatarId{}, m_power{}, m_nHonorId{}, m_nTankCount{};
    BUDDY_GUILD_BRIEF m_guildBif;

    void fields(auto& wire) {
        wire(m_accountId, m_charUuid, m_name, m_level, m_sex, m_online, m_lastLoginTime, m_vipLevel,
             m_gmLevel, m_avatarId, m_power, m_nHonorId, m_nTankCount, m_guildBif);
    }
};

/// Players that the lists name.
struct NotifyBuddyBrief : NetMessage<MSG_NOTIFY_BUDDY_BRIEF> {
    std::vector<BUDDY_BRIEF> m_briefVec;

    void fields(auto& wire) { wire(m_briefVec); }
};

/// A player of the lists has changed, or came online or went.
struct UpdateBuddyBrief : NetMessage<MSG_UPDATE_BUDDY_BRIEF> {
    BUDDY_BRIEF m_data;

    void fields(auto& wire) { wire(m_data); }
};

/// A friend.
struct RelationFriendInfo {
    std::string m_friendUuid;
    u32 m_friendFlag{};

    void fields(auto& wire) { wire(m_friendUuid, m_friendFlag); }
};

/// An enemy, and how often he was destroyed.
struct RelationEnemyInfo {
    std::string m_enemyUuid;
    u32 m_killCount{};

    void fields(auto& wire) { wire(m_enemyUuid, m_killCount); }
};

/// All three lists, at login.
struct NotifyRelationInit : NetMessage<MSG_RELATION_INIT_NOTIFY> {
    std::vector<RelationFriendInfo> m_friendVec;
    std::vector<std::string> m_blackVec;  // character uuids
    std::vector<RelationEnemyInfo> m_enemyVec;

    void fields(auto& wire) { wire(m_friendVec, m_blackVec, m_enemyVec); }
};

/// Somebody joins a list. Friends leave the blacklist, and the other way round.
struct NotifyAddRelationInfo : NetMessage<MSG_RELATION_ADD> {
    i32 m_type{};
    BUDDY_BRIEF m_info;
    u32 m_killCount{};  // for enemies

    void fields(auto& wire) { wire(m_type, m_info, m_killCount); }
};

/// Somebody leaves a list.
struct NotifyDeleteRelation : NetMessage<MSG_RELATION_DELETE> {
    std::string m_charUuid;
    i32 m_type{};

    void fields(auto& wire) { wire(m_charUuid, m_type); }
};

/// An enemy was destroyed once more.
struct UpdateEnemyKillCount : NetMessage<MSG_RELATION_KILL_COUNT> {
    std::string m_charUuid;
    u32 m_killCount{};

    void fields(auto& wire) { wire(m_charUuid, m_killCount); }
};

}  // namespace kv
