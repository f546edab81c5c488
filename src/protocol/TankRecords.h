#pragma once

#include <string>
#include <vector>

#include "platform/base/Types.h"

namespace kv {

/// One tank that somebody owns or has hired: the player's own, or an opponent's in arena and expedition.
struct TankInstance {
    std::string m_tankUuid;
    u32 m_tpltId{};
    i32 m_iExp{};  // gathered within the current level
    u32 m_level{};
    u8 m_grade{};     // TANK_GRADE_TYPE
    u8 m_star{};      // 0 to 5
    u32 m_extFlag{};  // TANK_EXT_FLAG_BIT
    std::string m_boosterUuid;
    u32 m_externalId{};  // look; 0 is the look of its stars
    u32 m_warCount{};
    u8 m_contType{};  // TANK_CONTAINER_TYPE
    u32 m_power{}, m_elo{}, m_coinHireCount{};
    u32 m_hireTime{};             // when a hired tank goes back, in server seconds
    std::vector<u32> m_equipVec;  // for each slot: 1 filled, 0 empty
    i32 m_skill_Lv1{}, m_skill_Lv2{}, m_skill_Lv3{}, m_skill_Lv4{};
    i32 m_expHp{};  // hit points left in the expedition; 0 = out of it
    i32 m_expSp1{}, m_expSp2{};

    void fields(auto& wire) {
        wire(m_tankUuid, m_tpltId, m_iExp, m_level, m_grade, m_star, m_extFlag, m_boosterUuid, m_externalId,
             m_warCount, m_contType, m_power, m_elo, m_coinHireCount, m_hireTime, m_equipVec, m_skill_Lv1,
             m_skill_Lv2, m_skill_Lv3, m_skill_Lv4, m_expHp, m_expSp1, m_expSp2);
    }
};

}  // namespace kv
