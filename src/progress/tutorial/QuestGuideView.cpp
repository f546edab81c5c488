#include "progress/tutorial/QuestGuideView.h"

#include "core/CStringUtility.h"
#include "core/CWindowManager.h"
#include "core/GUITools.h"
#include "core/GameDefine.h"
#include "core/GameText.h"
#include "core/GlobalData.h"
#include "core/Send.h"
#include "platform/base/Whole.h"
#include "platform/display/Stage.h"
#include "platform/motion/Motion.h"
#include "progress/quests/QuestModel.h"
#include "progress/tutorial/ConditionGuideTool.h"
#include "progress/tutorial/QuestGuideTool.h"

namespace kv {

namespace {

i32 numberOf(const std::string& text) {
    const auto numbers = CStringUtility::parseSeparatorNumbers(text, ",");
    return numbers.empty() ? 0 : numbers.front();
}

/// "up" and "down" say only where the pointer points.
std::string pointerState(const std::string& arrow, f64 x) {
    if (arrow != "up" && arrow != "down") return arrow;
    return arrow + (x < GameDefine::GAME_WIDTH / 2 ? "_right" : "_left");
}

/// How far the stage reaches beyond the design area, at each of two sides.
Point overhang() {
    return {(Define::gameWidth - GameDefine::GAME_WIDTH) / 2.0,
            (Define::gameHeight - GameDefine::GAME_HEIGHT) / 2.0};
}

Rect wholeStage() {
    const Point beyond = overhang();
    return {-beyond.x, -beyond.y, f64(Define::gameWidth), f64(Define::gameHeight)};
}

}  // namespace

QuestGuideView::QuestGuideView(const QuestGuideTemplet& step) : m_templet(step) {
    letTouchesThrough();
    setTouch(Touch::CHILDREN);
    GUITools::windowScale(*this);
    setSize(GameDefine::GAME_WIDTH, GameDefine::GAME_HEIGHT);
    m_frmQuestGuide->setState(pointerState(m_templet.szArrowType, hitBox().x));
    add(m_sprGuide);
    add(m_spriteBoundingBox);
    add(m_frmQuestGuide);
    keep(Send::getMessage(MsgType::CLOSE_QUEST_GUIDE_VIEW, [this] { closeSelf(); }));
}

/// What lies beneath has its places after the layout. The tap that has opened this one doesn't count either.
void QuestGuideView::onOpen() {
    stage()->afterLayout([this, weak = weak_from_this()] {
        const auto view = weak.lock();
        if (!view || !stage()) return;
        findControl();
        darken();
        point();
        const bool isQuest = m_templet.iGuideType == GuideType::QUEST;
        auto& taps = isQuest ? stage()->afterTap : stage()->beforeTap;
        m_taps = taps.listen([this](const Event& tap) { onStageTap(tap); });
    });
}

Rect QuestGuideView::hitBox() const {
    return {numberOf(m_templet.iPosX) + m_shift.x, numberOf(m_templet.iPosY) + m_shift.y,
            f64(m_templet.iWidth), f64(m_templet.iHeight)};
}

/// Some controls keep to the edges of the screen, whatever its shape.
void QuestGuideView::findControl() {
    const Point beyond = overhang();
    for (const Point shift : {Point{}, Point{beyond.x, -beyond.y}, Point{-beyond.x, -beyond.y},
                              Point{-beyond.x, beyond.y}, Point{beyond.x, beyond.y}}) {
        m_shift = shift;
        if (holdsControl()) return;
    }
    m_shift = {};
}

void QuestGuideView::darken() {
    const Rect box = hitBox();
    m_spriteBoundingBox->setVisible(isHolding());
    m_spriteBoundingBox->setPosition(box.x, box.y);
    m_spriteBoundingBox->drawBoundingBox(box.width, box.height);
    m_sprGuide->clean();
    if (!hasPointer())
        m_sprGuide->setGuideHitArea({});
    else if (isHolding())
        m_sprGuide->setGuideHitArea(box);
    m_sprGuide->setAlpha(0.01);  // it takes touches at once
    m_darkening = play(fadeTo(m_sprGuide, 1, 0.15));
}

void QuestGuideView::point() {
    constexpr f64 MOVE_FRAMES = 12;
    const Rect box = hitBox();
    const Point target{f64(whole<i32>(box.x + box.width / 2)), f64(whole<i32>(box.y + box.height / 2))};
    m_frmQuestGuide->setPosition(target.x, target.y);
    if (!hasPointer()) return showWords();
    m_frmQuestGuide->setPosition(GameDefine::GAME_WIDTH / 2, GameDefine::GAME_HEIGHT / 2);
    m_tlMoveFinger =
        play(moveTo(m_frmQuestGuide, target, MOVE_FRAMES / GameDefine::TOTAL_FRAME), [this] { showWords(); });
}

void QuestGuideView::showWords() {
    if (m_templet.szTipContent.empty()) return;
    const Point origin{m_frmQuestGuide->x(), m_frmQuestGuide->y()};
    Rect room = wholeStage();
    room.x -= origin.x;
    room.y -= origin.y;
    if (m_templet.szDialogX.empty())
        m_frmQuestGuide->placeDialog(room);
    else
        m_frmQuestGuide->placeDialog(
            room, Point{f64(numberOf(m_templet.szDialogX)), f64(numberOf(m_templet.szDialogY))} - origin);
    m_frmQuestGuide->showDialog(CStringUtility::replaceAll(m_templet.szTipContent, GameText::SYMBOL_ENTER,
                                                           GameText::SYMBOL_ENTER_REPLACE));
}

void QuestGuideView::onStageTap(const Event& tap) {
    constexpr int PATIENCE = 3;
    if (!stage()) return;
    const Point at = toLocal(tap.position);
    const Rect box = hitBox();
    const bool isInside = at.x > box.x && at.x < box.right() && at.y > box.y && at.y < box.bottom();
    if (isInside || !hasPointer()) return advance();
    if (!isHolding()) return;
    if (!holdsControl()) return advance();
    if (++m_tapsBeside < PATIENCE) return;
    m_isPlayerFree = true;
    darken();
}

/// Is there anything in the hole that can be pressed?
bool QuestGuideView::holdsControl() const {
    const Rect box = hitBox();
    return !box.isEmpty() && stage()->isTapAwaited(toStage({box.x + box.width / 2, box.y + box.height / 2}));
}

void QuestGuideView::advance() {
    const QuestGuideTemplet step = m_templet;
    QuestGuideTool::isBattleEnd = false;
    closeSelf();
    if (step.iGuideType == GuideType::QUEST) {
        QuestModel::getInstance().setGuideQuest(step.nQuestId, u32(step.iQuestState), step.nStep);
        return QuestGuideTool::checkQuestGuide();
    }
    ConditionGuideTool::guideHandle(step.nQuestId, step.nStep + 1);
    if (step.iQuestState == 1) ConditionGuideTool::updateCharGuide(step.nQuestId);
}

}  // namespace kv
