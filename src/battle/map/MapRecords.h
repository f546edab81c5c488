#pragma once

#include <vector>

#include "core/CPoint.h"
#include "platform/base/Types.h"

// What a map file places on a map, in the order in which the file has it. Places are map pixels, and points
// are centres unless a comment says otherwise. Camps: 0 none, 1 camp A, 2 camp B.
//
// Much of it serves the server, which runs the battle: start and rebirth points, paths, and all of the rules
// for creating opponents but their ids.

namespace kv {

/// A command of the map: a kind, and the number that it acts on.
struct ScriptStruct {
    i32 iScriptType{}, iReuseA{};

    void fields(auto& file) { file(iScriptType, iReuseA); }
};

/// Those without a comment are carried out by the server.
namespace ScriptType {
inline constexpr i32 NONE = 0;
inline constexpr i32 ADD_GLOW = 1;       // an object starts to glow
inline constexpr i32 REMOVE_GLOW = 2;    // and stops
inline constexpr i32 REMOVE_SCRIPT = 3;  // a zone goes
inline constexpr i32 REMOVE_NPC = 4;     // an object goes
inline constexpr i32 REMOVE_CREATE_AI_POINT = 5;
inline constexpr i32 SHOW_DIALOG = 6;
inline constexpr i32 START_BIRTH = 7;
inline constexpr i32 WAVE_AI_DEAD = 8;
inline constexpr i32 FROZEN = 9;
inline constexpr i32 SVR_COMMON_SCRIPT = 10;
inline constexpr i32 REMOVE_DIALOG = 11;
inline constexpr i32 ACTIVE_SCRIPT_ZONE = 12;  // a zone that waits begins to work
}  // namespace ScriptType

namespace BlockType {
inline constexpr i32 CAN_NOT_THROUGH = -1;
inline constexpr i32 THROUGH_ABLE = -2;
// as older files say it
inline constexpr i32 OLD_CAN_NOT_THROUGH = 0;
inline constexpr i32 OLD_THROUGH_ABLE = 1;
}  // namespace BlockType

/// A rectangle that no tank can enter, by its upper left corner. The file has its centre.
struct BlockStruct {
    i32 beginX{}, beginY{}, width{}, height{}, blockType{};

    void fields(auto& file) {
        file(beginX, beginY, width, height, blockType);
        beginX = static_cast<i32>(i64{beginX} - width / 2);
        beginY = static_cast<i32>(i64{beginY} - height / 2);
        if (blockType == BlockType::OLD_CAN_NOT_THROUGH) blockType = BlockType::CAN_NOT_THROUGH;
        if (blockType == BlockType::OLD_THROUGH_ABLE) blockType = BlockType::THROUGH_ABLE;
    }
};

/// What an object of the map is.
namespace NpcType {
inline constexpr i32 ATTACK_ABLE = 1;
inline constexpr i32 BASE = 3;
inline constexpr i32 CANNON = 4;
inline constexpr i32 REPAIRE = 6;
// Decorations stop nobody.
inline constexpr i32 GROUND_DECORATE = 51;
inline constexpr i32 UNDER_SKY_DECORATE = 52;
inline constexpr i32 ON_SKY_DECORATE = 53;
}  // namespace NpcType

/// What becomes of an object's destroy animation.
namespace NpcDestoryAnimPlayType {
inline constexpr i32 FRAME_TO_END = 0;  // goes at its end
inline constexpr i32 USE_FILE = 1;      // stays
}  // namespace NpcDestoryAnimPlayType

/// An object of the map. Its instance id is the low half of its id in the battle.
struct NpcInstance {
    u32 nInstanceId{}, templetId{};  ///< templetId: a row of NpcTempletData
    i32 iCenterX{}, iCenterY{}, iCamp{};
    u32 nPropId{};
    std::vector<ScriptStruct> arrDeathScript;  ///< what happens when it is destroyed

    void fields(auto& file) {
        file(nInstanceId, templetId, iCenterX, iCenterY, iCamp, nPropId, arrDeathScript);
    }
};

struct StartPoint {
    i32 iCamp{}, iCenterX{}, iCenterY{};

    void fields(auto& file) { file(iCamp, iCenterX, iCenterY); }
};

struct RebirthPoint {
    i32 iCamp{}, iCenterX{}, iCenterY{}, iIndex{};

    void fields(auto& file) { file(iCamp, iCenterX, iCenterY, iIndex); }
};

/// A place for airdrops, or for scores.
struct AirPoint {
    i32 iCamp{}, iCenterX{}, iCenterY{};

    void fields(auto& file) { file(iCamp, iCenterX, iCenterY); }
};

struct FlagPoint {
    static constexpr i32 FLAG_WIDTH = 72, FLAG_HEIGHT = 120;

    i32 iIndex{}, iCenterX{}, iCenterY{}, iCamp{}, iIsLock{}, iControlSecond{};

    void fields(auto& file) { file(iIndex, iCenterX, iCenterY, iCamp, iIsLock, iControlSecond); }
};

/// An item that lies on the map from the start.
struct PropPoint {
    u32 nId{}, propId{};  ///< propId: a row of PropTempletData
    i32 iCamp{}, iCenterX{}, iCenterY{};

    void fields(auto& file) { file(nId, propId, iCamp, iCenterX, iCenterY); }
};

/// A rectangle, by its upper left corner, that runs its scripts when the own tank enters it.
struct ScriptZone {
    static constexpr u32 FIRST_WAITING_ID = 10000;  ///< from here on zones wait for ACTIVE_SCRIPT_ZONE

    u32 nId{};
    i32 beginX{}, beginY{}, width{}, height{};
    std::vector<ScriptStruct> arrScriptStruct;

    void fields(auto& file) { file(nId, beginX, beginY, width, height, arrScriptStruct); }
};

struct PathStruct {
    i32 beginId{}, endId{};
    std::vector<CPoint> arrPoint;

    void fields(auto& file) { file(beginId, endId, arrPoint); }
};

struct PointRelation {
    i32 pointId{};
    std::vector<i32> arrNextPointId;

    void fields(auto& file) { file(pointId, arrNextPointId); }
};

struct FindPathLogic {
    i32 logicId{};
    std::vector<PointRelation> arrPointRelation;

    void fields(auto& file) { file(logicId, arrPointRelation); }
};

/// Which computer opponents come where, and when.
struct NpcCreateRule {
    i32 createPointId{}, posX{}, posY{}, reliveCount{}, camp{};
    i32 beginSecond{}, intervalSecond{}, findPathLogicId{}, waveIndex{};
    std::vector<u32> arrNpcId;  ///< rows of AINpcData

    void fields(auto& file) {
        file(createPointId, posX, posY, reliveCount, camp, beginSecond, intervalSecond, findPathLogicId,
             waveIndex, arrNpcId);
    }
};

/// What happens when a wave of opponents begins.
struct WaveStartScript {
    i32 waveIndex{};
    std::vector<ScriptStruct> arrScript;

    void fields(auto& file) { file(waveIndex, arrScript); }
};

}  // namespace kv
