#pragma once

#include <memory>

#include "player/TankInstanceModel.h"
#include "shell/widgets/TankIconFrame.h"

namespace kv {

class TankListRender;

/// The bar of a tank that is given experience. It runs up to each new value, and begins anew with every level
/// on its way; the card celebrates each.
class TankRenderExpStateProxy {
public:
    TankRenderExpStateProxy(const std::shared_ptr<TankListRender>& row, const TankPtr& tank);

private:
    void aim(const TankPtr& tank);
    void step();
    void fillLevel();
    void fillLast();
    void celebrate();

    std::weak_ptr<TankListRender> m_row;
    TankIconProxy m_icon;
    std::shared_ptr<C2DAnimClip> m_bar, m_effect;
    std::string m_tankUuid;
    u32 m_shownLevel = 0, m_finalLevel = 0;
    i32 m_target = 0, m_position = 0;  // percent
    Subscription m_run, m_effectEnd;
    Subscriptions m_subscriptions;
};

}  // namespace kv
