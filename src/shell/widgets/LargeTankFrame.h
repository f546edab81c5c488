#pragma once

#include <string>
#include <vector>

#include "platform/display/Layout.h"
#include "theme/Pictures.h"

namespace kv {

/// A tank from the front, on its turntable: the star of the game, wherever a tank is large. It breathes.
///
///     part<LargeTankFrame>().as(NAMED(frmTank)).at(660, 121).scaled(0.74)
///
/// It stands on the point (405, 580). When another tank comes, only `imgTank` lands or comes in: the
/// turntable is there already.
class LargeTankFrame : public Layout {
public:
    enum class On : u8 { TURNTABLE, NOTHING };
    explicit LargeTankFrame(On ground = On::TURNTABLE);

    /// Shows the tank of this card, see `TankInstanceTool::getTankAvatar`. Without one the turntable is
    /// empty.
    void setCard(const std::string& card);
    /// What takes long to decode, for screens that must open at once.
    static std::vector<std::string> picturesFor(const std::string& card);

    std::shared_ptr<C2DImage> imgStand, imgTank;
};

}  // namespace kv
