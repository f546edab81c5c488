#pragma once

#include <set>
#include <vector>

#include "core/LifeCycle.h"
#include "core/ModelBase.h"
#include "protocol/ActivityMessages.h"

namespace kv {

struct ActEvent {
    static constexpr Message<> ACT_GIFT_DRAWED_IDX_CHANGE{"actGiftDrawedIdxChange"};
    static constexpr Message<> ACT_OPEN_LIST_CHANGE{"actOpenListChange"};
    static constexpr Message<> ACT_STATE_CHANGE{"actStateChange"};
};

/// The activities of a young server, as it has told: which there are, how long they run, and which awards the
/// character has claimed.
class ActivityModel : public ModelBase {
public:
    static ActivityModel& getInstance();

    /// By their ids.
    const std::vector<ActivityInfo>& openActList() const { return m_open; }
    void setOpenActList(std::vector<ActivityInfo> activities);
    /// Null when there is no such activity.
    const ActivityInfo* getActInstanceByActId(u32 id) const;
    void updateActState(u32 id, u32 state);

    /// An award is named by `nIdIndex` of its row.
    bool isDrawed(u32 award) const { return m_claimed.contains(award); }
    void addDrawedIdx(const std::vector<u32>& awards);

    /// Nobody is told.
    void reset();

private:
    ActivityModel() = default;

    std::vector<ActivityInfo> m_open;
    std::set<u32> m_claimed;
};

/// Takes what the server says of activities into their model.
class ActivityManager : public IRelease {
public:
    ActivityManager();
    void release() override { m_handlers.endAll(); }

private:
    Subscriptions m_handlers;
};

}  // namespace kv
