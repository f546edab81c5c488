#pragma once

#include <optional>
#include <string>
#include <vector>

#include "player/AwardStructs.h"
#include "player/PackageItemModel.h"

namespace kv {

struct ConvertTemplet;

/// Questions about the player's items, and the requests to use them. The bag is meant wherever nothing else
/// is said: worn equipment doesn't count.
struct ItemTool {
    // Items that the code itself asks for.
    static constexpr u32 GAMBLING_BALL_ID = 2600004;
    // Experience for tanks, in the order in which they are shown.
    static constexpr u32 TANK_EXP_ITEM_1_ID = 40004;
    static constexpr u32 TANK_EXP_ITEM_2_ID = 40001;
    static constexpr u32 TANK_EXP_ITEM_3_ID = 40002;
    static constexpr u32 TANK_EXP_ITEM_4_ID = 40003;
    static constexpr u32 TECH_ITEM_ID = 40010;
    static constexpr u32 GOLD_ITEM_ID = 41001;  // its picture stands for gold

    /// How many the player has, in the container that such items belong to.
    static u32 getItemNum(u32 templateId);
    static u32 getEquipItemNum(u32 templateId) { return getItemNum(templateId); }
    static u32 getMeterialItemNum(u32 templateId);
    static u32 getGroceryItemNum(u32 templateId);

    /// -1 when the container doesn't hold it.
    static i32 getSlot(i32 container, const std::string& itemUuid);
    static ItemList getItemListWithoutNull(i32 container);
    static ItemPtr getFirstItemInstanceById(u32 templateId, i32 container);
    static ItemList getItemByItemType(const ItemList& items, i32 itemType);
    /// Everything that lies in a slot, without items of these types.
    static ItemList getItemListNoInTypeList(const std::vector<i32>& types);
    static std::string getItemName(u32 templateId);
    static std::string getItemIcon(u32 templateId);
    static bool hasAvatarId(u32 templateId) { return getAvatarSolt(templateId) >= 0; }
    /// The closet's slot of a portrait, or -1.
    static i32 getAvatarSolt(u32 templateId);
    static bool hasTankSkinId(u32 templateId);

    static bool isBind(u32 extFlag);
    static bool isTimeStart(u32 extFlag);

    // Requests. The answers come as notices.
    static void sendUseItemRequest(i32 container, i32 slot, u32 target = 0, i32 count = 0);
    /// Gives experience items to the target, a tank's template id; uses all others as they are.
    static void reqUseItem(i32 container, i32 slot, u32 target = 0);
    static void reqUseItemInstance(const ItemPtr& item);
    static void reqConvertItem(const ConvertTemplet& recipe, u32 count);
    /// How often the player could use a recipe now. A recipe without a price needs no money.
    static u32 getMaxConvertNum(const ConvertTemplet& recipe);

    /// What is in a gift pack.
    static std::optional<RewardListStruct> getItemListByPresentId(u32 presentId);
    /// The look that a gift pack gives to a tank, or 0.
    static u32 getTankSkinIdInPresent(u32 presentId);

    /// 0xRRGGBB; black for a quality that doesn't exist.
    static u32 getQualityColor(i32 quality);
    static i32 getItemSellCoinType(i32 itemType);
    /// Offers to sell everything that is only worth gold, or diamonds.
    static void trySellGoldItem();
    static void trySellDiamondItem();
};

}  // namespace kv
