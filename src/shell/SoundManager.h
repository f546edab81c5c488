#pragma once

#include "core/AccountLsoManager.h"
#include "platform/base/Subscription.h"

namespace kv {

/// Keeps the switches for music and sound effects over the runs, and lets those who play follow them. One
/// lives for the whole run.
class SoundManager {
public:
    SoundManager();

private:
    AccountLsoManager m_store{AccountLsoManager::SOUND};
    Subscriptions m_settings;
};

}  // namespace kv
