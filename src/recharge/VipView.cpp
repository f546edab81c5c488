#include "recharge/VipView.h"

#include <algorithm>

#include "core/GameText.h"
#include "core/ResPath.h"
#include "platform/motion/SmallMotions.h"
#include "player/CharModel.h"
#include "player/VipTool.h"
#include "theme/DialogBackground.h"

namespace kv {

VipFrame::VipFrame() : Layout(1560, 912) {
    // The badge of the neighbour lies below its arrow and belongs to it.
    const auto arrow = [](const ButtonLook& look, std::shared_ptr<C2DImage>& badge, const char* name) {
        return part<C2DButton>(look).with({part<C2DImage>().as(badge, name).at(-45, 382).sized(200, 88)});
    };
    build({
        part<DialogBackground>(dialog3).filling(),
        part<DialogTitle>(GameText::TOWN_VIP),
        part<VipCommonFrame>().as(NAMED(csvVipChargeCom)).at(60, 76),
        part<C2DButton>(Btn_2_3, GameText::CONTROL_TEXT183).as(NAMED(btnGoCharge)).at(1078, 76),
        part<C2DImage>(ui("vip/stage.png")).at(60, 246),
        part<C2DImage>().as(NAMED(imgShowVipLv)).at(534, 342).sized(492, 216),
        part<C2DImage>(ui("vip/plate.png")).at(400, 574),
        part<ReadingText>()
            .as(NAMED(txtDesc))
            .at(430, 596)
            .sized(700, 188)
            .set(&ReadingText::setFontSize, 40)
            .set(&ReadingText::setColour, FontDefine::FONT_COLOR_WHITE)
            .set(&ReadingText::setAlign, TextAlign::CENTRE)
            .set(&ReadingText::setVerticalAlign, VerticalAlign::MIDDLE),
        arrow(ButtonSkinLeft, NAMED(imgPreVip)).as(NAMED(btnPreVip)).at(133, 338),
        arrow(ButtonSkinRight, NAMED(imgNextVip)).as(NAMED(btnNextVip)).at(1317, 338),
        part<C2DButton>(BtnClose).as(NAMED(btnClose)).anchored(CLOSE_CORNER),
    });
}

VipView::VipView(const VipOpenData& data) : CModalWindow(false) {
    showInMiddle(m_frame);
    keep(m_frame->btnClose->on(EventType::TAP, [this] { closeSelf(); }));
    keep(m_frame->btnGoCharge->on(EventType::TAP, [this] {
        VipTool::gotoVipCharge();
        closeSelf();
    }));
    keep(m_frame->btnPreVip->on(EventType::TAP, [this] { show(m_level - 1); }));
    keep(m_frame->btnNextVip->on(EventType::TAP, [this] { show(m_level + 1); }));
    keep(CharModel::getInstance().getMessage(CharEvent::VIP_POINT_CHANGE, [this] { showOwnLevel(); }));
    if (data.showlv > 0)
        show(data.showlv);
    else
        showOwnLevel();
}

void VipView::showOwnLevel() {
    show(VipTool::getSelfVipLevel());
}

/// Level 0 has no privileges: its player looks forward to the first level.
void VipView::show(u32 level) {
    m_level = std::max(level, 1u);
    m_frame->btnPreVip->setVisible(m_level > 1);
    m_frame->btnNextVip->setVisible(!VipTool::isMaxVipLevel(m_level));
    m_frame->imgPreVip->setSource(ResPath::IMG_VIP_LEVEL_LIST[m_level - 1]);
    m_frame->imgNextVip->setSource(ResPath::IMG_VIP_LEVEL_LIST[m_level + 1]);
    m_frame->imgShowVipLv->setSource(ResPath::IMG_VIP_LEVEL_LIST[m_level]);
    land(m_frame->imgShowVipLv);
    m_frame->txtDesc->setText(VipTool::getVipDesc(m_level));
}

}  // namespace kv
