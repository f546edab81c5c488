#pragma once

#include <optional>

#include "core/tables/GameTable.h"

namespace kv {

/// What an item is.
struct ItemTemplet {
    u32 nItemId{};
    std::string szName;
    u32 nType{}, nContType{};  ///< an ITEM_TYPE; the container that holds it, a CONTAINER_TYPE
    std::string szDesc, szIconPath1;
    i32 iSalePrice{};  ///< of one; 0 or less: not for sale
    i32 iQuality{};    ///< colour of the name: 0 and 1 plain, 2 green, 3 blue, 4 purple, 5 orange
    bool canBuy{};
    i32 iPackage{};
    /// By type. Tank skin: tank, look. Commander equipment: slot 0 to 5, the item that it advances to or 0.
    /// Tank experience: what one gives. Reward card: its activity chapter. Item that stands for a tank: the
    /// tank.
    i32 iReuseA{}, iReuseB{}, iReuseC{}, iReuseD{};
    std::string szUrl, szTimeLimit;
    u32 nSortId{};  ///< place in the bag

    KV_COLUMNS(nItemId, translated(szName), nType, nContType, translated(szDesc), szIconPath1, iSalePrice,
               iQuality, as("iCanBuy", canBuy), iPackage, iReuseA, iReuseB, iReuseC, iReuseD, szUrl,
               szTimeLimit, nSortId)
    u32 key() const { return nItemId; }

    /// The player opens it to get what is inside.
    bool isPack() const;
};

/// The lists are in the order of the ids.
class ItemTempletData : public KeyedTable<ItemTemplet> {
public:
    static std::vector<const ItemTemplet*> getTempletList(i32 itemType);
    static std::vector<const ItemTemplet*> getTankSkinList(u32 tankId);
    /// Empty when no tank skin has this look.
    static std::string getTankSkinName(u32 skinId);
    static i32 sortOnTemplateId(const ItemTemplet& a, const ItemTemplet& b);
};

namespace ConvertType {
inline constexpr i32 TANK_EQUIP = 1;
inline constexpr i32 CHAR_EQUIP_METERIAL = 2;
}  // namespace ConvertType

/// A recipe: up to four items and a price make a new item, while its time lasts.
struct ConvertTemplet {
    u32 nId{}, nType{};  ///< nType: a ConvertType
    u32 nItemId1{}, nItemId2{}, nItemId3{}, nItemId4{};
    i32 iCount1{}, iCount2{}, iCount3{}, iCount4{};  ///< 0: that input is not used
    i32 nCoinType{}, iPrice{};
    u32 nNewItemId{};
    u32 nTankId{};               ///< the tank that the recipe belongs to, or 0
    std::string szBegin, szEnd;  ///< "2026-1-31 18:00:00" on the device's clock; empty: no limit

    KV_COLUMNS(nId, nType, nItemId1, iCount1, nItemId2, iCount2, nItemId3, iCount3, nItemId4, iCount4,
               nCoinType, iPrice, nNewItemId, nTankId, szBegin, szEnd)
    auto key() const { return nId; }

    /// Both ends count. `now`: UTC seconds.
    bool isOpenAt(u32 now) const;
    struct Input {
        u32 itemId;
        i32 count;
    };
    /// Those that it uses.
    std::vector<Input> inputs() const;
};

/// Recipes in file order. Lookups by result item do not ask whether a recipe's time lasts, and take the last
/// one of several; the lists hold only what can be made now.
class ConvertData : public ListedTable<ConvertTemplet> {
public:
    using Recipes = std::vector<const ConvertTemplet*>;

    static const ConvertTemplet* getTempletByResultItem(u32 itemId);
    static bool canConvert(u32 itemId) { return getTempletByResultItem(itemId) != nullptr; }
    /// A ConvertType; 0 when nothing makes the item.
    static u32 getConvertType(u32 itemId);

    static Recipes getTypeTemplet(u32 convertType);
    static Recipes getConvertListByNewItemId(u32 itemId);
    static Recipes getAllTemplet();
    /// Nothing for a tank without any recipe, an empty list for one whose recipes are all out of their time.
    static std::optional<Recipes> getTankConvertList(u32 tankId);
};

/// One content of a gift pack.
struct ItemPresentTemplet {
    u32 nPresentId{}, nGiveType{}, nReuseA{};  ///< by PRESENT_GIVE_TYPE: an item, a COIN_TYPE or a tank
    i32 iCount{}, iTime{};

    KV_COLUMNS(nPresentId, nGiveType, nReuseA, iCount, iTime)
    u32 key() const { return nPresentId; }
};
using ItemPresentData = GroupedTable<ItemPresentTemplet>;

/// The maps that yield an item. The one table that stands in attributes:
/// `<row itemOid="50002"><maps total="1"><map>2011</map></maps></row>`
struct ItemOutputTemplate {
    u32 itemId{};
    std::vector<u32> arrMapId;

    void read(pugi::xml_node row);
    u32 key() const { return itemId; }
};
class ItemOutputData : public KeyedTable<ItemOutputTemplate> {
public:
    static const ItemOutputTemplate* getTemplet(u32 itemId);
    /// The items that a map yields.
    static std::vector<u32> getMapOutmap(u32 mapId);
};

/// What it costs to enhance a piece of commander equipment to a level, or to advance it to the next item.
struct ConsumeLevelTemplate {
    u32 nType{}, nLevel{};  ///< CONSUME_TYPE; the level that is reached, or the item that the advance makes
    u32 nItemId{}, iItemCount{}, nItemId2{}, iItemCount2{};
    u32 iCost{}, iCostMin{};
    u32 iCostMax{};   ///< blessing at which the bar is full
    u32 iFakeRate{};  ///< chance that is shown, in 1/10,000,000
    u32 iCoin{};      ///< gold

    KV_COLUMNS(nType, nLevel, nItemId, iItemCount, nItemId2, iItemCount2, iCost, iCostMin, iCostMax,
               as("iFalseRate", iFakeRate), iCoin)
    auto key() const { return std::pair(nType, nLevel); }
};
/// `getTemplet(costKind, level)`
using ConsumeLevelTemplateData = ListedTable<ConsumeLevelTemplate>;

}  // namespace kv
