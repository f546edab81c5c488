/*
 * Sets up the player's items and character, and gives the resource layer the tables and the ids of
 * maps and tanks.
 */
#include "app/features/Features.h"
#include "app/tables/GameTables.h"
#include "player/CharManager.h"
#include "player/CharModel.h"
#include "player/ItemManager.h"
#include "player/tables/MapTables.h"
#include "player/tables/TankTables.h"
#include "resources/ResourceNeeds.h"

namespace kv {

namespace {
// Keeps the order of the rows and any duplicates; no rows give an empty list.
std::vector<u32> idsOf(const auto& rows) {
    std::vector<u32> ids;
    for (const auto* row : rows)
        ids.push_back(row->key());
    return ids;
}
}  // namespace

void plugInPlayer(Feature& feature) {
    feature.manager<ItemManager>();
    feature.manager<CharManager>();
    feature.onReset([] {
        CharModel::getInstance().reset();
        CharModel::getInstance().isGM = false;  // the log's button goes
    });

    resourceNeeds().gameTables = gameTables();
    // A function rather than a finished list: the ids are gathered at each call, from the rows
    // that the table holds by then.
    resourceNeeds().allMapIds = [] { return idsOf(MapTempletData::getAllTemplet()); };
    resourceNeeds().allTankIds = [] { return idsOf(TankBaseData::getAllTemplet()); };
}

}  // namespace kv
