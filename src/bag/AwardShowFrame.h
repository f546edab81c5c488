#pragma once

#include "core/CModalWindow.h"
#include "platform/display/List.h"
#include "player/AwardStructs.h"
#include "protocol/ItemMessages.h"
#include "shell/widgets/BagItemNumFrame.h"
#include "theme/C2DButton.h"

namespace kv {

/// An award: an item, money, stamina or experience, and how much of it.
class AwardItemRenderer : public RowOf<AwardItemStruct> {
public:
    AwardItemRenderer();

protected:
    void show(const AwardItemStruct& award) override;

private:
    std::shared_ptr<BagItemNumFrame> bagItem;
    std::optional<BagItemNumFrameProxy> m_proxyItem;
};

class AwardShowFrame : public Layout {
public:
    AwardShowFrame();
    void setAwards(const std::vector<AwardItemStruct>& awards);
    std::shared_ptr<C2DImage> imgRays, imgChest, imgPaper;
    std::shared_ptr<TextLabel> lblAwardDesc;
    std::shared_ptr<List> lstAward;
    std::shared_ptr<C2DButton> btnConfirm;
};

/// Shows what the player has just got. Goes with the connection, too.
class GetAwardView : public CModalWindow, public IBack {
public:
    explicit GetAwardView(const GetAwardStruct& awards);
    void back() override { closeSelf(); }

private:
    std::shared_ptr<AwardShowFrame> m_frame = std::make_shared<AwardShowFrame>();
};

/// The same for an award that the server has settled. Several may stand over each other.
class SettleAwardView : public GetAwardView {
public:
    explicit SettleAwardView(const NotifySettleAward& notice);
};

}  // namespace kv
