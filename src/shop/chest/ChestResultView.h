#pragma once

#include <deque>

#include "core/CModalWindow.h"
#include "protocol/RewardRecords.h"
#include "shell/widgets/BagItemNumFrame.h"
#include "theme/C2DAnimClip.h"
#include "theme/C2DButton.h"
#include "theme/PriceFrame.h"

namespace kv {

struct TankBaseTemplet;

class ChestResultFrame : public Layout {
public:
    ChestResultFrame();
    /// Until the first thing comes out of the chest.
    void setButtonsVisible(bool areVisible);
    std::shared_ptr<C2DImage> bgPrice;
    std::shared_ptr<PriceFrame> singlePrice;
    std::shared_ptr<C2DButton> btnConfirm, btnCancel;
};

/// Something that was in the chest.
class ChestResultRender : public Layout {
public:
    ChestResultRender(const SettleItemInfo& item, bool isTank);

private:
    std::shared_ptr<BagItemNumFrame> itemFrame;
    std::optional<BagItemNumFrameProxy> m_proxyItem;
};

/// The only thing in the chest was a new tank.
class ChestResultTankRender : public Layout {
public:
    explicit ChestResultTankRender(u32 tankId);

private:
    void showSkills(const TankBaseTemplet& tank);
};

/// A chest opens, and one thing after the other flies out of it. A tank has its own moment in between.
class ChestResultView : public CModalWindow, public IBack {
public:
    explicit ChestResultView(const std::vector<SettleItemInfo>& result);
    void release() override;
    void back() override;

    /// Where the things lie in the end, in units of the window.
    static Point placeOf(u32 chestType, std::size_t index, std::size_t count);

private:
    void empty(i64 pause);
    void showPrice();
    void showNext();
    void showTank();
    /// The large light of a tank lies beneath all other things.
    static constexpr bool BENEATH_ALL = true;
    void flyOut(const std::shared_ptr<Node>& card, Point place, bool isBeneathAll = false);
    void openAgain();

    std::vector<SettleItemInfo> m_result;
    std::size_t m_next = 0;
    bool m_isTankShown = false;  // in its own window
    std::shared_ptr<ChestResultFrame> m_frmResult = std::make_shared<ChestResultFrame>();
    std::shared_ptr<C2DAnimClip> m_chest = std::make_shared<C2DAnimClip>();
    Subscription m_flight, m_price;
};

}  // namespace kv
