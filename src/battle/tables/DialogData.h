#pragma once

#include "core/tables/GameTable.h"

namespace kv {

/// Who shows an entry. Kinds without a comment are accepted and show nothing.
namespace DialogType {
inline constexpr i32 BATTLE_DIALOG = 1;  // picture or animation at the bottom of the screen
inline constexpr i32 BATTLE_COMPLETE = 2;
inline constexpr i32 MAP_EFFECT = 3;     // animation on the map, until removed
inline constexpr i32 CUSTOM_DIALOG = 4;  // portrait, text and perhaps an item
inline constexpr i32 CAMERA_MOVE = 5;
inline constexpr i32 CAMERA_SCALE = 6;
inline constexpr i32 QUEST_DEST = 7;
inline constexpr i32 TITLE = 8;                  // like 1, in the middle
inline constexpr i32 BATTLE_UI_IMAGE_GUIDE = 9;  // picture at a place of the screen
inline constexpr i32 HAPPY_SCORE_TIP = 10;
inline constexpr i32 SKY_DIALOG = 11;  // speech bubble over the map; lines split at "#n#"
inline constexpr i32 BLACK_DIALOG = 12;
inline constexpr i32 UI_EFFECT = 13;  // animation at a place of the screen
}  // namespace DialogType

/// Something that a map script or the server shows in a battle.
struct DialogTemplet {
    u32 nId{};
    i32 iType{};       ///< DialogType
    u32 nDelayTime{};  ///< seconds until it shows
    i32 iTime{};       ///< seconds that it stays; -1: until removed or replaced
    std::string szImage, szBgImage, szContent;
    bool isUseAnimCode{};
    i32 iReuseA{}, iReuseB{};  ///< x and y: of the map for kinds 3 and 11, of the screen for 9 and 13
    i32 iReuseC{};             ///< side of a bubble's arrow
    i32 iReuseD{};             ///< seconds from the request to remove it until it goes
    std::string szItemIcon;

    KV_COLUMNS(nId, iType, nDelayTime, iTime, szImage, szBgImage, translated(szContent), isUseAnimCode,
               iReuseA, iReuseB, iReuseC, iReuseD, szItemIcon)
    u32 key() const { return nId; }
};
using DialogData = KeyedTable<DialogTemplet>;

}  // namespace kv
