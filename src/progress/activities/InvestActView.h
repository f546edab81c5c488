#pragma once

#include "core/CModalWindow.h"
#include "core/LifeCycle.h"
#include "platform/display/List.h"
#include "progress/tables/RewardTables.h"
#include "theme/C2DButton.h"
#include "theme/Labels.h"
#include "theme/RowPlate.h"

namespace kv {

/// What the plan pays back at a level. Golden while it waits to be claimed; otherwise a touch says why not.
class InvestActRender : public RowOf<const InvestmentTemplet*> {
public:
    InvestActRender();
    std::shared_ptr<TextLabel> lblLevel, lblCash;
    std::shared_ptr<C2DButton> btnGetAward;

protected:
    void show(const InvestmentTemplet* const& step) override;

private:
    void claim() const;

    const InvestmentTemplet* m_step = nullptr;
    std::shared_ptr<RowPlate> m_ground;
    std::shared_ptr<C2DImage> m_plate, m_diamond;
};

class InvestActivityFrame : public Layout {
public:
    InvestActivityFrame();
    std::shared_ptr<C2DButton> btnClose, btnBuy;
    std::shared_ptr<Node> grpBuy;
    std::shared_ptr<List> lstItem;
};

/// The investment plan: bought once, it pays back level by level.
class InvestActView : public CModalWindow, public IBack {
public:
    static constexpr u32 INVEST_COST = 2888;  // diamonds

    InvestActView();
    void back() override { closeSelf(); }

private:
    void refresh();
    void buy() const;

    std::shared_ptr<InvestActivityFrame> m_frame = std::make_shared<InvestActivityFrame>();
};

}  // namespace kv
