/*
 * Keeps the activities that the server reports in one shared model and tells listeners of changes.
 * ActivityManager passes each of three network notices to a method of the model, which stores the
 * data first and then dispatches, so listeners already read the new state.
 */
#include "progress/activities/ActivityModel.h"

#include <algorithm>

#include "net/NetMsg.h"

namespace kv {

ActivityModel& ActivityModel::getInstance() {
    static ActivityModel model;
    return model;
}

void ActivityModel::setOpenActList(std::vector<ActivityInfo> activities) {
    m_open = std::move(activities);
    // Stable, so entries with equal ids keep the order in which they came, and the look-ups below
    // find the first of them.
    std::ranges::stable_sort(m_open, {}, &ActivityInfo::m_nActId);
    dispatchMsg(ActEvent::ACT_OPEN_LIST_CHANGE);
}

// The pointer leads into m_open, so it must not be held across setOpenActList() or reset().
const ActivityInfo* ActivityModel::getActInstanceByActId(u32 id) const {
    const auto found = std::ranges::find(m_open, static_cast<i32>(id), &ActivityInfo::m_nActId);
    return found == m_open.end() ? nullptr : &*found;
}

void ActivityModel::updateActState(u32 id, u32 state) {
    const auto found = std::ranges::find(m_open, static_cast<i32>(id), &ActivityInfo::m_nActId);
    // A state for an id that isn't in the list is dropped, and no event is sent.
    if (found == m_open.end()) return;
    found->m_nState = state;
    dispatchMsg(ActEvent::ACT_STATE_CHANGE);
}

void ActivityModel::addDrawedIdx(const std::vector<u32>& awards) {
    // Adds to what is already there: {3, 5} after {1, 3} leaves {1, 3, 5}. The event goes out even
    // when nothing was new.
    m_claimed.insert(awards.begin(), awards.end());
    dispatchMsg(ActEvent::ACT_GIFT_DRAWED_IDX_CHANGE);
}

void ActivityModel::reset() {
    m_open.clear();
    m_claimed.clear();
}

ActivityManager::ActivityManager() {
    // The handlers outlive this constructor; what they refer to is the static model, not a local
    // object.
    ActivityModel& model = ActivityModel::getInstance();
    m_handlers += NetMsg::on<NotifyOpenServiceActivityList>(
        [&](const NotifyOpenServiceActivityList& notice) { model.setOpenActList(notice.m_activities); });
    m_handlers += NetMsg::on<NotifyActivityGiftDrawed>(
        [&](const NotifyActivityGiftDrawed& notice) { model.addDrawedIdx(notice.m_vecActIdx); });
    m_handlers += NetMsg::on<ActivityNotifyStateChange>([&](const ActivityNotifyStateChange& notice) {
        model.updateActState(static_cast<u32>(notice.m_actId), static_cast<u32>(notice.m_state));
    });
}

}  // namespace kv
