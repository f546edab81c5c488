#pragma once

#include "core/tables/GameTable.h"

// How tanks and bullets look in battle. What the codes for lights, halos, shakes and loops mean is the
// battle's affair: the tables carry them as numbers.

namespace kv {

/// The look of a tank or a computer opponent: a turret, a body and an engine put together, and how it comes
/// and goes.
struct TankExhibitTemplet {
    u32 nId{};
    u32 nCrenelId{}, nBodyId{},
        nEngineId{};            ///< turret, body and engine: rows of TankComponentExhibitData, or 0
    bool isScaleInLowRAM{};     ///< drawn smaller on devices with little memory
    u32 nShakeType{};           ///< how the field shakes when it dies
    std::string szAppearMovie;  ///< animation files; empty: none
    u32 nVisibleEdge{};  ///< half the edge of the square that decides whether it is on screen; 0: the common
                         ///< size
    u32 deadFlyRange{};  ///< how far the wreck is thrown away from the killer; 0: not at all
    std::string szDeathMovie, szBlowMovie;
    i32 iDeathHalo{};

    KV_COLUMNS(nId, nCrenelId, nBodyId, nEngineId, as("isNoScaleInLowRAM", onWhenZero(isScaleInLowRAM)),
               as("nShake", nShakeType), szAppearMovie, nVisibleEdge, deadFlyRange, szDeathMovie, szBlowMovie,
               iDeathHalo)
    u32 key() const { return nId; }
};
using TankExhibitData = KeyedTable<TankExhibitTemplet>;

/// What a part of a tank is. Turret, body and engine are drawn.
namespace TankPartType {
inline constexpr i32 TANK_PT_BASEPLATE = 1;
inline constexpr i32 TANK_PT_CRENEL = 3;  // turret
inline constexpr i32 TANK_PT_BODY = 4;
inline constexpr i32 TANK_PT_ENGINE = 5;
inline constexpr i32 TANK_PT_FASHION = 9;
inline constexpr i32 TANK_PT_MAX = 10;
}  // namespace TankPartType

/// One part of a look: its pictures, where they are drawn, and settings that mean something else for each
/// kind.
struct TankComponentExhibitTemplet {
    u32 nTemplateId{}, iType{};  ///< iType: a TankPartType
    i32 iOffsetX{}, iOffsetY{}, iGridWidth{}, iGridHeight{};
    std::string szImageFile;  ///< body: sheets, split at "|"; turret: its frames in them, or a skeleton file
    std::string szAvatarImage1;  ///< body: the portrait of the whole tank
    i32 iReuseA{};               ///< turret: look of the normal shot, a row of BulletExhibitTableData
    std::string szReuseB;        ///< turret: n, when the fire animation runs at 24 / n pictures a second
    std::string szReuseC;
    i32 iReuseD{};  ///< 1: a turret that plays on its own, a body that turns without a tween
    i32 iReuseE{},
        iReuseF{};  ///< body: 1 when the tracks run all the time; frames shown for each track picture
    i32 iReuseG{};

    KV_COLUMNS(nTemplateId, iType, iOffsetX, iOffsetY, iGridWidth, iGridHeight, szImageFile, szAvatarImage1,
               iReuseA, as("strReuseB", szReuseB), as("strReuseC", szReuseC), iReuseD, iReuseE, iReuseF,
               iReuseG)
    u32 key() const { return nTemplateId; }
};
using TankComponentExhibitData = KeyedTable<TankComponentExhibitTemplet>;

struct TankComponentExhibitTool {
    static constexpr u32 NO_EXTERNAL = 0;  ///< stands for no look and for no part

    /// The parts of a look in the order turret, body, engine, without those that it does not have.
    static std::vector<u32> getTankExhibitComponentIdList(u32 lookId);
};

/// How a bullet or a skill looks and sounds: when it is fired, on its way, and when it hits. Names of
/// pictures carry no suffix.
struct BulletExhibitTemplete {
    u32 nBulletId{};
    std::string szFireSound, szUseEffectAnim;
    bool isScaleUseEffectInLow{};  ///< use effect drawn smaller on devices with little memory
    u32 nFireLight{};
    bool isKeepFireEffect{};  ///< shown even when the player has switched skill effects off
    bool isNeedDirection{};   ///< use effect turned toward the target
    std::string szExplodeFileName;
    bool isKeepExplodeEffect{};
    i32 iExplodeCenterX{}, iExplodeCenterY{};  ///< anchor in the picture; 0, 0: centre of an animated one
    u32 nExplodeTotalFrame{},
        nExplodeRefreshFrame{};  ///< frame step; 0 shows no explosion made of sheet frames
    bool isRotateBlow{};         ///< explosion turned along the line of fire
    std::string szBulletImage;
    u32 nBulletImageFrame{}, nBulletLoopType{};
    std::string szRedTails, szBlueTails, szNoneTails;  ///< trails of camp A, camp B and no camp
    u32 nShakeType{};

    KV_COLUMNS(nBulletId, szFireSound, as("szFireEffectAnim", szUseEffectAnim),
               as("iIsScaleFireEffectInLow", isScaleUseEffectInLow), nFireLight,
               as("iIsKeepFireEffect", isKeepFireEffect), as("iIsNeedDirection", isNeedDirection),
               szExplodeFileName, as("iIsKeepExplodeEffect", isKeepExplodeEffect), iExplodeCenterX,
               iExplodeCenterY, nExplodeTotalFrame, nExplodeRefreshFrame, as("iIsRotateBlow", isRotateBlow),
               szBulletImage, nBulletImageFrame, nBulletLoopType, szRedTails, szBlueTails, szNoneTails,
               as("nShake", nShakeType))
    u32 key() const { return nBulletId; }
    void loaded();
};
using BulletExhibitTableData = KeyedTable<BulletExhibitTemplete>;

}  // namespace kv
