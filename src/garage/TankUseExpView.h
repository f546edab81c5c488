#pragma once

#include <deque>

#include "core/CModalWindow.h"
#include "core/LifeCycle.h"
#include "garage/TankListRender.h"
#include "shell/widgets/BagItemNumFrame.h"
#include "theme/C2DButton.h"

namespace kv {

class TankUpdateFrame : public Layout {
public:
    TankUpdateFrame();
    std::shared_ptr<TankListRender> frmTank;
    std::array<std::shared_ptr<BagItemNumFrame>, 4> items;
    std::shared_ptr<C2DButton> btnClose;
};

/// Gives books of experience to a tank. A finger that stays on a book gives one after the other.
class TankUseExpView : public CModalWindow, public IBack {
public:
    explicit TankUseExpView(const std::string& tankUuid);
    void back() override;

private:
    void refreshItems();
    void use(u32 itemId);

    std::shared_ptr<TankUpdateFrame> m_frmUseExp = std::make_shared<TankUpdateFrame>();
    std::optional<TankListRenderProxy> m_proxyTank;
    std::deque<BagItemNumFrameProxy> m_arrProxyItem;
    std::string m_tankUuid;
};

}  // namespace kv
