/*
 * Puts one guide step over the screen and waits for the tap that ends it. On opening and after
 * each resize, show() waits for the layout, then finds the control, darkens around it and sends
 * the pointer there. That order matters, because hitBox() depends on the shift that findControl()
 * settles. Taps are heard on the stage, so those that go through to the screen beneath count too.
 * advance() closes the window and hands over to QuestGuideTool or ConditionGuideTool, depending on
 * the type of guide.
 */
#include "progress/tutorial/QuestGuideView.h"

#include "core/CLog.h"
#include "core/CStringUtility.h"
#include "core/CWindowManager.h"
#include "core/GUITools.h"
#include "core/GameDefine.h"
#include "core/GameText.h"
#include "core/GlobalData.h"
#include "core/Send.h"
#include "platform/base/Whole.h"
#include "platform/display/Canvas.h"
#include "platform/display/Stage.h"
#include "platform/io/Device.h"
#include "platform/motion/Clock.h"
#include "platform/motion/Motion.h"
#include "player/CharModel.h"
#include "progress/quests/QuestModel.h"
#include "progress/tutorial/ConditionGuideTool.h"
#include "progress/tutorial/QuestGuideTool.h"

namespace kv {

namespace {

// Only the first number of a list counts: "120,40" gives 120. Where the parser finds none, the
// result is 0.
i32 numberOf(const std::string& text) {
    const auto numbers = CStringUtility::parseSeparatorNumbers(text, ",");
    return numbers.empty() ? 0 : numbers.front();
}

/// "up" and "down" say only where the pointer points.
std::string pointerState(const std::string& arrow, f64 x) {
    // An "up" in the left half becomes "up_right"; from the exact middle on it is "up_left". Other
    // values, "none" among them, pass unchanged.
    if (arrow != "up" && arrow != "down") return arrow;
    return arrow + (x < GameDefine::GAME_WIDTH / 2 ? "_right" : "_left");
}

/// All that can be seen, in the units of the design area, which lies in its middle.
Rect wholeStage() {
    const f64 width = GlobalData::stageWidth / Define::scale,
              height = GlobalData::stageHeight / Define::scale;
    // Where more is visible than the design area, x and y are negative: with 400 units of extra
    // width, x is -200.
    return {(GameDefine::GAME_WIDTH - width) / 2, (GameDefine::GAME_HEIGHT - height) / 2, width, height};
}

}  // namespace

QuestGuideView::QuestGuideView(const QuestGuideTemplet& step) : m_templet(step) {
    letTouchesThrough();
    setTouch(Touch::CHILDREN);
    GUITools::windowScale(*this);
    setSize(GameDefine::GAME_WIDTH, GameDefine::GAME_HEIGHT);
    m_frmQuestGuide->setName("frmQuestGuide");
    // The side is chosen from the box as the table gives it, since findControl() has not set
    // m_shift yet.
    const std::string pointer = pointerState(m_templet.szArrowType, hitBox().x);
    m_frmQuestGuide->setState(pointer);
    if (m_frmQuestGuide->state() != pointer) CLog::log("unknown pointer: " + pointer, "QuestGuideView");
    m_sprGuide->isBeside = [this](Point point) { return isBesideControl(point); };
    // Later children lie over earlier ones, so the pointer stays above the darkness.
    add(m_sprGuide);
    add(m_spriteBoundingBox);
    add(m_frmQuestGuide);
    keep(Send::getMessage(MsgType::CLOSE_QUEST_GUIDE_VIEW, [this] { closeSelf(); }));
}

void QuestGuideView::paint(Canvas& canvas) {
    if (!device().facts.isDevelopment || !CharModel::getInstance().isGM) return;
    constexpr f64 LINE = 2;
    constexpr Colour RED{0xff0000};
    const Rect box = hitBox();
    canvas.fill({box.x, box.y, box.width, LINE}, RED);
    canvas.fill({box.x, box.bottom() - LINE, box.width, LINE}, RED);
    canvas.fill({box.x, box.y, LINE, box.height}, RED);
    canvas.fill({box.right() - LINE, box.y, LINE, box.height}, RED);
}

void QuestGuideView::onOpen() {
    // Set here and not in show(), so that a resize does not start the waiting time in onStageTap()
    // again.
    m_openedAt = clock().now();
    show();
    keep(Define::resized.listen([this] { show(); }));
}

/// What lies beneath has its places after the layout. The tap that has opened this one doesn't count either.
void QuestGuideView::show() {
    // By the time this runs the window may be closed: the weak pointer tells whether it still
    // exists, and stage() whether it is still shown.
    stage()->afterLayout([this, weak = weak_from_this()] {
        const auto view = weak.lock();
        if (!view || !stage()) return;
        findControl();
        darken();
        point();
        const bool isQuest = m_templet.iGuideType == GuideType::QUEST;
        auto& taps = isQuest ? stage()->afterTap : stage()->beforeTap;
        // show() runs again after each resize. Without this, the old listeners would stay and one
        // tap would count twice.
        m_taps.endAll();
        // What the tap is for may be gone when it is over.
        m_taps += stage()->beforeTap.listen([this](const Event& tap) {
            // Kept for onStageTap(), which for quest steps runs only after the tap, when the
            // target may have left the tree that isBelow() searches.
            m_isForOthers = isBelow(tap.target.get());
            if (!m_isForOthers && isInside(tap)) showSuccess();
        });
        m_taps += taps.listen([this](const Event& tap) { onStageTap(tap); });
    });
}

Rect QuestGuideView::hitBox() const {
    return {numberOf(m_templet.iPosX) + m_shift.x, numberOf(m_templet.iPosY) + m_shift.y,
            f64(m_templet.iWidth), f64(m_templet.iHeight)};
}

/// Some controls keep to the edges of the screen, whatever its shape: the one that fits the box best is
/// meant. A large one may fill several of these places: the first is the right one.
void QuestGuideView::findControl() {
    // With 200 units of extra width, the shifts tried across are 0, -200 and 200: the design's own
    // place, the left edge and the right edge. The same goes for the height, which makes nine
    // places.
    const Rect whole = wholeStage();
    Point best;
    f64 bestFit = 0;
    std::shared_ptr<Node> found;
    for (const f64 x : {0.0, whole.x, -whole.x})
        for (const f64 y : {0.0, whole.y, -whole.y}) {
            // controlInBox() and fitOf() read the box through m_shift, so each trial has to be
            // stored there. The best one is put back at the end, or no shift if nothing fits.
            m_shift = {x, y};
            const auto control = controlInBox();
            // The control found last does not move the box again, even if it fits better at
            // another shift. A different one must fit strictly better to take over.
            if (const f64 fit = fitOf(control); control != found && fit > bestFit) {
                found = control;
                bestFit = fit;
                best = m_shift;
            }
        }
    m_shift = best;
}

void QuestGuideView::darken() {
    const Rect box = hitBox();
    m_spriteBoundingBox->setVisible(isHolding());
    m_spriteBoundingBox->setPosition(box.x, box.y);
    m_spriteBoundingBox->drawBoundingBox(box.width, box.height);
    // The old darkness goes first, since this also runs after a resize and when the player is set
    // free. A step with a pointer that doesn't hold the player sets no new area, and so only
    // points.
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
    m_frmQuestGuide->pointAt({box.width, box.height});
    // Without a pointer the frame stays at the target and speaks at once. Otherwise it starts from
    // the middle, and the words wait until it lands, because showWords() measures from where the
    // frame is.
    if (!hasPointer()) return showWords();
    m_frmQuestGuide->setPosition(GameDefine::GAME_WIDTH / 2, GameDefine::GAME_HEIGHT / 2);
    m_tlMoveFinger =
        play(moveTo(m_frmQuestGuide, target, MOVE_FRAMES / GameDefine::TOTAL_FRAME), [this] { showWords(); });
}

void QuestGuideView::showWords() {
    if (m_templet.szTipContent.empty()) return;
    // The dialog is placed relative to the frame: with the frame at x = 500, a dialog meant for
    // 800 goes to 300.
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
    constexpr i64 HASTE = 500;
    // The tap itself may have closed this window already.
    if (!stage() || m_isForOthers) return;
    if (isInside(tap) && hasPointer()) {
        // If the darkness caught a tap within the box, the control beneath has not received it, so
        // it is passed on here. That may close this window, hence the second look at stage().
        const auto missed = tap.target == m_sprGuide ? controlInBox() : nullptr;
        if (missed) missed->dispatch(EventType::TAP);
        if (stage()) advance();
        return;
    }
    if (!hasPointer() || (isHolding() && !holdsControl())) {
        // The second half of a double tap was for what stood here before.
        if (clock().now() - m_openedAt >= HASTE) advance();
        return;
    }
    if (!isHolding()) return;
    // The first two taps beside the box only count; the third frees the player. The flag is
    // static, so later guides don't hold him either, until reset().
    if (++m_tapsBeside < PATIENCE) return;
    m_isPlayerFree = true;
    darken();
}

bool QuestGuideView::isInside(const Event& tap) const {
    const Point at = toLocal(tap.position);
    const Rect box = hitBox();
    // The edges don't count as inside, so an empty box contains no point.
    return at.x > box.x && at.x < box.right() && at.y > box.y && at.y < box.bottom();
}

/// The rings burst. They outlive this window, which may be gone in a moment.
void QuestGuideView::showSuccess() {
    const auto ring = std::make_shared<C2DImage>(ui("guide/touch.png"));
    const Point middle = m_frmQuestGuide->toStage({0, 0});
    ring->setTouch(Touch::NONE);
    ring->setPivot({ring->width() / 2, ring->height() / 2});
    ring->setPosition(middle.x, middle.y);
    stage()->add(ring);
    const auto grow = [raw = ring.get()](f64 part) {
        // The ring hangs on the stage, outside this scaled window, and needs the scale itself.
        // Halfway it is 1.5 times as large and half transparent.
        raw->setScale(Define::scale * (1 + part));
        raw->setAlpha(1 - part);
    };
    // The ring keeps its own motion, so the motion holds only a raw pointer: a shared one would
    // make the two keep each other alive.
    ring->keep(play(change(0, 1, 0.2, grow), [raw = ring.get()] { raw->removeFromParent(); }));
}

/// Boxes, films and talks may come up over the guide: taps on them mean nothing to it.
bool QuestGuideView::isBelow(const Node* other) const {
    for (const Node* mine = this; mine->parent(); mine = mine->parent()) {
        const auto& siblings = mine->parent()->children();
        // At each level up to the root, siblings after this branch lie over it: at index 1 of
        // three, only index 2 is searched.
        for (std::size_t i = *mine->parent()->indexOf(mine) + 1; i < siblings.size(); ++i)
            if (siblings[i]->contains(other)) return true;
    }
    return false;
}

/// What can be pressed there, beneath the guide.
std::shared_ptr<Node> QuestGuideView::controlAt(Point point) const {
    const Touch touch = m_sprGuide->touch();
    // Otherwise the search could meet the darkness itself, whose isBeside leads back here.
    m_sprGuide->setTouch(Touch::NONE);
    const auto control = stage()->tappableAt(toStage(point));
    m_sprGuide->setTouch(touch);
    return control;
}

std::shared_ptr<Node> QuestGuideView::controlInBox() const {
    const Rect box = hitBox();
    return box.isEmpty() ? nullptr : controlAt({box.x + box.width / 2, box.y + box.height / 2});
}

/// Also on something smaller that lies on it, and does something else.
bool QuestGuideView::isBesideControl(Point point) const {
    const auto control = controlInBox();
    // Where nothing fits the box, no point counts as beside it.
    return fitOf(control) > 0 && controlAt(point) != control;
}

/// How well it fills the box: 1 is exactly, 0 means that there is nothing.
f64 QuestGuideView::fitOf(const std::shared_ptr<Node>& control) const {
    if (!control) return 0;
    const Rect box = hitBox();
    const auto area = [](const Rect& place) { return place.width * place.height; };
    const Rect place = stageMatrix().inverse().bounds(control->stageMatrix().bounds(control->extent()));
    // The shared area divided by the area both cover together. A control of 80 x 100 inside a box
    // of 100 x 100 gives 0.8; one of 200 x 200 around that box gives only 0.25, so large
    // backgrounds lose to the proper button.
    const f64 common = area(place.cutTo(box));
    return common / (area(place) + area(box) - common);
}

void QuestGuideView::advance() {
    // A copy, because the window and its m_templet may be gone after closeSelf().
    const QuestGuideTemplet step = m_templet;
    // Cleared before the next step is looked for, or a battle that is already used up would count
    // for that one too.
    QuestGuideTool::isBattleEnd = false;
    closeSelf();
    if (step.iGuideType == GuideType::QUEST) {
        // The finished step has to be recorded before checkQuestGuide() chooses what comes next.
        QuestModel::getInstance().setGuideQuest(step.nQuestId, u32(step.iQuestState), step.nStep);
        return QuestGuideTool::checkQuestGuide();
    }
    ConditionGuideTool::guideHandle(step.nQuestId, step.nStep + 1);
    if (step.iQuestState == 1) ConditionGuideTool::updateCharGuide(step.nQuestId);
}

}  // namespace kv
