#include "app/features/Features.h"
#include "player/PackageItemModel.h"
#include "shell/widgets/ItemTipWindow.h"

namespace kv {

void plugInBag(Feature& feature) {
    feature.notBuilt(WindowId::UI_BAG, "BagView");
    feature.notBuilt(WindowId::ITEM_CHANNEL, "ItemChannelView");
    feature.notBuilt(WindowId::EQUIP_INFO_VIEW, "TankEquipInfoView");
    feature.notBuilt(WindowId::SELL_ITEM, "SellItemView");
    feature.notBuilt(WindowId::SELL_GOLD_ITEM, "SellGoldItemView");
    feature.notBuilt(WindowId::SELL_DIAMOND_ITEM, "SellDiamondItemView");
    feature.window<ItemTipWindow>(WindowId::ITEM_TIP_WINDOW);
    feature.notBuilt(WindowId::USE_ITEM, "UseItemView");
    feature.notBuilt(WindowId::GET_AWARD, "GetAwardView");

    feature.onReset([] { PackageItemModel::getInstance().reset(); });
}

}  // namespace kv
