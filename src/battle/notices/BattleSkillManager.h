#pragma once

#include "platform/base/Subscription.h"

namespace kv {

/// Tells the skills of the battle when they can be used again, as long as a battle is shown. Whenever the
/// player loses a tank, the gun is selected again.
class BattleSkillManager {
public:
    BattleSkillManager();

private:
    Subscriptions m_handlers;
};

}  // namespace kv
