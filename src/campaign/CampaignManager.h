#pragma once

#include "core/LifeCycle.h"
#include "platform/base/Subscription.h"

namespace kv {

/// Takes the campaign's notices into its model, for one session.
class CampaignManager : public IRelease {
public:
    CampaignManager();
    void release() override { m_handlers.endAll(); }

private:
    Subscriptions m_handlers;
};

}  // namespace kv
