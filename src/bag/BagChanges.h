#pragma once

#include <functional>

#include "player/PackageItemModel.h"

namespace kv {

/// Calls after every change of what lies in the bag: equipment, goods and materials.
inline Subscriptions onBagChange(const std::function<void()>& changed) {
    using Change = PackageItemEvent;
    PackageItemModel& bag = PackageItemModel::getInstance();
    Subscriptions all;
    for (const auto& anew : {Change::EQUIP_INIT, Change::GROCERY_INIT, Change::METERIAL_INIT})
        all += bag.getMessage(anew, changed);
    for (const auto& changes : {Change::EQUIP_UPDATE, Change::GROCERY_UPDATE, Change::METERIAL_UPDATE})
        all += bag.getMessage(changes, [changed] { changed(); });
    return all;
}

}  // namespace kv
