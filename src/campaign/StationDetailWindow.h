#pragma once

#include <deque>

#include "campaign/StageKind.h"
#include "campaign/StationDetailFrame.h"
#include "core/CModalWindow.h"
#include "player/PendingAnswer.h"
#include "theme/TopMenuProxy.h"

namespace kv {

struct MapTemplet;

/// A stage of the campaign before its battle: what it asks, what it may give, and who goes. One that has been
/// won with three stars can be swept.
class StationDetailWindow : public CModalWindow {
public:
    explicit StationDetailWindow(u32 mapId);

private:
    void listenToControls();
    void listenToModels();

    void showStage();
    void showProgress();
    void showDrops();
    void showBattleTank();
    void showAssistants();

    void tryEnterMap();
    u32 sweepsAtOnce() const;
    void sweep(u32 times);
    void tryResetMap();

    const u32 m_mapId;
    const MapTemplet* m_map;
    const StageKind* m_kind;
    std::shared_ptr<StationDetailFrame> m_frame = std::make_shared<StationDetailFrame>();
    TopMenuProxy m_top{m_frame->frmTopMenu};
    CharPowerProxy m_power{m_frame->frmCharPower};
    std::deque<BagItemFrameProxy> m_drops;
    PendingAnswer m_battle;
};

}  // namespace kv
