#pragma once

#include "arena/RankSportsDetailFrame.h"
#include "core/CModalWindow.h"
#include "core/LifeCycle.h"
#include "platform/display/List.h"
#include "social/rank/RankProxyBase.h"
#include "social/rank/RankStructs.h"
#include "theme/C2DAnimClip.h"
#include "theme/C2DButton.h"

namespace kv {

/// A player of the competition, with his best tank. A tap sends "itemClick" with the record.
class PvpRankRender : public RowOf<PvpRankStruct> {
public:
    static constexpr const char* RENDER_CLICK = "itemClick";

    PvpRankRender();
    std::shared_ptr<C2DImage> imgBg1, imgBg2, imgRank;
    std::shared_ptr<C2DAnimClip> imgAvatar;
    std::shared_ptr<NumLabel> lblRank, lblLevel;
    std::shared_ptr<TextLabel> lblName, lblScore;

protected:
    void show(const PvpRankStruct& player) override;

private:
    PvpRankStruct m_player;
    std::shared_ptr<Box> m_card;
};

class PvpRankFrame : public Layout {
public:
    PvpRankFrame();
    std::shared_ptr<C2DButton> btnClose;
    std::shared_ptr<List> lstRank;
};

/// The players of the competition by their points.
class PvpRankProxy : public RankProxyBase {
public:
    explicit PvpRankProxy(std::shared_ptr<PvpRankFrame> frame);

private:
    void take(const nlohmann::json& answer) override;

    std::shared_ptr<PvpRankFrame> m_frame;
    std::vector<PvpRankStruct> m_rows;
};

/// What one of them has done so far, and his best tanks. A tap anywhere closes it.
class PvpRankDetailView : public CModalWindow {
public:
    PvpRankDetailView();
    void setDetail(const PvpRankStruct& player);

private:
    void stopMouseDown(Event& event) override;

    std::shared_ptr<RankSportsDetailFrame> m_frame = std::make_shared<RankSportsDetailFrame>();
    std::vector<std::unique_ptr<TankIconProxy>> m_tanks;
};

/// The leaderboard of the competition between players.
class PvpRankView : public CModalWindow, public IBack {
public:
    PvpRankView();
    void release() override;
    void back() override { closeSelf(); }

private:
    void showDetail(const PvpRankStruct& player);

    std::shared_ptr<PvpRankFrame> m_frame = std::make_shared<PvpRankFrame>();
    PvpRankProxy m_list{m_frame};
    std::shared_ptr<PvpRankDetailView> m_detail;
};

}  // namespace kv
