#pragma once

#include <array>
#include <map>
#include <vector>

#include "core/ValueModel.h"
#include "protocol/BattleRecords.h"
#include "protocol/TankCodes.h"

namespace kv {

/// What `BattleSkillModel` tells.
struct BattleSkillEvent {
    static constexpr Message<> PROP_INIT{"propInit"};  // the own tank has its skills
    static constexpr Message<> SELECT_BULLET_CHANGE{"selectBulletChange"};
};

/// The skills of the tanks that the player drives or commands, by their slots (SKILL_SLOT).
class BattleSkillModel : public ValueModel {
public:
    using Slots = std::map<i32, PropsInfo>;
    /// The slots that fire; the first one is the gun itself.
    static constexpr std::array BULLET_SLOT_LIST = {SKILL_SLOT::SSLOT_COMMON, SKILL_SLOT::SSLOT_STUNT,
                                                    SKILL_SLOT::SSLOT_TRAIT, SKILL_SLOT::SSLOT_INNATE,
                                                    SKILL_SLOT::SSLOT_SKILL4};

    static BattleSkillModel& getInstance();
    void reset();

    void initSkill(const std::vector<PropsInfo>& skills);
    void initOtherTankSkill(const UINT64& tankId, const std::vector<PropsInfo>& skills);

    /// What lies in a slot of the own tank; null for an empty one.
    const PropsInfo* getSkill(i32 slot) const;
    /// Null for a tank that isn't the player's.
    const Slots* getOtherTankSkillList(const UINT64& tankId) const;

    /// The slot that fires when a shot names none.
    Value<i32> selectBulletSlot{*this, BattleSkillEvent::SELECT_BULLET_CHANGE};
    /// The one that is selected again when the tank is lost, or comes back.
    i32 firstGridSlotNo() const { return BULLET_SLOT_LIST.front(); }

private:
    BattleSkillModel() = default;

    Slots m_slots;
    std::map<UINT64, Slots> m_others;
};

}  // namespace kv
