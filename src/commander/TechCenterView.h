#pragma once

#include "commander/OneShotClips.h"
#include "core/CModalWindow.h"
#include "protocol/WorshipMessages.h"
#include "shell/widgets/BagItemFrame.h"
#include "theme/C2DButton.h"

namespace kv {

class TechCenterFrame : public Layout {
public:
    TechCenterFrame();
    std::shared_ptr<BagItemFrame> frmItem;
    std::shared_ptr<NumLabel> lblTechItemNum, lblSendNum, lblGetCount, lblTechPoint;
    std::shared_ptr<C2DButton> btnClose, btnRule, btnChemMerge, btnNuclearMerge, btnSetNum, btnEnterResearch;
};

/// Turns diamonds into drawings, which the commander gives to those who help. The help brings points for
/// research.
class TechCenterView : public CModalWindow, public IBack {
public:
    TechCenterView();
    void onOpen() override;
    void back() override { closeSelf(); }
    void release() override;

private:
    void refreshDisplay();
    void produce(bool isAdvanced);
    void showProduct(const NotifyWorshipProduce& product);
    void showGain();
    void countUp();
    static void openGiftNumber();

    std::shared_ptr<TechCenterFrame> m_frame = std::make_shared<TechCenterFrame>();
    BagItemFrameProxy m_proxyItem{m_frame->frmItem};
    OneShotClips m_clips{m_frame};
    bool m_isAdvance = false;  // the last production that was asked for
    NotifyWorshipProduce m_productResult;
    Subscription m_counting;
};

}  // namespace kv
