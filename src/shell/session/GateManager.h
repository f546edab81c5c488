#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "core/LifeCycle.h"
#include "protocol/LoginMessages.h"
#include "shell/session/ServerConnector.h"

namespace kv {

/// Makes what takes a feature's notices into its models, for one session on the gate server; or nothing,
/// where this device has no use for it.
using SessionManagers = std::vector<std::function<std::shared_ptr<IRelease>()>>;

/// The session on the gate server, the game itself: from the login to the character, into the world, and out
/// again when the connection is lost.
///
/// It waits for LOGIN_SUCCESS. After a loss it is released inside its own handler, and a new one takes its
/// place.
class GateManager : public IRelease {
public:
    explicit GateManager(SessionManagers managers);
    void release() override;
    /// There is a link, or one is being made.
    bool isOpen() const { return m_connector.isOpen(); }

private:
    void onConnected();
    void handleEntry();
    void handleNotices();
    /// The player reads why, and logs in again. The server closes the link after it has given its reason: by
    /// then it is closed here, so that no second box covers the first.
    void endSession(const std::string& why);
    void fail(const std::string& text);

    ServerConnector m_connector;
    SessionManagers m_makeManagers;
    std::vector<std::shared_ptr<IRelease>> m_managers;
    Subscription m_login, m_answerTimeout;
    Subscriptions m_handlers;
};

}  // namespace kv
