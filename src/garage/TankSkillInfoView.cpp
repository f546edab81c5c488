/*
 * Shows one skill's name and its description at a given level in a small window that either of two
 * buttons closes. The frame lays out empty labels, and the view fills them from SkillData and
 * SkillTool.
 */
#include "garage/TankSkillInfoView.h"

#include <fmt/format.h>

#include "core/CLog.h"
#include "core/GameText.h"
#include "player/SkillTool.h"
#include "player/tables/SkillData.h"
#include "theme/DialogBackground.h"
#include "theme/Labels.h"

namespace kv {

TankSkillInfoFrame::TankSkillInfoFrame() : Layout(900, 560) {
    // Returns the unfinished part, so that each caller can go on to name, colour or align it.
    const auto text = [](const std::string& content, double x, double y, Size size, double letters) {
        return part<TextLabel>(content)
            .at(x, y)
            .sized(size.width, size.height)
            .set(&Label::setFontSize, letters)
            .set(&Label::setShrinking, true);
    };
    build({
        part<DialogBackground>(dialog3).filling(),
        text("", 80, 56, {740, 76}, 58).as(NAMED(lblSkillName)).set(&Label::setOutline, Tone::DARK, 4),
        text(GameText::GARAGE_SKILL_INFO, 82, 138, {500, 44}, 30).set(&Label::setColour, 0x8fdcec),
        part<C2DImage>(ui("public/inset.png")).at(60, 194).sized(780, 188),
        text("", 96, 206, {708, 164}, 36)
            .as(NAMED(txtSkillDesc))
            .set(&Label::setWrapping, true)
            .set(&Label::setAlign, TextAlign::CENTRE)
            .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE)
            .set(&Label::setColour, FontDefine::FONT_COLOR_WHITE),
        part<C2DButton>(BtnClose).as(NAMED(btnClose)).anchored(CLOSE_CORNER),
        part<C2DButton>(Btn_2_2, GameText::UI_TEXT_84).as(NAMED(btnConfirm)).at(309, 408),
    });
}

TankSkillInfoView::TankSkillInfoView(const SkillInfoStruct& info) : CModalWindow(false) {
    showInMiddle(m_frame);
    // The buttons are connected before the skill is looked up, so the window can be closed even
    // when the id is unknown. The tap is stopped first, which keeps it from travelling on once the
    // window closes.
    for (const auto& button : {m_frame->btnClose, m_frame->btnConfirm})
        keep(button->on(EventType::TAP, [this](Event& event) {
            event.stop();
            closeSelf();
        }));
    const auto* skill = SkillData::getTemplet(info.skillId);
    // An unknown id is logged and both labels stay empty, but the window remains open.
    if (!skill) {
        CLog::log(fmt::format("无效的技能ID:{}", info.skillId), "TankSkillInfoView");
        return;
    }
    m_frame->lblSkillName->setText(skill->szName);
    m_frame->txtSkillDesc->setText(SkillTool::getSkillDesc(info.skillId, info.skillLevel));
}

}  // namespace kv
