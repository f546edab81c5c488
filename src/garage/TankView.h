#pragma once

#include <memory>
#include <vector>

#include "core/CModalWindow.h"
#include "core/LifeCycle.h"
#include "garage/TankListRender.h"
#include "platform/display/Scroller.h"
#include "shell/widgets/CharPowerFrame.h"
#include "theme/C2DButton.h"

namespace kv {

/// Places what lies in it from left to right, each at its own size, and goes on below the tallest one where
/// the line is full.
class MyTankListLayout : public Node {
public:
    MyTankListLayout(f64 horizontalGap, f64 verticalGap) : m_gap{horizontalGap, verticalGap} {}

protected:
    Size measure(std::optional<double> width) override;
    void arrange() override;

private:
    /// Returns how far down it reaches.
    f64 flow(f64 width, const std::function<void(Node&, const Rect&)>& put) const;
    Size m_gap;
};

class TankListFrame : public Layout {
public:
    TankListFrame();
    std::shared_ptr<Scroller> lstTank;
    std::shared_ptr<MyTankListLayout> rows;
    std::shared_ptr<C2DButton> btnClose;
    std::shared_ptr<CharPowerFrame> csvCharPower;
};

/// The garage: all tanks of the game. First those that can be built now, then the player's, then the others.
class TankView : public CModalWindow, public IBack {
public:
    TankView();
    void back() override { closeSelf(); }

private:
    void onOpen() override;
    void refresh();
    void fillRows();

    std::shared_ptr<TankListFrame> m_frmTankList = std::make_shared<TankListFrame>();
    CharPowerProxy m_proxyCharPower{m_frmTankList->csvCharPower};
    std::vector<TankRendererStruct> m_entries;
    std::size_t m_filled = 0;  ///< so many of them are shown by now
    std::vector<std::unique_ptr<TankListRenderProxy>> m_rows;
    Subscription m_filling;
};

}  // namespace kv
