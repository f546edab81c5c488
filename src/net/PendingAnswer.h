#pragma once

#include "net/Waiting.h"
#include "platform/motion/Clock.h"

namespace kv {

/// For what is paid for without an overlay: until the server has answered, a second tap must not pay again.
/// A silent server doesn't lock the button for ever.
class PendingAnswer {
public:
    void begin() {
        m_patience = clock().after(Waiting::PATIENCE, [] {});
    }
    void end() { m_patience.end(); }
    bool isPending() const { return m_patience.isActive(); }

private:
    Subscription m_patience;
};

}  // namespace kv
