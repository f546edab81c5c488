/*
 * Declares the frames and rows of the commander leaderboard and of a watched garage. The members
 * are public so that the windows can fill them and listen to them; the constructors create them
 * while building the layout. A row keeps to itself only what its own events and drawing need.
 */
#pragma once

#include "platform/display/List.h"
#include "player/CharWatch.h"
#include "shell/widgets/ScreenHeader.h"
#include "shell/widgets/TankIconFrame.h"
#include "social/rank/RankStructs.h"
#include "theme/C2DButton.h"
#include "theme/DialogBackground.h"
#include "theme/Labels.h"
#include "theme/Pictures.h"

namespace kv {

/// What the rows of leaderboards tell. They carry the row's record.
struct RankEvent {
    static constexpr const char* RENDER_CLICK = "itemClick";
    static constexpr const char* RENDER_WATCH = "itemWatch";
};

/// A commander: place, name, power, how often he was helped, and what he gives for it.
class CharRankRender : public RowOf<CharRankStruct> {
public:
    CharRankRender();
    std::shared_ptr<C2DImage> imgBg1, imgBg2, imgRank, imgProduct;
    std::shared_ptr<NumLabel> lblRank, lblScore, lblWorship, lblGiveNum;
    std::shared_ptr<TextLabel> lblName;
    std::shared_ptr<C2DButton> btnWatch;

protected:
    void show(const CharRankStruct& commander) override;
    // Uses m_highlight, so it can't be called before the constructor has built the parts.
    void selectionChanged() override { m_highlight->setVisible(isSelected()); }

private:
    // A copy of the record shown last, sent along with RENDER_WATCH.
    CharRankStruct m_commander;
    std::shared_ptr<C2DImage> m_highlight;
};

class CharRankFrame : public Layout {
public:
    CharRankFrame();
    std::shared_ptr<ScreenHeader> frmHeader;
    std::shared_ptr<C2DButton> btnHelpTech, btnTechCenter;
    std::shared_ptr<List> lstRank;
    std::shared_ptr<Node> grpHelpTech, grpTechCenter;
    std::shared_ptr<TextLabel> lblTip, lblAlreadyHelp;
    std::shared_ptr<C2DImage> btnPreRank, btnNextRank;
};

/// A tank in another player's garage.
class CharTankListRender : public RowOf<CharWatchTankStruct> {
public:
    CharTankListRender();
    std::shared_ptr<TankIconFrame> frmItem;

protected:
    void show(const CharWatchTankStruct& tank) override;

private:
    // Optional because it is made from frmItem, which doesn't exist until the constructor has
    // built the layout.
    std::optional<TankIconProxy> m_icon;
};

class CharRankDetailFrame : public Layout {
public:
    CharRankDetailFrame();
    std::shared_ptr<C2DButton> btnClose;
    std::shared_ptr<DialogTitle> lblTitle;
    std::shared_ptr<List> lstTank;
};

}  // namespace kv
