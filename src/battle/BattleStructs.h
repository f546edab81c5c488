#pragma once

#include "net/UINT64.h"

// What the field of a battle, its models and the controls above it tell each other on the bus
// (core/MsgType.h). Places are map pixels.

namespace kv {

struct BulletExhibitTemplete;
struct SkillTemplet;

/// Somebody fires: this bullet flies from here to there.
struct BulletFireStruct {
    UINT64 bulletId;
    i32 fireX = 0, fireY = 0, destX = 0, destY = 0;
    i32 bulletSpeed = 0;      // pixels a second
    u32 bulletExhibitId = 0;  // a row of BulletExhibitTableData
    i32 campType = 0;
    bool isRemoveWhenFlyEnd = true;  // else it waits at its end until the server removes it
};

/// A bullet hits.
struct BulletBlowStruct {
    u32 bulletExhibitId = 0;
    i32 blowX = 0, blowY = 0;
    f64 blowRadian = 0;  // how the explosion is turned
};

/// A shot or skill whose use is seen where it begins.
struct FireUseStruct {
    const BulletExhibitTemplete* effectTemplet = nullptr;
    i32 usePosX = 0, usePosY = 0, destX = 0, destY = 0;
};

/// The own tank wants to use the skill of a slot on a place of the map.
struct MapUseSkillStruct {
    i32 mapX = 0, mapY = 0;
    i32 skillSlot = 0;      // -1: the selected bullet slot
    i32 fireDirection = 0;  // DirectionType
};

/// The player has tapped a place of the map.
struct MapMouseDownStruct {
    i32 mapX = 0, mapY = 0;
};

/// The player has tapped a skill, on its button or on the target.
struct SkillClickStruct {
    UINT64 tankId;  // who casts
    const SkillTemplet* templet = nullptr;
    i32 skillSlot = 0;
    bool isNeedCheckRange = true;  // for the skills of the own tank
};

}  // namespace kv
