/*
 * Lets the player leaf through the VIP levels, each with a badge on a curtained stage and a
 * description. The frame builds the picture and turns an opening from 0 to 1 into the width of
 * both curtains. The view holds the level on show and the current opening. The arrows, a change of
 * VIP points and the data it was opened with all end in show, which fills the frame and, when the
 * badge differs, lets the curtains close and open again.
 */
#include "recharge/VipView.h"

#include <algorithm>

#include "core/GameText.h"
#include "core/ResPath.h"
#include "platform/motion/Motion.h"
#include "platform/motion/SmallMotions.h"
#include "player/CharModel.h"
#include "player/VipTool.h"
#include "theme/DialogBackground.h"
#include "theme/Lights.h"

namespace kv {

VipFrame::VipFrame() : Layout(1560, 912) {
    // The badge of the neighbour lies below its arrow and belongs to it.
    const auto arrow = [](const ButtonLook& look, std::shared_ptr<C2DImage>& badge, const char* name) {
        // As a child of the button, the badge is hidden together with it, so show only has to
        // switch the arrow.
        return part<C2DButton>(look).with({part<C2DImage>().as(badge, name).at(-45, 382).sized(200, 88)});
    };
    // A curtain hangs from the stage's edge, which it never leaves; the right one is the left one's
    // reflection.
    constexpr Rect STAGE{60, 246, 1440, 600};
    constexpr f64 EDGE = 10;
    const auto curtain = [&](f64 x) {
        // Each curtain scales about its pivot, which lies 10 inside the stage: at 60 + 10 = 70 on
        // the left and, as the stage ends at 60 + 1440 = 1500, at 1490 on the right.
        return part<C2DImage>(ui("vip/curtain.png")).at(x, STAGE.y).set(&Node::setPivot, Point{EDGE, 0});
    };
    // The order decides what covers what: the curtains come after the badge, the text and the
    // glitter, and the valance and the arrows come after the curtains.
    build({
        part<DialogBackground>(dialog3).filling(),
        part<DialogTitle>(GameText::TOWN_VIP),
        part<VipCommonFrame>().as(NAMED(csvVipChargeCom)).at(60, 76),
        part<C2DButton>(Btn_2_3, GameText::CONTROL_TEXT183).as(NAMED(btnGoCharge)).at(1078, 76),
        part<C2DImage>(ui("vip/stage.png")).at(STAGE.x, STAGE.y),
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
        part<Node>().as(NAMED(grpGlitter)),
        curtain(STAGE.x + EDGE).as(NAMED(m_leftCurtain)),
        curtain(STAGE.right() - EDGE).as(NAMED(m_rightCurtain)),
        part<C2DImage>(ui("vip/valance.png")).at(STAGE.x, STAGE.y),
        arrow(ButtonSkinLeft, NAMED(imgPreVip)).as(NAMED(btnPreVip)).at(133, 338),
        arrow(ButtonSkinRight, NAMED(imgNextVip)).as(NAMED(btnNextVip)).at(1317, 338),
        part<C2DButton>(BtnClose).as(NAMED(btnClose)).anchored(CLOSE_CORNER),
    });
}

void VipFrame::openCurtains(f64 part) {
    constexpr f64 CLOSED = 2.9;  // their lower ends meet, too
    // Runs evenly from 2.9 when closed to 1 when open. Half open gives 2.9 - 1.9 * 0.5 = 1.95.
    const f64 width = CLOSED - (CLOSED - 1) * part;
    m_leftCurtain->setScaleX(width);
    // The minus sign mirrors the picture about its pivot, so this curtain spreads to the left.
    m_rightCurtain->setScaleX(-width);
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
    // A change of points leads back to the player's own level, even while another one is being
    // looked at.
    keep(CharModel::getInstance().getMessage(CharEvent::VIP_POINT_CHANGE, [this] { showOwnLevel(); }));
    m_frame->openCurtains(m_opening);
    glitter(*m_frame->grpGlitter, {{576, 330}, {984, 352}, {612, 470}, {780, 300}, {1010, 500}});
    // A level of 0 in the data means that none was asked for.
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
    // Raising 0 to 1 also keeps the unsigned m_level - 1 below from wrapping around.
    m_level = std::max(level, 1u);
    m_frame->btnPreVip->setVisible(m_level > 1);
    m_frame->btnNextVip->setVisible(!VipTool::isMaxVipLevel(m_level));
    m_frame->imgPreVip->setSource(ResPath::IMG_VIP_LEVEL_LIST[m_level - 1]);
    m_frame->imgNextVip->setSource(ResPath::IMG_VIP_LEVEL_LIST[m_level + 1]);
    m_frame->txtDesc->setText(VipTool::getVipDesc(m_level));
    const std::string& badge = ResPath::IMG_VIP_LEVEL_LIST[m_level];
    // The badge tells whether the level on stage has changed. When points come in without a new
    // level, the curtains stay at rest.
    if (badge == m_frame->imgShowVipLv->source()) return;
    m_frame->imgShowVipLv->setSource(badge);
    moveCurtains();
}

/// They close, and open before the new level. Its words are there at once: nobody waits for the cloth.
void VipView::moveCurtains() {
    constexpr f64 CLOSING = 0.14, OPENING = 0.3;
    // Each step also stores the opening. If another level is chosen while the curtains stand at
    // 0.6, they close from there instead of jumping.
    const auto open = [this](f64 part) { m_frame->openCurtains(m_opening = part); };
    m_curtains = play(inOrder({change(m_opening, 0, CLOSING, open), change(0, 1, OPENING, open)}));
    land(m_frame->imgShowVipLv, 1.4, CLOSING);
}

}  // namespace kv
