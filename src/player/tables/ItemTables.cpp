/*
 * Answers lookups about items, recipes and the maps that yield items by scanning loaded tables.
 * Lists of recipes pass through openNow, which drops those out of their time, whereas the lookup
 * by result item ignores the time. Recipe results point at the rows themselves, so they must not
 * be kept across a reload of the table.
 */
#include "player/tables/ItemTables.h"

#include <algorithm>

#include "core/CLog.h"
#include "core/CTime.h"
#include "core/tables/ReadTable.h"
#include "protocol/EconomyCodes.h"

namespace kv {

bool ItemTemplet::isPack() const {
    return nType == ITEM_TYPE::ITEM_T_PRESENT || nType == ITEM_TYPE::ITEM_T_DROP;
}

std::vector<const ItemTemplet*> ItemTempletData::getTempletList(i32 itemType) {
    return select([=](const ItemTemplet& item) { return static_cast<i32>(item.nType) == itemType; });
}

std::vector<const ItemTemplet*> ItemTempletData::getTankSkinList(u32 tankId) {
    return select([=](const ItemTemplet& item) {
        return item.nType == ITEM_TYPE::ITEM_T_TANK_SKIN && static_cast<u32>(item.iReuseA) == tankId;
    });
}

std::string ItemTempletData::getTankSkinName(u32 skinId) {
    // When several skins share a look, the first in id order gives the name.
    for (const auto* skin : getTempletList(ITEM_TYPE::ITEM_T_TANK_SKIN))
        if (static_cast<u32>(skin->iReuseB) == skinId) return skin->szName;
    return {};
}

i32 ItemTempletData::sortOnTemplateId(const ItemTemplet& a, const ItemTemplet& b) {
    // Subtracting unsigned ids could wrap; the two comparisons can't: ids 5 and 7 give 0 - 1 = -1.
    return (a.nItemId > b.nItemId) - (a.nItemId < b.nItemId);
}

bool ConvertTemplet::isOpenAt(u32 now) const {
    const u32 end = CTime::changeTimeToUtc(szEnd);
    // Only the end needs a test for 0: as a begin, 0 already lets every u32 time through.
    return now >= CTime::changeTimeToUtc(szBegin) && (end == 0 || now <= end);
}

std::vector<ConvertTemplet::Input> ConvertTemplet::inputs() const {
    std::vector<Input> all{
        {nItemId1, iCount1}, {nItemId2, iCount2}, {nItemId3, iCount3}, {nItemId4, iCount4}};
    // Empty slots close up, so ids 7, 0, 9, 0 leave two inputs.
    std::erase_if(all, [](const Input& input) { return input.itemId == 0; });
    return all;
}

const ConvertTemplet* ConvertData::getTempletByResultItem(u32 itemId) {
    const auto last = std::find_if(s_rows.rbegin(), s_rows.rend(),
                                   [=](const ConvertTemplet& recipe) { return recipe.nNewItemId == itemId; });
    return last == s_rows.rend() ? nullptr : &*last;
}

u32 ConvertData::getConvertType(u32 itemId) {
    const auto* recipe = getTempletByResultItem(itemId);
    return recipe ? recipe->nType : 0;
}

namespace {

ConvertData::Recipes openNow(const std::vector<ConvertTemplet>& rows, auto&& isWanted) {
    // Read once, so that the whole list is judged at the same second.
    const u32 now = CTime::getTimestamp();
    ConvertData::Recipes open;
    for (const auto& recipe : rows)
        if (isWanted(recipe) && recipe.isOpenAt(now)) open.push_back(&recipe);
    return open;
}

}  // namespace

ConvertData::Recipes ConvertData::getTypeTemplet(u32 convertType) {
    return openNow(s_rows, [=](const ConvertTemplet& recipe) { return recipe.nType == convertType; });
}

ConvertData::Recipes ConvertData::getConvertListByNewItemId(u32 itemId) {
    return openNow(s_rows, [=](const ConvertTemplet& recipe) { return recipe.nNewItemId == itemId; });
}

ConvertData::Recipes ConvertData::getAllTemplet() {
    return openNow(s_rows, [](const ConvertTemplet&) { return true; });
}

std::optional<ConvertData::Recipes> ConvertData::getTankConvertList(u32 tankId) {
    const auto isOfTank = [=](const ConvertTemplet& recipe) { return recipe.nTankId == tankId; };
    // Recipes of no tank carry 0 and would all match tank 0, so it is turned away first.
    if (tankId == 0 || std::ranges::none_of(s_rows, isOfTank)) return std::nullopt;
    return openNow(s_rows, isOfTank);
}

void ItemOutputTemplate::read(pugi::xml_node row) {
    readColumn(row.attribute("itemOid").value(), itemId);
    const auto maps = row.child("maps");
    u32 total = 0;
    readColumn(maps.attribute("total").value(), total);
    // The total only tells none from some; above 0 the child elements decide how many maps are
    // read.
    if (total == 0) return;
    for (const auto map : maps.children())
        if (map.type() == pugi::node_element) readColumn(map.text().get(), arrMapId.emplace_back());
}

// Hides the base lookup to log a miss; callers still get nullptr.
const ItemOutputTemplate* ItemOutputData::getTemplet(u32 itemId) {
    const auto* source = KeyedTable::getTemplet(itemId);
    if (!source) CLog::log("无效的物品模板id：" + std::to_string(itemId), "ItemOutPutData");
    return source;
}

std::vector<u32> ItemOutputData::getMapOutmap(u32 mapId) {
    std::vector<u32> items;
    // A map that stands twice in a source still adds its item once.
    for (const auto& [itemId, source] : s_rows)
        if (std::ranges::count(source.arrMapId, mapId) > 0) items.push_back(itemId);
    return items;
}

}  // namespace kv
