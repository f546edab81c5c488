#pragma once

#include "core/CModalWindow.h"
#include "core/LifeCycle.h"
#include "platform/display/List.h"
#include "shell/widgets/ScreenHeader.h"
#include "shell/widgets/TankIconFrame.h"
#include "social/rank/RankProxyBase.h"
#include "social/rank/RankStructs.h"
#include "theme/C2DButton.h"

namespace kv {

/// The best tank of a player.
class TankTopRankRender : public RowOf<FirstTankRankStruct> {
public:
    TankTopRankRender();
    std::shared_ptr<TextLabel> lblCharName;
    std::shared_ptr<C2DImage> imgHeart;
    std::shared_ptr<NumLabel> lblOrzCount;
    std::shared_ptr<TankIconFrame> frmItem;

protected:
    void show(const FirstTankRankStruct& tank) override;
    void selectionChanged() override;

private:
    std::shared_ptr<C2DImage> m_chosen;
    std::optional<TankIconProxy> m_icon;
};

class TankTopRankFrame : public Layout {
public:
    TankTopRankFrame();
    std::shared_ptr<ScreenHeader> frmHeader;
    std::shared_ptr<C2DButton> btnGoldWorship, btnCashWorship;
    std::shared_ptr<C2DImage> btnPreRank, btnNextRank, imgHeart;
    std::shared_ptr<List> lstTank;
    std::shared_ptr<Node> grpGoldWorship, grpCashWorship, tip;
    std::shared_ptr<TextLabel> lblAlreadyWorship;
};

/// The best tanks of all players.
class TankTopRankProxy : public RankProxyBase {
public:
    explicit TankTopRankProxy(std::shared_ptr<TankTopRankFrame> frame);
    /// Counts one more worship at once.
    void fakeWarshipData(int index);
    const std::vector<FirstTankRankStruct>& rows() const { return m_rows; }

private:
    void take(const nlohmann::json& answer) override;

    std::shared_ptr<TankTopRankFrame> m_frame;
    std::vector<FirstTankRankStruct> m_rows;
};

/// The leaderboard of the tanks. Once a day the player worships one of their owners, for gold or diamonds,
/// and gets stamina for it.
class TankTopRankView : public CModalWindow, public IBack {
public:
    TankTopRankView();
    void release() override;
    void back() override { closeSelf(); }

private:
    void listenToControls();
    void refreshWorshipStatus();
    void askToWorship(i32 coinType);
    void giveHeart(int chosen) const;
    void worship(i32 coinType);
    struct Tribute {
        int chosen;
        bool isCash;
    };
    void thank(const Tribute& tribute);

    std::shared_ptr<TankTopRankFrame> m_frame = std::make_shared<TankTopRankFrame>();
    TankTopRankProxy m_list{m_frame};
    /// It has no answer of its own: the day's limit tells that it has worked.
    std::optional<Tribute> m_tribute;
};

}  // namespace kv
