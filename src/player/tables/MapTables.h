#pragma once

#include "core/tables/GameTable.h"

namespace kv {

/// A battle map: its name, who fights there and how, the files that draw it, and what is loaded for it.
struct MapTemplet {
    std::string szMapName;
    u32 nMapId{};
    u32 nNextMapId{};                                  ///< the next battle of a chain; 0: the last
    u32 iMapType{}, nModeType{};                       ///< BATTLE_MAP_TYPE, BATTLE_MODE
    u32 nQuality{}, nDifficulty{}, nRecommendPower{};  ///< nDifficulty: MAP_DIFFICUTY_TYPE
    std::string szGameMode, szWinDesc;
    u32 nStageId{};
    std::string szFileName;                         ///< the map file
    std::string szBackgroundImgFile, szSkyImgFile;  ///< tile sheets, split at "|"; no sky when empty
    std::string szBossImage;
    i32 iScrollSet{};  ///< MapScrollType
    bool iIsHideSmallMap{};
    i32 iSkillPropId{}, iAirDropInterval{}, iAirDropCount{};
    u32 nRedNum{}, nBlueNum{}, nMinNum{};  ///< players of camp A and B, and the fewest that a room needs
    i32 iNeedThew{};                       ///< stamina that a stage costs
    i32 iExp{}, iTankExp{}, iGolden{};
    u32 nReuseA{}, nReuseB{};
    i32 iLifeCount{};
    u32 nCommonDropId{}, nBossDropId{}, nFirstDropId{}, nSecondDropId{}, nThirdDropId{}, nWallowDropId{},
        nExtraDropId{};
    std::string szDialogIds;                      ///< of talks to load for the battle, split at ","
    std::string szSpells, szSceneItems, szBuffs;  ///< unused: each battle loads all that there are
    std::string szPveDesc;

    KV_COLUMNS(translated(szMapName), nMapId, nNextMapId, iMapType, nModeType, nQuality, nDifficulty,
               nRecommendPower, translated(szGameMode), translated(szWinDesc), nStageId, szFileName,
               szBackgroundImgFile, szSkyImgFile, szBossImage, iScrollSet, iIsHideSmallMap, iSkillPropId,
               iAirDropInterval, iAirDropCount, nRedNum, as("nBuleNum", nBlueNum), nMinNum, iNeedThew, iExp,
               iTankExp, iGolden, nReuseA, nReuseB, iLifeCount, nCommonDropId, nBossDropId, nFirstDropId,
               nSecondDropId, nThirdDropId, nWallowDropId, nExtraDropId, szSpells, szSceneItems, szBuffs,
               szDialogIds, translated(szPveDesc))
    u32 key() const { return nMapId; }

    /// Tells when the map is a hard one.
    std::string markedName() const;
};

/// The two kinds of lists that a map is chosen from.
namespace GameMapType {
inline constexpr i32 PVP = 0;
inline constexpr i32 PVE = 1;
}  // namespace GameMapType

class MapTempletData : public KeyedTable<MapTemplet> {
public:
    using Maps = std::vector<const MapTemplet*>;
    static constexpr u32 RANDOM_MAP_ID = 0;  ///< stands for any map when one is chosen

    static void init(pugi::xml_node table);

    /// First battles of the PvE chains, and PvE maps outside chains.
    static Maps getPVETempletList();
    /// PvP maps of a BATTLE_MODE; of every mode for MODE_RANDOM.
    static Maps getPVPTempletList(u32 mode);
    /// The first battle of the chain that a map belongs to. A chain that runs in a circle gives one of its
    /// maps.
    static const MapTemplet* getFirstMap(u32 mapId);
    static Maps getTutorialMapsByMode(u32 mode);
    static Maps getRobotMapsByMode(u32 mode);

    /// Some map of the kind, or 0.
    static u32 DEFAULT_MAP_ID();
    static u32 DEFAULT_HAPPY_MAP_ID();

private:
    static Maps ofType(u32 mapType, u32 mode);
    static inline std::map<u32, u32> s_previous;  ///< map to the one that names it as the next
};

/// What an object of the map looks like, and how it behaves: building, base, turret, repair point or
/// decoration.
struct NpcTemplet {
    u32 nId{};
    std::string szName;
    i32 iBlockWidth{}, iBlockHeight{};  ///< box that stops the own tank; 0: none
    i32 iImageWidth{}, iImageHeight{};
    bool isOnlyVisibleWhenGlow{};
    i32 iCopItType{};
    bool isShowLifeBar{};
    i32 iHp{};                       ///< of decorations, which the client places itself
    i32 iEquipLevel{}, iHardness{};  ///< 3 or less: the player can destroy it; 3 or more: stops the own tank
    i32 iType{};                     ///< NpcType
    std::string szImageFile;
    std::string szBrokenImage1, szBrokenImage2, szBrokenImage3;  ///< at 75, 50 and 25 % of the hit points
    std::string szDestoryAnim;
    i32 iDestoryPlayType{};
    u32 nShakeType{};
    std::string szLeftImage;  ///< the wreck; the part before its first "_" names its sheet

    KV_COLUMNS(as("nTemplateId", nId), translated(szName), as("iWidth", iBlockWidth),
               as("iHeight", iBlockHeight), as("iImgWidth", iImageWidth), as("iImgHeight", iImageHeight),
               isOnlyVisibleWhenGlow, iCopItType, as("iIsShowHp", isShowLifeBar), iHp, iEquipLevel, iHardness,
               iType, szImageFile, szBrokenImage1, szBrokenImage2, szBrokenImage3, szDestoryAnim,
               iDestoryPlayType, as("nShake", nShakeType), szLeftImage)
    u32 key() const { return nId; }
    /// Cuts the qualifier in full-width brackets off the name.
    void loaded() { szName = szName.substr(0, szName.find("（")); }
};
using NpcTempletData = KeyedTable<NpcTemplet>;

/// How an item that lies on the map looks and sounds.
struct SceneItemTemplet {
    u32 nItemId{};
    std::string szFileName, szCoverAnim;
    u32 nCoverAnimPlayTime{};  ///< 0: the cover animation loops; else it plays once
    std::string szRemoveAnim, szRemoveMp3;
    u32 nTankId{};  ///< the tank that uses it, or 0
    u32 nShakeType{};

    KV_COLUMNS(nItemId, szFileName, szCoverAnim, nCoverAnimPlayTime, szRemoveAnim, szRemoveMp3, nTankId,
               as("nShake", nShakeType))
    u32 key() const { return nItemId; }
};
class SceneItemTempletData : public KeyedTable<SceneItemTemplet> {
public:
    static void init(pugi::xml_node table);
    /// The items that a tank uses, in file order, or nothing.
    static const std::vector<u32>* getTankItemIdList(u32 tankId);

private:
    static inline std::map<u32, std::vector<u32>> s_ofTank;
};

/// What an item on the map does. Its id is the id of its look.
struct PropTemplet {
    u32 nTemplateId{};
    std::string szName;
    u32 nType{};
    bool isEnemyInvisible{};  ///< only its camp and spectators see it
    u32 nEffectId{};          ///< a row of SkillEffectData, or 0

    KV_COLUMNS(nTemplateId, translated(szName), nType, as("invisible", isEnemyInvisible), nEffectId)
    u32 key() const { return nTemplateId; }
};
using PropTempletData = KeyedTable<PropTemplet>;

}  // namespace kv
