#pragma once

#include "arena/SelectTeamView.h"
#include "player/PendingAnswer.h"
#include "protocol/ExpeditionMessages.h"

namespace kv {

class ExpeditionEnemyInfoFrame : public Layout {
public:
    ExpeditionEnemyInfoFrame();
    std::shared_ptr<C2DImage> imgEnemyHead;
    std::shared_ptr<Label> lblEnemyName, lblLevel, lblStage;
    std::array<std::shared_ptr<TankIconHpSpFrame>, 5> frmTank;
    std::shared_ptr<C2DButton> btnFight, btnClose;
};

/// Who waits at the present step, and what earlier battles have left of his tanks.
class ExpeditionEnemyView : public CModalWindow, public IBack {
public:
    explicit ExpeditionEnemyView(const NotifyExpeditionEnemyInfo& notice);
    void back() override { closeSelf(); }

private:
    std::shared_ptr<ExpeditionEnemyInfoFrame> m_frame = std::make_shared<ExpeditionEnemyInfoFrame>();
};

/// The tanks for the next battle. Those that are destroyed stay behind. It is open until the battle begins.
class ExpeditionSelectTankView : public SelectTeamView {
public:
    ExpeditionSelectTankView();

private:
    bool mayGo(const TankInstance& tank) const override;
    void onConfirm(const Uuids& lineup) override;

    PendingAnswer m_battle;
};

}  // namespace kv
