#pragma once

#include "core/LifeCycle.h"
#include "platform/base/Subscription.h"

namespace kv {

struct NotifyChallengeBattleEnd;

/// The window that waits for opponents.
class IMatchWindow {
public:
    virtual ~IMatchWindow() = default;
    /// The server has begun to search: the clock runs, if it doesn't yet.
    virtual void startMatchTime() = 0;
};

/// Takes the notices that lead the player from the home screen and the rooms into a battle, and back to where
/// the player came from. One is made for each gate link.
class BattleFlowManager : public IRelease {
public:
    BattleFlowManager();
    void release() override;

private:
    void handleRoom();
    void handleMatch();
    void handleBattle();
    void onChallengeEnd(const NotifyChallengeBattleEnd& notice);

    Subscriptions m_handlers;
    Subscription m_challengeResult;
};

}  // namespace kv
