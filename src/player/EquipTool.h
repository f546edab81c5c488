#pragma once

#include <string>
#include <vector>

#include "player/PackageItemModel.h"

namespace kv {

struct EquipTemplet;

/// One thing that a piece of equipment raises, and by how much.
struct AttributeBonus {
    std::string name;
    i32 value = 0;
};

/// Rules on equipment: what the tanks wear, and what the commander wears.
struct EquipTool {
    /// One lies in the bag.
    static bool hasItemToEquip(u32 itemId);
    /// Could the item be made, if need be in several steps? Amounts are only counted for what is owned: a
    /// short input is as good as there when there is a way to make one of it. Prices don't count.
    static bool hasEquipToConvert(u32 itemId);

    /// What a piece of tank equipment raises, in the order in which it is shown.
    static std::vector<AttributeBonus> getBonuses(const EquipTemplet& equip);

    // The commander's equipment. An enhanced piece gives more of one attribute, in percent.
    /// The best one in the bag for a part of the body (0 to 5), or nothing.
    static ItemPtr getMaxQualityCharEquipInPackage(i32 part);
    static f64 getEnhanceParam(i32 level);
    static f64 getCharEquipEnhanceValue(i32 level, i32 baseValue);
    static u32 getCharEquipPower(u32 itemId, u32 level);
    /// All pieces together. Empty places count nothing.
    static u32 getPowerOf(const ItemList& pieces);
    /// What an EQUIP_ATTR_TYPE is called. Flat values and percentages may have the same name.
    static std::string getAttrDesc(u32 attribute);
};

}  // namespace kv
