#pragma once

#include "core/tables/GameTable.h"

namespace kv {

/// A level of the character, and of tanks: both read the same rows.
struct CharLevelTemplet {
    u32 nLevel{};
    i32 iNeedExp{};                 ///< experience to the next level
    u32 nTankLvMax{}, nThewMax{};   ///< highest level of the tanks; most stamina
    i32 iAddThew{};                 ///< stamina given on reaching the level
    i32 iNeedMilExp{}, iTankExp{};  ///< iTankExp: experience of a tank to the next level
    std::string szOpenFun;          ///< the features that the level opens, joined by ","

    KV_COLUMNS(nLevel, iNeedExp, nTankLvMax, nThewMax, iAddThew, iNeedMilExp, iTankExp, translated(szOpenFun))
    u32 key() const { return nLevel; }
};
using CharLevelData = KeyedTable<CharLevelTemplet>;

struct CharLevelTool {
    /// Experience that a character of this level needs for the next one; -1 for a level without a row.
    static i32 getUpgradeNeedExp(u32 level);
};

/// A military rank, and the power at which a character rises past it.
struct CharPowerLevelTemplet {
    u32 nLv{};
    std::string szName;
    u32 nUpNeedPower{};

    KV_COLUMNS(nLv, translated(szName), as("nPower", nUpNeedPower))
    u32 key() const { return nLv; }
    void loaded();
};
using CharPowerLevelData = KeyedTable<CharPowerLevelTemplet>;

/// A VIP level: the points from which it is reached, and what it allows each day.
struct VipTemplet {
    u32 nId{}, nPoint{};
    bool bEpKick{};
    u32 nRdReliveTime{}, nExtraLife{}, nColorName{};
    bool nAutoOnline{};
    u32 nLuckyHand{};
    u32 nBuyThew{}, nBuySkill{},
        nBuyChallenge{};               ///< purchases of stamina, skill points and arena challenges
    u32 nResetMap{}, nResetHeroMap{};  ///< resets of the entries of a hard and of a hero stage
    u32 nResetAnabasis{};
    bool isExpeditionExtra{};  ///< expedition chests give one and a half times their gold
    std::string szDesc;

    KV_COLUMNS(nId, nPoint, bEpKick, nRdReliveTime, nExtraLife, nColorName, nAutoOnline, nLuckyHand, nBuyThew,
               nBuySkill, nBuyChallenge, nResetMap, nResetHeroMap, nResetAnabasis,
               as("nAnabasisExtra", isExpeditionExtra), translated(szDesc))
    u32 key() const { return nId; }
    void loaded();
};
using VipData = KeyedTable<VipTemplet>;

}  // namespace kv
