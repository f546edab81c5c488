/*
 * Registers the windows of the bag and its item dialogs, and adds three links to the rest of the
 * game: a maker for the award view, a sound when equipment changes, and a reset of the item model.
 */
#include "app/features/Features.h"
#include "bag/AwardShowFrame.h"
#include "bag/BagView.h"
#include "bag/ItemCountView.h"
#include "bag/SellCoinItemView.h"
#include "bag/equip/TankEquipInfoView.h"
#include "core/ResPath.h"
#include "player/TankInstanceModel.h"
#include "shell/ShellNeeds.h"
#include "shell/SoundTool.h"
#include "shell/widgets/ItemTipWindow.h"

namespace kv {

void plugInBag(Feature& feature) {
    feature.window<BagView>(WindowId::UI_BAG, FILLS_SCREEN);
    feature.window<SellItemView>(WindowId::SELL_ITEM);
    feature.window<UseItemView>(WindowId::USE_ITEM);
    feature.window<SellGoldItemView>(WindowId::SELL_GOLD_ITEM);
    feature.window<SellDiamondItemView>(WindowId::SELL_DIAMOND_ITEM);
    feature.window<ItemTipWindow>(WindowId::ITEM_TIP_WINDOW);
    feature.window<ItemChannelView>(WindowId::ITEM_CHANNEL);
    feature.window<TankEquipInfoView>(WindowId::EQUIP_INFO_VIEW);
    feature.window<GetAwardView>(WindowId::GET_AWARD);
    // The shell gets a maker, not a view: each notice leads to a new view built from it.
    shellNeeds().makeSettleAwardView = [](const NotifySettleAward& notice) {
        return std::make_shared<SettleAwardView>(notice);
    };
    // feature.keep() takes the subscription, so it is not dropped at the end of this function.
    feature.keep(TankInstanceModel::getInstance().getMessage(
        TankInstanceEvent::EQUIP_UPDATE, [] { SoundTool::playUISoundEffect(ResPath::MP3_DO_EQUIP); }));
    feature.onReset([] { PackageItemModel::getInstance().reset(); });
}

}  // namespace kv
