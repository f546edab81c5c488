#pragma once

#include <set>

#include "platform/base/Types.h"

namespace kv {

class MapModel;

/// What a battle on a map can bring forth through its opponents and items: what they fire, cast and leave
/// behind, as far as the tables lead from one to the other.
class BattleIds {
public:
    explicit BattleIds(const MapModel& map);

    const std::set<u32>& bullets() const { return m_bullets; }  ///< rows of BulletExhibitTableData
    const std::set<u32>& buffs() const { return m_buffs; }
    const std::set<u32>& props() const { return m_props; }

private:
    // Each follows what it names. What was there before isn't followed again, so circles end.
    void addOpponent(u32 id);
    void addSkill(u32 id);
    void addBuff(u32 id);
    void addProp(u32 id);
    void addEffect(u32 id);

    std::set<u32> m_bullets, m_buffs, m_props, m_skills, m_effects;
};

}  // namespace kv
