#pragma once

#include "garage/SelectTankViews.h"
#include "player/PendingAnswer.h"
#include "protocol/BattleCodes.h"

namespace kv {

/// Chooses the tank for a stage of the activities, and starts its battle. Each tank fights once a day in a
/// chapter.
class ActInstanceSelectTankView : public PveSelectTankBase {
public:
    explicit ActInstanceSelectTankView(u32 mapId, i32 roomType = ROOM_TYPE::ROOM_SOLO)
        : PveSelectTankBase(mapId, roomType), m_mapId(mapId) {}

private:
    void onSureClick() override;
    void enterBattleHandle();

    const u32 m_mapId;
    PendingAnswer m_battle;
};

}  // namespace kv
