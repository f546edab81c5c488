/*
 * Offers the difficulties of one chapter as cards and opens the choice of tanks for the one
 * tapped. The cards are filled once in the constructor, while the entries left, the cooldown and
 * the multiplier are redrawn with each chapter update from ActInstanceModel. During a cooldown
 * showCooldown() also calls itself each second. What the cards show is only a hint: a tap checks
 * thew, entries, cooldown, level and downloaded map again, in that order.
 */
#include "campaign/instances/ActInstanceDifficultView.h"

#include "campaign/instances/ActInstanceModel.h"
#include "core/CLog.h"
#include "core/CTime.h"
#include "core/CWindowManager.h"
#include "core/GUITools.h"
#include "core/GameText.h"
#include "core/ServerTimeManager.h"
#include "core/Tip.h"
#include "platform/motion/Clock.h"
#include "platform/motion/Motion.h"
#include "platform/motion/SmallMotions.h"
#include "player/CharModel.h"
#include "player/CharTool.h"
#include "player/tables/MapTables.h"
#include "resources/update/ResLocalConfigTool.h"
#include "theme/PressAnswer.h"

namespace kv {

namespace {

constexpr i32 COST_THEW = 6;

// Returns false so that a check can tell the reason and fail in one statement.
bool refuse(const std::string& tip) {
    tellPlayer(tip);
    return false;
}

u32 now() {
    return ServerTimeManager::getInstance().serverUtcSecond();
}

}  // namespace

ActInstanceDifficultView::ActInstanceDifficultView(const ActInstanceStruct& chapter)
    : CModalWindow(false), m_struct(chapter) {
    showInMiddle(m_frame);
    initDifficult();
    initChapterInfo();
    keep(m_frame->btnClose->on(EventType::TAP, [this] { closeSelf(); }));
    keep(m_frame->btnUse->on(EventType::TAP, [this] {
        CWindowManager::getInstance().openWindow(WindowId::ACT_INSTANCE_USE_MULTIPLE, m_struct);
    }));
    // One handler covers all that such an update can change: count, cooldown and multiplier.
    keep(ActInstanceModel::getInstance().getMessage(ActInstanceEvent::CHAPTER_SCENE_UPDATE,
                                                    [this] { initChapterInfo(); }));
}

void ActInstanceDifficultView::onOpen() {
    turnUp({m_frame->frmDifficults.begin(), m_frame->frmDifficults.end()});
}

const CityTemplete* ActInstanceDifficultView::stageOf(std::size_t difficulty) const {
    // The difficulty counts from 1, as initDifficult() hands it out.
    const auto* stage =
        CityTempleteData::getTempletByInfo(m_struct.cityType, m_struct.chapter, i32(difficulty));
    if (!stage)
        CLog::log(
            fmt::format("找不到对应的城市模板表：{} {} {}", m_struct.cityType, m_struct.chapter, difficulty),
            "ActInstanceDifficultView");
    return stage;
}

// Difficulties count from 1 and the array from 0, so difficulty 1 is card 0.
void ActInstanceDifficultView::initDifficult() {
    for (std::size_t difficulty = 1; difficulty <= m_frame->frmDifficults.size(); ++difficulty) {
        HeroDiffcultRender& card = *m_frame->frmDifficults[difficulty - 1];
        answerPress(card);
        // Connected before the stage is looked up, so a card without a stage takes taps too;
        // onDifficultClick() then stops at the null.
        keep(card.on(EventType::TAP, [this, difficulty] { onDifficultClick(difficulty); }));
        const CityTemplete* stage = stageOf(difficulty);
        if (!stage) continue;
        // Grey only marks the card. It still takes the tap, which tells the level that is needed.
        if (CharModel::getInstance().level < stage->nLevelMin)
            card.setFilters({GUITools::getGpuGrayFilter()});
        if (const MapTemplet* map = MapTempletData::getTemplet(stage->nMapId))
            card.lblScore->setText(fmt::format("：{}", map->nRecommendPower));
    }
}

void ActInstanceDifficultView::initChapterInfo() {
    // Null for a chapter without a record; it is handed on to ActInstanceTool as it is.
    const auto* record = ActInstanceModel::getInstance().getInstanceInfo(m_struct.chapterId());
    // A count below 0 is shown as 0.
    m_frame->lblLeftCount->setText(
        std::to_string(std::max(0, ActInstanceTool::getLeftCount(record, m_struct.maxCount))));
    showCooldown();
    refreshMultipleTimesState();
}

/// Worked out anew each second: a clock that only counted would stand still while the device sleeps.
void ActInstanceDifficultView::showCooldown() {
    const auto* record = ActInstanceModel::getInstance().getInstanceInfo(m_struct.chapterId());
    // Uses the server's time, as judgeCanEnter() does, so that display and check agree.
    const u32 seconds = ActInstanceTool::getLeftCoolSecond(record, now());
    m_frame->lblCooldown->setText(CTime::secondToMinuteAndSecond(i32(seconds)));
    m_frame->lblCooldown->setColour(seconds > 0 ? 0xffb84a : 0xffffff);
    // Sets one call for the next second, which sets the one after it. At 0 an empty subscription
    // takes its place and the chain ends, until a chapter update starts it again.
    m_timerCool = seconds > 0 ? clock().after(1000, [this] { showCooldown(); }) : Subscription();
}

/// A card that has just been used lands where the offer was.
void ActInstanceDifficultView::refreshMultipleTimesState() {
    constexpr f64 SECONDS = 0.25;
    const u32 multiple = ActInstanceTool::getChapterMulitple(m_struct);
    const bool takesCards = ActInstanceTool::canUseMultipleCard(m_struct);
    // Has to be read before the visibility is set below: a card counts as just used if the offer
    // was still visible until now and the multiple is no longer 1. Read afterwards, the offer
    // would already be hidden and the motion would never play.
    const bool isNews = stage() && m_frame->grpUseBtn->isVisible() && multiple != 1;
    // At most one of the two groups is visible: a multiple of 1 shows the offer, one of 2 shows
    // X2. If the chapter takes no cards, both are hidden.
    m_frame->grpState->setVisible(takesCards && multiple != 1);
    m_frame->grpUseBtn->setVisible(takesCards && multiple == 1);
    m_frame->lblMultiTimes->setText(fmt::format("X{}", multiple));
    if (!isNews) return;
    m_frame->lblMultiTimes->setScale(2);
    m_landing = play(scaleTo(m_frame->lblMultiTimes, 1, SECONDS));
}

// Tells only the first reason that applies. Missing thew comes first and leads to buying some
// instead of a tip.
bool ActInstanceDifficultView::judgeCanEnter() const {
    if (CharModel::getInstance().curThew < COST_THEW) {
        CharTool::buyThewHandle();
        return false;
    }
    // Fetched anew, since the record may have changed after the view was filled.
    const auto* record = ActInstanceModel::getInstance().getInstanceInfo(m_struct.chapterId());
    if (ActInstanceTool::getLeftCount(record, m_struct.maxCount) <= 0) return refuse(GameText::UI_TEXT_71);
    if (ActInstanceTool::getLeftCoolSecond(record, now()) > 0) return refuse(GameText::UI_TEXT_72);
    return true;
}

void ActInstanceDifficultView::onDifficultClick(std::size_t difficulty) {
    if (!judgeCanEnter()) return;
    const CityTemplete* stage = stageOf(difficulty);
    if (!stage) return;
    // Checked after judgeCanEnter(), so a player without entries hears of those and not of the
    // level.
    if (CharModel::getInstance().level < stage->nLevelMin) {
        refuse(fill(GameText::UI_TEXT_73, {{GameText::WILDCARD_NUM_1, stage->nLevelMin}}));
        return;
    }
    CWindowManager& windows = CWindowManager::getInstance();
    // Without the map on the device the tap leads to the downloads, and the player has to tap
    // again afterwards.
    if (ResLocalConfigTool::checkIsDownLoad(stage->nMapId))
        windows.openWindow(WindowId::ACT_INSTANCE_SELECT_TANK, stage->nMapId);
    else
        windows.openWindow(WindowId::UI_DOWN_MAPS);
}

}  // namespace kv
