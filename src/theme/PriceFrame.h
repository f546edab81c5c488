#pragma once

#include "platform/display/Layout.h"
#include "theme/Labels.h"
#include "theme/Pictures.h"

namespace kv {

/// A coin or an item, and how much of it: prices, costs, rewards. Begins with a gold coin and no number. Both
/// are set by those who use it:
///
///     price->imgCoinType->setSource(CurrencyTool::getCoinTypeImagePath(...));
///     price->lblPrice->setText("1200");
class PriceFrame : public Layout {
public:
    PriceFrame();
    std::shared_ptr<C2DBitmapImage> imgCoinType;
    std::shared_ptr<ButtonNumLabel1> lblPrice;
};

}  // namespace kv
