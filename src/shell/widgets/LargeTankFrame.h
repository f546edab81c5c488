#pragma once

#include <string>
#include <vector>

#include "platform/display/Layout.h"
#include "protocol/TankRecords.h"
#include "theme/Pictures.h"

namespace kv {

/// A tank from the front, on its turntable: the star of the game, wherever a tank is large. It breathes.
///
///     part<LargeTankFrame>().as(NAMED(frmTank)).at(660, 121).scaled(0.74)
///
/// When another tank comes, only `imgTank` lands or comes in: the turntable is there already.
class LargeTankFrame : public Layout {
public:
    /// On this point it stands: it belongs where the ground is.
    static constexpr Point GROUND{405, 580};
    enum class On : u8 { TURNTABLE, NOTHING };
    explicit LargeTankFrame(On ground = On::TURNTABLE);

    void setTank(const TankInstance& tank);
    void setTank(u32 tankId, u32 star);
    /// The turntable is empty.
    void setNothing();
    /// What takes long to decode, for screens that must open at once.
    static std::vector<std::string> picturesOf(const TankInstance& tank);

    std::shared_ptr<C2DImage> imgStand, imgTank;
};

}  // namespace kv
