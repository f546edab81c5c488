/*
 * Fills a window that tells the player on which days a chapter opens, which level it asks for and
 * what can drop there. The frame lays out the empty labels and list, and the view fills them once,
 * in its constructor. For the award preview one stage stands for the whole chapter, picked by the
 * player's level, and its map leads to the drop table. Missing data leaves its part of the window
 * blank and does not stop the window from opening.
 */
#include "campaign/instances/MineOpenTipView.h"

#include <algorithm>

#include "bag/AwardShowFrame.h"
#include "core/FontDefine.h"
#include "core/GameText.h"
#include "player/CharModel.h"
#include "theme/DialogBackground.h"
#include "theme/TextLine.h"

namespace kv {

namespace {

/// The hardest stage that the player may enter, or else the easiest one.
const CityTemplete* stageToShow(const ActInstanceStruct& chapter) {
    auto stages = CityTempleteData::getCitys(chapter.cityType, chapter.chapter);
    std::ranges::sort(stages, {}, &CityTemplete::nLevelMin);
    const CityTemplete* shown = stages.empty() ? nullptr : stages.front();
    // Counts on the ascending sort: each stage within reach replaces the one before, so the last
    // match is the hardest. With minimum levels 10, 20 and 30, a player at level 25 gets 20; at
    // level 5 nothing matches and the front one, 10, stays.
    for (const CityTemplete* stage : stages)
        if (stage->nLevelMin <= CharModel::getInstance().level) shown = stage;
    return shown;
}

}  // namespace

MineOpenTipFrame::MineOpenTipFrame(const std::string& name) : Layout(710, 500) {
    const auto line = [](f64 y, f64 height, f64 letters, Colour colour) {
        return textLine({60, y, 590, height}, letters, colour).set(&Label::setAlign, TextAlign::CENTRE);
    };
    build({
        part<DialogBackground>(dialog3).filling(),
        part<DialogTitle>(name),
        line(98, 56, 42, 0xffe27a).as(NAMED(lblOpenDesc)),
        line(172, 44, 32, FontDefine::FONT_COLOR_WHITE).as(NAMED(lblLevelRequire)),
        part<C2DImage>(ui("public/inset.png")).at(46, 250).sized(618, 190),
        part<List>(Scroller::Direction::HORIZONTAL)
            .as(NAMED(lstAward))
            .at(66, 280)
            .scaled(0.78)
            .sized(741, 168)
            .set(&List::setGap, 23.0)
            .set(&List::setSelectable, false),
        part<C2DButton>(BtnClose).as(NAMED(btnClose)).anchored(CLOSE_CORNER),
    });
    lstAward->setRow<AwardItemRenderer>();
}

MineOpenTipView::MineOpenTipView(const ActInstanceStruct& chapter, const std::string& name, u32 level)
    : m_frame(std::make_shared<MineOpenTipFrame>(name)) {
    showWithin(m_frame);
    const std::string days = ActInstanceTool::getOpenDays(chapter.cityType, chapter.chapter);
    if (!days.empty())
        m_frame->lblOpenDesc->setText(fill(GameText::TIP_408, {{GameText::WILDCARD_TIME, days}}));
    m_frame->lblLevelRequire->setText(fill(GameText::CONTROL_TEXT397, {{GameText::WILDCARD_NUM_1, level}}));
    initReward(chapter);
    keep(m_frame->btnClose->on(EventType::TAP, [this] { closeSelf(); }));
}

void MineOpenTipView::initReward(const ActInstanceStruct& chapter) {
    const CityTemplete* stage = stageToShow(chapter);
    const MapDropTemplate* drops = stage ? MapDropTempletData::getTemplet(stage->nMapId) : nullptr;
    // A chapter without stages, or a stage without a drop row, ends here and the list is given no
    // items.
    if (!drops) return;
    std::vector<AwardItemStruct> awards;
    // The count is fixed at 1, as the preview tells which items drop and not how many.
    for (const u32 item : drops->items())
        awards.push_back(
            {.m_awardtype = AwardItemStruct::AWARD_TYPE_ITEM, .m_count = 1, .m_itemId = i32(item)});
    m_frame->lstAward->setItems(awards);
}

}  // namespace kv
