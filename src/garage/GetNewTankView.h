/*
 * Presents one newly won tank per window: the frame holds the parts, and the view fills them, sets
 * them in motion when it opens and answers the button.
 */
#pragma once

#include "core/CModalWindow.h"
#include "player/TankInstanceModel.h"
#include "shell/widgets/LargeTankFrame.h"
#include "shell/widgets/TankIconFrame.h"
#include "theme/C2DButton.h"

namespace kv {

class GetNewTankFrame : public Layout {
public:
    GetNewTankFrame();
    // Bound by name while the constructor runs build(); the view uses them without a null check.
    std::shared_ptr<C2DImage> imgTitle, imgRays;
    std::shared_ptr<LargeTankFrame> frmLargeTank;
    std::shared_ptr<Node> grpConfetti;
    std::shared_ptr<Label> lblTitle, lblTankName;
    std::shared_ptr<TankIconStarsFrame> frmStar;
    std::shared_ptr<C2DButton> btnConfirm;
};

/// The moment of a new tank. When several have come at once, each has its own.
class GetNewTankView : public CModalWindow {
public:
    explicit GetNewTankView(const GetNewTankStruct& data);
    u32 showTankId() const { return m_tankId; }

private:
    void onOpen() override;
    void confirm();

    std::shared_ptr<GetNewTankFrame> m_frmGetTank = std::make_shared<GetNewTankFrame>();
    u32 m_tankId;
    // May be empty; confirm() calls it after closing the window.
    std::function<void()> m_funcCloseCallback;
};

}  // namespace kv
