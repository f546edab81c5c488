#pragma once

#include "battle/notices/BattleManager.h"
#include "battle/notices/BattleResultManager.h"
#include "battle/notices/BattleSkillManager.h"
#include "battle/notices/BattleSounds.h"
#include "battle/notices/BuffManager.h"
#include "battle/notices/ObjectManager.h"

namespace kv {

/// All that the server says of a running battle reaches its models and its field, and is heard, as long as
/// this lives.
class BattleNotices {
public:
    /// The field has to outlive it.
    explicit BattleNotices(IBattleField& field) : m_battle(field) {}

private:
    BuffManager m_buffs;
    BattleResultManager m_result;
    BattleSkillManager m_skills;
    ObjectManager m_objects;
    BattleManager m_battle;
    BattleSounds m_sounds;
};

}  // namespace kv
