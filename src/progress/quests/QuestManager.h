#pragma once

#include "core/LifeCycle.h"
#include "platform/base/Subscription.h"

namespace kv {

/// Takes the notices about quests into their model, for one session. Whatever changes the quests as a whole
/// gives the tutorial a chance to show its next step.
class QuestManager : public IRelease {
public:
    QuestManager();
    void release() override { m_handlers.endAll(); }

private:
    Subscriptions m_handlers;
};

}  // namespace kv
