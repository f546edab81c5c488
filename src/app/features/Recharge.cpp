/*
 * Registers the windows for charging and VIP, and two managers. The second one depends on the
 * device and on settings, so a function that chooses it is stored in place of a fixed type.
 */
#include "app/features/Features.h"
#include "core/GameDefine.h"
#include "core/GlobalData.h"
#include "platform/io/Device.h"
#include "recharge/ChargeCardView.h"
#include "recharge/ChargeManager.h"
#include "recharge/ChargeView.h"
#include "recharge/FchargeAward.h"
#include "recharge/GoldHandView.h"
#include "recharge/VipTipView.h"
#include "recharge/VipView.h"
#include "recharge/store/AndroidIABManager.h"
#include "recharge/store/IOSIAPManager.h"
#include "recharge/store/PayInGameView.h"
#include "shell/GameTool.h"

namespace kv {

namespace {

/// Only phones have a store, and only where the server says that it sells.
std::shared_ptr<IRelease> makeStoreManager() {
    // Two conditions must hold before the device is asked for a store, and the store itself may
    // still be null. Control then falls through to the next check and at last to the null below.
    if (GameTool::iosAppInPurchase() && CCapabilities::isIos())
        if (auto store = device().openProductStore())
            return std::make_shared<IOSIAPManager>(std::move(store));
    if (GlobalData::androidIAB && CCapabilities::isAndroid())
        if (auto store = device().openBillingStore())
            return std::make_shared<AndroidIABManager>(std::move(store));
    // A normal result, as on a desktop: whoever runs the manager makers has to accept null.
    return nullptr;
}

}  // namespace

void plugInRecharge(Feature& feature) {
    feature.window<VipView>(WindowId::UI_VIP_VIEW);
    feature.window<ChargeView>(WindowId::UI_CHARGE_VIEW);
    feature.window<VipTipView>(WindowId::VIP_TIP);
    feature.window<GoldHandView>(WindowId::UI_GOLDHAND);
    feature.window<ChargeCardView>(WindowId::UI_CHARGE_CARD);
    feature.window<FchargeAward>(WindowId::UI_FIRST_CHARGE_GIFT);
    feature.window<PayInGameView>(WindowId::UI_IN_APP_PURCHASE);
    feature.manager<ChargeManager>();
    // The function is stored, not called. Its checks therefore run when the managers are made,
    // with the settings of that time.
    feature.managers.push_back(makeStoreManager);
}

}  // namespace kv
