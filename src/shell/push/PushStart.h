#pragma once

#include <string>

#include "platform/base/Subscription.h"
#include "platform/base/Types.h"

namespace kv {

/// Who the application is to the push service. Each build sets its own.
struct PushAccess {
    i32 id = 0;
    std::string key;
};

/// Registers the device for push messages, and logs what becomes of it, for the whole run.
class PushStart {
public:
    PushStart();

    // For iPhones: of the application in the app store, and of all others.
    static inline PushAccess appStoreAccess, otherAccess;

private:
    Subscription m_status;
};

}  // namespace kv
