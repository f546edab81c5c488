#pragma once

#include "commander/CharEquipProxy.h"
#include "commander/CharInfoRightFrame.h"
#include "shell/widgets/ScreenHeader.h"

namespace kv {

class PortraitInfoFrame : public Layout {
public:
    PortraitInfoFrame();
    std::shared_ptr<C2DImage> imgBg;
    std::shared_ptr<ScreenHeader> frmHeader;
    std::shared_ptr<C2DButton> btnSystemSet, btnAward;
    std::shared_ptr<CharEquipListFrame> frmEquip;
    std::shared_ptr<CharInfoRightFrame> frmRight;
};

/// The commander's screen: what the commander wears, and what can be made of it. The way to the settings.
/// When the bag holds something better to wear, it says so at once.
class SelfInfoView : public Node, public IBack {
public:
    SelfInfoView();
    void release() override;
    static std::vector<std::string> largePictures() { return {ui("char/office.png")}; }
    void back() override;

private:
    void enter();
    static void offerBetterEquipment();

    std::shared_ptr<PortraitInfoFrame> m_frame = std::make_shared<PortraitInfoFrame>();
    CharEquipProxy m_proxyEquip{m_frame->frmEquip};
    CharRightInfoProxy m_proxyRight{m_frame->frmRight};
};

}  // namespace kv
