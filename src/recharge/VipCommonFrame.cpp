/*
 * Shows the player's own VIP level as a badge, the VIP points against the points needed, and a
 * line about the next level. The constructor builds the parts, subscribes to changes of the points
 * and fills everything once. Each later change runs the same refresh and then animates the badge
 * and the points.
 */
#include "recharge/VipCommonFrame.h"

#include "core/GameText.h"
#include "core/ResPath.h"
#include "platform/motion/SmallMotions.h"
#include "player/CharModel.h"
#include "player/VipTool.h"

namespace kv {

VipCommonFrame::VipCommonFrame() : Layout(940, 140) {
    build({
        part<C2DImage>().as(NAMED(imgVipLv)).at(0, 6).sized(300, 132),
        part<NumLabel>()
            .as(NAMED(lblVipPoints))
            .at(332, 8)
            .sized(600, 68)
            .set(&Label::setFontSize, 58)
            .set(&Label::setColour, Tone::GOLD)
            .set(&Label::setOutline, 0x1c0c02, 3)
            .set(&Label::setShrinking, true),
        part<TextLabel>()
            .as(NAMED(lblGoNextVip))
            .at(332, 84)
            .sized(600, 48)
            .set(&Label::setColour, FontDefine::FONT_COLOR_WHITE)
            .set(&Label::setShrinking, true),
    });
    keep(CharModel::getInstance().getMessage(CharEvent::VIP_POINT_CHANGE, [this] {
        refresh();
        land(imgVipLv, 1.3);
        land(lblVipPoints);
    }));
    // Fills the parts without waiting for a change of points. It has to come after build, which
    // creates them.
    refresh();
}

void VipCommonFrame::refresh() {
    const u32 level = VipTool::getSelfVipLevel();
    const bool isHighest = VipTool::isMaxVipLevel(level);
    const i64 points = CharModel::getInstance().vipPoint;
    // The highest level has no successor, so its own threshold is used there. Otherwise, with 120
    // points and 300 needed for the next level, the label reads 120/300 and the line below names
    // the missing 180.
    const i64 needed = VipTool::getVipLevelPoint(isHighest ? level : level + 1);
    imgVipLv->setSource(ResPath::IMG_VIP_LEVEL_LIST[level]);
    lblVipPoints->setText(fmt::format("{}/{}", points, needed));
    lblGoNextVip->setText(isHighest
                              ? GameText::CONTROL_TEXT399
                              : fill(GameText::CONTROL_TEXT398, {{GameText::WILDCARD_NUM_1, needed - points},
                                                                 {GameText::WILDCARD_NUM_2, level + 1}}));
}

}  // namespace kv
