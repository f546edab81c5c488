#pragma once

#include "platform/base/Types.h"

namespace kv {

/// Where the go button of a quest leads. The first ones are of screens that the game doesn't have any more:
/// such a button does nothing.
struct QuestLinkType {
    static constexpr u32 NONE = 0;  ///< no button
    static constexpr u32 BEGIN_FIGHT = 1;
    static constexpr u32 OPEN_GARAGE = 2;
    static constexpr u32 OPEN_CLAN = 3;
    static constexpr u32 OPEN_LEAGUE = 4;
    static constexpr u32 SHARE = 5;
    static constexpr u32 OPEN_CHAPTER = 6;
    static constexpr u32 OPEN_ACHEIMENT = 7;
    static constexpr u32 ADD_BOOKMARK = 8;
    static constexpr u32 OPEN_SHOP = 10;
    static constexpr u32 SHOW_VIP = 11;
    static constexpr u32 JOIN_FREE = 12;
    static constexpr u32 BEGIN_PVP_MATCH = 13;
    static constexpr u32 ENTER_CLAN_MATCH = 14;
    static constexpr u32 OPEN_PERSONAL_PVE = 15;
    static constexpr u32 OPEN_PACKAGE = 16;
    static constexpr u32 ENTER_MAP = 17;
    static constexpr u32 BEGIN_HAPPY_MATCH = 18;
    static constexpr u32 OPEN_PVE_VIEW = 19;
    static constexpr u32 FACEBOOK_LIKE = 20;
    static constexpr u32 FACEBOOK_INVITE = 21;
    static constexpr u32 OPEN_HELPER = 22;
    static constexpr u32 OPEN_PVE_ROOM_LIST = 23;

    static constexpr u32 OPEN_GOLD_HAND = 101;
    static constexpr u32 OPEN_EXPEDITION = 102;
    static constexpr u32 OPEN_CHALLENG_BATTLE = 103;
    static constexpr u32 OPEN_CHEST = 104;
    static constexpr u32 OPEN_PVP_MATCH = 105;
    // The campaign, on the last stage that is open.
    static constexpr u32 OPEN_PVE_NORMAL_LASTCHAPTER = 106;
    static constexpr u32 OPEN_PVE_HARD_LASTCHAPTER = 107;
    static constexpr u32 OPEN_LOSTTREASURE = 108;
    static constexpr u32 OPEN_HEROTRAIN = 109;
    static constexpr u32 OPEN_TANK_GARAGE = 110;
    static constexpr u32 OPEN_VIP_CHARGE = 111;  ///< only the month card's quest leads there
    static constexpr u32 OPEN_VIP_PRIVILEGE = 112;
    static constexpr u32 OPEN_TIANMA = 113;  ///< the tank that every commander begins with
    static constexpr u32 OPEN_CHARPOWER_RANK = 114;
    static constexpr u32 OPEN_TANKPOWER_RANK = 115;
    static constexpr u32 OPEN_PVE_HERO_LASTCHAPTER = 116;
};

}  // namespace kv
