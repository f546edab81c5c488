/*
 * Puts the activities that are open into a column of tabs and shows the chosen one beside them.
 * ActivityModel gives the list; its ids are kept in m_actList in the order of the tabs, so an
 * index leads from a tab to an id. The id leads to a template, and the type of that template is
 * what the content proxy is told to show. A change of state in the model runs the whole path
 * again.
 */
#include "progress/activities/OpenServerActView.h"

#include "platform/motion/SmallMotions.h"
#include "protocol/ProgressCodes.h"
#include "theme/Celebration.h"
#include "theme/DialogBackground.h"

namespace kv {

OpenServerActivityFrame::OpenServerActivityFrame() : Layout(1680, 900) {
    build({
        part<Node>()
            .as(NAMED(grpGround))
            .filling()
            .with({
                part<DialogBackground>(dialog3).filling(),
                part<C2DImage>(ui("act/light.png")).at(20, 516).sized(380, 380).touch(Touch::NONE),
                part<C2DImage>(ui("act/popper.png")).as(NAMED(imgPopper)).at(76, 570).touch(Touch::NONE),
            }),
        part<Box>(Colour(0x5b8aa5, 0.6)).at(381, 60).sized(2, 782),
        part<List>().as(NAMED(lstAct)).at(60, 60).sized(300, 500).set(&List::setGap, 14),
        part<OpenServerActivityContent>().as(NAMED(actContent)).at(404, 60),
        part<C2DButton>(BtnClose).as(NAMED(btnClose)).anchored(CLOSE_CORNER),
    });
    lstAct->setRow<OpenServerActRender>();
}

OpenServerActView::OpenServerActView() : CModalWindow(false) {
    showInMiddle(m_frame);
    keep(m_frame->btnClose->on(EventType::TAP, [this] { closeSelf(); }));
    keep(m_frame->lstAct->on(EventType::CHANGE, [this] {
        // Works only while m_actList and the tabs have the same order, which refreshActList() sees
        // to.
        showActivity(m_actList[static_cast<std::size_t>(m_frame->lstAct->selectedIndex())]);
    }));
    // A change of state also selects a tab anew, so the player may be taken away from the one
    // being read.
    keep(ActivityModel::getInstance().getMessage(ActEvent::ACT_STATE_CHANGE, [this] { refreshActList(); }));
    refreshActList();
    land(m_frame->imgPopper, 1.4);
    throwConfetti(*m_frame->grpGround);
}

void OpenServerActView::release() {
    // Ends the proxy's countdown, query and subscription before the window itself is released.
    m_actContentproxy.release();
    CModalWindow::release();
}

void OpenServerActView::refreshActList() {
    const auto& open = ActivityModel::getInstance().openActList();
    // Without this, autoSelectFirst() would read the first id of an empty list. The tabs stay as
    // they were.
    if (open.empty()) return;
    m_actList.clear();
    for (const ActivityInfo& activity : open)
        m_actList.push_back(static_cast<u32>(activity.m_nActId));
    m_frame->lstAct->setItems(m_actList);
    autoSelectFirst();
}

void OpenServerActView::autoSelectFirst() {
    const auto& open = ActivityModel::getInstance().openActList();
    const auto running = std::ranges::find(open, ACTIVITY_STATE::ACT_RUNNING,
                                           [](const auto& one) { return static_cast<i32>(one.m_nState); });
    // With the states closed, running, running this is 1; with none running it falls back to 0.
    // The position also holds for m_actList, just filled from the same list.
    const auto chosen = running == open.end() ? 0 : running - open.begin();
    const u32 id = m_actList[static_cast<std::size_t>(chosen)];
    if (!OpenServiceActivityData::getTempletById(id)) return;
    // Called directly, so the content doesn't depend on select() raising a CHANGE.
    showActivity(id);
    m_frame->lstAct->select(static_cast<i32>(chosen));
}

void OpenServerActView::showActivity(u32 id) {
    if (const auto* activity = OpenServiceActivityData::getTempletById(id))
        m_actContentproxy.setActType(activity->nType);
}

}  // namespace kv
