#include "app/features/Features.h"

namespace kv {

void plugInRecharge(Feature& feature) {
    feature.notBuilt(WindowId::UI_CHARGE_CARD, "ChargeCardView");
    feature.notBuilt(WindowId::UI_GOLDHAND, "GoldHandView");
    feature.notBuilt(WindowId::UI_VIP_VIEW, "VipView");
    feature.notBuilt(WindowId::UI_CHARGE_VIEW, "ChargeView");
    feature.notBuilt(WindowId::VIP_TIP, "VipTipView");
    feature.notBuilt(WindowId::UI_FIRST_CHARGE_GIFT, "FchargeAward");
    feature.notBuilt(WindowId::UI_IN_APP_PURCHASE, "PayInGameView");
}

}  // namespace kv
