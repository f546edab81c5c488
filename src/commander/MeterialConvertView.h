#pragma once

#include "commander/BlueWindow.h"
#include "core/CModalWindow.h"
#include "platform/display/List.h"
#include "player/tables/ItemTables.h"
#include "shell/widgets/BagItemFrame.h"
#include "theme/CountStepper.h"

namespace kv {

/// A material that can be made of another one, and how often. A tap is told as "renderClick", with the
/// recipe.
class MeterialConvertRenderer : public RowOf<const ConvertTemplet*> {
public:
    static constexpr const char* RENDER_CLICK = "renderClick";
    MeterialConvertRenderer();

protected:
    void show(const ConvertTemplet* const& recipe) override;
    void selectionChanged() override;

private:
    const ConvertTemplet* m_recipe = nullptr;
    std::shared_ptr<C2DImage> m_ground;
    std::shared_ptr<TextLabel> lblItemName;
    std::shared_ptr<NumLabel> lblCanConvertNum;
};

class MeterialConvertFrame : public BlueWindow {
public:
    MeterialConvertFrame();
    std::shared_ptr<List> lstMeterial;
    std::shared_ptr<BagItemFrame> frmSourceItem, frmResultItem;
    std::shared_ptr<TextLabel> lblSourceName, lblResultName;
    std::shared_ptr<NumLabel> lblSourceNum, lblResultNum, lblCostCoin;
    std::shared_ptr<CountStepper> stpCount;
    std::shared_ptr<C2DButton> btnConvert;
};

/// Makes materials for the commander's equipment out of simpler ones, for gold.
class MeterialConvertView : public CModalWindow, public IBack {
public:
    /// Begins with what makes this item.
    explicit MeterialConvertView(u32 itemId);
    void back() override { closeSelf(); }

private:
    void showRecipe(const ConvertTemplet& recipe);
    void showStock();
    void showCost();
    void convert();
    void showSource(u32 ConvertTemplet::*item) const;

    std::shared_ptr<MeterialConvertFrame> m_frame = std::make_shared<MeterialConvertFrame>();
    BagItemFrameProxy m_proxySource{m_frame->frmSourceItem}, m_proxyResult{m_frame->frmResultItem};
    const ConvertTemplet* m_recipe = nullptr;
    u32 m_most = 0;
};

}  // namespace kv
