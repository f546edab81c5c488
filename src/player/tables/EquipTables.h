#pragma once

#include "core/tables/GameTable.h"

namespace kv {

/// What a piece of tank equipment adds to the tank that wears it.
struct EquipTemplet {
    u32 nItemId{}, nPower{};
    u32 nLimit{};  ///< lowest tank level that may wear it
    i32 iHp{}, iAttack{}, iEgAtk{}, iArmor{}, iEgArmor{};
    i32 iCp{}, iCe{}, iCpd{}, iCed{};
    i32 iCentesis{}, iEgCtsis{};
    i32 iFireRate{}, iSpeed{};
    i32 iRegSp1{}, iRegSp2{}, iKillSp1{}, iKillSp2{}, iHarmSp1{}, iHarmSp2{};

    KV_COLUMNS(nItemId, nPower, nLimit, iHp, iAttack, iEgAtk, iArmor, iEgArmor, iCp, iCe, iCpd, iCed,
               iCentesis, iEgCtsis, iFireRate, iSpeed, iRegSp1, iRegSp2, iKillSp1, iKillSp2, iHarmSp1,
               iHarmSp2)
    u32 key() const { return nItemId; }
};
using EquipData = KeyedTable<EquipTemplet>;

/// What a piece of commander equipment gives. Attributes are EQUIP_ATTR_TYPE codes.
struct CharEquipTemplet {
    u32 nId{};
    u32 nBaseAttr1{}, nBaseVal1{}, nBaseAttr2{}, nBaseVal2{}, nBaseAttr3{}, nBaseVal3{}, nBaseAttr4{},
        nBaseVal4{}, nBaseAttr5{}, nBaseVal5{};
    u32 nStthAttr{}, nStthVal{};  ///< what enhancing raises, and its base value
    u32 nPower{};                 ///< before enhancing

    KV_COLUMNS(nId, nBaseAttr1, nBaseVal1, nBaseAttr2, nBaseVal2, nBaseAttr3, nBaseVal3, nBaseAttr4,
               nBaseVal4, nBaseAttr5, nBaseVal5, nStthAttr, nStthVal, nPower)
    u32 key() const { return nId; }

    struct Attribute {
        u32 type;
        u32 value;
    };
    /// The base attributes that it has.
    std::vector<Attribute> baseAttributes() const {
        std::vector<Attribute> all{{nBaseAttr1, nBaseVal1},
                                   {nBaseAttr2, nBaseVal2},
                                   {nBaseAttr3, nBaseVal3},
                                   {nBaseAttr4, nBaseVal4},
                                   {nBaseAttr5, nBaseVal5}};
        std::erase_if(all, [](const Attribute& one) { return one.value == 0; });
        return all;
    }
};
using CharEquipData = KeyedTable<CharEquipTemplet>;

}  // namespace kv
